namespace Quillet.Tests;

/// <summary>How the piggy bank fills, and how it is emptied.</summary>
public sealed class PiggyBankTests : GameTest
{
    private static readonly IapItem Row = new()
    {
        productId = "quillet.jar", iapType = "99", piggyround = "0", piggybankadjustcoins = "60", piggybanklimitcoins = "100", coinaccumulation = "0.5", accumulationlimit = "15",
        settlementinterval = "3,5,8", piggybankinterval = "10", piggybankmultiple = "3", piggybankfreecd = ["600", "3600"],
    };

    public PiggyBankTests()
    {
        Start();
        Offer(Row);
        Jar.IsActive = true;
    }

    private static DataManager Player => AppFacade.Instance.GetDataManager;
    private static PiggyBankData Jar => Player.PiggyBankData;

    private static void Offer(params IapItem[] rows) => Player.BusinessData.ConfigData.SetUserConfigData(new UserConfig
    {
        ConfigStoreData = new IapStore { PiggyBankBeginLevel = "13", PiggyBankMaxCount = "1", listStore = new() { listItems = [.. rows] } },
    });

    /// <summary>A share of the points, up to so many a win, and no more than there is room for.</summary>
    [Theory]
    [InlineData(0, 10, 5, PiggyBankData.State.Little)]
    [InlineData(0, 37, 15, PiggyBankData.State.Little)]
    [InlineData(45, 37, 60, PiggyBankData.State.AboveLimit)]
    [InlineData(95, 37, 100, PiggyBankData.State.Full)]
    [InlineData(130, 37, 130, PiggyBankData.State.Full)]
    [InlineData(0, 1, 0, PiggyBankData.State.Empty)]
    public void AWinPutsCoinsIntoIt(int before, int points, int after, PiggyBankData.State state)
    {
        Jar.CurrencyBalance = before;
        Assert.Equal(after - before, Jar.Settle(points).finallyRewardedCoins);
        Assert.Equal((after, state), (Jar.CurrencyBalance, Jar.CurrentState));
        Restart();
        Start();
        Assert.Equal((after, "quillet.jar"), (Jar.CurrencyBalance, Jar.ShowingIapList[0].productId));
    }

    [Theory]
    [InlineData(99, 0, 0, true)]
    [InlineData(100, 0, 2, false)]
    [InlineData(100, 1, 3, true)]
    [InlineData(100, 2, 4, false)]
    [InlineData(100, 7, 7, false)]
    [InlineData(100, 7, 8, true)]
    public void AFullOneShowsItselfMoreAndMoreSeldom(int coins, int shownFull, int levels, bool settles)
    {
        (Jar.CurrencyBalance, Jar.FullPopuptimes, Jar.AccountAnimationLevel) = (coins, shownFull, Player.LevelData.CurrentAbsLevel - levels);
        Assert.Equal(settles, Jar.Settles(newest: true));
        Assert.False(Jar.Settles(newest: false));
        Jar.IsActive = false;
        Assert.False(Jar.Settles(newest: true));
    }

    [Fact]
    public void ItOffersItselfWhenItGetsFullAndElseSeldom()
    {
        Assert.False(Jar.OffersItself(Jar.Settle(10)));
        Jar.CurrencyBalance = 60;
        Assert.True(Jar.OffersItself(Jar.Settle(10)));
        Assert.False(Jar.OffersItself(Jar.Settle(10)));
        Jar.CurrencyBalance = 99;
        Assert.True(Jar.OffersItself(Jar.Settle(10)));
        Assert.False(Jar.OffersItself(Jar.Settle(10)));
    }

    [Fact]
    public void ItIsFreeWhenItIsFullAndSomeTimeHasPassed()
    {
        var coins = Player.CurrencyData.CurrentBalance;
        Jar.CurrencyBalance = 99;
        Assert.Equal(0, Jar.Claim());
        // The first one has to wait for nothing, the second for ten minutes, all others for an hour.
        foreach (var seconds in new[] { 0, 600, 3600, 3600 })
        {
            Jar.CurrencyBalance = 100;
            if (seconds > 0)
            {
                Assert.Equal(0, Jar.Claim());
                Assert.Equal(seconds, Jar.ClaimWait.TotalSeconds);
                Jar.ClaimTime -= TimeSpan.FromSeconds(seconds);
            }
            Assert.Equal((100, 0), (Jar.Claim(), Jar.CurrencyBalance));
        }
        Assert.Equal(coins + 400, Player.CurrencyData.CurrentBalance);
    }

    [Fact]
    public void SoldItIsEmptyAndAfterTheLastTimeGone()
    {
        Jar.CurrencyBalance = 70;
        Assert.Equal(210, Jar.Sell(Row));
        Assert.Equal((0, 1, false), (Jar.CurrencyBalance, Jar.PurchaseCount, Jar.IsActive));
    }
}
