using static Quillet.Game.PropStatisticsData;

namespace Quillet.Game;

/// <summary>
/// Buys items and gives the player their contents: <c>PurchaserManager.Buy(item)</c>. Then raises <see cref="GlobalEvents.PurchaseSuccessful"/> with
/// the item, or <see cref="GlobalEvents.PurchaseFailed"/>. The contents and the record of the purchase are stored together.
/// </summary>
public sealed class PurchaserManager : Component
{
    // Values of IapServerPruduct.productType
    private const string Permanent = "1";
    private const string Subscription = "2";

    private static PurchaseData ShopData => Data.ShopData;

    /// <summary>Whether a purchase is in progress. There can be only one at a time.</summary>
    public static bool IsBuying => Stage.Persistent.FindDeep<TestPurchase>() is not null;

    public static void Buy(IapItem item)
    {
        if (IsBuying) return;
        var dialogs = DialogController.Instance;
        Stage.Persistent.Add(TestPurchase.Create(item, OnEnded));

        void OnEnded(bool wasBought)
        {
            if (!wasBought)
            {
                EventDispatcher.TriggerEvent(GlobalEvents.PurchaseFailed);
                return;
            }
            Deliver(item);
            // Usually, the dialog that sold the item shows what was bought. That dialog is gone if the game has returned to the title screen during
            // the purchase, because the computer was asleep. Another dialog then opens and shows it.
            if (DialogController.Instance is { } current && current != dialogs)
                current.ShowDialog(DialogType.ShopSuccessDialog, DialogShow.STACK, new DialogData(0, item));
        }
    }

    /// <summary>Gives the player an item's contents and records the purchase in the same frame, so both are stored together. Then raises events.</summary>
    public static void Deliver(IapItem item)
    {
        var hadAds = !Data.PlayerData.IsRemoveAd;
        var isFirstPurchase = ShopData.PurchasedItems.Count == 0;
        var contents = GiveContents(item);
        RecordPurchase(item, contents);
        if (hadAds && Data.PlayerData.IsRemoveAd) EventDispatcher.TriggerEvent(GlobalEvents.RemoveAd);
        EventDispatcher.TriggerEvent(GlobalEvents.PurchaseSuccessful, item);
        var coins = contents.Where(static prize => prize.Kind == PrizeKind.Coins).Sum(static prize => prize.Count);
        if (isFirstPurchase) FBAppEvents.SpentCoins(coins, item.productId);
        UpdateQuests(item, coins);
        Data.BusinessData.TaggingPlayer();
    }

    /// <summary>
    /// Applies permanent purchases and subscriptions again. Needed if they were made on another computer, or if their effect wasn't stored.
    /// </summary>
    public static void RestorePurchases()
    {
        var hadAds = !Data.PlayerData.IsRemoveAd;
        foreach (var product in ShopData.PurchasedItems.Keys.Select(ShopData.GetIapProduct))
        {
            if (product is { productType: Permanent }) Data.PlayerData.IsRemoveAd = true;
            if (product is not { productType: Subscription } || Data.PlayerData.IsSubscription) continue;
            Data.PlayerData.IsSubscription = true;
            HalveSparklesPrice();
        }
        if (hadAds && Data.PlayerData.IsRemoveAd) EventDispatcher.TriggerEvent(GlobalEvents.RemoveAd);
    }

    protected override void OnCreate()
    {
        EventDispatcher.AddEventListener(GlobalEvents.BusinessConfigDataRequestSuccess, OfferRefresh.Update);
        EventDispatcher.AddEventListener(GlobalEvents.BusinessConfigDataRequestFail, OfferRefresh.Update);
        EventDispatcher.AddEventListener(GlobalEvents.LoadServerJson, OfferRefresh.Update);
    }

    protected override void OnStart() => RestorePurchases();

