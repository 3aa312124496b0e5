using System.Globalization;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Quillet.Game.Postcards;
using Quillet.Service;

namespace Quillet.Tests.Postcards;

/// <summary>The journey of the postcards: when it runs, what the player keeps, and its map.</summary>
public sealed class PostcardJourneyTests : GameTest
{
    private const int Level = 60;

    private static GoldPigData Journey => Player.GoldpigData;
    private static GoldPigGame Board => (GoldPigGame)LevelMaster.Instance.gamePtr;
    private static GoldPigMapController? Map => SceneComponents.Find<GoldPigMapController>();

    private static void SetNow(string now) => Stage.Clock.SetNow(DateTimeOffset.Parse(now + "Z", CultureInfo.InvariantCulture));

    private static void StartAt(string now, int level = Level, bool offline = false)
    {
        SetNow(now);
        StartGame(prepare: () => Stage.Web.IsOffline = offline);
        SetNewestLevel(level);
        if (!offline) PlayUntil(static () => Journey.Config.IsOpen);
    }

    private static void OpenScene(string scene)
    {
        var before = Stage.World.Children[0];
        LoadScene(scene);
        PlayUntil(() => Stage.Scenes.Active == scene && !before.ActiveInHierarchy);
    }

    /// <summary>Opens a level of the journey, and waits until it can be played.</summary>
    private static void OpenLevel(int level)
    {
        Journey.UnlockedLevel = Journey.MapUnlockedLevel = level;
        Journey.MarkGuidesShown();
        OpenScene(SceneNames.GoldPig);
        PlayUntil(static () => Board.wordList.Count > 0 && !Board.forbidenCtrlCover.Active);
    }

    private static void FindAllWords()
    {
        while (Board.GetUnFinishWord() is [var next, ..]) Board.AnswerCheckQueue(next.Answer);
    }

    /// <summary>Receives the shipped configuration with other values for some fields.</summary>
    private static void ReceiveConfig(params (string Field, string Value)[] changes)
    {
        var record = JObject.Parse(File.ReadAllText(Path.Combine(Stage.Bundles.Root, "config", "postcardconfig.json")));
        record["Open"] = true;
        record["StartTime"] = Journey.Config.StartTimeStamp;
        record["EndTime"] = Journey.Config.EndTimeStamp;
        foreach (var (field, value) in changes) record[field] = JToken.Parse(value);
        Journey.ReceiveConfig(JsonConvert.SerializeObject(new { code = 200, gid = "other", data = record }));
    }

    // ---- when it runs ----

    /// <param name="text">Start of the text in the events panel: the level that is required, or the time left; empty if there is no row.</param>
    [Theory]
    [InlineData("2027-01-04T12:00", 51, "")]
    [InlineData("2027-01-05T00:01", 51, "9d:")]
    [InlineData("2027-01-05T00:01", 50, "Opens at level 51")]
    [InlineData("2027-01-14T12:00", 50, "Opens at level 51")]
    [InlineData("2027-01-14T12:00", 51, "1")]
    [InlineData("2027-01-15T00:01", 51, "")]
    [InlineData("2027-02-05T00:01", 300, "9d:")]
    public void EventsPanelListsARunningJourney(string now, int level, string text)
    {
        StartAt(now, level);
        Assert.Equal(text != "" && level > 50, Journey.IsStart);
        Assert.Equal(text != "" && level > 50, ArrivalPopups.All.Single(static step => step.Name == "postcards").IsDue);
        var row = (EventRow?)GoldPigEventItem.CreateRow();
        if (row is not null) Stage.World.Add(row);
        PlayFor(0.1f);
        Assert.Equal(text, row is null ? "" : row.Description[..Math.Min(row.Description.Length, text.Length)]);
    }

