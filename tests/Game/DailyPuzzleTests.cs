namespace Quillet.Tests;

/// <summary>The daily puzzle: its flower, its stars, and the day to which it belongs.</summary>
public class DailyPuzzleTests : GameTest
{
    private static DailyGame Board => (DailyGame)LevelMaster.Instance.gamePtr;

    public DailyPuzzleTests()
    {
        StartGame();
        Player.GuideData.DailyWord.Value = true;
        SetNewestLevel(DailyPuzzle.UnlockLevel);
        OpenPuzzle();
    }

    [Fact]
    public void WordCatchesTheFlowerAndHintOnlyMovesIt()
    {
        // The flower begins on the first letter of the first word.
        Assert.Equal(Board.allCells[0], Board.flowerCell);
        RevealLetter(Board.flowerCell!);
        Assert.Equal(0, DailyPuzzle.CaughtFlowers);
        Assert.Equal(Board.allCells[1], Board.flowerCell);

        var coins = Player.CurrencyData.CurrentBalance;
        FindWord(crossesFlower: true);
        Assert.Equal(1, DailyPuzzle.CaughtFlowers);
        Assert.Equal(coins + 1, Player.CurrencyData.CurrentBalance);
        Assert.Equal(Board.allCells.Find(static cell => !cell.isShown), Board.flowerCell);
        Assert.Single(Board.allCells, static cell => cell.hasFlower);

        FindWord(crossesFlower: false);
        Assert.Equal(1, DailyPuzzle.CaughtFlowers);

        // A hint on the flower's letter leaves the flower there if no hidden letter follows. The puzzle can be finished all the same.
        foreach (var cell in Board.GetUnShowedCells().Except([Board.flowerCell!]).Reverse().SkipLast(1).ToArray()) RevealLetter(cell);
        RevealLetter(Board.flowerCell!);
        RevealLetter(Board.GetUnShowedCells()[0]);
        Assert.True(Board.IsGameFinish());
    }

    [Fact]
    public void ProgressIsKeptForTheDayAndClearedOnTheNext()
    {
        Board.allCells[^1].ShowCoin(0, 0);
        FindBonusWords();
        FindWord(crossesFlower: true);
        var progress = Progress;
        Restart();
        StartGame();
        OpenPuzzle();
        Assert.Equal(progress, Progress);

        Stage.Clock.SetNow(Stage.Clock.UtcNow.AddDays(1));
        OpenPuzzle();
        Assert.Equal($"{new string('0', Board.allCells.Count)}, flower on 0, coins on [], 0 flowers, 0 points, bonus words []", Progress);
    }

    /// <summary>Otherwise the found letters of one puzzle would be shown on the board of the other.</summary>
    [Fact]
    public void PuzzlesOpenedByTestersShareNoProgressWithToday()
    {
        foreach (var day in new[] { 45, 0 })
        {
            FindWord(crossesFlower: true);
            TestDaily.DailyLevelIndex = day;
            OpenPuzzle();
            Assert.DoesNotContain('1', GetShownLetters());
        }
    }

    /// <summary>Without a stored level the game must not fall back to the first normal level, which is won with two words.</summary>
    [Fact]
    public void DailyPuzzleOpensWithoutAStoredLevel()
    {
        var words = Board.wordList.Select(static word => word.Answer).ToArray();
        CPlayerPrefs.DeleteKey(PrefKeys.Current_Level);
        OpenPuzzle();
        Assert.Equal(words, Board.wordList.Select(static word => word.Answer));
        Assert.Equal(DailyPuzzle.Today, DailyPuzzle.PuzzleDate);
    }

