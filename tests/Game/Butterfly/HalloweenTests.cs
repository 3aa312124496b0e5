using System.Globalization;
using Quillet.Service;

namespace Quillet.Tests.Butterfly;

/// <summary>The Halloween nights: when their button is on the map, and how wins, losses and midnight change the player's progress.</summary>
public sealed class HalloweenTests : GameTest
{
    private static BigActivitysData Nights => Player.BigActivitysdata;
    private static LocalHalloweenData Progress => Nights.localHalloweenData;
    private static HalloweenMode Mode => PlayMode.All.OfType<HalloweenMode>().Single();

    private static void StartAt(string now, int level = 100, bool offline = false)
    {
        Stage.Clock.SetNow(DateTimeOffset.Parse(now + "Z", CultureInfo.InvariantCulture));
        StartGame(prepare: () => Stage.Web.IsOffline = offline);
        SetNewestLevel(level);
        var requestTime = Stage.Clock.RealTime;
        Nights.RefreshStates();
        PlayUntil(() => offline || Nights.IsServerTimeKnown && Stage.Clock.RealTime > requestTime + 1);
    }

    private static void OpenNextLevel()
    {
        Assert.True(HalloweenMode.TrySelectNextLevel());
        Mode.Play();
        PlayUntil(static () => Stage.Scenes.Active == SceneNames.Holiday && LevelMaster.Instance.gamePtr is ButterFlyGame { wordList.Count: > 0 });
    }

    /// <param name="turn">Turns that were completed that night.</param>
    /// <param name="won">Levels that were won in the present turn.</param>
    /// <param name="button">"play" if the button leads to a level, "tomorrow" if it announces the next night, empty if there is none.</param>
    [Theory]
    [InlineData("2027-10-22T12:00", 34, 0, 0, "")]
    [InlineData("2027-10-22T12:00", 35, 0, 0, "play")]
    [InlineData("2027-10-21T23:59", 100, 0, 0, "")]
    [InlineData("2027-10-22T12:00", 100, 0, 5, "play")]
    [InlineData("2027-10-22T12:00", 100, 1, 5, "tomorrow")]
    [InlineData("2027-11-01T12:00", 100, 1, 4, "play")]
    [InlineData("2027-11-01T12:00", 100, 1, 5, "")]
    [InlineData("2027-11-02T00:00", 100, 0, 0, "")]
    public void ButtonIsShownWhileThereAreLevelsToPlay(string now, int level, int turn, int won, string button)
    {
        StartAt(now, level);
        Progress.Round = turn;
        Progress.playedLevel = won;
        var state = Progress.isCanPlayHalloween() ? "play" : "tomorrow";
        Assert.Equal(button, HalloweenEnter.IsOpen ? state : "");
    }

    [Fact]
    public void NightsOpenAsSoonAsTheirLevelIsReached()
    {
        StartAt("2027-10-22T12:00", level: 34);
        TestLevel.Open("34");
        PlayFor(1);
        Assert.False(HalloweenEnter.IsOpen);
        PlaySceneStateController.winMoveController.Win();
        PlayFrame();
        Assert.True(HalloweenEnter.IsOpen);
    }

    /// <summary>The service allows up to 31 nights.</summary>
    [Fact]
    public void CountdownIncludesAllNights()
    {
        StartAt("2027-10-22T12:00");
        var firstNight = new DateTime(2027, 10, 22);
        Nights.Config.baInfo = [.. Enumerable.Range(0, 31).Select(night => new BAInfo { time = $"{firstNight.AddDays(night):yyyy-MM-dd}" })];
        Assert.Equal(30.5, TimeSpan.FromSeconds(Nights.SecondsLeft).TotalDays, 0.01);
    }