    /// <summary>The button replaces that of the gardens, which are then listed among the events. It disappears when all postcards are complete.</summary>
    [Theory]
    [InlineData(0, "2d:11h", "Play")]
    [InlineData(90, "", "View")]
    public void MapButtonIsShownUntilTheLastLevel(int postcardLevels, string caption, string rowButton)
    {
        StartAt("2027-01-12T12:30", level: 300);
        Player.ButterflyData.CheckToUnlockSubworld();
        Journey.UnlockedLevel = Journey.MapUnlockedLevel = postcardLevels;
        Journey.EnterGuideShown.Value = true;
        OpenScene(SceneNames.Map);
        PlayFor(1);
        Assert.Equal(caption, GetCaption("Postcards"));
        Assert.Equal(caption == "", GetCaption("Gardens") != "");
        Assert.Equal(caption != "", ButterflyEnter.CreateRow() is not null);
        Assert.Equal(rowButton, ((EventRow)GoldPigEventItem.CreateRow()!).OpenButton.Text);

        SetNow("2027-01-15T00:01");
        PlayUntil(static () =>
        {
            // A late response could set the old server time again.
            Stage.Clock.ServerNow = Stage.Clock.UtcNow;
            return GetCaption("Postcards") == "" && GetCaption("Gardens") != "";
        });
        Assert.Null(ButterflyEnter.CreateRow());

        static string GetCaption(string name) => Stage.World.FindDeep(name) is SideButton { ActiveInHierarchy: true } button ? button.Caption : "";
    }

    /// <summary>
    /// The service can configure a longer journey than the shipped one. At the start of the game only the shipped one is known. Progress that is too far ahead
    /// of the map was damaged, and is corrected.
    /// </summary>
    [Theory]
    [InlineData(92, 92)]
    [InlineData(9992, 82)]
    public void ProgressBeyondTheShippedJourneyIsKept(int stored, int loaded)
    {
        StartGame();
        Journey.UnlockedLevel = stored;
        Journey.MapUnlockedLevel = 82;
        Restart();
        StartGame();
        Assert.Equal(loaded, Journey.UnlockedLevel);
    }

    [Fact]
    public void JourneyStartsAndEndsAtMidnight()
    {
        StartAt("2027-01-08T12:00", level: 51);
        // No frame is played here, so that no response of the service changes the time.
        var times = new[] { ("2027-01-04T23:59", false), ("2027-01-05T00:01", true), ("2027-01-14T23:59", true), ("2027-01-15T00:01", false) };
        foreach (var (now, isRunning) in times)
        {
            SetNow(now);
            Assert.Equal((now, isRunning), (now, Journey.IsStart));
        }
    }

    /// <summary>Without any response of the service there is no journey. Later the last response is used while the service can't be reached.</summary>
    [Fact]
    public void LastResponseOfTheServiceIsUsedOffline()
    {
        StartAt("2027-01-06T12:00", offline: true);
        PlayFor(2);
        Assert.False(Journey.IsStart);
        // The service is available only after the start.
        GoOnline();
        Journey.LoadWebConfig();
        PlayUntil(static () => Journey.IsStart);

        Restart();
        SetNow("2027-01-07T12:00");
        // The service accepts requests, but never responds.
        StartGame(prepare: static () =>
        {
            Stage.Web.IsOffline = false;
            LocalService.Faults[""] = Fault.NoResponse;
        });
        Assert.True(Journey.IsStart);

        Stage.Clock.SetNow(Stage.Clock.UtcNow.AddDays(9));
        Assert.False(Journey.IsStart);
        Assert.Equal(0, Journey.RemainSeconds);
    }

