using static Quillet.Game.PropStatisticsData;

namespace Quillet.Game;

/// <summary>
/// Buys, and hands over what was bought: <c>PurchaserManager.Buy(item)</c>. One of "OnPurchaseSuccessful", with the item, and
/// "OnPurchaseFailed" follows. What a purchase brings is stored in one go with the record of it.
/// </summary>
public sealed class PurchaserManager : Component
{
    private const string Lasting = "1", Subscription = "2";

    private static PurchaseData Record => Data.ShopData;

    /// <summary>Whether a purchase is under way. Only one can be.</summary>
    public static bool IsBuying => Stage.Persistent.FindDeep<TestPurchase>() is not null;

    public static void Buy(IapItem item)
    {
        if (IsBuying) return;
        var dialogs = DialogController.instance;
        Stage.Persistent.Add(TestPurchase.Create(item, bought =>
        {
            if (bought) Deliver(item);
            else EventDispatcher.TriggerEvent(GlobalEvents.PurchaseFailed);
            // Whoever sold it says thanks, unless the computer has slept over this, and the title has come.
            if (bought && DialogController.instance is { } now && now != dialogs)
                now.ShowDialog(DialogType.ShopSuccessDialog, DialogShow.STACK, new DialogData(0, item));
        }));
    }

    /// <summary>Gives what is in it and remembers that, in this very frame; then everybody is told.</summary>
    public static void Deliver(IapItem item)
    {
        var (player, business) = (Data.PlayerData, Data.BusinessData);
        var (hadAds, isFirst) = (!player.IsRemoveAd, Record.PurchasedItems.Count == 0);
        // Not each item brings its price along.
        if (XUtils.ParseFloatOrNull(item.productDollarPrice) is null) item.productDollarPrice = business.GetStringPrice(item.productId);
        if (item.RemovesAds) player.IsRemoveAd = true;
        if (item.Type == IapType.e_PiggyBank) item.productCoins = $"{Data.PiggyBankData.CompletePurchase(item)}";
        var from = item.Type == IapType.e_PiggyBank ? RewardLocation.piggybank_buy : RewardLocation.buy;
        var contents = item.IsSubscription ? Subscribe(item) : item.Contents;
        if (!item.IsSubscription) CountHalfPrice(item);
        Prize.Give(from, [.. contents], null, new Purchase(item.productId, item.productDollarPrice, $"{item.payType}"));

        business.theLastPayProductID = item.productId;
        business.SubPlayerPayDistance();
        player.IsBuy = item.isPurchaserSucceed = true;
        Record.PurchaserSucceed(item.productId, contents,
            item.productDollarPrice == Record.GetIapProduct(item.productId)?.productDollarPrice ? null : item.Dollars);
        // Another catalogue can have come while this was paid for.
        business.ConfigData.IapStore?.UpdateItems(Record);

        if (hadAds && player.IsRemoveAd) EventDispatcher.TriggerEvent(GlobalEvents.RemoveAd);
        EventDispatcher.TriggerEvent(GlobalEvents.PurchaseSuccessful, item);
        var coins = contents.Where(static prize => prize.Kind == PrizeKind.Coins).Sum(static prize => prize.Count);
        if (isFirst) FBAppEvents.SpentCoins(coins, item.productId);
        var quests = AppFacade.Instance.GetEventQuestManager;
        var cents = (int)Math.Round(item.Dollars * 100);
        quests.AddItemNum(Const.EventQuestType.PAY_MONEY, cents);
        Data.CurrentActivityData.PlayerIncreaseActivityProgress(ActivityEnum.Coin, (int)Math.Round(item.Dollars));
        quests.AddItemNum(Const.EventQuestType.BUY_COINS, coins);
        EventDispatcher.TriggerEvent(GlobalEvents.GEShopBuy);
        KVDSdk.getInstance().logEventPurchase("google", item.productId, item.productId, cents, cents, "USD",
            !PlatformUtil.GetAppIsRelease(false), false, false, new Dictionary<string, string>());
        business.TaggingPlayer();
    }

