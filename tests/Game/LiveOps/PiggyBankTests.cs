namespace Quillet.Tests;

/// <summary>How the piggy bank fills, and how it is emptied.</summary>
public sealed class PiggyBankTests : GameTest
{
    private static readonly IapItem Row = new()
    {
        productId = "quillet.jar", iapType = "99", piggyround = "0",
        piggybankadjustcoins = "60", piggybanklimitcoins = "100", coinaccumulation = "0.5", accumulationlimit = "15",
        settlementinterval = "3,5,8", piggybankinterval = "10", piggybankmultiple = "3", piggybankfreecd = ["600", "3600"],
    };

    public PiggyBankTests()
    {
        StartGame();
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
        StartGame();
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
        Assert.Equal(settles, Jar.ShouldSettle(newest: true));
        Assert.False(Jar.ShouldSettle(newest: false));
        Jar.IsActive = false;
        Assert.False(Jar.ShouldSettle(newest: true));
    }

    /// <summary>
    /// Win after win, from level 20 on. "." means that nothing is seen of it, "-" that it takes its coins, "!" that it offers itself besides.
    /// </summary>
    /// <param name="last">The level at which it has offered itself before; one that lies ahead was another game's.</param>
    /// <param name="whenFull">What the player does with it then.</param>
    [Theory]
    [InlineData(0, 20, -10, "", "-----!---!..-....-.......!.......-.......!")]
    [InlineData(0, 20, -10, "claims", "-----!---!---------!..-....-")]
    [InlineData(0, 20, -10, "buys", "-----!---!-----!---!-----!")]
    [InlineData(60, 2, 15, "", "-----!---------!---------!")]
    [InlineData(100, 20, 500, "", "!....-.......!")]
    public void ItOffersItselfWhenItGetsFullAndElseSeldom(int coins, int points, int last, string whenFull, string seen)
    {
        Player.BusinessData.ConfigData.IapStore!.PiggyBankMaxCount = "9";
        (Jar.CurrencyBalance, Jar.AccountLevel, Jar.AccountAnimationLevel) = (coins, last, last);
        Assert.Equal(seen, string.Concat(Enumerable.Range(20, seen.Length).Select(Win)));

        char Win(int level)
        {
            (Player.LevelData.CurrentWorld, Player.LevelData.CurrentSubWorld, Player.LevelData.CurrentLevel) = LevelData.FromAbsoluteLevel(level);
            var (win, sign) = (new Waiting(points), '.');
            while (win.Ended == 0)
            {
                if (sign == '.') sign = '-';
                if (DialogController.instance!.current is PiggyBankDialog offer)
                {
                    sign = '!';
                    if (Jar.IsFull && whenFull == "claims") Jar.Claim();
                    if (Jar.IsFull && whenFull == "buys") Jar.CompletePurchase(Row);
                    offer.Close();
                }
                PlayFrame(0.2f);
            }
            return sign;
        }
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
                Assert.Equal(seconds, Jar.TimeUntilFreeClaim.TotalSeconds);
                Jar.ClaimTime -= TimeSpan.FromSeconds(seconds);
            }
            Assert.Equal((100, 0), (Jar.Claim(), Jar.CurrencyBalance));
        }
        Assert.Equal(coins + 400, Player.CurrencyData.CurrentBalance);
    }

    [Fact]
    public void OnTheMapItCallsOnlyWhenItIsFree()
    {
        (Jar.CurrencyBalance, Jar.FreeClaimTimes, Jar.ClaimTime) = (100, 1, Stage.Clock.Now);
        Jar.FreezeOffers();
        Stage.World.Add(MapPiggyBankButton.Create());
        var door = (SideButton)Stage.World.FindDeep("Jar")!;
        Assert.Equal("", door.BadgeText);
        // As a video does.
        Jar.ClaimTime -= Jar.TimeUntilFreeClaim;
        EventDispatcher.TriggerEvent(GlobalEvents.PiggyBankClaimTimeChanged);
        Assert.Equal("!", door.BadgeText);
    }

    [Theory]
    [InlineData(70, "empty")]
    [InlineData(100, "full")]
    public void SoldItIsEmptyAndAfterTheLastTimeGone(int coins, string told)
    {
        (Jar.CurrencyBalance, Jar.Popuptimes) = (coins, 4);
        Assert.Equal(3 * coins, Jar.CompletePurchase(Row));
        Assert.Equal((0, 1, false), (Jar.CurrencyBalance, Jar.PurchaseCount, Jar.IsActive));
        var reports = string.Join('\n', ReportFile.Read());
        Assert.Contains($$"""{"content":"{{told}}","popuptimes":"4"}""", reports);
        Assert.Contains("""{"abslevel":"1","Round":"0","tag":"campaign","Times":"1"}""", reports);
    }

    private static Node Shown => DialogController.instance!.current!.Node;

    private static void Press(string button, float seconds = 1)
    {
        ((Button)Shown.FindDeep(button)!).Press();
        PlayFor(seconds);
    }

    [Fact]
    public void AVideoOpensAFullOneAtOnce()
    {
        (Jar.CurrencyBalance, Jar.FreeClaimTimes, Jar.ClaimTime) = (100, 1, Stage.Clock.Now);
        Player.BusinessData.ConfigData.GetCurrentUserConfig()!.ConfigADs = new() { PiggyBankRewardVideoConfig = new() { IsShown = true }, VideoMaxCount = 5 };
        DialogController.instance!.ShowDialog(DialogType.ShopPiggyBankDialog);
        PlayFor(1);
        Press("Video");
        Press("Watch", seconds: 8);
        Press("Open");
        Assert.Equal((0, 2), (Jar.CurrencyBalance, Jar.FreeClaimTimes));
    }

    /// <summary>A win that waits for its settlement, and how often it went on.</summary>
    private sealed class Waiting
    {
        public int Ended;

        public Waiting(int points = 20)
        {
            var settlement = new PiggyBankSettlement();
            Stage.World.Add(new Node { Components = [settlement] });
            settlement.Begin(newest: true, points, () => Ended++);
        }
    }

    /// <summary>By which key, after how long; none to let it end by itself.</summary>
    [Theory]
    [InlineData(0.1f, false)]
    [InlineData(0.7f, false)]
    [InlineData(0.7f, true)]
    [InlineData(2, true)]
    [InlineData(8, false)]
    public void EveryWayOutOfASettlementLeavesTheCoinsAndLetsTheWinGoOn(float after, bool tap)
    {
        Jar.CurrencyBalance = 20;
        var win = new Waiting();
        PlayFor(after);
        if (tap) Tap((360, 640));
        else DialogController.instance!.current?.onBackPressed();
        PlayFor(2);
        // Not before it has come in.
        DialogController.instance!.current?.onBackPressed();
        PlayFor(1);
        Assert.Equal((30, 1), (Jar.CurrencyBalance, win.Ended));
    }

    [Fact]
    public void AWinWaitsUntilTheFullJarIsBoughtAndPraised()
    {
        Jar.CurrencyBalance = 95;
        var coins = Player.CurrencyData.CurrentBalance;
        var win = new Waiting();
        PlayFor(6);
        Press("Buy", seconds: 20);
        ((Button)Stage.Persistent.FindDeep(nameof(TestPurchase))!.FindDeep("Buy")!).Press();
        Assert.Equal((0, coins + 300), (Jar.CurrencyBalance, Player.CurrencyData.CurrentBalance));
        PlayFor(4);
        Assert.Equal(0, win.Ended);
        Press("Collect");
        Assert.Equal(1, win.Ended);
    }
}