    /// <summary>
    /// A level can be won after the end of the journey. Its box is opened, a dialog explains the end, and the journey continues a month later.
    /// </summary>
    [Fact]
    public void JourneyCanEndDuringALevel()
    {
        StartAt("2027-01-14T12:00");
        OpenLevel(2);
        Board.AnswerCheckQueue(Board.wordList[0].Answer);
        SetNow("2027-01-15T00:10");
        Journey.CheckEndByServerTime();
        PlayUntil(static () => Journey.IsOver);
        FindAllWords();
        Assert.Equal(3, Journey.UnlockedLevel);
        Assert.Equal(2, Journey.UnopenedBoxLevel!.AllLevelIndex);
        Assert.False(Journey.IsStart);
        Assert.Equal(SceneNames.GoldPigMap, PlayMode.Current.ExitScene);

        var coins = Player.CurrencyData.CurrentBalance;
        // Waits until the service has sent the next journey.
        PlayUntil(static () => !Stage.Web.HasPendingRequests);
        OpenScene(SceneNames.GoldPigMap);
        PlayUntil(static () => CurrentDialog is GoldPigGiftBoxDialog { isAnimPlaying: false });
        Assert.Equal(coins + 20, Player.CurrencyData.CurrentBalance);
        Assert.Equal(3, Journey.MapUnlockedLevel);

        CurrentDialog!.Close();
        PlayUntil(static () => CurrentDialog is GoldPigEndDialog { isAnimPlaying: false });
        Assert.Equal(2, Journey.Config.StartTime.Month);
        Assert.Equal(0, Journey.RemainSeconds);

        CurrentDialog!.Close();
        PlayUntilScene(SceneNames.Map);
        PlayUntil(static () => SceneComponents.Find<GoldPigEnterBtn>() is not null);
        Assert.False(GoldPigEnterBtn.IsOpen);

        Restart();
        StartAt("2027-02-06T12:00");
        PlayUntil(static () => Journey.IsStart);
        Assert.Equal(3, Journey.UnlockedLevel);
        Assert.False(Journey.IsOver);
    }

    /// <summary>After the last box the map returns to the main map by itself, but not while the shop is open.</summary>
    [Fact]
    public void ReturnFromTheMapWaitsForTheShop()
    {
        StartAt("2027-01-14T12:00");
        Journey.SetProgress(Journey.Config.LevelCount, Journey.Config.LevelCount - 1);
        Journey.MarkGuidesShown();
        SetNow("2027-01-15T00:10");
        OpenScene(SceneNames.GoldPigMap);
        PlayUntil(static () => CurrentDialog is GoldPigGiftBoxDialog { isAnimPlaying: false });
        CurrentDialog!.Close();
        PlayUntil(static () => CurrentDialog is null);
        StoreDialog.Open(StoreDialog.OpenSource.Map);
        PlayFor(6);
        Assert.IsType<StoreDialog>(CurrentDialog).Close();
        PlayUntilScene(SceneNames.Map);
    }

    /// <summary>After the last level the map scrolls to its end by itself, and must not scroll beyond it.</summary>
    [Fact]
    public void MapStopsAtItsEnd()
    {
        StartAt("2027-01-06T12:00");
        Journey.SetProgress(Journey.Config.LevelCount, Journey.Config.LevelCount - 1);
        Journey.MarkGuidesShown();
        OpenScene(SceneNames.GoldPigMap);
        PlayUntil(static () => CurrentDialog is GoldPigGiftBoxDialog { isAnimPlaying: false });
        CurrentDialog!.Close();
        PlayUntil(static () => Map!.IsMoving);
        PlayUntil(static () => !Map!.IsMoving);
        Assert.Equal(Stage.Screen.Size.Y, Map!.GetScreenPosition(Map.LoadedPieces[^1].UpperEnd).Y, 1f);
    }

    /// <summary>The game was closed before the box of a won level was opened. The button then stays, even if the journey is complete or over.</summary>
    [Theory]
    [InlineData(89, "2027-01-14T13:30", "10:")]
    [InlineData(2, "2027-01-15T13:00", "Gift")]
    public void UnopenedBoxKeepsTheMapButton(int level, string now, string caption)
    {
        StartAt("2027-01-14T12:00");
        OpenLevel(level);
        FindAllWords();
        Restart();
        StartAt(now);
        OpenScene(SceneNames.Map);
        PlayUntil(static () => SceneComponents.Find<GoldPigEnterBtn>() is not null);
        PlayFor(1);
        var button = (SideButton)Stage.World.FindDeep("Postcards")!;
        Assert.StartsWith(caption, button.Caption);
        button.Click!();
        PlayUntil(static () => CurrentDialog is GoldPigGiftBoxDialog);
        Assert.Equal(level + 1, Journey.MapUnlockedLevel);
    }

