namespace Quillet.Tests;

/// <summary>The coin jar: how wins fill it, and how the player gets the coins.</summary>
public sealed class PiggyBankTests : GameTest
{
    private static readonly IapItem jarItem = new()
    {
        productId = "quillet.jar", iapType = "99", piggyround = "0",
        piggybankadjustcoins = "60", piggybanklimitcoins = "100", coinaccumulation = "0.5", accumulationlimit = "15",
        settlementinterval = "3,5,8", piggybankinterval = "10", piggybankmultiple = "3", piggybankfreecd = ["600", "3600"],
    };

    public PiggyBankTests()
    {
        StartGame();
        ConfigureShop(jarItem);
        Jar.IsActive = true;
    }

    private static PiggyBankData Jar => Player.PiggyBankData;

    private static void ConfigureShop(params IapItem[] items) => Player.BusinessData.ConfigData.SetUserConfigData(new UserConfig
    {
        ConfigStoreData = new IapStore { PiggyBankBeginLevel = "13", PiggyBankMaxCount = "1", listStore = new() { listItems = [.. items] } },
    });

    /// <param name="boughtJars">How often the player has bought the jar. In this test, the shop sells it only once.</param>
    [Theory]
    [InlineData(12, 0, false)]
    [InlineData(13, 0, true)]
    [InlineData(13, 1, false)]
    public void PlayersGetTheJarAtLevel13(int level, int boughtJars, bool hasJar)
    {
        Jar.IsActive = false;
        Jar.PurchaseCount = boughtJars;
        TestLevel.Open($"{level}");
        PlayFor(5);
        Assert.Equal(hasJar, CurrentDialog is PiggyBankDialog);
        Restart();
        StartGame();
        Assert.Equal(hasJar, Jar.IsActive);
    }

    /// <summary>Older versions had another kind of jar. The player gets a new one with 50 coins for it.</summary>
    [Fact]
    public void JarOfAnOlderVersionIsReplacedOnce()
    {
        Jar.CurrencyBalance = 20;
        CPlayerPrefs.SetString(PrefKeys.ABPurchase, "A");
        Restart();
        StartGame();
        Assert.Equal((50, false), (Jar.CurrencyBalance, Jar.IsActive));
        Jar.CurrencyBalance = 60;
        Restart();
        StartGame();
        Assert.Equal(60, Jar.CurrencyBalance);
    }

    /// <summary>A win adds half of its points as coins, at most 15, and not more than the jar can hold.</summary>
    [Theory]
    [InlineData(0, 10, 5, PiggyBankData.State.Little)]
    [InlineData(0, 37, 15, PiggyBankData.State.Little)]
    [InlineData(45, 37, 60, PiggyBankData.State.AboveLimit)]
    [InlineData(95, 37, 100, PiggyBankData.State.Full)]
    [InlineData(130, 37, 130, PiggyBankData.State.Full)]
    [InlineData(0, 1, 0, PiggyBankData.State.Empty)]
    public void WinAddsCoinsToTheJar(int before, int points, int after, PiggyBankData.State state)
    {
        Jar.CurrencyBalance = before;
        Assert.Equal(after - before, Jar.Settle(points).AddedCoins);
        Assert.Equal(after, Jar.CurrencyBalance);
        Assert.Equal(state, Jar.CurrentState);
        Restart();
        StartGame();
        Assert.Equal(after, Jar.CurrencyBalance);
        Assert.Equal("quillet.jar", Jar.ShowingIapList[0].productId);
    }

    /// <param name="shownFull">How often the full jar has been shown.</param>
    /// <param name="levelsSinceLast">Levels since it was shown last.</param>
    [Theory]
    [InlineData(99, 0, 0, true)]
    [InlineData(100, 0, 2, false)]
    [InlineData(100, 1, 3, true)]
    [InlineData(100, 2, 4, false)]
    [InlineData(100, 7, 7, false)]
    [InlineData(100, 7, 8, true)]
    public void FullJarIsShownLessAndLessOften(int coins, int shownFull, int levelsSinceLast, bool isShown)
    {
        Jar.CurrencyBalance = coins;
        Jar.FullPopuptimes = shownFull;
        Jar.AccountAnimationLevel = Player.LevelData.CurrentAbsLevel - levelsSinceLast;
        Assert.Equal(isShown, Jar.ShouldSettle(isNewestLevel: true));
        Assert.False(Jar.ShouldSettle(isNewestLevel: false));
        Jar.IsActive = false;
        Assert.False(Jar.ShouldSettle(isNewestLevel: true));
    }