    /// <summary>The win is stored with the last letter, under the day on which the puzzle was opened.</summary>
    [Fact]
    public void WinAfterMidnightCountsForTheDayBeforeOnlyOnce()
    {
        var day = DailyPuzzle.Today;
        Stage.Clock.SetNow(Stage.Clock.UtcNow.AddDays(1));
        var coins = Player.CurrencyData.CurrentBalance;
        var stars = CUtils.DailyChallengeStarts;
        var points = Player.ScoreData.All_PlayerScore;
        FindBonusWords();
        while (!Board.IsGameFinish()) Board.AnswerCheckQueue(Board.FindAnUnSolvedAnswer());
        var won = Board.Result!;
        coins += won.Flowers + DailyPuzzle.WinCoins + 2;
        Assert.Equal(day, won.Day);
        Assert.Equal(won.Flowers, DailyPuzzle.CaughtFlowers);
        Assert.Equal(DailyPuzzle.CalculateStars(won.Flowers, Board.wordList.Count), won.Stars);
        Assert.True(DailyPuzzle.IsWon(day));
        Assert.Equal(won.Stars, DailyPuzzle.GetStars(day));
        Assert.False(DailyPuzzle.IsWon(DailyPuzzle.Today));
        Assert.Equal(coins, Player.CurrencyData.CurrentBalance);
        Assert.Equal(stars + won.Stars, CUtils.DailyChallengeStarts);
        Assert.True(Player.ScoreData.All_PlayerScore > points);

        PlayFor(5);
        var winDialog = Stage.World.FindDeep<NewDailyWinDialog>()!;
        winDialog.OnNextClick();
        winDialog.OnNextClick();
        PlayUntil(static () => DailySelectController.Instance?.Node.FindDeep("FlyingStar") is not null);
        var calendar = DailySelectController.Instance!.Node;
        var cell = calendar.FindDeep("Days")!.Children.Single(cell => cell.Name == "Day" && cell.FindDeep<Label>()!.Text == $"{day.Day}");
        Assert.Equal(cell.WorldPosition, calendar.FindDeep("FlyingStar")!.WorldPosition);

        PlayFor(4);
        Assert.Equal(SceneNames.Map, Stage.Scenes.Active);
        Assert.Equal(-1, Player.ProcessData.dailyGetStar);
        Assert.Equal(coins, Player.CurrencyData.CurrentBalance);

        // The clock is back on the day of the puzzle.
        Restart();
        StartGame();
        Assert.False(DailyPuzzle.CanPlayToday);
        Assert.Equal(coins, Player.CurrencyData.CurrentBalance);
        Assert.Equal(stars + won.Stars, CUtils.DailyChallengeStarts);
    }

    /// <summary>The player could set the clock back to play the day before. Larger differences come from a clock that was wrong.</summary>
    [Fact]
    public void PuzzleCanBePlayedUnlessTheClockWasSetBackByADay()
    {
        Player.PlayerData.MapDailyGuidIsShowed = Player.GuideData.ButterflyEnterBtnClicked.Value = true;
        OpenMap();
        SceneComponents.Find<MapSidebar>()!.ShowPanel(MapTab.Daily);
        PlayFor(1);
        var now = Stage.Clock.UtcNow;
        foreach (var (days, canPlay) in new[] { (1, true), (-1, false), (-2, true), (-400, true), (0, true) })
        {
            Stage.Clock.SetNow(now.AddDays(days));
            Assert.Equal(canPlay, DailyPuzzle.CanPlayToday);
        }
        Tap(DailySelectController.Instance!.Node.FindDeep("PlayDaily")!);
        PlayUntilScene(SceneNames.Daily);
    }

    /// <summary>The last letter already adds the points of the win, while the score panel is still counting up.</summary>
    [Fact]
    public void ScorePanelNeverCountsDown()
    {
        while (Board.wordList.Count(static word => !word.hasFind) > 1) Board.AnswerCheckQueue(Board.FindAnUnSolvedAnswer());
        PlayFor(5);
        var counter = Board.scoreComp!.ScoreText;
        var before = Player.ScoreData.PlayerScore;
        Board.AnswerCheckQueue(Board.FindAnUnSolvedAnswer());
        PlayFor(1.5f);
        Assert.True(int.Parse(counter.Text) > before, counter.Text);
    }

    /// <summary>The dialog for a new stone opens seconds after the calendar. The player can have opened the shop by then.</summary>
    [Fact]
    public void NewStoneIsShownAfterTheShopIsClosed()
    {
        CUtils.DailyChallengeStarts = Stone.GetRequiredStars(1);
        Player.ProcessData.dailyGetStar = 1;
        LoadScene(SceneNames.Map);
        PlayUntil(static () => DailySelectController.Instance is not null);
        StoreDialog.Open(StoreDialog.OpenSource.Map);
        PlayFor(5);
        Assert.IsType<StoreDialog>(CurrentDialog);
        Dialogs.CloseCurrentDialog();
        PlayUntil(static () => CurrentDialog is StoneClickDialog);
    }

    [Fact]
    public void BackKeyLeadsFromTheWinDialogToTheMap()
    {
        while (!Board.IsGameFinish()) Board.AnswerCheckQueue(Board.FindAnUnSolvedAnswer());
        PlayUntil(static () => Stage.World.FindDeep<NewDailyWinDialog>() is { ActiveInHierarchy: true });
        Stage.Input.KeyDown(Key.Escape);
        PlayUntilScene(SceneNames.Map);
    }