    /// <summary>Both buttons have the same place on the map. It changes at midnight while the map is open.</summary>
    [Theory]
    [InlineData("2027-10-21T23:59:30", "Postcards", "Halloween")]
    [InlineData("2027-11-01T23:59:30", "Halloween", "Postcards")]
    public void ButtonOfAnUnopenedBoxMakesRoomForHalloween(string now, string before, string after)
    {
        StartAt(now, 100);
        Journey.SetProgress(3, 2);
        OpenScene(SceneNames.Map);
        PlayUntil(() => GetButtons() == before);
        PlayUntil(() => GetButtons() == after);

        static string GetButtons() =>
            string.Join(' ', new[] { "Postcards", "Halloween" }.Where(static name => Stage.World.FindDeep(name) is { ActiveInHierarchy: true }));
    }

    /// <summary>A clock that is ahead ends the journey, and loads the next one.</summary>
    [Fact]
    public void JourneyContinuesWhenAWrongClockIsCorrected()
    {
        StartAt("2027-01-06T12:00");
        Journey.EnterGuideShown.Value = true;
        OpenMapAt("2027-01-20T12:00");
        PlayUntil(static () => Journey.Config.StartTime.Month == 2);
        OpenMapAt("2027-01-06T12:10");
        PlayUntil(static () => GoldPigEnterBtn.IsOpen);

        static void OpenMapAt(string now)
        {
            // Pending responses would set the old server time again.
            PlayUntil(static () => !Stage.Web.HasPendingRequests);
            PlayFrame();
            SetNow(now);
            OpenScene(SceneNames.Map);
        }
    }

    // ---- progress and rewards ----

    /// <param name="frames">Frames between the catch that fills the bar and the end of the game.</param>
    [Theory]
    [InlineData(0)]
    [InlineData(30)]
    [InlineData(110)]
    [InlineData(200)]
    [InlineData(400)]
    public void FullBarIsPaidOnceWithTheCatch(int frames)
    {
        StartAt("2027-01-06T12:00");
        OpenLevel(5);
        var word = Board.wordList.Find(static word => word.cellList.Exists(static cell => cell.hasFlower))!;
        var pigs = word.cellList.Count(static cell => cell.hasFlower) * (Board.IsGoldPigLevel ? Journey.Config.GoldPigRate : 1);
        var coins = Player.CurrencyData.CurrentBalance;
        Journey.CurCount = Journey.TargetCount - 1;
        Board.AnswerCheckQueue(word.Answer);
        Assert.Equal(coins + 15, Player.CurrencyData.CurrentBalance);
        Assert.Equal(pigs - 1, Journey.CurCount);

        for (var i = 0; i < frames; i++) PlayFrame();
        var wordsLeft = Board.GetUnFinishWord().Count;
        var pigsOnBoard = Board.allCells.Count(static cell => cell.hasFlower);
        Restart();
        StartAt("2027-01-06T13:00");
        Assert.Equal(coins + 15, Player.CurrencyData.CurrentBalance);
        Assert.Equal(pigs - 1, Journey.CurCount);

        OpenScene(SceneNames.GoldPig);
        PlayUntil(static () => Board.wordList.Count > 0 && !Board.forbidenCtrlCover.Active);
        Assert.Equal(wordsLeft, Board.GetUnFinishWord().Count);
        Assert.Equal(pigsOnBoard, Board.allCells.Count(static cell => cell.hasFlower));
    }

    [Fact]
    public void PigsAreStillThereIfTheGameIsClosedAtTheStartOfALevel()
    {
        StartAt("2027-01-06T12:00");
        OpenLevel(5);
        Restart();
        StartAt("2027-01-06T13:00");
        OpenLevel(5);
        Assert.Equal(3, Board.allCells.Count(static cell => cell.hasFlower));
    }