    /// <summary>The service can announce more nights than there are levels for.</summary>
    [Theory]
    [InlineData(0, 110)]
    [InlineData(1, 109)]
    public void LastLevelIsPlayedIfThereAreNotEnough(int group, int level)
    {
        StartAt("2027-10-22T12:00");
        Progress.Night.levelGropuIndex = [group];
        Nights.Config.levelGroup = [[level]];
        OpenNextLevel();
        Assert.Equal(Player.WordData.HalloweenWordLib!.Levels[^1].Letters, Player.LevelData.gameLevelData.Letters);
    }

    /// <summary>The button appears when the map is opened after the service is back.</summary>
    [Fact]
    public void ButtonIsHiddenWithoutAService()
    {
        StartAt("2027-10-22T12:00", offline: true);
        PlayFor(2);
        Assert.False(HalloweenEnter.IsOpen);
        GoOnline();
        LoadScene(SceneNames.Map);
        PlayUntil(static () => HalloweenEnter.IsOpen);
    }

    /// <summary>
    /// If the game is killed after the last butterfly was caught, the win and its gift are kept, and paid once. If it is killed before, the turn
    /// starts again.
    /// </summary>
    [Theory]
    [InlineData(true, 3, 3)]
    [InlineData(false, 0, 2)]
    public void WinIsStoredCompletelyOrNotAtAll(bool isWon, int level, int lives)
    {
        StartAt("2027-10-22T12:00");
        Progress.playedLevel = 2;
        var coins = Player.CurrencyData.CurrentBalance;
        Nights.HolidaysResetLevel = true;
        Mode.Lives.UseLife();
        if (isWon) Mode.SaveWin(LevelMaster.Instance.gamePtr, 10);
        // The coins are shown only after the map has opened the box.
        Assert.Equal(isWon ? 30 : 0, CoinFlight.HiddenCoins);

        Restart();
        StartAt("2027-10-22T13:00");
        Assert.Equal(level, Progress.playedLevel);
        Assert.Equal(isWon ? 0 : -1, Progress.rewardBoxIndex);
        Assert.Equal(lives, Player.PlayerData.HalloweenLifeCount);
        Assert.Equal(coins + (isWon ? 30 : 0), Player.CurrencyData.CurrentBalance);
        Assert.Equal(3, Player.PlayerData.LifeCount);

        // Completing the same level again doesn't pay the box a second time.
        Progress.playedLevel = 2;
        Progress.CompleteLevel();
        Assert.Equal(coins + 30, Player.CurrencyData.CurrentBalance);
    }

    /// <summary>Each of the two rounds has two boxes. They contain more after the player has spent coins, here for lives in the second round.</summary>
    [Fact]
    public void EachBoxOfANightIsPaidOnce()
    {
        StartAt("2027-10-26T12:00");
        UPlayerPrefs.SetBool(PrefKeys.HalloweenMapGuide, true);
        Player.CurrencyData.SetBalance(100);
        var (normalHints, specificHints) = (Player.SkillData.NormalHintRemainCount, Player.SkillData.SpecificHintRemainCount);
        OpenMap();
        ((SideButton)Stage.World.FindDeep("Halloween")!).Click!();
        // Only the levels that open a box are played.
        foreach (var (round, wonBefore) in new[] { (1, 2), (1, 4), (2, 2), (2, 4) })
        {
            if (round == 2 && wonBefore == 2) BuyLives();
            PlayOnMapUntil(static () => CurrentDialog is ButterFlyGameStartDialog { isAnimPlaying: false });
            Tap(CurrentDialog!.Node.FindDeep("Play")!);
            PlayUntil(static () => Stage.Scenes.Active == SceneNames.Holiday && LevelMaster.Instance.gamePtr is ButterFlyGame { wordList.Count: > 0 });
            Progress.playedLevel = wonBefore;
            ((ButterFlyGame)LevelMaster.Instance.gamePtr).GameComplete();
            Mode.GoToMap();
            PlayUntilScene(SceneNames.HolidayMap);
        }
        PlayOnMapUntil(static () => Stage.Scenes.Active == SceneNames.Map);
        Assert.Equal(0, CoinFlight.HiddenCoins);
        AssertOwned();

        Restart();
        StartAt("2027-10-26T13:00");
        AssertOwned();
        Assert.False(HalloweenNight.HasLevels);

        void AssertOwned()
        {
            Assert.Equal(100 - 60 + (30 + 50) + (45 + 75), Player.CurrencyData.CurrentBalance);
            Assert.Equal((normalHints + 2, specificHints + 2), (Player.SkillData.NormalHintRemainCount, Player.SkillData.SpecificHintRemainCount));
            Assert.Equal(3, Player.PlayerData.HalloweenLifeCount);
        }

        static void BuyLives()
        {
            Player.PlayerData.HalloweenLifeCount = 0;
            PlayOnMapUntil(static () => CurrentDialog is BuyLifeDialog { isAnimPlaying: false });
            Tap(CurrentDialog!.Node.FindDeep("BuyLife")!);
            PlayFor(1);
            Tap(Stage.World.FindDeep<HalloweenRoad>()!.FindDeep<ButterFlyMapLevelBtn>()!);
        }

        // Closes the dialogs about boxes and rounds.
        static void PlayOnMapUntil(Func<bool> condition) => PlayUntil(() =>
        {
            if (CurrentDialog is GiftShowDialog or HalloweenRoundDialog) CurrentDialog.Close();
            return condition();
        }, frame: 0.05f);
    }

