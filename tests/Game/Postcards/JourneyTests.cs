using System.Globalization;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Quillet.Game.Postcards;
using Quillet.Service;

namespace Quillet.Tests.Postcards;

/// <summary>When the journey from postcard to postcard runs, what the player owns on it, and that the way home is always free.</summary>
public sealed class JourneyTests : GameTest
{
    private const int Level = 60;

    private static DataManager Player => AppFacade.Instance.GetDataManager;
    private static GoldPigData Trip => Player.GoldpigData;
    private static GoldPigGame Board => (GoldPigGame)LevelMaster.instance.gamePtr;
    private static GoldPigMapController? Map => SceneComponents.Find<GoldPigMapController>();

    private static void SetNow(string now) => Stage.Clock.SetNow(DateTimeOffset.Parse(now + "Z", CultureInfo.InvariantCulture));

    private static void Begin(string now, int level = Level, bool offline = false)
    {
        SetNow(now);
        StartGame(prepare: () => Stage.Web.Offline = offline);
        (Player.LevelData.UnlockedWorld, Player.LevelData.UnlockedSubWorld, Player.LevelData.UnlockedLevel) = LevelData.FromAbsoluteLevel(level);
        if (!offline) PlayUntil(static () => Trip.Config.Open);
    }

    private static void Open(string scene)
    {
        var before = Stage.World.Children[0];
        AppFacade.Instance.GetSceneLoadManager.LoadScene(scene);
        PlayUntil(() => Stage.Scenes.Active == scene && !before.ActiveInHierarchy);
    }

    /// <summary>A level of the journey, ready to be played.</summary>
    private static void Enter(int level)
    {
        Trip.UnlockedLevel = Trip.MapUnlockedLevel = level;
        Trip.MarkGuidesShown();
        Open(SceneNames.GoldPig);
        PlayUntil(static () => Board.wordList.Count > 0 && !Board.forbidenCtrlCover.Active);
    }

    private static void Win()
    {
        while (Board.GetUnFinishWord() is [var next, ..]) Board.AnswerCheckQueue(next.answer);
    }

    // ---- when it runs ----

    /// <summary>What the events panel has to say: nothing, from which level on, or how long.</summary>
    [Theory]
    [InlineData("2027-01-04T12:00", 51, "")]
    [InlineData("2027-01-05T00:01", 51, "9d:")]
    [InlineData("2027-01-05T00:01", 50, "Opens at level 51")]
    [InlineData("2027-01-14T12:00", 50, "Opens at level 51")]
    [InlineData("2027-01-14T12:00", 51, "1")]
    [InlineData("2027-01-15T00:01", 51, "")]
    [InlineData("2027-02-05T00:01", 300, "9d:")]
    public void TheRowIsThereWhileAJourneyRuns(string now, int level, string about)
    {
        Begin(now, level);
        Assert.Equal(about != "" && level > 50, Trip.IsStart);
        Assert.Equal(about != "" && level > 50, ArrivalPopups.All.Single(static step => step.Name == "postcards").IsDue);
        var row = (EventRow?)GoldPigEventItem.CreateRow();
        if (row is not null) Stage.World.Add(row);
        PlayFor(0.1f);
        Assert.Equal(about, row is null ? "" : row.Description[..Math.Min(row.Description.Length, about.Length)]);
    }

    /// <summary>It takes the place of the gardens, which stand among the events meanwhile. Who has all postcards needs it no more.</summary>
    [Theory]
    [InlineData(0, "2d:11h", "Play")]
    [InlineData(90, "", "View")]
    public void MapButtonIsShownUntilTheLastLevel(int postcardLevels, string door, string go)
    {
        Begin("2027-01-12T12:30", 300);
        Player.ButterflyData.CheckToUnlockSubworld();
        Trip.UnlockedLevel = Trip.MapUnlockedLevel = postcardLevels;
        Trip.EnterGuideShown.Value = true;
        Open(SceneNames.Map);
        PlayFor(1);
        Assert.Equal((door, door == ""), (Sign("Postcards"), Sign("Gardens") != ""));
        Assert.Equal(door != "", ButterflyEnter.CreateRow() is not null);
        Assert.Equal(go, ((EventRow)GoldPigEventItem.CreateRow()!).OpenButton.Text);
        SetNow("2027-01-15T00:01");
        PlayUntil(static () =>
        {
            // An answer that was on its way then still tells the time of before.
            Stage.Clock.ServerNow = Stage.Clock.UtcNow;
            return Sign("Postcards") == "" && Sign("Gardens") != "";
        });
        Assert.Null(ButterflyEnter.CreateRow());

        static string Sign(string name) => Stage.World.FindDeep(name) is SideButton { ActiveInHierarchy: true } entry ? entry.Caption : "";
    }

