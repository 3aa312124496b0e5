/*
 * Checks PromoteController by setting the player's data and the clock directly, without playing
 * levels. The subscription tests need a TimersManager on the stage, which has to be added again
 * after each restart. The other tests configure the shop first, let time pass and then call the
 * controller or trigger an event to which it listens. Progress through the offers, the time of the
 * last change and the limited sale are kept in the player's data, where the tests read the result.
 */
namespace Quillet.Tests;

/// <summary>Benefits that return regularly after a purchase, and the order of special offers.</summary>
public class PromotionTests : DataTest
{
    private static PromoteController Promotion => PromoteController.Instance;
    private static SkillData Hints => Player.SkillData;
    private static PurchaseData Purchases => Player.ShopData;

    /// <summary>Time of the next start; null for the default.</summary>
    private DateTimeOffset? startTime;

    /// <summary>
    /// Read when the game starts, so startTime must be set before RestartWithManagers to have an
    /// effect.
    /// </summary>
    protected override StageOptions Options => startTime is null ? base.Options : base.Options with { Now = startTime };

    /// <summary>
    /// Moves the clock without playing a frame, as if the game had been closed during that time.
    /// </summary>
    private static void SkipHours(double hours) => Stage.Clock.SetNow(Stage.Clock.UtcNow.AddHours(hours));

    /// <summary>
    /// Returns the store so that a test can pass the same object to MoveToNextOffer.
    /// </summary>
    private static IapStore ConfigureShop(IapStore store)
    {
        Player.BusinessData.ConfigData.SetUserConfigData(new() { ConfigStoreData = store });
        return store;
    }

    /// <summary>Subscribers get a new multi hint six hours after the last one was used, also if the game was closed during that time.</summary>
    [Theory]
    [InlineData(7, 0, 1)]
    [InlineData(5.999, 5, 1)]
    [InlineData(2, 60, 0)]
    [InlineData(-30, 60, 0)]
    public void SubscribersGetANewMultiHintEverySixHours(double hours, float seconds, int hints)
    {
        Stage.Persistent.Add<TimersManager>();
        Hints.SubscriptionMultiHintBeginTime = Stage.Clock.Now;
        // 5.999 hours are 3.6 seconds short of six, which five seconds of play make up. With -30
        // the clock has been set back, and no hint may come of that.
        SkipHours(hours);
        Promotion.BeginSubscriptionTimer();
        PlayFor(seconds);
        // Without a subscription the timer gives nothing, however much time has passed.
        Assert.Equal(0, Hints.MultiHintRemainCount);
        Player.PlayerData.IsSubscription = true;
        Promotion.BeginSubscriptionTimer();
        PlayFor(seconds);
        // There is at most one unused hint of the subscription.
        Promotion.BeginSubscriptionTimer();
        Assert.Equal(hints, Hints.MultiHintRemainCount);
        Assert.Equal(hints, Hints.SubscriptionMultiHintCount);
    }

    [Fact]
    public void SubscribersGetANewMultiHintWhileTheyPlay()
    {
        Stage.Persistent.Add<TimersManager>();
        // Nothing else in this test touches the controller, so it is fetched here to exist before
        // the hint is used.
        _ = Promotion;
        Player.PlayerData.IsSubscription = true;
        Hints.AddMultiHintCount(1);
        Hints.SubscriptionMultiHintCount = 1;
        SkipHours(3);
        Hints.RemoveMultiHintCount(1);
        // Eight hours have passed since the start but five since the hint was used, so none is due
        // yet. Two more make seven.
        PlayFrame(5 * 3600);
        Assert.Equal(0, Hints.MultiHintRemainCount);
        PlayFrame(2 * 3600);
        Assert.Equal(1, Hints.MultiHintRemainCount);
    }

    /// <summary>On a new computer no hint has been used yet. After switching to another save the hint that was left can be gone.</summary>
    [Theory, InlineData(0), InlineData(1)]
    public void SubscribersGetAMultiHintWithoutHavingUsedOne(int unusedHints)
    {
        Player.PlayerData.IsSubscription = true;
        Hints.SubscriptionMultiHintCount = unusedHints;
        Promotion.BeginSubscriptionTimer();
        var begin = Stage.Clock.UtcNow;
        // The hours count from the first start, not from the last restart. From 4 to 7 are just
        // three hours, so the hint comes only if the beginning of the waiting time survives both
        // earlier restarts.
        foreach (var hours in new[] { 2, 4, 7 })
        {
            Assert.Equal(0, Hints.MultiHintRemainCount);
            startTime = begin.AddHours(hours);
            RestartWithManagers();
            Stage.Persistent.Add<TimersManager>();
            Promotion.BeginSubscriptionTimer();
        }
        Assert.Equal(1, Hints.MultiHintRemainCount);
    }