    [Fact]
    public void MapTutorialLeadsToTheFirstPuzzleOnce()
    {
        Player.GuideData.DailyWord.Value = false;
        Player.GuideData.ButterflyEnterBtnClicked.Value = true;
        AppFacade.Instance.GetSceneLoadManager.LoadSceneAsync(SceneNames.Map);
        PlayUntil(static () => StaticUI.Instance.isUserGuideShowing);
        // Waits until the scene transition is over.
        PlayFor(2);
        // The spotlight blocks everything else.
        Stage.Input.Move(GetScreenPosition(Stage.World.FindDeep("Worlds")!));
        PlayFrame();
        Assert.IsType<Spotlight>(Stage.Input.HoveredNode);

        Tap(Stage.World.FindDeep("Daily")!);
        PlayFor(4);
        Assert.Equal(SceneNames.Daily, Stage.Scenes.Active);
        Assert.True(Player.PlayerData.MapDailyGuidIsShowed);
        // The tutorial of the puzzle starts when its letters are in place.
        PlayUntil(static () => Board.Tutorials.GuideTypeStatus == UserGuid.GuideType.DailyWord);
    }

    /// <summary>Until the word of the tutorial is complete, no other word can be swiped.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void FirstPuzzleBeginsWithTheWordOfTheTutorial(bool usesHints)
    {
        Player.GuideData.DailyWord.Value = false;
        OpenPuzzle();
        PlayUntil(static () => Board.Tutorials.GuideTypeStatus == UserGuid.GuideType.DailyWord);
        var (word, otherWord) = (Board.wordList[0], Board.wordList[^1]);
        Swipe(otherWord.Answer);
        Assert.Equal(0, Board.FoundWordsCount());

        if (usesHints) word.cellList.ForEach(RevealLetter);
        else Swipe(word.Answer);
        Assert.True(word.hasFind);
        Assert.Equal(UserGuid.GuideType.None, Board.Tutorials.GuideTypeStatus);
        Swipe(otherWord.Answer);
        Assert.True(otherWord.hasFind);
    }

    [Fact]
    public void TappingAPastDaySaysThatItIsOver()
    {
        // Skips the tutorials of the map.
        Player.PlayerData.MapDailyGuidIsShowed = Player.GuideData.ButterflyEnterBtnClicked.Value = true;
        OpenMap();
        SceneComponents.Find<MapSidebar>()!.ShowPanel(MapTab.Daily);
        PlayFor(1);
        Tap(DailySelectController.Instance!.Node.FindDeep("Day")!);
        Assert.Equal("This day is over.", Toast.Instance!.currentAToast?.Text);
    }

    [Theory]
    [InlineData(8, 2, 1)]
    [InlineData(8, 6, 3)]
    [InlineData(12, 8, 2)]
    [InlineData(14, 11, 2)]
    [InlineData(18, 15, 3)]
    public void StarsDependOnFlowersAndWords(int words, int flowers, int stars) => Assert.Equal(stars, DailyPuzzle.CalculateStars(flowers, words));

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

    /// <summary>What the player has reached in the open puzzle.</summary>
    private static string Progress
    {
        get
        {
            var coins = Board.allCells.Index().Where(static cell => cell.Item.isCoin).Select(static cell => cell.Index);
            return $"{GetShownLetters()}, flower on {Board.allCells.IndexOf(Board.flowerCell!)}, coins on [{string.Join(' ', coins)}], "
                + $"{DailyPuzzle.CaughtFlowers} flowers, {Player.ScoreData.DailyScore} points, "
                + $"bonus words [{string.Join(' ', Board.ExtraWordController!.ExtraWords)}]";
        }
    }

    /// <summary>Returns a digit for each letter: 1 if it is shown, otherwise 0.</summary>
    private static string GetShownLetters() => string.Concat(Board.allCells.Select(static cell => cell.isShown ? '1' : '0'));

    /// <summary>Reveals a letter, as a hint does.</summary>
    private static void RevealLetter(Cell cell) => Board.NewFindCellOperation(cell);

    private static void OpenPuzzle()
    {
        LoadScene(SceneNames.Daily);
        PlayFor(2);
    }

    /// <summary>Finds two words that aren't on the board.</summary>
    private static void FindBonusWords()
    {
        PlayUntil(static () => Player.BonusData.IsExitInBonusWords("quizzes"));
        Board.AnswerCheckQueue("QUIZZES");
        Board.AnswerCheckQueue("QUIZZED");
    }

    /// <summary>Finds a word that crosses the flower, or one that doesn't.</summary>
    private static void FindWord(bool crossesFlower) =>
        Board.AnswerCheckQueue(Board.wordList.Find(word => !word.hasFind && word.cellList.Contains(Board.flowerCell!) == crossesFlower)!.Answer);
}