    /// <summary>The service can make it longer than the one that ships, which alone is known at the start.</summary>
    [Fact]
    public void ALongerJourneyGoesOnWhereItWasLeft()
    {
        StartGame();
        (Trip.UnlockedLevel, Trip.MapUnlockedLevel) = (92, 90);
        Restart();
        StartGame();
        Assert.Equal(92, Trip.UnlockedLevel);
    }

    [Fact]
    public void AJourneyBeginsAndEndsToTheMinute()
    {
        Begin("2027-01-08T12:00", 51);
        // Between two frames, so that no answer of the service comes in.
        foreach (var (now, runs) in new[] { ("2027-01-04T23:59", false), ("2027-01-05T00:01", true), ("2027-01-14T23:59", true), ("2027-01-15T00:01", false) })
        {
            SetNow(now);
            Assert.Equal((now, runs), (now, Trip.IsStart));
        }
    }

    /// <summary>Whoever never reached the service has no journey. Its last answer holds while it is away, also in another month.</summary>
    [Fact]
    public void TheLastAnswerOfTheServiceHolds()
    {
        Begin("2027-01-06T12:00", offline: true);
        PlayFor(2);
        Assert.False(Trip.IsStart);
        // It comes late.
        GoOnline();
        Trip.LoadWebConfig();
        PlayUntil(static () => Trip.IsStart);
        Restart();
        SetNow("2027-01-07T12:00");
        // It takes each question, and never answers.
        StartGame(prepare: static () => (Stage.Web.Offline, ServiceConnection.LocalService!.Faults[""]) = (false, Fault.NoResponse));
        Assert.True(Trip.IsStart);
        Stage.Clock.SetNow(Stage.Clock.UtcNow.AddDays(9));
        Assert.Equal((false, 0), (Trip.IsStart, Trip.RemainSeconds));
    }

    /// <summary>A level may be won after the end. Then its box opens, and the player reads why the way leads home; a month later the journey goes on.</summary>
    [Fact]
    public void TheEndComesInTheMiddleOfALevelWithABox()
    {
        Begin("2027-01-14T12:00");
        Enter(2);
        Board.AnswerCheckQueue(Board.wordList[0].answer);
        SetNow("2027-01-15T00:10");
        Trip.FixTime();
        PlayUntil(static () => Trip.IsOver);
        Win();
        Assert.Equal((3, 2, false), (Trip.UnlockedLevel, Trip.UnopenedBoxLevel!.AllLevelIndex, Trip.IsStart));
        Assert.Equal(SceneNames.GoldPigMap, PlayMode.Current.ExitScene);
        var coins = Player.CurrencyData.CurrentBalance;
        // The service tells of the next one.
        PlayUntil(static () => !Stage.Web.HasPendingRequests);
        Open(SceneNames.GoldPigMap);
        PlayUntil(static () => DialogController.instance?.current is GoldPigGiftBoxDialog { isAnimPlaying: false });
        Assert.Equal((coins + 20, 3), (Player.CurrencyData.CurrentBalance, Trip.MapUnlockedLevel));
        DialogController.instance!.current!.Close();
        PlayUntil(static () => DialogController.instance?.current is GoldPigEndDialog { isAnimPlaying: false });
        Assert.Equal((2, 0), (Trip.Config.StartTime.Month, Trip.RemainSeconds));
        DialogController.instance!.current!.Close();
        PlayUntil(static () => Stage.Scenes.Active == SceneNames.Map);
        PlayUntil(static () => SceneComponents.Find<GoldPigEnterBtn>() is not null);
        Assert.False(GoldPigEnterBtn.IsOpen);
        Restart();
        Begin("2027-02-06T12:00");
        PlayUntil(static () => Trip.IsStart);
        Assert.Equal((3, false), (Trip.UnlockedLevel, Trip.IsOver));
    }

