namespace Quillet.Tests.LiveOps;

/// <summary>The daily gifts, and the lucky wheel that some of them contain.</summary>
public class DailyGiftTests : GameTest
{
    private static UserConfigGiftReward Config => Player.BusinessData.ConfigData.RewardConfig!;
    private static MapSidebar Sidebar => Stage.World.FindDeep<MapSidebar>()!;

    public DailyGiftTests()
    {
        StartGame();
        Player.PlayerData.LastDailySignClaimDate = DateTime.UnixEpoch;
    }

    /// <summary>Configures rounds of daily gifts with so many coins.</summary>
    private static void ConfigureGifts(params int[][] rounds) => Config.DailySign!.DailyGifts =
        [.. rounds.Select(static coins => new UserConfigDailyGiftRound
        {
            Items = [.. coins.Select(static count => new UserConfigDailyGiftItem { Coins = count })],
        })];

    /// <summary>Configures a daily gift with a spin of the wheel, which always stops at one sector.</summary>
    private static void ConfigureSpin(int sector)
    {
        Config.DailySign!.DailyGifts = [new() { Items = [new() { WheelTimes = 1 }] }];
        Config.LuckyWheelRewadCount = "2, 20, 1, 50, 30, 25, 15, 100";
        Config.LuckyWheelProbability = string.Join(',', Enumerable.Range(0, 8).Select(i => i == sector ? 10 : 0));
    }

    /// <summary>Plays until a condition is met, for 30 seconds of game time at most.</summary>
    private static void WaitFor(Func<bool> condition)
    {
        for (var left = 30f; left > 0 && !condition(); left -= FrameTime) PlayFrame();
        Assert.True(condition());
    }

    [Theory, InlineData("UTC"), InlineData("America/Los_Angeles"), InlineData("Asia/Tokyo")]
    public void SecondRoundOfGiftsIsRepeated(string timeZone)
    {
        ConfigureGifts([1, 2], [30]);
        Stage.Clock.TimeZone = TimeZoneInfo.FindSystemTimeZoneById(timeZone);
        var midnight = new DateTimeOffset(2026, 12, 31, 0, 0, 0, Stage.Clock.TimeZone.BaseUtcOffset);
        Stage.Clock.SetNow(midnight.AddMinutes(-1));
        List<int?> receivedCoins = [];
        for (var day = 0; day < 5; day++)
        {
            receivedCoins.Add(DailySignController.Claim()?.Day.Coins);
            Assert.Null(DailySignController.Claim());
            // A changed configuration applies only to new rounds.
            if (day == 0) ConfigureGifts([7, 7, 7], [40]);
            // The next gift is available right after midnight.
            Stage.Clock.SetNow(midnight.AddDays(day));
            Assert.False(DailySignController.isCanClaim());
            Stage.Clock.SetNow(Stage.Clock.UtcNow.AddSeconds(1));
        }
        Assert.Equal([1, 2, 40, 40, 40], receivedCoins);

        // The number of claimed gifts can come from the save of another computer, and be too high.
        Player.PlayerData.DailySignClaimCount = 9;
        Assert.Equal(1, DailySignController.Claim()!.DayNumber);
    }

    /// <summary>While the gift is shown, it can be claimed in another way, for example by switching to the save of another computer.</summary>
    [Fact]
    public void PanelClosesIfTheGiftWasClaimedInAnotherWay()
    {
        ConfigureGifts([20, 30, 40]);
        OpenMap();
        WaitFor(static () => Stage.World.FindDeep("Daily gifts") is not null);
        PlayFor(0.3f);
        Assert.NotNull(DailySignController.Claim());
        Sidebar.HidePanel();
        WaitFor(static () => Stage.World.FindDeep("Daily gifts") is null);
    }

    /// <summary>The gift's panel opens by itself only after the map has shown new levels. Until then the player can claim the gift in its tab.</summary>
    [Fact]
    public void GiftClaimedBeforeItsPanelOpensIsNotShownAgain()
    {
        OpenMap();
        PlayFor(1);
        Player.ProcessData.Show13UserGuid = true;
        PlayFor(1);
        Assert.NotNull(DailySignController.Claim());
        Player.ProcessData.Show13UserGuid = false;
        PlayFor(2);
        Assert.Equal(-1, Sidebar.OpenTab);
    }

