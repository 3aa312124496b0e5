namespace Quillet.Tests;

/// <summary>The puzzle of the day, its flower, its stars and its day.</summary>
public class DailyPuzzleTests : GameTest
{
    private static DataManager Player => AppFacade.Instance.GetDataManager;
    private static DailyGame Board => (DailyGame)LevelMaster.instance.gamePtr;

    public DailyPuzzleTests()
    {
        StartGame();
        Player.GuideData.DailyWord.Value = true;
        (Player.LevelData.UnlockedWorld, Player.LevelData.UnlockedSubWorld, Player.LevelData.UnlockedLevel) = LevelData.FromAbsoluteLevel(DailyPuzzle.UnlockLevel);
        Enter();
    }

    [Fact]
    public void AWordThroughTheFlowerCatchesItAndAHintOnlyMovesIt()
    {
        // It begins on the first letter of the first word.
        Assert.Equal(Board.allCells[0], Board.flowerCell);
        Show(Board.flowerCell!);
        Assert.Equal((0, Board.allCells[1]), (DailyPuzzle.Flowers, Board.flowerCell));

        var coins = Player.CurrencyData.CurrentBalance;
        Find(through: true);
        Assert.Equal((1, coins + 1), (DailyPuzzle.Flowers, Player.CurrencyData.CurrentBalance));
        Assert.Equal(Board.allCells.Find(static cell => !cell.isShown), Board.flowerCell);
        Assert.Single(Board.allCells, static cell => cell.hasFlower);
        Find(through: false);
        Assert.Equal(1, DailyPuzzle.Flowers);

        // With nothing hidden behind it, it stays and waits no longer. The last letter of all completes a word, and so catches it.
        foreach (var cell in Board.GetUnShowedCells().Except([Board.flowerCell!]).Reverse().SkipLast(1).ToArray()) Show(cell);
        Show(Board.flowerCell!);
        Show(Board.GetUnShowedCells()[0]);
        Assert.True(Board.IsGameFinish());
    }

    [Fact]
    public void WhatWasBegunIsThereAgainThatDayAndGoneTheNext()
    {
        Find(through: true);
        var (flower, shown) = (Board.allCells.IndexOf(Board.flowerCell!), Shown());
        Restart();
        StartGame();
        Enter();
        Assert.Equal((1, flower, shown), (DailyPuzzle.Flowers, Board.allCells.IndexOf(Board.flowerCell!), Shown()));

        Stage.Clock.SetNow(Stage.Clock.UtcNow.AddDays(1));
        Enter();
        Assert.Equal((0, false), (DailyPuzzle.Flowers, Shown().Contains('1')));
    }

    /// <summary>The letters of one would lie on those of the other.</summary>
    [Fact]
    public void ATestersPuzzleAndTodaysKnowNothingOfEachOther()
    {
        foreach (var day in new[] { 45, 0 })
        {
            Find(through: true);
            TestDaily.DailyLevelIndex = day;
            Enter();
            Assert.DoesNotContain('1', Shown());
        }
    }

    /// <summary>The road's first level would be won with two words.</summary>
    [Fact]
    public void ItIsTheDaysOwnAlsoWhereThePlaceOnTheRoadIsUnknown()
    {
        var words = Board.wordList.Select(static word => word.answer).ToArray();
        CPlayerPrefs.DeleteKey(PrefKeys.Current_Level);
        Enter();
        Assert.Equal(words, Board.wordList.Select(static word => word.answer));
        Assert.Equal(DailyPuzzle.Today, DailyPuzzle.PuzzleDate);
    }

    /// <summary>All is written with the last letter, for the day on which the puzzle was opened.</summary>
    [Fact]
    public void AWinAfterMidnightCountsOnceForTheDayBefore()
    {
        var day = DailyPuzzle.Today;
        Stage.Clock.SetNow(Stage.Clock.UtcNow.AddDays(1));
        var (coins, stars, points) = (Player.CurrencyData.CurrentBalance, CUtils.DailyChallengeStarts, Player.ScoreData.All_PlayerScore);
        while (!Board.IsGameFinish()) Board.AnswerCheckQueue(Board.FindAnUnSolvedAnswer());
        var won = Board.Result!;
        Assert.Equal((day, won.Flowers, DailyPuzzle.CalculateStars(won.Flowers, Board.wordList.Count)), (won.Day, DailyPuzzle.Flowers, won.Stars));
        Assert.Equal((true, won.Stars, false), (DailyPuzzle.IsWon(day), DailyPuzzle.GetStars(day), DailyPuzzle.IsWon(DailyPuzzle.Today)));
        Assert.Equal((coins + won.Flowers + DailyPuzzle.WinCoins, stars + won.Stars), (Player.CurrencyData.CurrentBalance, CUtils.DailyChallengeStarts));
        Assert.True(Player.ScoreData.All_PlayerScore > points);

        PlayFor(5);
        var next = Stage.World.FindDeep<NewDailyWinDialog>()!;
        next.NextClick();
        next.NextClick();
        PlayUntil(static () => DailySelectController.instance?.Node.FindDeep("FlyingStar") is not null);
        var calendar = DailySelectController.instance!.Node;
        var cell = calendar.FindDeep("Days")!.Children.Single(cell => cell.Name == "Day" && cell.FindDeep<Label>()!.Text == $"{day.Day}");
        Assert.Equal(cell.WorldPosition, calendar.FindDeep("FlyingStar")!.WorldPosition);
        PlayFor(4);
        Assert.Equal(SceneNames.Map, Stage.Scenes.Active);
        Assert.Equal((-1, coins + won.Flowers + DailyPuzzle.WinCoins), (Player.ProcessData.dailyGetStar, Player.CurrencyData.CurrentBalance));
    }