    [Fact]
    public void WinIsStoredWithTheLastLetter()
    {
        StartAt("2027-01-06T12:00");
        var coins = Player.CurrencyData.CurrentBalance;
        OpenLevel(3);
        Board.ExtraWordController!.CheckIfWordHasFind("BONUS");
        FindAllWords();
        Assert.Equal(4, Journey.UnlockedLevel);
        Assert.Equal(0, Player.ScoreData.PlayerScore);
        var points = Player.ScoreData.All_PlayerScore;
        Assert.InRange(points, 1, int.MaxValue);
        var levelQuest = AppFacade.Instance.GetEventQuestManager.GetDailyQuest()[0];
        Assert.Equal((Const.EventQuestType.LEVEL, 1), (levelQuest.itemType, levelQuest.CurrentSubTaskFinishCount));
        Restart();
        StartAt("2027-01-06T13:00");
        Assert.Equal(4, Journey.UnlockedLevel);
        Assert.Equal(points, Player.ScoreData.All_PlayerScore);
        // A bonus word brings one coin.
        Assert.Equal(coins + 1, Player.CurrencyData.CurrentBalance);
        Assert.Empty(Player.LevelData.GoldPigLevelProgress);
    }

    /// <summary>Switching to the save of another computer can move the player to another level.</summary>
    [Fact]
    public void ProgressOfALevelIsNotUsedInAnother()
    {
        StartAt("2027-01-06T12:00");
        OpenLevel(5);
        Board.AnswerCheckQueue(Board.wordList[0].Answer);
        Assert.Equal(1, Board.FoundWordsCount());
        Assert.Equal(1, Player.ScoreData.GoldPigScore);
        OpenLevel(7);
        Assert.DoesNotContain(Board.allCells, static cell => cell.isShown);
        Assert.Equal(0, Player.ScoreData.GoldPigScore);
    }

    /// <summary>The second level has a tutorial. When the level is opened again after each word, it must ask only for missing words.</summary>
    [Fact]
    public void SecondLevelCanBeContinuedAfterEachWord()
    {
        StartAt("2027-01-06T12:00");
        Journey.UnlockedLevel = Journey.MapUnlockedLevel = 1;
        Journey.CollectPigGuide.Value = true;
        for (var found = 0; Journey.UnlockedLevel == 1; found++)
        {
            OpenScene(SceneNames.GoldPig);
            PlayUntil(static () => Board.wordList.Count > 0 && !Board.forbidenCtrlCover.Active);
            PlayFor(3);
            Assert.Equal(found, Board.FoundWordsCount());
            var tutorialWord = Board.Wheel.GetFixedAnswer();
            var next = Board.GetUnFinishWord().Find(word => tutorialWord == "" || word.Answer == tutorialWord);
            Assert.NotNull(next);
            Swipe(next.Answer);
            PlayUntil(() => next.hasFind);
        }
    }

    // ---- configurations from the service ----

    /// <summary>The player can always return from the journey's map, whatever configuration the service sends.</summary>
    [Theory]
    [InlineData("Path", "\"0,99,x\"", true)]
    [InlineData("PostCards", "[]", false)]
    [InlineData("PostCards", "[{\"Background\":\"../x\",\"Icon\":\"postcard_1\",\"Levels\":[{}]}]", false)]
    [InlineData("PostCards", "[{\"Background\":\"postcard_1\",\"Icon\":\"../x\",\"Levels\":[{}]}]", false)]
    [InlineData("PostCards", "[{\"Background\":\"postcard_1\",\"Icon\":\"postcard_1\",\"PanColor\":\"bluu\",\"Levels\":[{}]}]", false)]
    [InlineData("Path", "null", false)]
    [InlineData("CollectGift", "[]", false)]
    [InlineData("LevelCount", "95", true)]
    public void PlayerCanLeaveTheMapWithAnyConfiguration(string field, string value, bool isAccepted)
    {
        StartAt("2027-01-06T12:00");
        Journey.FirstEnter.Value = false;
        // No other response can change the configuration.
        Stage.Web.IsOffline = true;
        Journey.ConfigVersion.Value = "none";
        OpenScene(SceneNames.GoldPigMap);
        ReceiveConfig(("StartLevel", "52"), (field, value));
        // The open map keeps its configuration.
        Assert.Equal(51, Journey.Config.StartLevel);

        OpenScene(SceneNames.GoldPigMap);
        Assert.Equal(isAccepted ? 52 : 51, Journey.Config.StartLevel);
        PlayFor(0.5f);
        Tap(Stage.World.FindDeep("Back")!);
        PlayUntilScene(SceneNames.Map);
    }