    [Fact]
    public void FirstVisitOfTheMapClaimsTheDailyGift()
    {
        ConfigureGifts([20, 30, 40]);
        var coins = Player.CurrencyData.CurrentBalance;
        OpenMap();
        WaitFor(static () => CurrentDialog is DailyGiftClaimDialog);
        Assert.Equal(coins + 20, Player.CurrencyData.CurrentBalance);

        WaitFor(static () => CurrentDialog is null && Sidebar.OpenTab < 0);
        Assert.Equal(0, CoinFlight.HiddenCoins);

        OpenMap();
        PlayFor(4);
        Assert.Equal(-1, Sidebar.OpenTab);
        Assert.Equal(coins + 20, Player.CurrencyData.CurrentBalance);

        // Closing the panel early claims the gift, too. Leaving the map claims it without a dialog.
        Stage.Clock.SetNow(Stage.Clock.UtcNow.AddDays(1));
        OpenMap();
        WaitFor(static () => Sidebar.OpenTab == MapTab.DailyGift);
        PlayFor(0.6f);
        Stage.Input.KeyDown(Key.Escape);
        WaitFor(static () => CurrentDialog is DailyGiftClaimDialog);
        Stage.Clock.SetNow(Stage.Clock.UtcNow.AddDays(1));
        OpenMap();
        WaitFor(static () => Sidebar.OpenTab == MapTab.DailyGift);
        PlayFor(0.6f);
        OpenNewestLevel();
        PlayUntilScene(SceneNames.Play);
        Assert.Equal(coins + 90, Player.CurrencyData.CurrentBalance);
        Assert.Null(CurrentDialog);
    }

    /// <summary>A tutorial leads the player to the new sub-world first.</summary>
    [Fact]
    public void GiftWaitsForTheTutorialOfTheSecondSubWorld()
    {
        SetNewestLevel(13);
        OpenMap();
        WaitFor(static () => Stage.World.FindDeep("SubGuide") is not null);
        PlayFor(2);
        Assert.True(Sidebar.OpenTab < 0);
        Stage.Input.KeyDown(Key.Escape);
        WaitFor(static () => Sidebar.OpenTab == MapTab.DailyGift);
    }

    /// <summary>
    /// The player opens the gift's tab, or another dialog, just before the gift would open by itself. It must open once, and not over the dialog.
    /// </summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void GiftOpensOnceIfThePlayerIsFaster(bool opensDialog)
    {
        OpenMap();
        PlayFor(0.6f);
        if (opensDialog)
        {
            Dialogs.ShowDialog(DialogType.QuitDialog);
            PlayFor(4);
            Assert.Equal(-1, Sidebar.OpenTab);
            CurrentDialog!.Close();
        }
        else Sidebar.ClickButton(MapTab.DailyGift);

        WaitFor(static () => CurrentDialog is DailyGiftClaimDialog);
        WaitFor(static () => CurrentDialog is null && Sidebar.OpenTab < 0);
        PlayFor(4);
        Assert.Equal(-1, Sidebar.OpenTab);
    }

    /// <summary>Every seventh day has two gifts. They must not overlap the number of the day or the countdown.</summary>
    [Fact]
    public void GiftsDoNotOverlapTheirDayOrCountdown()
    {
        var day = Stage.World.Add(new DailySignItem(20, new() { Coins = 100, WheelTimes = 1 }, false) { OnClaim = static () => { } });
        day.SetState(SignItemState.Next, isTodaysGift: false);
        PlayFor(0.1f);
        var gifts = day.Children.OfType<Row>().Single();
        var left = gifts.X - gifts.Width / 2;
        var right = gifts.X + gifts.Width / 2;
        var number = day.FindDeep("Day")!;
        var countdown = day.Children.OfType<Column>().Last();
        Assert.InRange(left - (number.X + number.Width / 2 - day.Width / 2), 12, 40);
        Assert.InRange(day.Width / 2 + countdown.X - countdown.Width / 2 - right, 12, 40);
    }

    [Fact]
    public void TapClaimsTheGiftOnce()
    {
        ConfigureGifts([20, 30, 40]);
        var coins = Player.CurrencyData.CurrentBalance;
        OpenMap();
        WaitFor(static () => Sidebar.OpenTab == MapTab.DailyGift);
        PlayFor(0.45f);
        Tap(Stage.World.FindDeep("Take")!);
        Assert.IsType<DailyGiftClaimDialog>(CurrentDialog);

        var claimClicks = 0;
        EventDispatcher.AddEventListener(GlobalEvents.DailySignClaimClicked, () => claimClicks++);
        // Another tap closes the dialog.
        PlayFor(0.6f);
        Tap(Stage.Screen.Size / 2);
        Assert.Null(CurrentDialog);

        PlayFor(4);
        Assert.Equal(coins + 20, Player.CurrencyData.CurrentBalance);
        Assert.Equal(0, claimClicks);
    }