    /// <summary>The computer sleeps during the fourth level of a turn. This doesn't count as giving up.</summary>
    [Fact]
    public void SleepingDuringALevelKeepsTheTurn()
    {
        StartAt("2027-10-22T12:00");
        Progress.playedLevel = 3;
        OpenNextLevel();
        Stage.Clock.SkipAhead(TimeSpan.FromHours(3));
        PlayUntilScene(SceneNames.Login);
        HalloweenMapController.EnterMap();
        PlayUntilScene(SceneNames.HolidayMap);
        PlayFor(0.1f);
        Assert.Equal(3, Progress.playedLevel);
    }

    /// <summary>Testers can open any level by its name, also outside the season. This doesn't change the player's progress.</summary>
    [Theory]
    [InlineData("h1-1", 0)]
    [InlineData("h22-5", 109)]
    [InlineData("h23-1", null)]
    [InlineData("h0-1", null)]
    [InlineData("h2-6", null)]
    public void LevelsCanBeOpenedByName(string name, int? index)
    {
        Assert.Equal(index is not null, Puzzle.FindByLevelName(name) is HalloweenMode);
        if (index is null) return;
        StartAt("2027-03-22T12:00");
        TestLevel.Open(name);
        PlayUntilScene(SceneNames.Holiday);
        Assert.Equal(Player.WordData.HalloweenWordLib!.Levels[index.Value].Letters, Player.LevelData.gameLevelData.Letters);
        HalloweenMapController.EnterMap();
        PlayUntilScene(SceneNames.HolidayMap);
        PlayFor(0.1f);
        Assert.Null(Nights.ForcedLevel);
        Assert.Equal(0, Progress.playedLevel);
    }

    [Theory]
    [InlineData("2027-10-22T23:50", true)]
    [InlineData("2027-11-01T23:50", false)]
    public void WinAfterMidnightCountsForTheOldNight(string now, bool hasNextNight)
    {
        StartAt(now);
        var day = Nights.Day;
        Progress.playedLevel = 1;
        Assert.True(HalloweenMode.TrySelectNextLevel());

        Mode.Play();
        PlayUntilScene(SceneNames.Holiday);
        Stage.Clock.SetNow(Stage.Clock.UtcNow.AddMinutes(20));
        Nights.OnServerTimeReceived();
        Assert.Equal(day, Nights.Day);
        Assert.Equal(1, Progress.playedLevel);

        Mode.SaveWin(LevelMaster.Instance.gamePtr, 0);
        Assert.Equal(2, Progress.playedLevel);
        HalloweenMapController.EnterMap();
        PlayUntilScene(SceneNames.HolidayMap);
        PlayFor(0.1f);
        Assert.Equal(day.AddDays(1), Nights.Day);
        Assert.Equal(0, Progress.playedLevel);
        Assert.Equal(hasNextNight, Nights.bigActivityOpen);
        Assert.Equal(3, Player.PlayerData.HalloweenLifeCount);
        // The countdown on the map.
        Assert.Equal(hasNextNight, Nights.SecondsLeft > 0);
    }