    /// <summary>The box contains everything that the service can put into one. Its pigs fill the bar twice.</summary>
    [Fact]
    public void BoxPaysAllItsContentsAndTheBarsThatItsPigsFill()
    {
        StartAt("2027-01-06T12:00");
        Stage.Web.IsOffline = true;
        const string box = """{"box":1,"coin":30,"hint1":1,"hint2":2,"hint3":3,"score":50,"pig":12}""";
        ReceiveConfig(
            ("CollectGift", """[{"level":90,"full":10,"coin":15,"score":7}]"""),
            ("PostCards", $$"""[{"Background":"postcard_1","Icon":"postcard_1","Levels":[{"Gift":{{box}}},{}]}]"""));
        Journey.SetProgress(1, 0);
        Journey.MarkGuidesShown();
        (Journey.CurCount, Journey.TargetCount) = (9, 10);
        var (coins, normalHints, specificHints, multiHints, points) = GetOwned();
        var expected = (coins + 30 + 2 * 15, normalHints + 1, specificHints + 2, multiHints + 3, points + 50 + 2 * 7);
        OpenScene(SceneNames.GoldPigMap);
        PlayUntil(static () => CurrentDialog is GoldPigGiftBoxDialog { isAnimPlaying: false });
        Assert.Equal(expected, GetOwned());
        CurrentDialog!.Close();
        PlayUntil(static () => CurrentDialog is GoldPigGiftDialog { isAnimPlaying: false });
        CurrentDialog!.Close();
        PlayUntil(static () => Map is { mainMask.Active: false });
        Assert.Equal(0, CoinFlight.HiddenCoins);

        Restart();
        StartAt("2027-01-06T13:00");
        Assert.Null(Journey.UnopenedBoxLevel);
        Assert.Equal(1, Journey.CurCount);
        Assert.Equal(expected, GetOwned());

        static (int Coins, int NormalHints, int SpecificHints, int MultiHints, int Points) GetOwned()
        {
            var hints = Player.SkillData;
            return (Player.CurrencyData.CurrentBalance, hints.NormalHintRemainCount, hints.SpecificHintRemainCount, hints.MultiHintRemainCount,
                Player.ScoreData.All_PlayerScore);
        }
    }

    /// <summary>The tutorial would cover half of the button for a video.</summary>
    [Fact]
    public void VideoButtonIsHiddenDuringTheTutorial()
    {
        StartAt("2027-01-06T12:00");
        OpenScene(SceneNames.GoldPig);
        var video = LevelMaster.Instance.gameTV!;
        var guide = LevelMaster.Instance.userGuide!;
        PlayUntil(() => video.ActiveInHierarchy && guide.Node.FindDeep("GotIt") is not null);
        PlayFor(1);
        Tap(guide.Node.FindDeep("GotIt")!);
        PlayUntil(() => guide.GuideTypeStatus == UserGuid.GuideType.FirstWord);
        Assert.False(video.ActiveInHierarchy);
        guide.InitUserGuide(UserGuid.GuideType.None);
        Assert.True(video.ActiveInHierarchy);
    }

    // ---- the map ----

