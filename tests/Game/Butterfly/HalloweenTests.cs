namespace Quillet.Tests.Butterfly;

/// <summary>The nights of Halloween: when their door is there, and what is the player's after each win, loss and midnight.</summary>
public sealed class HalloweenTests : GameTest
{
    private static DataManager Player => AppFacade.Instance.GetDataManager;
    private static BigActivitysData Nights => Player.BigActivitysdata;
    private static LocalHalloweenData Progress => Nights.localHalloweenData;
    private static HolidayMode Mode => PlayMode.All.OfType<HolidayMode>().Single();

    private static void Begin(string now, int level = 100, bool offline = false)
    {
        Stage.Clock.SetNow(DateTimeOffset.Parse(now + "Z", System.Globalization.CultureInfo.InvariantCulture));
        StartGame(prepare: () => Stage.Web.Offline = offline);
        (Player.LevelData.UnlockedWorld, Player.LevelData.UnlockedSubWorld, Player.LevelData.UnlockedLevel) = LevelData.FromAbsoluteLevel(level);
        var asked = Stage.Clock.RealTime;
        Nights.RefreshStates();
        PlayUntil(() => offline || Nights.IsServerTimeKnown && Stage.Clock.RealTime > asked + 1);
    }

    /// <summary>Turns and levels that are won, and the day on which the home screen is looked at.</summary>
    [Theory]
    [InlineData("2027-10-22T12:00", 34, 0, 0, "")]
    [InlineData("2027-10-22T12:00", 35, 0, 0, "play")]
    [InlineData("2027-10-21T23:59", 100, 0, 0, "")]
    [InlineData("2027-10-22T12:00", 100, 0, 5, "play")]
    [InlineData("2027-10-22T12:00", 100, 1, 5, "tomorrow")]
    [InlineData("2027-11-01T12:00", 100, 1, 4, "play")]
    [InlineData("2027-11-01T12:00", 100, 1, 5, "")]
    [InlineData("2027-11-02T00:00", 100, 0, 0, "")]
    public void TheDoorIsThereWhileThereIsSomethingBehindIt(string now, int level, int turn, int won, string door)
    {
        Begin(now, level);
        (Progress.turn, Progress.playedLevel) = (turn, won);
        Assert.Equal(door, !HalloweenEnter.IsOpen ? "" : Progress.isCanPlayHalloween() ? "play" : "tomorrow");
    }

    /// <summary>It is there with the next look at the map after the service is.</summary>
    [Fact]
    public void WithoutAServiceThereIsNoDoor()
    {
        Begin("2027-10-22T12:00", offline: true);
        PlayFor(2);
        Assert.False(HalloweenEnter.IsOpen);
        GoOnline();
        AppFacade.Instance.GetSceneLoadManager.LoadScene(SceneNames.Map);
        PlayUntil(static () => HalloweenEnter.IsOpen);
    }

    /// <summary>Whoever is killed after the last butterfly has all that it brought, once; whoever is killed before begins the turn anew.</summary>
    [Theory]
    [InlineData(true, 3, 3)]
    [InlineData(false, 0, 2)]
    public void ALevelIsWonWholeOrNotAtAll(bool won, int level, int lives)
    {
        Begin("2027-10-22T12:00");
        Progress.playedLevel = 2;
        var coins = Player.CurrencyData.CurrentBalance;
        Nights.HolidaysResetLevel = true;
        Mode.Lives.UseLife();
        if (won) Mode.SaveWin(LevelMaster.instance.gamePtr, 10);
        // The purse waits until the map has opened the box.
        Assert.Equal(won ? 30 : 0, CoinFlight.HiddenCoins);
        Restart();
        Begin("2027-10-22T13:00");
        Assert.Equal((level, won ? 0 : -1, lives, coins + (won ? 30 : 0)),
            (Progress.playedLevel, Progress.rewardBoxIndex, Player.PlayerData.HalloweenLifeCount, Player.CurrencyData.CurrentBalance));
        Assert.Equal(3, Player.PlayerData.LifeCount);
        // Its box stays open, and pays nothing again.
        Progress.playedLevel = 2;
        Progress.CompleteLevel();
        Assert.Equal(coins + 30, Player.CurrencyData.CurrentBalance);
    }