    /// <summary>
    /// The map stays open over midnight. It then shows the new night, and its first level can be played. After the last night the game returns to
    /// the main map, even if the dialog to start a level or to buy lives is open.
    /// </summary>
    [Theory]
    [InlineData("2027-10-22T23:59", SceneNames.HolidayMap, 3, true)]
    [InlineData("2027-11-01T23:59", SceneNames.Map, 3, true)]
    [InlineData("2027-11-01T23:59", SceneNames.Map, 3, false)]
    [InlineData("2027-11-01T23:59", SceneNames.Map, 0, false)]
    public void OpenMapChangesToTheNextNightOrCloses(string now, string scene, int lives, bool closesDialog)
    {
        StartAt(now);
        UPlayerPrefs.SetBool(PrefKeys.HalloweenMapGuide, true);
        Progress.playedLevel = 3;
        Player.PlayerData.HalloweenLifeCount = lives;
        Player.PlayerData.RecoveryHalloweenLifeStartTime = Stage.Clock.Now;
        HalloweenMapController.EnterMap();
        PlayUntil(static () => CurrentDialog is ButterFlyGameStartDialog or BuyLifeDialog);
        var firstDialog = CurrentDialog!;
        if (closesDialog) firstDialog.Close();
        for (var i = 0; i < 8; i++) PlayFrame(10);
        PlayUntil(() => CurrentDialog is { } next && next != firstDialog);
        Assert.Equal(0, Progress.playedLevel);
        Assert.Equal(scene == SceneNames.HolidayMap, CurrentDialog is ButterFlyGameStartDialog);

        CurrentDialog!.Close();
        PlayFor(4);
        Assert.Equal(scene, Stage.Scenes.Active);
        if (scene != SceneNames.HolidayMap) return;
        Tap(Stage.World.FindDeep<HalloweenRoad>()!.FindDeep<ButterFlyMapLevelBtn>()!);
        PlayFor(0.5f);
        Assert.IsType<ButterFlyGameStartDialog>(CurrentDialog);
    }

    [Fact]
    public void MapOfTheNightsCanBeLeftWithItsButtonAndTheBackKey()
    {
        StartAt("2027-10-26T12:00");
        UPlayerPrefs.SetBool(PrefKeys.HalloweenMapGuide, true);
        foreach (var leave in new[] { static () => Tap(Stage.World.FindDeep("Back")!), PressEscape })
        {
            HalloweenMapController.EnterMap();
            PlayUntil(static () => CurrentDialog is ButterFlyGameStartDialog { isAnimPlaying: false });
            CurrentDialog!.Close();
            PlayFor(1);
            leave();
            PlayUntilScene(SceneNames.Map);
        }
    }

    /// <summary>The main map stays open over midnight. Its button to the nights and their row on the events panel must be updated.</summary>
    [Theory]
    [InlineData("2027-10-21T23:59:30", 0, "", "open")]
    [InlineData("2027-10-22T23:59:30", 5, "Tomorrow", "open")]
    [InlineData("2027-11-01T23:59:30", 4, "open", "")]
    public void ButtonOnTheMainMapChangesAtMidnight(string now, int won, string before, string after)
    {
        StartAt(now);
        Progress.Round = 1;
        Progress.playedLevel = won;
        UPlayerPrefs.SetString(PrefKeys.HalloweenActivityNew, "2027");
        OpenMap();
        Assert.Equal(before, GetButtonState());

        var row = HalloweenEnter.CreateRow();
        if (row is not null) Stage.World.Add(row);
        for (var i = 0; i < 8; i++) PlayFrame(10);
        Assert.Equal(after, GetButtonState());
        Assert.Equal(before != "" && after != "", row.Exists());

        static string GetButtonState()
        {
            if (Stage.World.FindDeep("Halloween") is not SideButton button) return "";
            return button.Caption == "Tomorrow" ? "Tomorrow" : "open";
        }
    }