    /// <summary>When the letter is closed, the first level opens by itself, unless the player leaves the map. It waits while the shop is open.</summary>
    [Theory]
    [InlineData("", SceneNames.GoldPig)]
    [InlineData("Back", SceneNames.Map)]
    [InlineData("RubyBalance", SceneNames.GoldPig)]
    public void LetterLeadsToTheFirstLevel(string tappedNode, string scene)
    {
        StartAt("2027-01-06T12:00");
        OpenScene(SceneNames.GoldPigMap);
        PlayUntil(static () => CurrentDialog is GoldPigMailDialog { isAnimPlaying: false });
        CurrentDialog!.Close();
        PlayUntil(static () => CurrentDialog is null);
        PlayFor(0.9f);
        if (tappedNode != "") Tap(Stage.World.FindDeep(tappedNode)!);
        if (tappedNode == "RubyBalance")
        {
            PlayFor(4);
            Assert.IsType<StoreDialog>(CurrentDialog).Close();
        }
        PlayUntil(static () => Stage.Scenes.Active != SceneNames.GoldPigMap);
        Assert.Equal(scene, Stage.Scenes.Active);
    }

    [Fact]
    public void TutorialLeadsToTheNextLevel()
    {
        StartAt("2027-01-06T12:00");
        Journey.FirstEnter.Value = false;
        Journey.UnlockedLevel = 1;
        Journey.MapUnlockedLevel = 0;
        OpenScene(SceneNames.GoldPigMap);
        PlayUntil(static () => Stage.World.FindDeep(nameof(GoldPigMapGiftGuide)) is not null);
        PlayFor(0.5f);
        Tap(Stage.World.FindDeep("Stop")!);
        PlayUntilScene(SceneNames.GoldPig);
    }

    /// <summary>A dialog explains the end before the game returns to the main map.</summary>
    [Fact]
    public void EndOfTheJourneyIsExplainedOnTheMap()
    {
        StartAt("2027-01-14T12:00");
        Journey.SetProgress(5);
        Journey.MarkGuidesShown();
        OpenScene(SceneNames.GoldPigMap);
        PlayUntil(static () => Stage.World.FindDeep<GoldPigMapController>() is { mainMask.Active: false });
        SetNow("2027-01-15T00:10");
        PlayUntil(static () => !Journey.IsStart);
        Stage.World.FindDeep<GoldPigMapController>()!.EnterLevel();
        PlayFor(5);
        Assert.Equal(SceneNames.GoldPigMap, Stage.Scenes.Active);
        Tap(Assert.IsType<GoldPigEndDialog>(CurrentDialog).Node.FindDeep("Go")!);
        PlayUntilScene(SceneNames.Map);
    }

    /// <summary>The pigs are credited before they fly. The next level is shown only after they have landed.</summary>
    [Fact]
    public void PigsFromABoxFlyToTheBar()
    {
        StartAt("2027-01-06T12:00");
        Journey.UnlockedLevel = 7;
        Journey.MapUnlockedLevel = 6;
        Journey.CurCount = 1;
        Journey.MarkGuidesShown();
        OpenScene(SceneNames.GoldPigMap);
        PlayUntil(static () => CurrentDialog is GoldPigGiftBoxDialog { isAnimPlaying: false });
        CurrentDialog!.Close();
        PlayUntil(static () => FlyingPigs == 2);
        Assert.Equal(3, Journey.CurCount);
        Assert.Equal(6, Map!.CurLevelIndex);

        PlayUntil(static () => Map is { mainMask.Active: false });
        Assert.Equal(0, FlyingPigs);
        Assert.Equal(7, Map.CurLevelIndex);
    }

    /// <summary>The last postcard lies on the road and in the album, which are both visible when the plane reaches it.</summary>
    [Fact]
    public void AlbumShowsAPostcardAsSoonAsItIsReached()
    {
        StartAt("2027-01-06T12:00");
        Journey.UnlockedLevel = 80;
        Journey.MapUnlockedLevel = 79;
        Journey.MarkGuidesShown();
        OpenScene(SceneNames.GoldPigMap);
        PlayUntil(static () => CurrentDialog is GoldPigGiftBoxDialog { isAnimPlaying: false });
        var lastCard = (Panel)Stage.World.FindDeep("Album")!.Children[^1];
        Assert.EndsWith("_b", lastCard.Picture!.Name);
        CurrentDialog!.Close();
        PlayUntil(static () => Map is { mainMask.Active: false });
        Assert.False(lastCard.Picture!.Name.EndsWith("_b"));
    }