    /// <param name="lastOffer">Level at which the jar was offered last. A higher one than the present comes from the save of another computer.</param>
    /// <param name="whenFull">What the player does with the full jar.</param>
    /// <param name="results">
    /// For each win from level 20 on: "." if the jar isn't shown, "-" if it shows the new coins, "!" if it also offers itself for sale.
    /// </param>
    [Theory]
    [InlineData(0, 20, -10, "", "-----!---!..-....-.......!.......-.......!")]
    [InlineData(0, 20, -10, "claims", "-----!---!---------!..-....-")]
    [InlineData(0, 20, -10, "buys", "-----!---!-----!---!-----!")]
    [InlineData(60, 2, 15, "", "-----!---------!---------!")]
    [InlineData(100, 20, 500, "", "!....-.......!")]
    public void JarIsOfferedWhenItGetsFullAndOtherwiseRarely(int coins, int points, int lastOffer, string whenFull, string results)
    {
        Player.BusinessData.ConfigData.IapStore!.PiggyBankMaxCount = "9";
        Jar.CurrencyBalance = coins;
        Jar.AccountLevel = Jar.AccountAnimationLevel = lastOffer;
        Assert.Equal(results, string.Concat(Enumerable.Range(20, results.Length).Select(Win)));

        char Win(int level)
        {
            (Player.LevelData.CurrentWorld, Player.LevelData.CurrentSubWorld, Player.LevelData.CurrentLevel) = LevelPositions.FromNumber(level);
            var settlement = new WaitingSettlement(points);
            var result = '.';
            while (settlement.EndCount == 0)
            {
                if (result == '.') result = '-';
                if (CurrentDialog is PiggyBankDialog offer)
                {
                    result = '!';
                    if (Jar.IsFull && whenFull == "claims") Jar.Claim();
                    if (Jar.IsFull && whenFull == "buys") Jar.CompletePurchase(jarItem);
                    offer.Close();
                }
                PlayFrame(0.2f);
            }
            return result;
        }
    }

    [Fact]
    public void FullJarIsFreeAfterAWaitingTime()
    {
        var coins = Player.CurrencyData.CurrentBalance;
        Jar.CurrencyBalance = 99;
        Assert.Equal(0, Jar.Claim());
        // The first full jar is free at once, the second after ten minutes, and all others after an hour.
        foreach (var seconds in new[] { 0, 600, 3600, 3600 })
        {
            Jar.CurrencyBalance = 100;
            if (seconds > 0)
            {
                Assert.Equal(0, Jar.Claim());
                Assert.Equal(seconds, Jar.TimeUntilFreeClaim.TotalSeconds);
                Jar.ClaimTime -= TimeSpan.FromSeconds(seconds);
            }
            Assert.Equal(100, Jar.Claim());
            Assert.Equal(0, Jar.CurrencyBalance);
        }
        Restart();
        StartGame();
        Assert.Equal((0, coins + 400), (Jar.CurrencyBalance, Player.CurrencyData.CurrentBalance));
        Assert.Equal(4, Jar.FreeClaimTimes);
        Assert.True(Jar.TimeUntilFreeClaim > TimeSpan.Zero);
    }

    [Fact]
    public void ButtonOnTheMapHasABadgeOnlyWhenTheJarIsFree()
    {
        SetFullJarWithWaitingTime();
        Jar.FreezeOffers();
        Stage.World.Add(MapPiggyBankButton.Create());
        var button = (SideButton)Stage.World.FindDeep("Jar")!;
        Assert.Equal("", button.BadgeText);
        // A video ends the waiting time in this way.
        Jar.ClaimTime -= Jar.TimeUntilFreeClaim;
        EventDispatcher.TriggerEvent(GlobalEvents.PiggyBankClaimTimeChanged);
        Assert.Equal("!", button.BadgeText);
    }

