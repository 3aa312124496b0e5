namespace Quillet.Tests.LiveOps;

/// <summary>A gift a day, and the wheel that some of them turn.</summary>
public class DailyGiftTests : GameTest
{
    private static DataManager Player => AppFacade.Instance.GetDataManager;
    private static UserConfigGiftReward Config => Player.BusinessData.ConfigData.RewardConfig!;
    private static MapSidebar Sidebar => Stage.World.FindDeep<MapSidebar>()!;
    private static Dialog? Shown => DialogController.instance?.current;

    public DailyGiftTests()
    {
        StartGame();
        Player.PlayerData.LastDailySignClaimDate = DateTime.UnixEpoch;
    }

    /// <summary>Rounds of days that bring so many coins.</summary>
    private static void Give(params int[][] rounds) => Config.DailySign!.DailyGifts =
        [.. rounds.Select(static coins => new UserConfigDailyGiftRound
        {
            Items = [.. coins.Select(static count => new UserConfigDailyGiftItem { Coins = count })],
        })];

    /// <summary>A wheel that stops at one sector only, turned today.</summary>
    private static void GiveSpin(int sector)
    {
        Config.DailySign!.DailyGifts = [new() { Items = [new() { WheelTimes = 1 }] }];
        (Config.LuckyWheelRewadCount, Config.LuckyWheelProbability) =
            ("2, 20, 1, 50, 30, 25, 15, 100", string.Join(',', Enumerable.Range(0, 8).Select(i => i == sector ? 10 : 0)));
    }

    private static void Visit()
    {
        AppFacade.Instance.GetSceneLoadManager.LoadScene(SceneNames.Map);
        PlayUntil(static () => MapWorld.main?.currentLevel is not null);
    }

    private static void WaitFor(Func<bool> come)
    {
        for (var left = 30f; left > 0 && !come(); left -= FrameTime) PlayFrame();
        Assert.True(come());
    }

    [Fact]
    public void TheSecondRoundComesAgainAndAgain()
    {
        Give([1, 2], [30]);
        Stage.Clock.SetNow(new DateTimeOffset(2026, 12, 30, 23, 59, 0, TimeSpan.Zero));
        List<int?> got = [];
        for (var day = 0; day < 5; day++)
        {
            got.Add(DailySignController.Claim()?.Day.Coins);
            Assert.Null(DailySignController.Claim());
            // What the configuration says now counts for new rounds only.
            if (day == 0) Give([7, 7, 7], [40]);
            // Not at midnight, but right after it.
            Stage.Clock.SetNow(new DateTimeOffset(2026, 12, 31, 0, 0, 0, TimeSpan.Zero).AddDays(day));
            Assert.False(DailySignController.isCanClaim());
            Stage.Clock.SetNow(Stage.Clock.UtcNow.AddSeconds(1));
        }
        Assert.Equal([1, 2, 40, 40, 40], got);

        // The cloud knows another count than this computer.
        Player.PlayerData.DailySignClaimCount = 9;
        Assert.Equal(1, DailySignController.Claim()!.DayNumber);
    }

    /// <summary>The game of another computer may have come while the gift was on show.</summary>
    [Fact]
    public void AGiftThatWasTakenMeanwhileIsNoLongerTried()
    {
        Give([20, 30, 40]);
        Visit();
        WaitFor(static () => Stage.World.FindDeep("Daily gifts") is not null);
        PlayFor(0.3f);
        Assert.NotNull(DailySignController.Claim());
        Sidebar.HidePanel();
        WaitFor(static () => Stage.World.FindDeep("Daily gifts") is null);
    }

    /// <summary>Its panel waits until the map has shown the new road, but its tab doesn't.</summary>
    [Fact]
    public void AGiftThatWasTakenWhileTheRoadUnfoldsIsNotShownAgain()
    {
        Visit();
        PlayFor(1);
        Player.ProcessData.Show13UserGuid = true;
        PlayFor(1);
        Assert.NotNull(DailySignController.Claim());
        Player.ProcessData.Show13UserGuid = false;
        PlayFor(2);
        Assert.Equal(-1, Sidebar.OpenTab);
    }