    /// <summary>No level follows it, but the way home waits for them, too.</summary>
    [Fact]
    public void WhoLooksIntoTheShopAfterTheLastBoxStaysThere()
    {
        Begin("2027-01-14T12:00");
        Trip.SetProgress(Trip.Config.LevelCount, Trip.Config.LevelCount - 1);
        Trip.MarkGuidesShown();
        SetNow("2027-01-15T00:10");
        Open(SceneNames.GoldPigMap);
        PlayUntil(static () => DialogController.instance?.current is GoldPigGiftBoxDialog { isAnimPlaying: false });
        DialogController.instance!.current!.Close();
        PlayUntil(static () => DialogController.instance?.current is null);
        StoreDialog.Open(StoreDialog.OpenSource.Map);
        PlayFor(6);
        Assert.IsType<StoreDialog>(DialogController.instance?.current).Close();
        PlayUntil(static () => Stage.Scenes.Active == SceneNames.Map);
    }

    /// <summary>The map moves on to the album by itself.</summary>
    [Fact]
    public void NobodySeesWhatIsBehindTheLastLand()
    {
        Begin("2027-01-06T12:00");
        Trip.SetProgress(Trip.Config.LevelCount, Trip.Config.LevelCount - 1);
        Trip.MarkGuidesShown();
        Open(SceneNames.GoldPigMap);
        PlayUntil(static () => DialogController.instance?.current is GoldPigGiftBoxDialog { isAnimPlaying: false });
        DialogController.instance!.current!.Close();
        PlayUntil(static () => Map!.IsMoving);
        PlayUntil(static () => !Map!.IsMoving);
        Assert.Equal(Stage.Screen.Size.Y, Map!.GetScreenPosition(Map.LoadedPieces[^1].nextLocationConnector).Y, 1f);
    }

    /// <summary>Closed on the card of the win. The last box of all is behind no other level, and the next journey is weeks away.</summary>
    [Theory]
    [InlineData(89, "2027-01-14T13:30", "10:")]
    [InlineData(2, "2027-01-15T13:00", "Gift")]
    public void UnopenedBoxKeepsTheMapButton(int level, string now, string door)
    {
        Begin("2027-01-14T12:00");
        Enter(level);
        Win();
        Restart();
        Begin(now);
        Open(SceneNames.Map);
        PlayUntil(static () => SceneComponents.Find<GoldPigEnterBtn>() is not null);
        PlayFor(1);
        var entry = (SideButton)Stage.World.FindDeep("Postcards")!;
        Assert.StartsWith(door, entry.Caption);
        entry.Click!();
        PlayUntil(static () => DialogController.instance?.current is GoldPigGiftBoxDialog);
        Assert.Equal(level + 1, Trip.MapUnlockedLevel);
    }

    /// <summary>Their doors share a place, also for who has the map open at midnight.</summary>
    [Theory]
    [InlineData("2027-10-21T23:59:30", "Postcards", "Halloween")]
    [InlineData("2027-11-01T23:59:30", "Halloween", "Postcards")]
    public void ABoxThatWaitsMakesRoomForTheNights(string now, string before, string after)
    {
        Begin(now, 100);
        Trip.SetProgress(3, 2);
        Open(SceneNames.Map);
        PlayUntil(() => Doors() == before);
        PlayUntil(() => Doors() == after);

        static string Doors() => string.Join(' ', new[] { "Postcards", "Halloween" }.Where(static name => Stage.World.FindDeep(name) is { ActiveInHierarchy: true }));
    }

    /// <summary>It has ended the journey before its time, and brought the next one.</summary>
    [Fact]
    public void AJourneyIsBackWhenTheClockIsRightAgain()
    {
        Begin("2027-01-06T12:00");
        Trip.EnterGuideShown.Value = true;
        ComeBack("2027-01-20T12:00");
        PlayUntil(static () => Trip.Config.StartTime.Month == 2);
        ComeBack("2027-01-06T12:10");
        PlayUntil(static () => GoldPigEnterBtn.IsOpen);

        static void ComeBack(string now)
        {
            // What is on its way would still tell the time of before.
            PlayUntil(static () => !Stage.Web.HasPendingRequests);
            PlayFrame();
            SetNow(now);
            Open(SceneNames.Map);
        }
    }

    // ---- what is the player's ----