    [Theory]
    [InlineData(70, "empty")]
    [InlineData(100, "full")]
    public void BoughtJarIsEmptiedAndRemovedAfterTheLastPurchase(int coins, string reportedState)
    {
        Jar.CurrencyBalance = coins;
        Jar.Popuptimes = 4;
        Assert.Equal(3 * coins, Jar.CompletePurchase(jarItem));
        Assert.Equal(0, Jar.CurrencyBalance);
        Assert.Equal(1, Jar.PurchaseCount);
        Assert.False(Jar.IsActive);
        var reports = string.Join('\n', ReportFile.ReadLines());
        Assert.Contains($$"""{"content":"{{reportedState}}","popuptimes":"4"}""", reports);
        Assert.Contains("""{"abslevel":"1","Round":"0","tag":"campaign","Times":"1"}""", reports);
    }

    private static void SetFullJarWithWaitingTime()
    {
        Jar.CurrencyBalance = 100;
        Jar.FreeClaimTimes = 1;
        Jar.ClaimTime = Stage.Clock.Now;
    }

    private static void PressButton(string button, float seconds = 1)
    {
        ((Button)CurrentDialog!.Node.FindDeep(button)!).Press();
        PlayFor(seconds);
    }

    [Fact]
    public void VideoOpensAFullJarAtOnce()
    {
        SetFullJarWithWaitingTime();
        Player.BusinessData.ConfigData.GetCurrentUserConfig()!.ConfigADs = new() { PiggyBankRewardVideoConfig = new() { IsShown = true }, VideoMaxCount = 5 };
        Dialogs.ShowDialog(DialogType.ShopPiggyBankDialog);
        PlayFor(1);
        PressButton("Video");
        PressButton("Watch", seconds: 8);
        PressButton("Open");
        Assert.Equal(0, Jar.CurrencyBalance);
        Assert.Equal(2, Jar.FreeClaimTimes);
    }

    /// <summary>Shows the coins that a win adds to the jar, and counts how often its callback is called.</summary>
    private sealed class WaitingSettlement
    {
        public int EndCount;

        public WaitingSettlement(int points = 20)
        {
            var settlement = new PiggyBankSettlement();
            Stage.World.Add(new Node { Components = [settlement] });
            settlement.Begin(isNewestLevel: true, points, () => EndCount++);
        }
    }

    /// <param name="delay">Seconds until the player taps or presses the back key. After 8 seconds the animation has ended by itself.</param>
    [Theory]
    [InlineData(0.1f, false)]
    [InlineData(0.7f, false)]
    [InlineData(0.7f, true)]
    [InlineData(2, true)]
    [InlineData(8, false)]
    public void CoinsAreAddedAndTheWinContinuesHoweverTheAnimationEnds(float delay, bool taps)
    {
        Jar.CurrencyBalance = 20;
        var settlement = new WaitingSettlement();
        PlayFor(delay);
        if (taps) Tap((360, 640));
        else CurrentDialog?.OnBackPressed();
        PlayFor(2);
        // The key is ignored while a dialog is still opening, so it is pressed again.
        CurrentDialog?.OnBackPressed();
        PlayFor(1);
        Assert.Equal(30, Jar.CurrencyBalance);
        Assert.Equal(1, settlement.EndCount);
    }

    [Fact]
    public void WinWaitsForThePurchaseOfTheFullJar()
    {
        Jar.CurrencyBalance = 95;
        var coins = Player.CurrencyData.CurrentBalance;
        var settlement = new WaitingSettlement();
        PlayFor(6);
        PressButton("Buy", seconds: 20);
        ((Button)Stage.Persistent.FindDeep(nameof(TestPurchase))!.FindDeep("Buy")!).Press();
        Assert.Equal(0, Jar.CurrencyBalance);
        Assert.Equal(coins + 300, Player.CurrencyData.CurrentBalance);
        PlayFor(4);
        Assert.Equal(0, settlement.EndCount);
        PressButton("Collect");
        Assert.Equal(1, settlement.EndCount);
        Restart();
        StartGame();
        Assert.Equal((0, coins + 300), (Jar.CurrencyBalance, Player.CurrencyData.CurrentBalance));
    }
}
