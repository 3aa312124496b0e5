using static Quillet.Game.PropStatisticsData;

namespace Quillet.Game;

/// <summary>Gives the player what was bought, and records and reports the purchase.</summary>
public static class PurchaseDelivery
{
    private static PurchaseData ShopData => Data.ShopData;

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
        ReportIncome(item);
        Data.BusinessData.TaggingPlayer();
    }

    /// <summary>
    /// Halves the price of the sparkles hint. This hint has two prices, and the configuration decides which one the player pays. Therefore both are
    /// halved.
    /// </summary>
    public static void HalveSparklesPrice()
    {
        var sparkles = Data.SkillData[PropType.multiHint];
        sparkles.EconomyPrice /= 2;
        sparkles.LegacyPrice /= 2;
    }

    private static List<Prize> GiveContents(IapItem item)
    {
        // Some items have no price of their own. They get the price of their product.
        if (XUtils.ParseFloatOrNull(item.productDollarPrice) is null) item.productDollarPrice = Data.BusinessData.GetStringPrice(item.productId);
        if (item.RemovesAds) Data.PlayerData.IsRemoveAd = true;
        var location = RewardLocation.buy;
        if (item.Type == IapType.e_PiggyBank)
        {
            location = RewardLocation.piggybank_buy;
            item.productCoins = $"{Data.PiggyBankData.CompletePurchase(item)}";
        }
        var contents = item.IsSubscription ? Subscribe(item) : item.Contents;
        if (!item.IsSubscription) CountHalfPrice(item);
        Prize.Give(location, [.. contents], null, new Purchase(item.productId, item.productDollarPrice, $"{item.payType}"));
        return contents;
    }

    /// <summary>Starts a subscription and returns its rewards: all contents the first time, later only one sparkles hint.</summary>
    private static List<Prize> Subscribe(IapItem item)
    {
        Data.SkillData.SubscriptionMultiHintCount = 1;
        Data.PlayerData.IsSubscription = true;
        if (ShopData.IsPurchaserSucceed(item.productId)) return [new(PrizeKind.MultiHints, 1)];
        HalveSparklesPrice();
        return item.Contents;
    }

    /// <summary>Counts the purchase if it includes hints at half price, and stores when it was made.</summary>
    private static void CountHalfPrice(IapItem item)
    {
        if (item.curHintProduct is not { } product) return;
        var hasHalfPrice = product.productHalfHint != "";
        if (hasHalfPrice && product.LastsAnHour) ShopData.PurchaseOneHourTimes++;
        else if (hasHalfPrice) ShopData.PurchaseHalfHourTimes++;
        if (hasHalfPrice || IapItem.GetHintSale(product.productNormalHintSale) is not null) Data.SkillData.PurchaseHintHalfTime = Stage.Clock.Now;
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

    /// <summary>Counts the purchase for quests and activities.</summary>
    private static void UpdateQuests(IapItem item, int coins)
    {
        var quests = AppFacade.Instance.GetEventQuestManager;
        quests.AddItemNum(Const.EventQuestType.PAY_MONEY, GetCents(item));
        Data.CurrentActivityData.PlayerIncreaseActivityProgress(ActivityEnum.Coin, (int)Math.Round(item.Dollars));
        quests.AddItemNum(Const.EventQuestType.BUY_COINS, coins);
        EventDispatcher.TriggerEvent(GlobalEvents.GEShopBuy);
    }

    private static void ReportIncome(IapItem item)
    {
        var cents = GetCents(item);
        KVDSdk.getInstance().logEventPurchase("google", item.productId, item.productId, cents, cents, "USD",
            isTest: !PlatformUtil.GetAppIsRelease(ignoresForcedRelease: true), isTrial: false, isScalp: false, new Dictionary<string, string>());
    }

    private static int GetCents(IapItem item) => (int)Math.Round(item.Dollars * 100);
}