    /// <summary>Whenever the game ends between the catch that fills the bar and the next level, all is paid, once.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(30)]
    [InlineData(110)]
    [InlineData(200)]
    [InlineData(400)]
    public void AFullBarPaysInTheFrameOfTheCatch(int frames)
    {
        Begin("2027-01-06T12:00");
        Enter(5);
        var word = Board.wordList.Find(static word => word.cellList.Exists(static cell => cell.hasFlower))!;
        var pigs = word.cellList.Count(static cell => cell.hasFlower) * (Board.IsGoldPigLevel ? Trip.Config.GoldPigRate : 1);
        var (coins, full) = (Player.CurrencyData.CurrentBalance, Trip.TargetCount);
        Trip.CurCount = full - 1;
        Board.AnswerCheckQueue(word.answer);
        Assert.Equal((coins + 15, pigs - 1), (Player.CurrencyData.CurrentBalance, Trip.CurCount));
        for (var i = 0; i < frames; i++) PlayFrame();
        var left = Board.GetUnFinishWord().Count;
        var sitting = Board.allCells.Count(static cell => cell.hasFlower);
        Restart();
        Begin("2027-01-06T13:00");
        Assert.Equal((coins + 15, pigs - 1), (Player.CurrencyData.CurrentBalance, Trip.CurCount));
        Open(SceneNames.GoldPig);
        PlayUntil(static () => Board.wordList.Count > 0 && !Board.forbidenCtrlCover.Active);
        Assert.Equal((left, sitting), (Board.GetUnFinishWord().Count, Board.allCells.Count(static cell => cell.hasFlower)));
    }

    [Fact]
    public void AWinIsWrittenWithItsLastLetter()
    {
        Begin("2027-01-06T12:00");
        Enter(3);
        Win();
        Assert.Equal((4, 0), (Trip.UnlockedLevel, Player.ScoreData.PlayerScore));
        var points = Player.ScoreData.All_PlayerScore;
        Assert.InRange(points, 1, int.MaxValue);
        Restart();
        Begin("2027-01-06T13:00");
        Assert.Equal((4, points, 0), (Trip.UnlockedLevel, Player.ScoreData.All_PlayerScore, Player.LevelData.GoldPigLevelProgress.Length));
    }

    /// <summary>A cloud save can move the player to another level.</summary>
    [Fact]
    public void FoundLettersAndTheirPointsStayInTheirLevel()
    {
        Begin("2027-01-06T12:00");
        Enter(5);
        Board.AnswerCheckQueue(Board.wordList[0].answer);
        Assert.Equal((1, 1), (Board.FoundWordsCount(), Player.ScoreData.GoldPigScore));
        Enter(7);
        Assert.DoesNotContain(Board.allCells, static cell => cell.isShown);
        Assert.Equal(0, Player.ScoreData.GoldPigScore);
    }

    /// <summary>Left after each of its words and entered again, the second level asks only for what is still to be found.</summary>
    [Fact]
    public void TheSecondLevelCanAlwaysBeGoneOnWith()
    {
        Begin("2027-01-06T12:00");
        Trip.UnlockedLevel = Trip.MapUnlockedLevel = 1;
        Trip.CollectPigGuide.Value = true;
        for (var found = 0; Trip.UnlockedLevel == 1; found++)
        {
            Open(SceneNames.GoldPig);
            PlayUntil(static () => Board.wordList.Count > 0 && !Board.forbidenCtrlCover.Active);
            PlayFor(3);
            Assert.Equal(found, Board.FoundWordsCount());
            var asked = Board._pan.GetFixedAnswer();
            var next = Board.GetUnFinishWord().Find(word => asked == "" || word.answer == asked);
            Assert.NotNull(next);
            Swipe(next.answer);
            PlayUntil(() => next.hasFind);
        }
    }

    // ---- what a service may send ----

    /// <summary>Whatever it is, the player gets home from the map.</summary>
    [Theory]
    [InlineData("Path", "\"0,99,x\"", true)]
    [InlineData("PostCards", "[]", false)]
    [InlineData("PostCards", "[{\"Background\":\"../x\",\"Icon\":\"postcard_1\",\"Levels\":[{}]}]", false)]
    [InlineData("PostCards", "[{\"Background\":\"postcard_1\",\"Icon\":\"../x\",\"Levels\":[{}]}]", false)]
    [InlineData("PostCards", "[{\"Background\":\"postcard_1\",\"Icon\":\"postcard_1\",\"PanColor\":\"bluu\",\"Levels\":[{}]}]", false)]
    [InlineData("Path", "null", false)]
    [InlineData("CollectGift", "[]", false)]
    [InlineData("LevelCount", "95", true)]
    public void WhateverAServiceSendsTheWayHomeIsFree(string field, string value, bool taken)
    {
        Begin("2027-01-06T12:00");
        Trip.FirstEnter.Value = false;
        // Nothing else answers.
        (Stage.Web.Offline, Trip.CacheFileId.Value) = (true, "none");
        Open(SceneNames.GoldPigMap);
        var record = JObject.Parse(File.ReadAllText(Path.Combine(Stage.Bundles.Root, "config", "postcardconfig.json")));
        (record["Open"], record["StartTime"], record["EndTime"], record["StartLevel"]) = (true, Trip.Config.StartTimeStamp, Trip.Config.EndTimeStamp, 52);
        record[field] = JToken.Parse(value);
        Trip.OnLoadSuccess(JsonConvert.SerializeObject(new { code = 200, gid = "other", data = record }));
        // Not under the player's feet.
        Assert.Equal(51, Trip.Config.StartLevel);
        Open(SceneNames.GoldPigMap);
        Assert.Equal(taken ? 52 : 51, Trip.Config.StartLevel);
        PlayFor(0.5f);
        Tap(Stage.World.FindDeep("Back")!);
        PlayUntil(static () => Stage.Scenes.Active == SceneNames.Map);
    }

