using Quillet.Service;

namespace Quillet.Game;

/// <summary>Asks the server what it offers to this player. Until it has answered there is no offer.</summary>
public sealed class ReqGiftCommand : ICommand
{
    private readonly HandleGiftMsg m_HandleGiftMsg = new();
    private readonly ReqGiftData m_ReqGiftData =
        new() { DeviceId = PlatformUtil.GetDeviceId(), Version = GameSetting.BuildVersion, platform = GameSetting.AndroidTag };

    private static NetworkManager Network => AppFacade.Instance.GetNetworkManager;

    object? ICommand.Data { get; set; }

    public void Initilize()
    {
        Network.SetHandler(m_HandleGiftMsg);
        foreach (var news in BusinessConfigManager.ChangeEvents) EventDispatcher.AddEventListener(news, m_HandleGiftMsg.HandleMsg);
        EventDispatcher.AddEventListener<IapItem>(GlobalEvents.PurchaseSuccessful, OnBought);
    }

    public void Release()
    {
        Network.RemoveHandler(m_HandleGiftMsg);
        foreach (var news in BusinessConfigManager.ChangeEvents) EventDispatcher.RemoveEventListener(news, m_HandleGiftMsg.HandleMsg);
        EventDispatcher.RemoveEventListener<IapItem>(GlobalEvents.PurchaseSuccessful, OnBought);
    }

    public void Execute()
    {
        (DataManager.GiftData, DataManager.ActivatyGiftData) = (null, null);
        m_ReqGiftData.Bought = Data.SaleActivityData.BoughtOfferIds;
        Network.SetUrl(URLSetting.SERVER_GIFT_URL);
        Network.SendMessage(HandleGiftMsg.Code, m_ReqGiftData);
    }

    private static void OnBought(IapItem item)
    {
        if (item.Offer is { } offer) Data.SaleActivityData.MarkAsBought(offer);
    }
}

/// <summary>Keeps the answer, puts what it offers into the shop's catalogue, and asks again when its time is over.</summary>
public sealed class HandleGiftMsg : IPacketHandler
{
    internal const short Code = 32002;

    public short OpCode => Code;
    /// <summary>The last answer.</summary>
    public RepGiftPacket? data { get; private set; }

    public void Handle(IncommingMessage message)
    {
        data = message.Deserialize<RepGiftPacket>();
        if (data.data is { } offers) Data.SaleActivityData.RestoreBoughtMarks(offers);
        HandleMsg();
    }

    /// <summary>Also for each new configuration, whose catalogue doesn't know the offer yet.</summary>
    public void HandleMsg()
    {
        if (data is null) return;
        if (data.code != 200)
        {
            // To be offline is no fault.
            KeelLog.Log.Info($"OpCode {OpCode} response error, error code {data.code}");
            return;
        }
        if (data.data is not [var first, ..] offers || !AreValid(offers, static id => Data.ShopData.GetIapProduct(id) is not null)) return;
        if (Data.BusinessData.ConfigData.IapStore is not { } store) return;
        foreach (var offer in offers) store.AddItem(MakeItem(offer));
        if (first.Type == RepGiftData.Sale)
        {
            DataManager.ActivatyGiftData = offers;
            Data.SaleActivityData.OnConfigGot();
        }
        else DataManager.GiftData = first;
        TimersManager.SetLoopableTimer(this, 1, OnTimer);
        EventDispatcher.TriggerEvent(GlobalEvents.GiftDataRev);
        ReportDataManager.HandleGiftSuccess(first);
    }

    /// <summary>Something new comes when the offer is over, but not while the player looks at it.</summary>
    public void OnTimer()
    {
        if (DataManager.Offer is not { Time: 0 }) return;
        var dialogs = DialogController.instance;
        if (dialogs?.current is not (OfferDialog or StoreDialog)) CommandBinder.DispatchBinding(GameEvent.ReqestGift);
    }

    /// <summary>One gift pack, or a sale of three in their places, all of which have a price.</summary>
    public static bool AreValid(List<RepGiftData> offers, Func<string?, bool> hasPrice) =>
        offers.TrueForAll(offer => hasPrice(offer.Config?.Id))
        && (offers[0].Type == RepGiftData.GiftPack
            || (offers[0].Type == RepGiftData.Sale && offers.Select(static offer => offer.Tab).Order().SequenceEqual([0, 1, 2])));

    private static IapItem MakeItem(RepGiftData offer)
    {
        var (inside, item) = (offer.Config!, Data.ShopData.GetIapProduct(offer.Config!.Id)!.ConvertToIapItem());
        item.iapType = $"{(int)(offer.Type == RepGiftData.Sale ? IapType.e_ActivityGift : IapType.e_SaleGift)}";
        item.IsFirstShown = "1";
        (item.Offer, item.productCoins, item.percentMore) = (offer, $"{inside.Coin}", inside.More);
        item.curHintProduct = new() { productNormalHint = $"{inside.Hint1}", productSpecificHint = $"{inside.Hint2}", productMultiHint = $"{inside.Hint3}" };
        return item;
    }
}