    [Fact]
    public void TheFirstVisitOfADayTakesItsGift()
    {
        Give([20, 30, 40]);
        var coins = Player.CurrencyData.CurrentBalance;
        Visit();
        WaitFor(static () => Shown is DailyGiftClaimDialog);
        Assert.Equal(coins + 20, Player.CurrencyData.CurrentBalance);
        WaitFor(static () => Shown is null && Sidebar.OpenTab < 0);
        Assert.Equal(0, CoinFlight.HiddenCoins);

        Visit();
        PlayFor(4);
        Assert.Equal((-1, coins + 20), (Sidebar.OpenTab, Player.CurrencyData.CurrentBalance));

        // Whoever closes the panel before it has taken the gift gets it all the same, and whoever leaves gets it quietly.
        Stage.Clock.SetNow(Stage.Clock.UtcNow.AddDays(1));
        Visit();
        WaitFor(static () => Sidebar.OpenTab == MapTab.DailyGift);
        PlayFor(0.6f);
        Stage.Input.KeyDown(Key.Escape);
        WaitFor(static () => Shown is DailyGiftClaimDialog);
        Stage.Clock.SetNow(Stage.Clock.UtcNow.AddDays(1));
        Visit();
        WaitFor(static () => Sidebar.OpenTab == MapTab.DailyGift);
        PlayFor(0.6f);
        CUtils.Go(0);
        PlayUntil(static () => Stage.Scenes.Active == SceneNames.Play);
        Assert.Equal((coins + 90, null), (Player.CurrencyData.CurrentBalance, Shown));
    }

    /// <summary>They are led on to the new place first.</summary>
    [Fact]
    public void TheGiftWaitsForWhoComesToTheSecondSubWorld()
    {
        (Player.LevelData.UnlockedWorld, Player.LevelData.UnlockedSubWorld, Player.LevelData.UnlockedLevel) = LevelData.FromAbsoluteLevel(13);
        Visit();
        WaitFor(static () => Stage.World.FindDeep("SubGuide") is not null);
        PlayFor(2);
        Assert.True(Sidebar.OpenTab < 0);
        Stage.Input.KeyDown(Key.Escape);
        WaitFor(static () => Sidebar.OpenTab == MapTab.DailyGift);
    }

    /// <summary>It would come by itself a moment later: once, and not over what the player has opened meanwhile.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void WhoIsFasterThanTheGiftMeetsItOnce(bool elsewhere)
    {
        Visit();
        PlayFor(0.6f);
        if (elsewhere)
        {
            DialogController.instance!.ShowDialog(DialogType.QuitDialog);
            PlayFor(4);
            Assert.Equal(-1, Sidebar.OpenTab);
            Shown!.Close();
        }
        else Sidebar.ClickButton(MapTab.DailyGift);
        WaitFor(static () => Shown is DailyGiftClaimDialog);
        WaitFor(static () => Shown is null && Sidebar.OpenTab < 0);
        PlayFor(4);
        Assert.Equal(-1, Sidebar.OpenTab);
    }

    /// <summary>Each seventh day brings two things, and its clock takes room from them.</summary>
    [Fact]
    public void TomorrowsGiftsKeepOffTheNumberOfTheirDay()
    {
        var day = Stage.World.Add(new DailySignItem(20, new() { Coins = 100, WheelTimes = 1 }, false) { OnClaim = static () => { } });
        day.SetState(SignItemState.wait_claim, today: false);
        PlayFor(0.1f);
        var gifts = day.Children.OfType<Row>().Single();
        var (left, right) = (gifts.X - gifts.Width / 2, gifts.X + gifts.Width / 2);
        var (tab, clock) = (day.FindDeep("Day")!, day.Children.OfType<Column>().Last());
        Assert.InRange(left - (tab.X + tab.Width / 2 - day.Width / 2), 12, 40);
        Assert.InRange(day.Width / 2 + clock.X - clock.Width / 2 - right, 12, 40);
    }