    /// <summary>The computer slept in the turn's fourth level. Nobody has given up.</summary>
    [Fact]
    public void ASleepTakesNoTurn()
    {
        Begin("2027-10-22T12:00");
        Progress.playedLevel = 3;
        Assert.True(HolidayMode.TrySelectNextLevel());
        Mode.Play();
        PlayUntil(static () => Stage.Scenes.Active == SceneNames.Holiday);
        Stage.Clock.SkipAhead(TimeSpan.FromHours(3));
        PlayUntil(static () => Stage.Scenes.Active == SceneNames.Login);
        HalloweenMapController.EnterMap();
        PlayUntil(static () => Stage.Scenes.Active == SceneNames.HolidayMap);
        PlayFor(0.1f);
        Assert.Equal(3, Progress.playedLevel);
    }

    /// <summary>Testers open any level of the nights by its name, also in spring, and leave the player's turn as it is.</summary>
    [Theory]
    [InlineData("h1-1", 0)]
    [InlineData("h22-5", 109)]
    [InlineData("h23-1", null)]
    [InlineData("h0-1", null)]
    [InlineData("h2-6", null)]
    public void LevelsHaveNames(string name, int? index)
    {
        Assert.Equal(index is not null, Puzzle.FindByLevelName(name) is HolidayMode);
        if (index is null) return;
        Begin("2027-03-22T12:00");
        TestLevel.Open(name);
        PlayUntil(static () => Stage.Scenes.Active == SceneNames.Holiday);
        Assert.Equal(Player.WordData.HalloweenWordLib!.gamelevellist[index.Value].letter, Player.LevelData.gameLevelData.word);
        HalloweenMapController.EnterMap();
        PlayUntil(static () => Stage.Scenes.Active == SceneNames.HolidayMap);
        PlayFor(0.1f);
        Assert.Equal((null, 0), (Nights.ForcedLevel, Progress.playedLevel));
    }

    [Theory]
    [InlineData("2027-10-22T23:50", true)]
    [InlineData("2027-11-01T23:50", false)]
    public void AWinAfterMidnightCountsForTheOldDay(string now, bool goesOn)
    {
        Begin(now);
        var day = Nights.Day;
        Progress.playedLevel = 1;
        Assert.True(HolidayMode.TrySelectNextLevel());
        Mode.Play();
        PlayUntil(static () => Stage.Scenes.Active == SceneNames.Holiday);
        Stage.Clock.SetNow(Stage.Clock.UtcNow.AddMinutes(20));
        Nights.OnServerTimeReceived();
        Assert.Equal((day, 1), (Nights.Day, Progress.playedLevel));
        Mode.SaveWin(LevelMaster.instance.gamePtr, 0);
        Assert.Equal(2, Progress.playedLevel);
        HalloweenMapController.EnterMap();
        PlayUntil(static () => Stage.Scenes.Active == SceneNames.HolidayMap);
        PlayFor(0.1f);
        Assert.Equal((day.AddDays(1), 0, goesOn, 3), (Nights.Day, Progress.playedLevel, Nights.bigActivityOpen, Player.PlayerData.HalloweenLifeCount));
        // The map's clock.
        Assert.Equal(goesOn, Nights.SecondsLeft > 0);
    }

    /// <summary>
    /// The map stays open over midnight: the new night's road is there, and its first level can be played. After the last night it leads home, also
    /// from the question whether to play, or to buy lives.
    /// </summary>
    [Theory]
    [InlineData("2027-10-22T23:59", SceneNames.HolidayMap, 3, true)]
    [InlineData("2027-11-01T23:59", SceneNames.Map, 3, true)]
    [InlineData("2027-11-01T23:59", SceneNames.Map, 3, false)]
    [InlineData("2027-11-01T23:59", SceneNames.Map, 0, false)]
    public void TheMapGoesOnToTheNextNight(string now, string scene, int lives, bool closes)
    {
        Begin(now);
        UPlayerPrefs.SetBool(PrefKeys.HalloweenMapGuide, true);
        (Progress.playedLevel, Player.PlayerData.HalloweenLifeCount, Player.PlayerData.RecoveryHalloweenLifeStartTime) = (3, lives, Stage.Clock.Now);
        HalloweenMapController.EnterMap();
        PlayUntil(static () => DialogController.instance?.current is ButterFlyGameStartDialog or BuyLifeDialog);
        var asked = DialogController.instance!.current!;
        if (closes) asked.Close();
        for (var i = 0; i < 8; i++) PlayFrame(10);
        PlayUntil(() => DialogController.instance.current is { } next && next != asked);
        Assert.Equal((0, scene == SceneNames.HolidayMap), (Progress.playedLevel, DialogController.instance!.current is ButterFlyGameStartDialog));
        DialogController.instance.current!.Close();
        PlayFor(4);
        Assert.Equal(scene, Stage.Scenes.Active);
        if (scene != SceneNames.HolidayMap) return;
        Tap(Stage.World.FindDeep<HalloweenRoad>()!.FindDeep<ButterFlyMapLevelBtn>()!);
        PlayFor(0.5f);
        Assert.IsType<ButterFlyGameStartDialog>(DialogController.instance.current);
    }

