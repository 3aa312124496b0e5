using Quillet.Service;

namespace Quillet.Game;

/// <summary>Requests the special offers for this player from the server. Until the server has responded, there are no offers.</summary>
public sealed class ReqGiftCommand : ICommand
{
    private readonly OfferResponseHandler responseHandler = new();
    private readonly ReqGiftData request =
        new() { DeviceId = PlatformUtil.GetDeviceId(), Version = GameSetting.BuildVersion, platform = GameSetting.AndroidTag };

    private static NetworkManager Network => AppFacade.Instance.GetNetworkManager;

    object? ICommand.Argument { get; set; }

    public void Initialize()
    {
        Network.SetHandler(responseHandler);
        foreach (var changeEvent in BusinessConfigManager.ChangeEvents) EventDispatcher.AddEventListener(changeEvent, responseHandler.ApplyResponse);
        EventDispatcher.AddEventListener<IapItem>(GlobalEvents.PurchaseSuccessful, OnBought);
    }

    public void Release()
    {
        Network.RemoveHandler(responseHandler);
        foreach (var changeEvent in BusinessConfigManager.ChangeEvents) EventDispatcher.RemoveEventListener(changeEvent, responseHandler.ApplyResponse);
        EventDispatcher.RemoveEventListener<IapItem>(GlobalEvents.PurchaseSuccessful, OnBought);
    }

    public void Execute()
    {
        DataManager.GiftData = null;
        DataManager.ActivatyGiftData = null;
        request.Bought = Data.SaleActivityData.BoughtOfferIds;
        Network.SetUrl(URLSetting.SERVER_GIFT_URL);
        Network.SendMessage(OfferResponseHandler.MessageCode, request);
    }

    private static void OnBought(IapItem item)
    {
        if (item.Offer is { } offer) Data.SaleActivityData.MarkAsBought(offer);
    }
}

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
        var offers = Response.data;
        if (offers is null || offers.Count == 0) return;
        if (!AreValid(offers, hasPrice: static id => Data.ShopData.GetIapProduct(id) is not null)) return;
        if (Data.BusinessData.ConfigData.IapStore is not { } store) return;
        foreach (var offer in offers) store.AddItem(CreateItem(offer));

        var first = offers[0];
        if (first.Type == RepGiftData.Sale)
        {
            DataManager.ActivatyGiftData = offers;
            Data.SaleActivityData.OnConfigGot();
        }
        else DataManager.GiftData = first;
        TimersManager.SetLoopableTimer(this, 1, RenewExpiredOffer);
        EventDispatcher.TriggerEvent(GlobalEvents.GiftDataRev);
        ReportDataManager.HandleGiftSuccess(first);
    }

    /// <summary>Returns whether the offers are valid: either gift packs or the three packs of a sale, and all of them with a price.</summary>
    /// <param name="hasPrice">Returns whether the shop has a price for a product id.</param>
    public static bool AreValid(List<RepGiftData> offers, Func<string?, bool> hasPrice)
    {
        if (!offers.TrueForAll(offer => hasPrice(offer.Config?.Id))) return false;
        if (offers[0].Type == RepGiftData.GiftPack) return true;
        return offers[0].Type == RepGiftData.Sale && offers.Select(static offer => offer.Tab).Order().SequenceEqual([0, 1, 2]);
    }

    /// <summary>When the present offer is over, requests new offers from the server. Waits while a dialog with offers is open.</summary>
    private static void RenewExpiredOffer()
    {
        if (DataManager.Offer is not { Time: 0 }) return;
        var isOfferShown = DialogController.Instance?.Current is OfferDialog or StoreDialog;
        if (!isOfferShown) CommandBinder.DispatchBinding(GameEvent.ReqestGift);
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
        item.curHintProduct = new() { productNormalHint = $"{content.Hint1}", productSpecificHint = $"{content.Hint2}", productMultiHint = $"{content.Hint3}" };
        return item;
    }
}
