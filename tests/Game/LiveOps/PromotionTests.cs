namespace Quillet.Tests;

/// <summary>What comes back by itself for those who paid, and which offer is next.</summary>
public class PromotionTests : DataTest
{
    private static PromoteController Promotion => PromoteController.Instance;
    private static SkillData Hints => GameData.SkillData;
    private static PurchaseData Record => GameData.ShopData;

    /// <summary>When the next start is; a usual time if left out.</summary>
    private DateTimeOffset? now;

    protected override StageOptions Options => now is null ? base.Options : base.Options with { Now = now };

    private static void Pass(double hours) => Stage.Clock.SetNow(Stage.Clock.UtcNow.AddHours(hours));

    private static IapStore Sell(IapStore store)
    {
        GameData.BusinessData.ConfigData.SetUserConfigData(new() { ConfigStoreData = store });
        return store;
    }

    /// <summary>Six hours after the last one was used, also when the game was closed meanwhile.</summary>
    [Theory]
    [InlineData(7, 0, 1)]
    [InlineData(5.999, 5, 1)]
    [InlineData(2, 60, 0)]
    [InlineData(-30, 60, 0)]
    public void ASubscribersSparkComesBack(double hours, float seconds, int sparks)
    {
        Stage.Persistent.Add<TimersManager>();
        Hints.SubscriptionMultiHintBeginTime = Stage.Clock.Now;
        Pass(hours);
        Promotion.BeginSubscriptionTimer();
        PlayFor(seconds);
        Assert.Equal(0, Hints.MultiHintRemainCount);
        GameData.PlayerData.IsSubscription = true;
        Promotion.BeginSubscriptionTimer();
        PlayFor(seconds);
        // One waits at most.
        Promotion.BeginSubscriptionTimer();
        Assert.Equal((sparks, sparks), (Hints.MultiHintRemainCount, Hints.SubscriptionMultiHintCount));
    }

    /// <summary>On a new computer, where none was ever used, or after another one's record has taken the one that waited.</summary>
    [Theory, InlineData(0), InlineData(1)]
    public void ASubscribersSparkComesBackWhereNoneWasUsed(int waiting)
    {
        (GameData.PlayerData.IsSubscription, Hints.SubscriptionMultiHintCount) = (true, waiting);
        Promotion.BeginSubscriptionTimer();
        var begin = Stage.Clock.UtcNow;
        foreach (var hours in new[] { 2, 4, 7 })
        {
            Assert.Equal(0, Hints.MultiHintRemainCount);
            now = begin.AddHours(hours);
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
    public void HalfPricedTimeComesEachDay(int halfHours, int hours, int minutes)
    {
        Sell(new());
        (Record.PurchaseHalfHourTimes, Record.PurchaseOneHourTimes) = (halfHours, hours);
        Hints.PurchaseHintHalfTime = Stage.Clock.Now;
        Promotion.ShowClaimFreeHintDialog();
        Assert.False(Hints.IsHintHalfTime());
        Pass(24);
        Promotion.ShowClaimFreeHintDialog();
        Promotion.ShowClaimFreeHintDialog();
        Assert.Equal(minutes, (Hints.GetNormalHintSaleEndTime() - Stage.Clock.Now).TotalMinutes, 0.1);
    }

    /// <summary>Once a day the next offer has its turn, if nothing was bought for so many days; another segment begins anew.</summary>
    [Fact]
    public void OffersTakeTurns()
    {
        Sell(new() { SpecialOfferChangeAfterDays = "3" });
        _ = Promotion;
        Pass(48);
        Look();
        Assert.Equal(0, Record.PromotePopupProgress);
        Pass(24);
        Look();
        Look();
        Assert.Equal((1, Stage.Clock.Now), (Record.PromotePopupProgress, GameData.BusinessData.PreviousPayMoneyTime));
        EventDispatcher.TriggerEvent(GlobalEvents.PlayTagChange);
        PlayFrame();
        Assert.Equal(0, Record.PromotePopupProgress);

        static void Look()
        {
            Promotion.isShow = false;
            EventDispatcher.TriggerEvent(GlobalEvents.BusinessConfigDataRequestFail);
        }
    }

    [Fact]
    public void ALimitedSaleEndsInItsTime()
    {
        Sell(new() { LimitedOfferExistTime = "2", LimitedOfferGapTime = "3" });
        var (told, ended) = (new List<int>(), 0);
        Promotion.onClockProgress += told.Add;
        EventDispatcher.AddEventListener(GlobalEvents.LimitSaleEnd, () => ended++);
        (Record.LimitSaleIsActive, Record.LimitSaleActiveTime) = (true, Stage.Clock.Now.AddHours(-2).AddSeconds(3));
        Promotion.StartUpdateLimitSaleClock();
        PlayFor(4.1f);
        Assert.Equal([3, 2, 1], told.Distinct());
        Assert.Equal((1, false, 1), (ended, Record.LimitSaleIsActive, Record.PromotePopupProgress));
        Assert.False(Promotion.LimitSaleIsTimeOut());
        Pass(3.1);
        Assert.True(Promotion.LimitSaleIsTimeOut());
    }

    [Fact]
    public void TheNextOfferIsOneThatCanBeBought()
    {
        var store = Sell(new()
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
        Record.LimitSaleActiveTime = Stage.Clock.Now;
        Assert.Equal("b", Promotion.GetNextPromoteItemType(store)?.productId);
        Assert.Equal(2, Record.PromotePopupProgress);
        (Record.LimitSaleIsActive, Record.PromotePopupProgress) = (true, 3);
        Assert.Equal("limited", Promotion.GetNextPromoteItemType(store)?.productId);
        Assert.Null(Promotion.GetNextPromoteItemType(new()));
    }
}