    /// <summary>So does the road's map, which has their door, and a row on its events panel.</summary>
    [Theory]
    [InlineData("2027-10-21T23:59:30", 0, "", "open")]
    [InlineData("2027-10-22T23:59:30", 5, "Tomorrow", "open")]
    [InlineData("2027-11-01T23:59:30", 4, "open", "")]
    public void TheDoorTurnsToTheNextNight(string now, int won, string before, string after)
    {
        Begin(now);
        (Progress.turn, Progress.playedLevel) = (1, won);
        UPlayerPrefs.SetString(PrefKeys.HalloweenActivityNew, "2027");
        AppFacade.Instance.GetSceneLoadManager.LoadScene(SceneNames.Map);
        PlayUntil(static () => MapWorld.main?.currentLevel is not null);
        Assert.Equal(before, Door());
        var row = HalloweenEnter.CreateRow();
        if (row is not null) Stage.World.Add(row);
        for (var i = 0; i < 8; i++) PlayFrame(10);
        Assert.Equal((after, before != "" && after != ""), (Door(), row.Exists()));

        static string Door() => Stage.World.FindDeep("Halloween") is not SideButton door ? "" : door.Caption == "Tomorrow" ? "Tomorrow" : "open";
    }

    /// <summary>It begins everywhere at once, which is another day in some places only.</summary>
    [Theory]
    [InlineData("Atlantic/Reykjavik", "tomorrow")]
    [InlineData("America/New_York", "later today")]
    public void TheNextNightIsPromisedForThePlayersDay(string city, string day)
    {
        Begin("2027-10-24T21:30");
        Stage.Clock.Zone = TimeZoneInfo.FindSystemTimeZoneById(city);
        Stage.Clock.ServerNow = Stage.Clock.UtcNow.AddSeconds(1);
        Assert.Contains(day, HalloweenEnter.NextNightMessage);
    }

    /// <summary>One look at the map while the clock is a month ahead.</summary>
    [Fact]
    public void AWrongClockTakesNoNight()
    {
        Begin("2027-10-22T12:00");
        Progress.playedLevel = 2;
        Nights.SaveLocalHalloweenData();
        foreach (var days in new[] { 30, -30 })
        {
            Stage.Clock.SetNow(Stage.Clock.UtcNow.AddDays(days));
            Nights.OnServerTimeReceived();
        }
        Assert.Equal(2, Progress.playedLevel);
    }

    /// <summary>They have a price of their own.</summary>
    [Fact]
    public void MoreMovesCostWhatTheyCostAtNight()
    {
        Begin("2027-10-22T12:00");
        Player.BusinessData.EconomicHalloweenMoveCoin = 70;
        Player.CurrencyData.SetBalance(300);
        Assert.True(HolidayMode.TrySelectNextLevel());
        Mode.Play();
        PlayUntil(static () => Stage.Scenes.Active == SceneNames.Holiday && LevelMaster.instance.gamePtr is ButterFlyGame { wordList.Count: > 0 });
        var fail = DialogController.instance!.Open(new ButterFlyFailDialog((ButterFlyGame)LevelMaster.instance.gamePtr));
        PlayFor(1);
        fail.GoOnButtonClick();
        Assert.Equal(230, Player.CurrencyData.CurrentBalance);
    }

    /// <summary>The gardens teach in their own time.</summary>
    [Fact]
    public void AWinGivesNoLessonOfTheGardens()
    {
        Begin("2027-10-22T12:00");
        Assert.True(HolidayMode.TrySelectNextLevel());
        Mode.Play();
        PlayUntil(static () => Stage.Scenes.Active == SceneNames.Holiday && LevelMaster.instance.gamePtr is ButterFlyGame { wordList.Count: > 0 });
        ((ButterFlyGame)LevelMaster.instance.gamePtr).GameComplete();
        Assert.False(UPlayerPrefs.HasKey(PrefKeys.NoviceGuidance_ButteflyLevelGuide0));
    }
}