    [Fact]
    public void ATouchTakesTodaysGiftOnce()
    {
        Give([20, 30, 40]);
        var coins = Player.CurrencyData.CurrentBalance;
        Visit();
        WaitFor(static () => Sidebar.OpenTab == MapTab.DailyGift);
        PlayFor(0.45f);
        Tap(Stage.World.FindDeep("Take")!);
        Assert.IsType<DailyGiftClaimDialog>(Shown);
        var asked = 0;
        EventDispatcher.AddEventListener(GlobalEvents.DailySignClaimClicked, () => asked++);
        // Another one ends the look at it.
        PlayFor(0.6f);
        Tap(Stage.Screen.Size / 2);
        Assert.Null(Shown);
        PlayFor(4);
        Assert.Equal((coins + 20, 0), (Player.CurrencyData.CurrentBalance, asked));
    }

    /// <summary>Sectors lie clockwise, so the disc has to turn against the clock to bring one up.</summary>
    [Fact]
    public void TheWheelRestsOnWhatWasDrawn()
    {
        for (var sector = 0; sector < LuckyWheel.Sectors.Count; sector++)
        {
            GiveSpin(sector);
            DialogController.instance!.ShowDialog(DialogType.DailyGiftWheel);
            WaitFor(static () => Shown!.Node.FindDeep("Stop") is not null);
            ((Button)Shown!.Node.FindDeep("Stop")!).Press();
            // Something else has its turn meanwhile.
            DialogController.instance.ShowDialog(DialogType.DailySignHelp);
            PlayFor(1);
            Shown!.Close();
            // Nobody waits longer for a prize.
            PlayFor(5);
            Assert.NotNull(Shown!.Node.FindDeep("Collect"));
            Assert.Equal(sector * 45, (Shown!.Node.FindDeep("Disc")!.Rotation + 720) % 360);
            // With its number on top.
            Assert.Equal(0, MathF.IEEERemainder(Shown.Node.FindDeep($"Sector{sector}")!.WorldRotation, 360), 0.01f);
            Shown.Close();
            PlayFor(1);
        }
    }

    /// <summary>It lasts half an hour.</summary>
    [Fact]
    public void AHalfPriceFromTheWheelWaitsForWhoHasClosedTheWindow()
    {
        GiveSpin(4);
        for (var i = 0; i < 5; i++) DailyGiftButton.CountWin();
        Visit();
        WaitFor(static () => Shown is DailySignGiftWheelDialog);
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
    public void HoweverTheSpinEndsItsPrizeComesOnce(string way)
    {
        GiveSpin(3);
        for (var i = 0; i < 5; i++) DailyGiftButton.CountWin();
        var coins = Player.CurrencyData.CurrentBalance;
        Visit();
        WaitFor(static () => Shown is DailySignGiftWheelDialog && Shown.Node.FindDeep("Stop") is not null);
        Assert.Equal((coins, 50), (Player.CurrencyData.CurrentBalance, Player.PlayerData.RewardCacheData.Value.Coins));
        if (way == "stop")
        {
            ((Button)Shown!.Node.FindDeep("Stop")!).Press();
            Assert.Equal(coins + 50, Player.CurrencyData.CurrentBalance);
            Stage.Input.KeyDown(Key.Escape);
            WaitFor(static () => Shown!.Node.FindDeep("Collect") is not null);
            ((Button)Shown!.Node.FindDeep("Collect")!).Press();
            // The gift has ended, and whatever waited for that goes on.
            WaitFor(static () => Shown is DailyRewardDialog);
        }
        else if (way == "leave") CUtils.Go(0);
        else
        {
            Restart();
            StartGame();
        }
        Assert.Equal((coins + 50, 0), (Player.CurrencyData.CurrentBalance, Player.PlayerData.RewardCacheData.Value.Coins));
    }

    [Theory]
    [InlineData("1,2,3,4,5,6,7,8", "0,0,0,0,0,0,0,0", false)]
    [InlineData("1,2,3,4,5,6,7,8", "", false)]
    [InlineData("1,2,3", "1,1,1,1,1,1,1,1", false)]
    [InlineData("1,2,3,4,5,6,7,8", "2,-1,1,1,1,1,1,1", false)]
    [InlineData(" 1,2,3,4,5,6,7,8 ", "0,0,0,0,0,0,0, 1", true)]
    public void AWheelFromWhichNothingCanBeDrawnIsRefused(string amounts, string weights, bool good) =>
        Assert.Equal(good, LuckyWheel.Parse(new() { LuckyWheelRewadCount = amounts, LuckyWheelProbability = weights }) is not null);
}