    /// <summary>The lesson would lie over half of it.</summary>
    [Fact]
    public void TheVideoWaitsForTheFirstWordLikeAllHelp()
    {
        Begin("2027-01-06T12:00");
        Open(SceneNames.GoldPig);
        var (video, lessons) = (LevelMaster.instance.gameTV!, LevelMaster.instance.userGuide!);
        PlayUntil(() => video.ActiveInHierarchy && lessons.Node.FindDeep("GotIt") is not null);
        PlayFor(1);
        Tap(lessons.Node.FindDeep("GotIt")!);
        PlayUntil(() => lessons.GuideTypeStatus == UserGuid.GuideType.FirstWord);
        Assert.False(video.ActiveInHierarchy);
        lessons.InitUserGuide(UserGuid.GuideType.None);
        Assert.True(video.ActiveInHierarchy);
    }

    // ---- the map ----

    /// <summary>Behind the letter the first level opens by itself, unless the player goes home before. It waits for who looks into the shop.</summary>
    [Theory]
    [InlineData("", SceneNames.GoldPig)]
    [InlineData("Back", SceneNames.Map)]
    [InlineData("RubyBalance", SceneNames.GoldPig)]
    public void TheLetterLeadsIntoTheFirstLevel(string touched, string scene)
    {
        Begin("2027-01-06T12:00");
        Open(SceneNames.GoldPigMap);
        PlayUntil(static () => DialogController.instance?.current is GoldPigMailDialog { isAnimPlaying: false });
        DialogController.instance!.current!.Close();
        PlayUntil(static () => DialogController.instance?.current is null);
        PlayFor(0.9f);
        if (touched != "") Tap(Stage.World.FindDeep(touched)!);
        if (touched == "RubyBalance")
        {
            PlayFor(4);
            Assert.IsType<StoreDialog>(DialogController.instance?.current).Close();
        }
        PlayUntil(static () => Stage.Scenes.Active != SceneNames.GoldPigMap);
        Assert.Equal(scene, Stage.Scenes.Active);
    }

    [Fact]
    public void TheGuideToTheNextLevelLeadsThere()
    {
        Begin("2027-01-06T12:00");
        Trip.FirstEnter.Value = false;
        (Trip.UnlockedLevel, Trip.MapUnlockedLevel) = (1, 0);
        Open(SceneNames.GoldPigMap);
        PlayUntil(static () => Stage.World.FindDeep(nameof(GoldPigMapGiftGuide)) is not null);
        PlayFor(0.5f);
        Tap(Stage.World.FindDeep("Stop")!);
        PlayUntil(static () => Stage.Scenes.Active == SceneNames.GoldPig);
    }

    /// <summary>They learn why they are led home.</summary>
    [Fact]
    public void WhoStandsOnTheMapWhenTheJourneyEndsReadsSo()
    {
        Begin("2027-01-14T12:00");
        Trip.SetProgress(5);
        Trip.MarkGuidesShown();
        Open(SceneNames.GoldPigMap);
        PlayUntil(static () => Stage.World.FindDeep<GoldPigMapController>() is { mainMask.Active: false });
        SetNow("2027-01-15T00:10");
        PlayUntil(static () => !Trip.IsStart);
        Stage.World.FindDeep<GoldPigMapController>()!.EnterLevel();
        PlayFor(5);
        Assert.Equal(SceneNames.GoldPigMap, Stage.Scenes.Active);
        Tap(Assert.IsType<GoldPigEndDialog>(DialogController.instance!.current).Node.FindDeep("Go")!);
        PlayUntil(static () => Stage.Scenes.Active == SceneNames.Map);
    }