    /// <summary>The sectors are arranged clockwise, so the disc turns counterclockwise to bring one to the top.</summary>
    [Fact]
    public void WheelStopsAtTheDrawnSector()
    {
        for (var sector = 0; sector < LuckyWheel.Sectors.Count; sector++)
        {
            ConfigureSpin(sector);
            Dialogs.ShowDialog(DialogType.DailyGiftWheel);
            WaitFor(static () => CurrentDialog!.Node.FindDeep("Stop") is not null);
            ((Button)CurrentDialog!.Node.FindDeep("Stop")!).Press();
            // Another dialog covers the wheel for a while.
            Dialogs.ShowDialog(DialogType.DailySignHelp);
            PlayFor(1);
            CurrentDialog!.Close();
            // The prize is shown after five seconds at most.
            PlayFor(5);
            Assert.NotNull(CurrentDialog!.Node.FindDeep("Collect"));
            Assert.Equal(sector * 45, (CurrentDialog!.Node.FindDeep("Disc")!.Rotation + 720) % 360);
            // The sector's text is upright.
            Assert.Equal(0, MathF.IEEERemainder(CurrentDialog.Node.FindDeep($"Sector{sector}")!.WorldRotation, 360), 0.01f);
            ((Button)CurrentDialog.Node.FindDeep("Collect")!).Press();
            WaitFor(static () => CurrentDialog is null);
        }
    }

    /// <summary>A half price lasts only half an hour, so it must not start while the game is closed.</summary>
    [Fact]
    public void HalfPriceFromTheWheelStartsWithTheNextGame()
    {
        ConfigureSpin(4);
        for (var i = 0; i < 5; i++) DailyBox.CountWin();
        OpenMap();
        WaitFor(static () => CurrentDialog is DailySignGiftWheelDialog);
        Stage.Quit();
        Restart();
        Stage.Clock.SetNow(Stage.Clock.UtcNow.AddHours(3));
        StartGame();
        Assert.True(Player.SkillData.IsHintHalfTime());
    }

    [Theory]
    [InlineData("stop")]
    [InlineData("leave")]
    [InlineData("close the window")]
    public void PrizeOfTheWheelIsPaidOnceHoweverTheSpinEnds(string action)
    {
        ConfigureSpin(3);
        for (var i = 0; i < 5; i++) DailyBox.CountWin();
        var coins = Player.CurrencyData.CurrentBalance;
        OpenMap();
        WaitFor(static () => CurrentDialog is DailySignGiftWheelDialog && CurrentDialog.Node.FindDeep("Stop") is not null);
        Assert.Equal(coins, Player.CurrencyData.CurrentBalance);
        Assert.Equal(50, Player.PlayerData.RewardCacheData.Value.Coins);

        if (action == "stop")
        {
            ((Button)CurrentDialog!.Node.FindDeep("Stop")!).Press();
            Assert.Equal(coins + 50, Player.CurrencyData.CurrentBalance);
            Stage.Input.KeyDown(Key.Escape);
            WaitFor(static () => CurrentDialog!.Node.FindDeep("Collect") is not null);
            ((Button)CurrentDialog!.Node.FindDeep("Collect")!).Press();
            // The next popup opens when the gift is closed.
            WaitFor(static () => CurrentDialog is DailyRewardDialog);
        }
        else if (action == "leave") OpenNewestLevel();
        else
        {
            Restart();
            StartGame();
        }
        Assert.Equal(coins + 50, Player.CurrencyData.CurrentBalance);
        Assert.Equal(0, Player.PlayerData.RewardCacheData.Value.Coins);
    }

    [Theory]
    [InlineData("1,2,3,4,5,6,7,8", "0,0,0,0,0,0,0,0", false)]
    [InlineData("1,2,3,4,5,6,7,8", "", false)]
    [InlineData("1,2,3", "1,1,1,1,1,1,1,1", false)]
    [InlineData("1,2,3,4,5,6,7,8", "2,-1,1,1,1,1,1,1", false)]
    [InlineData(" 1,2,3,4,5,6,7,8 ", "0,0,0,0,0,0,0, 1", true)]
    public void InvalidWheelsAreRejected(string amounts, string weights, bool isValid) =>
        Assert.Equal(isValid, LuckyWheel.Parse(new() { LuckyWheelRewadCount = amounts, LuckyWheelProbability = weights }) is not null);
}