    [Theory]
    [InlineData(1, 0, 31)]
    [InlineData(1, 1, 91)]
    [InlineData(0, 30, 1801)]
    public void BoughtHalfPricesReturnEveryDay(int halfHours, int hours, int minutes)
    {
        ConfigureShop(new());
        Purchases.PurchaseHalfHourTimes = halfHours;
        Purchases.PurchaseOneHourTimes = hours;
        Hints.PurchaseHintHalfTime = Stage.Clock.Now;
        Promotion.ShowClaimFreeHintDialog();
        Assert.False(Hints.IsHintHalfTime());
        SkipHours(24);
        Promotion.ShowClaimFreeHintDialog();
        // The second call must not add the time again. The expected minutes are 30 per half hour
        // and 60 per hour bought, plus one: 30 + 60 + 1 = 91.
        Promotion.ShowClaimFreeHintDialog();
        Assert.Equal(minutes, (Hints[PropType.normalHint].SaleEnd - Stage.Clock.Now).TotalMinutes, 0.1);
    }

    /// <summary>Older versions had offers with half prices, and stored only whether the player has bought them.</summary>
    [Theory]
    [InlineData("offer50.a", 31)]
    [InlineData("offer100", 61)]
    public void HalfPricesOfOldOffersReturnEveryDay(string offer, int minutes)
    {
        // Stored before the restart, so that the next start finds this old flag in place of
        // purchase counts. "offer50.a" is worth one half hour and "offer100" one hour, again with
        // a minute added.
        CPlayerPrefs.SetBool(Const.AppName + offer, true);
        Hints.PurchaseHintHalfTime = Stage.Clock.Now;
        RestartWithManagers();
        ConfigureShop(new());
        SkipHours(24);
        Promotion.ShowClaimFreeHintDialog();
        Assert.Equal(minutes, (Hints[PropType.normalHint].SaleEnd - Stage.Clock.Now).TotalMinutes, 0.1);
    }

    /// <summary>If nothing was bought for three days, the next offer follows. Another player segment starts with the first offer again.</summary>
    [Fact]
    public void OffersTakeTurns()
    {
        ConfigureShop(new() { SpecialOfferChangeAfterDays = "3" });
        _ = Promotion;
        SkipHours(48);
        TriggerCheck();
        Assert.Equal(0, Purchases.PromotePopupProgress);

        SkipHours(24);
        TriggerCheck();
        // The first check after 48 + 24 = 72 hours moves on and sets the time of the last change
        // to now, so a second one finds no three days passed.
        TriggerCheck();
        Assert.Equal(1, Purchases.PromotePopupProgress);
        Assert.Equal(Stage.Clock.Now, Player.BusinessData.PreviousPayMoneyTime);

        EventDispatcher.TriggerEvent(GlobalEvents.PlayTagChange);
        PlayFrame();
        Assert.Equal(0, Purchases.PromotePopupProgress);

        static void TriggerCheck()
        {
            Promotion.isShow = false;
            EventDispatcher.TriggerEvent(GlobalEvents.BusinessConfigDataRequestFail);
        }
    }

    [Fact]
    public void LimitedSaleEndsWithItsCountdown()
    {
        ConfigureShop(new() { LimitedOfferExistTime = "2", LimitedOfferGapTime = "3" });
        var secondsLeft = new List<int>();
        var ended = 0;
        Promotion.onClockProgress += secondsLeft.Add;
        EventDispatcher.AddEventListener(GlobalEvents.LimitSaleEnd, () => ended++);
        Purchases.LimitSaleIsActive = true;
        // The sale lasts two hours and began three seconds less than that ago, so three seconds
        // are left.
        Purchases.LimitSaleActiveTime = Stage.Clock.Now.AddHours(-2).AddSeconds(3);
        Promotion.StartUpdateLimitSaleClock();
        PlayFor(4.1f);
        // The same second can be reported more than once, so repeated values are dropped before
        // comparing.
        Assert.Equal([3, 2, 1], secondsLeft.Distinct());
        Assert.Equal(1, ended);
        Assert.False(Purchases.LimitSaleIsActive);
        Assert.Equal(1, Purchases.PromotePopupProgress);
        // This becomes true only when the gap of three hours after the sale is over as well, not
        // at the end of the sale itself.
        Assert.False(Promotion.LimitSaleIsTimeOut());
        SkipHours(3.1);
        Assert.True(Promotion.LimitSaleIsTimeOut());
    }

    [Fact]
    public void NextOfferSkipsBoughtAndMissingItems()
    {
        var store = ConfigureShop(new()
        {
            iapPopupOrder = "1,-1,2", DefaultLimitedOffer = "limited",
            listStore = new()
            {
                listItems =
                [
                    new() { id = "1", productId = "a", isPurchaserSucceed = true },
                    new() { id = "2", productId = "b" }, new() { productId = "limited" },
                ],
            },
        });
        Purchases.LimitSaleActiveTime = Stage.Clock.Now;
        // Position 0 is bought, and -1 stands for the limited offer, which isn't available as its
        // time has just been set and it isn't active. That leaves position 2 with "b".
        Assert.Equal("b", Promotion.MoveToNextOffer(store)?.productId);
        Assert.Equal(2, Purchases.PromotePopupProgress);

        Purchases.LimitSaleIsActive = true;
        // 3 lies behind the last entry, so the search begins again at the front. It passes the
        // bought item and stops at the limited offer, which is active now.
        Purchases.PromotePopupProgress = 3;
        Assert.Equal("limited", Promotion.MoveToNextOffer(store)?.productId);
        // A store without any items must end the search with null.
        Assert.Null(Promotion.MoveToNextOffer(new()));
    }
}