    /// <summary>They are paid out with the last letter, while the panel that counts them is still on its way.</summary>
    [Fact]
    public void ThePointsNeverCountDown()
    {
        while (Board.wordList.Count(static word => !word.hasFind) > 1) Board.AnswerCheckQueue(Board.FindAnUnSolvedAnswer());
        PlayFor(5);
        var (counter, before) = (Board.scoreComp!.scoreText, Player.ScoreData.PlayerScore);
        Board.AnswerCheckQueue(Board.FindAnUnSolvedAnswer());
        PlayFor(1.5f);
        Assert.True(int.Parse(counter.Text) > before, counter.Text);
    }

    /// <summary>It comes seconds after the calendar, when the player may be elsewhere.</summary>
    [Fact]
    public void ANewStoneWaitsForWhoHasGoneToTheShop()
    {
        (CUtils.DailyChallengeStarts, Player.ProcessData.dailyGetStar) = (Stone.GetRequiredStars(1), 1);
        AppFacade.Instance.GetSceneLoadManager.LoadScene(SceneNames.Map);
        PlayUntil(static () => DailySelectController.instance is not null);
        StoreDialog.Open(StoreDialog.OpenSource.Map);
        PlayFor(5);
        Assert.IsType<StoreDialog>(DialogController.instance!.current);
        DialogController.instance.CloseCurrentDialog();
        PlayUntil(static () => DialogController.instance!.current is StoneClickDialog);
    }

    [Fact]
    public void TheBackKeyLeadsFromAWinToTheMap()
    {
        while (!Board.IsGameFinish()) Board.AnswerCheckQueue(Board.FindAnUnSolvedAnswer());
        PlayUntil(static () => Stage.World.FindDeep<NewDailyWinDialog>() is { ActiveInHierarchy: true });
        Stage.Input.KeyDown(Key.Escape);
        PlayUntil(static () => Stage.Scenes.Active == SceneNames.Map);
    }

    [Fact]
    public void TheDoorIsShownOnceAndLeadsStraightIntoTheFirstPuzzle()
    {
        Player.GuideData.DailyWord.Value = false;
        Player.GuideData.ButterflyEnterBtnClicked.Value = true;
        AppFacade.Instance.GetSceneLoadManager.LoadSceneAsync(SceneNames.Map);
        PlayUntil(static () => StaticUI.Instance.isUserGuideShowing);
        // The curtain still opens.
        PlayFor(2);
        // Nothing else can be touched.
        Stage.Input.Move(GetScreenPosition(Stage.World.FindDeep("Worlds")!));
        PlayFrame();
        Assert.IsType<Spotlight>(Stage.Input.HoveredNode);
        Tap(Stage.World.FindDeep("Daily")!);
        PlayFor(4);
        Assert.Equal((SceneNames.Daily, true), (Stage.Scenes.Active, Player.PlayerData.MapDailyGuidIsShowed));
        // With its letters comes the lesson.
        PlayUntil(static () => Board._userguid.GuideTypeStatus == UserGuid.GuideType.DailyWord);
    }

    [Fact]
    public void ADayThatIsOverSaysSo()
    {
        // No lesson of the map comes in between.
        Player.PlayerData.MapDailyGuidIsShowed = Player.GuideData.ButterflyEnterBtnClicked.Value = true;
        AppFacade.Instance.GetSceneLoadManager.LoadScene(SceneNames.Map);
        PlayUntil(static () => MapWorld.main?.currentLevel is not null);
        SceneComponents.Find<MapSidebar>()!.ShowPanel(MapTab.Daily);
        PlayFor(1);
        Tap(DailySelectController.instance!.Node.FindDeep("Day")!);
        Assert.Equal("This day is over.", Toast.instance!.currentAToast?.msg);
    }

    [Theory]
    [InlineData(8, 2, 1)]
    [InlineData(8, 6, 3)]
    [InlineData(12, 8, 2)]
    [InlineData(14, 11, 2)]
    [InlineData(18, 15, 3)]
    public void StarsFollowFromTheFlowers(int words, int flowers, int stars) => Assert.Equal(stars, DailyPuzzle.CalculateStars(flowers, words));

    [Theory]
    [InlineData(4, 0)]
    [InlineData(5, 1)]
    [InlineData(14, 1)]
    [InlineData(15, 2)]
    [InlineData(25, 3)]
    [InlineData(49, 3)]
    [InlineData(50, 4)]
    [InlineData(700, 30)]
    [InlineData(9000, 30)]
    public void StarsUnlockStones(int stars, int stones)
    {
        Assert.Equal(stones, Stone.CountUnlocked(stars));
        Assert.True(Stone.GetRequiredStars(stones) <= stars && (stones == 30 || Stone.GetRequiredStars(stones + 1) > stars));
    }

    private static string Shown() => string.Concat(Board.allCells.Select(static cell => cell.isShown ? '1' : '0'));

    private static void Show(Cell cell) => Board.NewFindCellOperation(cell);

    private static void Enter()
    {
        AppFacade.Instance.GetSceneLoadManager.LoadScene(SceneNames.Daily);
        PlayFor(2);
    }

    /// <summary>Swipes a word that lies on the flower, or one that doesn't.</summary>
    private static void Find(bool through) =>
        Board.AnswerCheckQueue(Board.wordList.Find(word => !word.hasFind && word.cellList.Contains(Board.flowerCell!) == through)!.answer);
}