    /// <summary>They are in the bar already, and nothing goes on before they have landed there.</summary>
    [Fact]
    public void PigsOfABoxFlyToTheBar()
    {
        Begin("2027-01-06T12:00");
        (Trip.UnlockedLevel, Trip.MapUnlockedLevel, Trip.CurCount) = (7, 6, 1);
        Trip.MarkGuidesShown();
        Open(SceneNames.GoldPigMap);
        PlayUntil(static () => DialogController.instance?.current is GoldPigGiftBoxDialog { isAnimPlaying: false });
        DialogController.instance!.current!.Close();
        PlayUntil(static () => Pigs == 2);
        Assert.Equal((3, 6), (Trip.CurCount, Map!.CurLevelIndex));
        PlayUntil(static () => Map is { mainMask.Active: false });
        Assert.Equal((0, 7), (Pigs, Map.CurLevelIndex));
    }

    private static int Pigs => Map!.mainMask.Parent!.Children.Count(static node => node.Get<GoldPig>() is not null);

    /// <summary>A wide window shows more lands than a tall one.</summary>
    [Fact]
    public void GiftsStillPopUpInAWindowThatGrows()
    {
        Begin("2026-12-10T12:00");
        Trip.MarkGuidesShown();
        Trip.FirstEnter.Value = false;
        Trip.UnlockedLevel = Trip.MapUnlockedLevel = 3;
        Open(SceneNames.GoldPigMap);
        PlayUntil(static () => !StaticUI.Instance.halloweenMapLoading.Inloading);
        PlayFor(0.1f);
        Stage.Screen.Resize((1280, 700));
        PlayFor(2);
        Assert.True(Map!.BoxAniOver);
    }

    [Fact]
    public void EachPostcardIsAnnouncedOnTheWay()
    {
        Begin("2027-01-06T12:00");
        var pieces = GoldPigMapLocationData.CreateAll(Trip.Config, GoldPigMapLand.All);
        Assert.Equal([.. Enumerable.Repeat(11, 8), 10], pieces.Select(static piece => piece.nodeDatas.Count));
        Assert.Equal((10, -1, 1), (pieces[0].nodeDatas[10].NodeIndex, pieces[0].nodeDatas[10].AllLevelIndex, pieces[0].nodeDatas[10].PostCardIndex));
        Assert.Equal(Enumerable.Range(0, 90),
            pieces.SelectMany(static piece => piece.nodeDatas).Where(static node => node.IsLevel).Select(static node => node.AllLevelIndex));
    }

    /// <summary>By day and by night, wherever the player is on the road.</summary>
    [Theory]
    [InlineData(0, 0, "2f8fd0")]
    [InlineData(70, 1, "6c7fe0")]
    public void EachPostcardHasItsOwnColours(int level, int cells, string wheel)
    {
        Begin("2027-01-06T12:00");
        Enter(level);
        Assert.Equal((cells, CUtils.ConvertColor(wheel)), (Board.gameLevelData.cellType, Board.gameLevelData.PanColor));
    }

    /// <summary>However long the frames are, the plane comes to the same place.</summary>
    [Theory]
    [InlineData(1 / 240f)]
    [InlineData(1 / 60f)]
    [InlineData(0.4f)]
    public void ThePlaneFliesByTime(float frame)
    {
        var node = Stage.World.Add(GoldPigMapPlane.Create());
        var (plane, arrived) = (node.Get<GoldPigMapPlane>()!, false);
        plane.StartRotate((0, 0));
        PlayFrame(frame);
        plane.FlyTo((300, 0), () => arrived = true);
        for (var time = 0f; time < 5; time += frame) PlayFrame(frame);
        Assert.True(arrived);
        Assert.Equal(112, Vec2.Distance(node.Position, (300, 0)), 0.5f);
    }

    [Fact]
    public void WhoHasSeenAllPostcardsIsCalledNoMore()
    {
        Begin("2027-01-06T12:00");
        Trip.UnlockedLevel = Trip.MapUnlockedLevel = 90;
        Trip.MarkGuidesShown();
        Open(SceneNames.GoldPigMap);
        PlayUntil(static () => Map is { mainMask.Active: false });
        Assert.True(Map!.passAllLevel);
        Assert.Null(Stage.World.FindDeep("Plane"));
        Assert.False(ArrivalPopups.All.Single(static step => step.Name == "postcards").IsDue);
    }
}