    private static int FlyingPigs => Map!.mainMask.Parent!.Children.Count(static node => node.Get<GoldPig>() is not null);

    /// <summary>A wide window shows more of the map than a tall one, so more gifts appear when the window is resized.</summary>
    [Fact]
    public void GiftsAppearAfterTheWindowWasResized()
    {
        StartAt("2026-12-10T12:00");
        Journey.MarkGuidesShown();
        Journey.FirstEnter.Value = false;
        Journey.UnlockedLevel = Journey.MapUnlockedLevel = 3;
        OpenScene(SceneNames.GoldPigMap);
        PlayUntil(static () => !StaticUI.Instance.halloweenMapLoading.Inloading);
        PlayFor(0.1f);
        Stage.Screen.Resize((1280, 700));
        PlayFor(2);
        Assert.True(Map!.BoxAniOver);
    }

    [Fact]
    public void EachPostcardHasItsPlaceOnTheMap()
    {
        StartAt("2027-01-06T12:00");
        var pieces = GoldPigMapLocationData.CreateAll(Journey.Config, LocationLayout.All);
        Assert.Equal([.. Enumerable.Repeat(11, 8), 10], pieces.Select(static piece => piece.nodeDatas.Count));
        Assert.Equal(10, pieces[0].nodeDatas[10].NodeIndex);
        Assert.Equal(-1, pieces[0].nodeDatas[10].AllLevelIndex);
        Assert.Equal(1, pieces[0].nodeDatas[10].PostCardIndex);
        Assert.Equal(Enumerable.Range(0, 90),
            pieces.SelectMany(static piece => piece.nodeDatas).Where(static node => node.IsLevel).Select(static node => node.AllLevelIndex));
    }

    /// <param name="cells">Colour scheme of the squares: 0 for day, 1 for night.</param>
    [Theory]
    [InlineData(0, 0, "2f8fd0")]
    [InlineData(70, 1, "6c7fe0")]
    public void EachPostcardHasItsOwnColours(int level, int cells, string wheel)
    {
        StartAt("2027-01-06T12:00");
        OpenLevel(level);
        Assert.Equal(cells, Board.gameLevelData.CellType);
        Assert.Equal(CUtils.ConvertColor(wheel), Board.gameLevelData.PanColor);
    }

    /// <summary>The plane reaches the same place at any frame rate.</summary>
    [Theory]
    [InlineData(1 / 240f)]
    [InlineData(1 / 60f)]
    [InlineData(0.4f)]
    public void PlaneReachesItsTargetAtAnyFrameRate(float frame)
    {
        var node = Stage.World.Add(GoldPigMapPlane.Create());
        var plane = node.Get<GoldPigMapPlane>()!;
        var hasArrived = false;
        plane.StartRotate((0, 0));
        PlayFrame(frame);
        plane.FlyTo((300, 0), () => hasArrived = true);
        for (var time = 0f; time < 5; time += frame) PlayFrame(frame);
        Assert.True(hasArrived);
        Assert.Equal(112, Vec2.Distance(node.Position, (300, 0)), 0.5f);
    }

    [Fact]
    public void CompletedJourneyIsNotAnnouncedAgain()
    {
        StartAt("2027-01-06T12:00");
        Journey.UnlockedLevel = Journey.MapUnlockedLevel = 90;
        Journey.MarkGuidesShown();
        OpenScene(SceneNames.GoldPigMap);
        PlayUntil(static () => Map is { mainMask.Active: false });
        Assert.True(Map!.HasWonAllLevels);
        Assert.Null(Stage.World.FindDeep("Plane"));
        Assert.False(ArrivalPopups.All.Single(static step => step.Name == "postcards").IsDue);
    }
}