    /// <summary>The night starts at the same moment everywhere. For players in some time zones this is still the same day.</summary>
    [Theory]
    [InlineData("Atlantic/Reykjavik", "tomorrow")]
    [InlineData("America/New_York", "later today")]
    public void NextNightIsAnnouncedInThePlayersTimeZone(string city, string day)
    {
        StartAt("2027-10-24T21:30");
        Stage.Clock.TimeZone = TimeZoneInfo.FindSystemTimeZoneById(city);
        Stage.Clock.ServerNow = Stage.Clock.UtcNow.AddSeconds(1);
        Assert.Contains(day, HalloweenNight.NextNightMessage);
    }

    /// <summary>The player opens the map once while the clock is a month ahead.</summary>
    [Fact]
    public void WrongClockDoesNotResetTheNight()
    {
        StartAt("2027-10-22T12:00");
        Progress.playedLevel = 2;
        Nights.SaveLocalHalloweenData();
        foreach (var days in new[] { 30, -30 })
        {
            Stage.Clock.SetNow(Stage.Clock.UtcNow.AddDays(days));
            Nights.OnServerTimeReceived();
        }
        Assert.Equal(2, Progress.playedLevel);
    }

    /// <summary>More moves have a price of their own in the Halloween levels. Coins spent on moves and hints add to the contents of the gift boxes.</summary>
    [Fact]
    public void MoreMovesHaveTheirOwnPriceAndFillTheBoxes()
    {
        StartAt("2027-10-22T12:00");
        Player.BusinessData.EconomicHalloweenMoveCoin = 70;
        Player.CurrencyData.SetBalance(300);
        Player.SkillData[PropType.normalHint].Count = 0;
        OpenNextLevel();
        var game = (ButterFlyGame)LevelMaster.Instance.gamePtr;
        var failDialog = Dialogs.Open(new ButterFlyFailDialog(game));
        PlayFor(1);
        failDialog.BuyMoves();
        Assert.Equal(230, Player.CurrencyData.CurrentBalance);

        game._skillManager.normalHint.HintClick();
        Assert.InRange(Player.CurrencyData.CurrentBalance, 0, 229);
        Assert.Equal(300 - Player.CurrencyData.CurrentBalance, Progress.spengCoin);
    }

    /// <summary>One life comes back every 30 minutes. If the clock is set back, the next one doesn't take longer than that.</summary>
    [Fact]
    public void LivesComeBackWithTime()
    {
        StartAt("2027-10-22T12:00");
        for (var i = 0; i < 3; i++) Mode.Lives.UseLife();
        foreach (var (minutes, lives) in new[] { (29, 0), (2, 1), (-120, 1), (31, 2) })
        {
            Stage.Clock.SetNow(Stage.Clock.UtcNow.AddMinutes(minutes));
            Mode.Lives.Recover();
            Assert.Equal((minutes, lives), (minutes, Player.PlayerData.HalloweenLifeCount));
        }
    }

    /// <summary>Halloween levels use the board of the gardens, but must not mark the gardens' tutorials as shown.</summary>
    [Fact]
    public void WinDoesNotCompleteTheTutorialOfTheGardens()
    {
        StartAt("2027-10-22T12:00");
        OpenNextLevel();
        ((ButterFlyGame)LevelMaster.Instance.gamePtr).GameComplete();
        Assert.False(UPlayerPrefs.HasKey(PrefKeys.NoviceGuidance_ButteflyLevelGuide0));
    }
}