    private static List<Prize> GiveContents(IapItem item)
    {
        // Some items have no price of their own. They get the price of their product.
        if (XUtils.ParseFloatOrNull(item.productDollarPrice) is null) item.productDollarPrice = Data.BusinessData.GetStringPrice(item.productId);
        if (item.RemovesAds) Data.PlayerData.IsRemoveAd = true;
        if (item.Type == IapType.e_PiggyBank) item.productCoins = $"{Data.PiggyBankData.CompletePurchase(item)}";
        var location = item.Type == IapType.e_PiggyBank ? RewardLocation.piggybank_buy : RewardLocation.buy;
        var contents = item.IsSubscription ? Subscribe(item) : item.Contents;
        if (!item.IsSubscription) CountHalfPrice(item);
        Prize.Give(location, [.. contents], null, new Purchase(item.productId, item.productDollarPrice, $"{item.payType}"));
        return contents;
    }

    private static void RecordPurchase(IapItem item, List<Prize> contents)
    {
        var business = Data.BusinessData;
        business.theLastPayProductID = item.productId;
        business.SubPlayerPayDistance();
        item.isPurchaserSucceed = true;
        Data.PlayerData.IsBuy = true;
        var hasListPrice = item.productDollarPrice == ShopData.GetIapProduct(item.productId)?.productDollarPrice;
        ShopData.PurchaserSucceed(item.productId, contents, hasListPrice ? null : item.Dollars);
        // The server may have sent a new configuration of the shop during the purchase, so its items are updated.
        business.ConfigData.IapStore?.UpdateItems(ShopData);
    }

    /// <summary>Counts the purchase for quests and activities, and reports it.</summary>
    private static void UpdateQuests(IapItem item, int coins)
    {
        var quests = AppFacade.Instance.GetEventQuestManager;
        var cents = (int)Math.Round(item.Dollars * 100);
        quests.AddItemNum(Const.EventQuestType.PAY_MONEY, cents);
        Data.CurrentActivityData.PlayerIncreaseActivityProgress(ActivityEnum.Coin, (int)Math.Round(item.Dollars));
        quests.AddItemNum(Const.EventQuestType.BUY_COINS, coins);
        EventDispatcher.TriggerEvent(GlobalEvents.GEShopBuy);
        KVDSdk.getInstance().logEventPurchase("google", item.productId, item.productId, cents, cents, "USD",
            !PlatformUtil.GetAppIsRelease(false), false, false, new Dictionary<string, string>());
    }

    /// <summary>Starts a subscription and returns its rewards: all contents the first time, later only one sparkles hint.</summary>
    private static List<Prize> Subscribe(IapItem item)
    {
        var hints = Data.SkillData;
        hints.SubscriptionMultiHintCount = 1;
        Data.PlayerData.IsSubscription = true;
        if (ShopData.IsPurchaserSucceed(item.productId)) return [new(PrizeKind.MultiHints, 1)];
        HalveSparklesPrice();
        return item.Contents;
    }

    /// <summary>
    /// Halves the price of the sparkles hint. This hint has two prices, and the configuration decides which one the player pays. Therefore both are
    /// halved.
    /// </summary>
    private static void HalveSparklesPrice()
    {
        var sparkles = Data.SkillData[PropType.multiHint];
        sparkles.EconomyPrice /= 2;
        sparkles.LegacyPrice /= 2;
    }

    /// <summary>Counts the purchase if it includes hints at half price, and stores when it was made.</summary>
    private static void CountHalfPrice(IapItem item)
    {
        if (item.curHintProduct is not { } product) return;
        if (product.productHalfHint != "" && product.LastsAnHour) ShopData.PurchaseOneHourTimes++;
        else if (product.productHalfHint != "") ShopData.PurchaseHalfHourTimes++;
        if (product.productHalfHint != "" || IapItem.GetHintSale(product.productNormalHintSale) is not null)
            Data.SkillData.PurchaseHintHalfTime = Stage.Clock.Now;
    }
}
