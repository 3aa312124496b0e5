namespace Quillet.Game;

/// <summary>Receives the special offers for this player from the server, and adds them to the shop. When the offers are over, requests new ones.</summary>
public sealed class OfferResponseHandler : IPacketHandler
{
    internal const short MessageCode = 32002;

    /// <summary>The status code of a successful response.</summary>
    private const int Success = 200;

    public short OpCode => MessageCode;

    /// <summary>The server's last response.</summary>
    public RepGiftPacket? Response { get; private set; }

    public void Handle(IncommingMessage message)
    {
        Response = message.Deserialize<RepGiftPacket>();
        if (Response.data is { } offers) Data.SaleActivityData.RestoreBoughtMarks(offers);
        ApplyResponse();
    }

    /// <summary>
    /// Adds the offers of the last response to the shop's catalogue. Also called for each new configuration, since it comes with a new catalogue.
    /// </summary>
    public void ApplyResponse()
    {
        if (Response is null) return;
        if (Response.code != Success)
        {
            // The player may just be offline, so this isn't logged as an error.
            KeelLog.Log.Info($"OpCode {OpCode} response error, error code {Response.code}");
            return;
        }
        var store = Data.BusinessData.ConfigData.IapStore;
        if (store is null || Response.data is not { Count: > 0 } offers) return;
        if (!AreValid(offers, hasPrice: static id => Data.ShopData.GetIapProduct(id) is not null)) return;
        foreach (var offer in offers) store.AddItem(CreateItem(offer));
        StoreOffers(offers);
        TimersManager.SetLoopableTimer(this, 1, RenewExpiredOffer);
        EventDispatcher.TriggerEvent(GlobalEvents.GiftDataRev);
        ReportDataManager.HandleGiftSuccess(offers[0]);
    }

    /// <summary>Returns whether the offers are valid: either gift packs or the three packs of a sale, and all of them with a price.</summary>
    /// <param name="hasPrice">Returns whether the shop has a price for a product id.</param>
    public static bool AreValid(List<RepGiftData> offers, Func<string?, bool> hasPrice)
    {
        if (!offers.TrueForAll(offer => hasPrice(offer.Config?.Id))) return false;
        return offers[0].Type switch
        {
            RepGiftData.GiftPack => true,
            RepGiftData.Sale => offers.Select(static offer => offer.Tab).Order().SequenceEqual([0, 1, 2]),
            _ => false,
        };
    }

    private static void StoreOffers(List<RepGiftData> offers)
    {
        if (offers[0].Type == RepGiftData.Sale)
        {
            DataManager.ActivatyGiftData = offers;
            Data.SaleActivityData.OnConfigGot();
        }
        else DataManager.GiftData = offers[0];
    }

    /// <summary>When the present offer is over, requests new offers from the server. Waits while a dialog with offers is open.</summary>
    private static void RenewExpiredOffer()
    {
        var isOver = DataManager.Offer is { Time: 0 };
        var isOfferShown = DialogController.Instance?.Current is OfferDialog or StoreDialog;
        if (isOver && !isOfferShown) CommandBinder.DispatchBinding(GameEvent.ReqestGift);
    }

    /// <summary>Creates the shop's product for an offer from the server.</summary>
    private static IapItem CreateItem(RepGiftData offer)
    {
        var content = offer.Config!;
        var type = offer.Type == RepGiftData.Sale ? IapType.e_ActivityGift : IapType.e_SaleGift;
        var item = Data.ShopData.GetIapProduct(content.Id)!.ConvertToIapItem();
        item.iapType = $"{(int)type}";
        item.IsFirstShown = "1";
        item.Offer = offer;
        item.productCoins = $"{content.Coin}";
        item.percentMore = content.More;
        item.curHintProduct = new()
        {
            productNormalHint = $"{content.Hint1}",
            productSpecificHint = $"{content.Hint2}",
            productMultiHint = $"{content.Hint3}",
        };
        return item;
    }
}