    /// <summary>Whether packs come back now: once in the time that the server gives.</summary>
    public static bool isNeedRefreshOnceOffer()
    {
        if (Data.BusinessData.RequestTextState is RequestState.None or RequestState.Requesting) return Refuse("未加载完商业化配置，不刷新");
        if (!Data.ProcessData.GetMainConfig || Data.SourceData is not { } server) return Refuse("未加载完主配置，不刷新");
        if (server.ShopData is not { RefreshStartTime: { } from, RefreshEndTime: { } to }) return Refuse("刷新时间段未配置，不刷新");
        var (start, end) = (CUtils.ConvertTime(from, DateTime.MaxValue), CUtils.ConvertTime(to, DateTime.MinValue));
        if (start == DateTime.MaxValue || end == DateTime.MinValue) return Refuse("刷新时间段格式错误，不刷新");
        var now = Stage.Clock.Now;
        // A clock that went ahead makes nobody wait for months.
        return (start < now && now < end && (Record.LastOnceOfferRefreshTime < start || Record.LastOnceOfferRefreshTime > now)) || Refuse("不满足刷新条件");
    }

    protected override void OnCreate()
    {
        EventDispatcher.AddEventListener(GlobalEvents.BusinessConfigDataRequestSuccess, Refresh);
        EventDispatcher.AddEventListener(GlobalEvents.BusinessConfigDataRequestFail, Refresh);
        EventDispatcher.AddEventListener(GlobalEvents.LoadServerJson, Refresh);
    }

    protected override void OnStart() => Restore();

    /// <summary>All that is in it comes the first time only, and later a single spark.</summary>
    private static List<Prize> Subscribe(IapItem item)
    {
        var hints = Data.SkillData;
        hints.SubscriptionMultiHintCount = 1;
        Data.PlayerData.IsSubscription = true;
        if (Record.IsPurchaserSucceed(item.productId)) return [new(PrizeKind.MultiHints, 1)];
        HalveSparks();
        return item.Contents;
    }

    /// <summary>Whichever price the player pays.</summary>
    private static void HalveSparks()
    {
        var sparks = Data.SkillData[PropType.multiHint];
        (sparks.EconomyPrice, sparks.LegacyPrice) = (sparks.EconomyPrice / 2, sparks.LegacyPrice / 2);
    }

    private static void CountHalfPrice(IapItem item)
    {
        if (item.curHintProduct is not { } inside) return;
        if (inside.productHalfHint != "" && inside.LastsAnHour) Record.PurchaseOneHourTimes++;
        else if (inside.productHalfHint != "") Record.PurchaseHalfHourTimes++;
        if (inside.productHalfHint != "" || IapItem.GetHintSale(inside.productNormalHintSale) is not null)
            Data.SkillData.PurchaseHintHalfTime = Stage.Clock.Now;
    }

    /// <summary>What lasts stays the player's, also if its mark was lost or it was bought on another computer.</summary>
    public static void Restore()
    {
        var hadAds = !Data.PlayerData.IsRemoveAd;
        foreach (var product in Record.PurchasedItems.Keys.Select(Record.GetIapProduct))
        {
            if (product is { productType: Lasting }) Data.PlayerData.IsRemoveAd = true;
            if (product is not { productType: Subscription } || Data.PlayerData.IsSubscription) continue;
            Data.PlayerData.IsSubscription = true;
            HalveSparks();
        }
        if (hadAds && Data.PlayerData.IsRemoveAd) EventDispatcher.TriggerEvent(GlobalEvents.RemoveAd);
    }

    /// <summary>The server has just said when packs come back.</summary>
    public static void Refresh()
    {
        if (Data.BusinessData.ConfigData.IapStore is not { } store || !isNeedRefreshOnceOffer()) return;
        Record.ResetOncePurchasedItems(store);
        store.UpdateItems(Record);
        KeelLog.Log.Info("礼包刷新完成" + Data.BusinessData.PlayerTag);
    }

    private static bool Refuse(string why)
    {
        KeelLog.Log.Info(why);
        return false;
    }
}
