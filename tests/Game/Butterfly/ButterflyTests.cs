namespace Quillet.Tests;

/// <summary>The gardens: levels in which words catch butterflies, with limited moves, lives, gifts and a map of their own.</summary>
public class ButterflyTests : GameTest
{
    private static LevelData Level => Player.LevelData;
    private static ButterFlyGame Game => (ButterFlyGame)LevelMaster.Instance.gamePtr;

    /// <summary>Opens a level. By default it is in the third garden, which has no tutorials.</summary>
    private static void OpenLevel(int level = 0, int garden = 2)
    {
        StartGame();
        Level.ButterflyUnlockSubworld = garden;
        Assert.True(ButterflyMode.TrySelectLevel(garden, level));
        Level.SetButterflyUnlockLevel(garden, level);
        ButterflyMode.CurrentOrDefault.Play();
        PlayUntil(static () => LevelMaster.Instance?.gamePtr is ButterFlyGame { forbidenCtrlCover.Active: false });
    }

    /// <summary>Uses up all moves, until the game offers more.</summary>
    /// <param name="tapsBoard">Whether the player taps the board instead of waiting for the offer.</param>
    private static void UseUpMoves(bool tapsBoard = false)
    {
        UseLastMove();
        if (tapsBoard)
        {
            PlayUntil(static () => Game.FailCover.Active);
            Tap(Game.Node);
        }
        PlayUntil(static () => CurrentDialog is ButterFlyFailDialog);
    }

    /// <summary>Uses the last move for a word with as few butterflies as possible.</summary>
    private static void UseLastMove()
    {
        while (Game.Moves > 1) Game.OnRightAnswer();
        Game.AnswerCheckQueue(Game.GetUnFinishWord().MinBy(CountButterflies)!.Answer);
    }

    /// <summary>Reveals letters without butterflies, until too few hidden letters are left to win the level.</summary>
    private static void RevealTooManyLetters()
    {
        while (Game.CanUseHints())
        {
            var cell = Game.GetUnShowedCells().Find(static cell => cell.butterFly is null)!;
            cell.SetHintShown();
            Game.NewFindCellOperation(cell);
            PlayUntil(static () => !Game.IsBusy);
        }
    }

    /// <summary>Finds words until the level is won.</summary>
    private static void CatchAllButterflies()
    {
        while (Game.catchedCount < Game.Target)
        {
            if (Game.Moves < 2) Game.GameRebirth();
            var word = Game.GetUnFinishWord().MaxBy(CountButterflies)!;
            Game.AnswerCheckQueue(word.Answer);
            if (Game.catchedCount < Game.Target) PlayUntil(static () => !Game.IsBusy);
        }
    }

    private static void OpenGiveUpDialog()
    {
        OpenSettings();
        PlayFor(DoubleClickGuard.Duration);
        Tap(StaticUI.Instance.settingPanel.Node.FindDeep("BottomButton")!);
        PlayUntil(static () => CurrentDialog is ButterflyGiveUpDialog);
    }

    /// <summary>Waits for a dialog, and taps one of its buttons.</summary>
    private static void TapButton<T>(string name) where T : Dialog
    {
        // Long frames keep the test short.
        PlayUntil(static () => CurrentDialog is T, frame: 0.05f, $"{typeof(T).Name} is open");
        PlayFor(1);
        Tap(CurrentDialog!.Node.FindDeep(name)!);
    }

    private static int CountButterflies(Word word) => word.cellList.Count(static cell => cell.butterFly is not null);

    /// <summary>Whatever the number of levels in a garden, their buttons on the map don't overlap each other or the flower beds.</summary>
    [Theory, InlineData(4), InlineData(12), InlineData(16)]
    public void LevelButtonsOnAPathDoNotOverlap(int stops)
    {
        var path = new GardenPath(stops);
        Assert.Equal(stops, path.StopIndices.Distinct().Count());
        Assert.Equal(path.StopIndices.Order(), path.StopIndices);
        var positions = path.StopIndices.ConvertAll(stop => path.Points[stop]);
        for (var i = 1; i < stops; i++) Assert.True(Vec2.Distance(positions[i - 1], positions[i]) > 80 * GardenPath.GetScale(positions[i].Y), $"{i}");
        Assert.All(FlowerBed.PlaceAlong(path), bed =>
            Assert.DoesNotContain(positions, position => Vec2.Distance(position, bed.Position) < 40 * GardenPath.GetScale(position.Y)));
    }

    [Fact]
    public void WinIsStoredBeforeItsAnimation()
    {
        OpenLevel();
        GoOnline();
        var saves = AppFacade.Instance.GetDataSyncManager;
        saves.OnCompleteLevel();
        PlayUntil(() => saves.LastSyncData is not null);
        Assert.Equal(2, Player.PlayerData.LifeCount);
        CatchAllButterflies();
        // The win is stored while the butterflies still fly.
        Assert.Equal(1, Level.GetButterflyUnlockLevel(2));
        Assert.Equal(3, Player.PlayerData.LifeCount);
        Assert.Equal(LevelData.ButterflyModeQuitType.Win, Level.butterflyModeQuitType);

        var points = Player.ScoreData.All_PlayerScore;
        Assert.True(points > 0);
        PlayUntil(static () => CurrentDialog is ButterFlyWinDialog);
        Assert.Equal(points, Player.ScoreData.All_PlayerScore);
        // The score counts up to the total while the points of moves and words fly in.
        PlayFor(1);
        Assert.Equal($"{points}", Game.scoreComp!.ScoreText.Text);

        // The player may continue on another computer.
        PlayUntil(() => saves.LastSyncData!.ButterflySubworldUnlockLevel?.GetValueOrDefault(2) == 1);
    }

    /// <summary>
    /// The player wins the third level of a garden with two bonus words, and takes the gift behind it. The next level is given up and tried again 20 minutes
    /// later. So two lives are gone, and the first of them comes back in ten minutes.
    /// </summary>
    [Fact]
    public void WonLevelsGiftsAndLivesSurviveARestart()
    {
        OpenLevel(level: 2);
        var coins = Player.CurrencyData.CurrentBalance;
        var hints = Player.SkillData.NormalHintRemainCount;
        PlayUntil(static () => Player.BonusData.IsExitInBonusWords("quizzes"));
        foreach (var word in new[] { "QUIZZES", "QUIZZED" }) Game.AnswerCheckQueue(word);
        CatchAllButterflies();
        TapButton<ButterFlyWinDialog>("PlayOn");
        TapButton<GiftShowDialog>("Claim");
        TapButton<ButterFlyGameStartDialog>("Play");
        PlayUntil(static () => LevelMaster.Instance?.gamePtr is ButterFlyGame { forbidenCtrlCover.Active: false });
        OpenGiveUpDialog();
        TapButton<ButterflyGiveUpDialog>("Yes");
        Stage.Clock.SetNow(Stage.Clock.UtcNow.AddMinutes(20));
        TapButton<ButterFlyGameRetryDialog>("Retry");
        PlayUntilScene(SceneNames.Butterfly);
        var points = Player.ScoreData.All_PlayerScore;
        Assert.True(points > 0);
        var expected = $"3 levels, gift 0, {coins + 2 + 40} coins, {hints + 1} hints, {points} points, 1 lives, 10 minutes";
        Assert.Equal(expected, DescribeProgress());

        var now = Stage.Clock.UtcNow;
        Restart();
        Stage.Clock.SetNow(now);
        StartGame();
        Assert.Equal(expected, DescribeProgress());

        static string DescribeProgress() =>
            $"{Level.GetButterflyUnlockLevel(2)} levels, gift {Level.GetButterflyClaimBox(2)}, {Player.CurrencyData.CurrentBalance} coins, "
            + $"{Player.SkillData.NormalHintRemainCount} hints, {Player.ScoreData.All_PlayerScore} points, "
            + $"{Lives.Current.Count} lives, {Math.Ceiling(Lives.Current.TimeToNextLife.TotalMinutes)} minutes";
    }

    /// <summary>Butterflies that still fly while the player leaves must not report a lost level.</summary>
    [Fact]
    public void GivingUpDuringAnAnimationShowsNoDefeat()
    {
        OpenLevel(level: 4);
        Game.AnswerCheckQueue(Game.GetUnFinishWord().MaxBy(CountButterflies)!.Answer);
        // The butterflies have flown for so long that their animation ends before the scene has changed.
        PlayFor(2);
        Assert.True(Game.IsBusy);

        OpenGiveUpDialog();
        ((ButterflyGiveUpDialog)CurrentDialog!).ConfirmGiveUp();
        while (Stage.Scenes.Active != SceneNames.ButterflyMap)
        {
            Assert.Null(Toast.Instance?.currentAToast);
            PlayFrame();
        }
    }

    [Fact]
    public void PlayerWhoDoesNotGiveUpCanGoOn()
    {
        OpenLevel();
        OpenGiveUpDialog();
        TapButton<ButterflyGiveUpDialog>("No");
        PlayFor(1);
        var word = Game.GetUnFinishWord()[0];
        Swipe(word.Answer);
        Assert.True(word.hasFind);
    }

    /// <summary>The last life is enough for a level. Without lives, neither another try nor a new level begins, and the game sells lives instead.</summary>
    [Fact]
    public void PlayerWithoutLivesCanBuySomeAndPlay()
    {
        OpenLevel();
        Player.PlayerData.LifeCount = 1;
        GiveUpAndRetry();
        PlayUntil(static () => Player.PlayerData.LifeCount == 0 && LevelMaster.Instance?.gamePtr is ButterFlyGame { forbidenCtrlCover.Active: false });
        GiveUpAndRetry();
        PlayUntil(static () => CurrentDialog is BuyLifeDialog);
        CurrentDialog!.ClickClose();
        PlayFor(1);
        TapLevel();
        TapButton<BuyLifeDialog>("BuyLife");
        PlayFor(1);
        Assert.Equal(3, Player.PlayerData.LifeCount);
        Player.PlayerData.LifeCount = 1;
        TapLevel();
        TapButton<ButterFlyGameStartDialog>("Play");
        PlayUntilScene(SceneNames.Butterfly);

        static void TapLevel() => Tap(Stage.World.FindDeep("Garden 3")!.FindDeep("Level 1")!);

        static void GiveUpAndRetry()
        {
            OpenGiveUpDialog();
            TapButton<ButterflyGiveUpDialog>("Yes");
            TapButton<ButterFlyGameRetryDialog>("Retry");
        }
    }

    [Fact]
    public void ButtonsOfTheMapLeadToOtherGardensAndBack()
    {
        StartGame();
        Player.PlayerData.IsButterflyStart = true;
        Level.ButterflyUnlockSubworld = 1;
        ButterflyMapNewController.EnterMap();
        PlayUntil(static () => CurrentDialog is ButterFlyGameStartDialog);
        CurrentDialog!.ClickClose();
        PlayFor(1);
        foreach (var (button, garden) in new[] { ("Next", 1), ("Previous", 0) })
        {
            Tap(Stage.World.FindDeep("Pager")!.FindDeep(button)!);
            PlayFor(1);
            Assert.Equal(garden, Level.ButterflyCurrentSubworld);
        }
        Tap(SceneComponents.Find<ButterflyMapNewController>()!.BackBtn);
        PlayUntilScene(SceneNames.Map);
        PlayFor(2);
        Tap(SceneComponents.Find<ButterflyEnter>()!.Node);
        PlayUntilScene(SceneNames.ButterflyMap);
    }

    /// <summary>The main map's button leads to the first garden where the player can win a level or open a gift. The first garden has three gifts.</summary>
    [Theory]
    [InlineData(8, 2, 0)]
    [InlineData(9, 2, 0)]
    [InlineData(9, 3, 1)]
    public void NextGardenComesAfterAllLevelsAndGifts(int wonLevels, int openedGifts, int garden)
    {
        StartGame();
        Level.ButterflyUnlockSubworld = 1;
        Level.SetButterflyUnlockLevel(0, wonLevels);
        Level.SetButterflyClaimBox(0, openedGifts - 1);
        Restart();
        StartGame();
        Assert.Equal(wonLevels, Level.GetButterflyUnlockLevel(0));
        Assert.Equal(garden, Level.ButterflyCurrentNeedPlaySubworld);
    }

    [Fact]
    public void WayBackToTheMapOpensAfterTheLastLevelOfTheLastGarden()
    {
        StartGame();
        Level.ButterflyUnlockSubworld = 0;
        Level.SetButterflyUnlockLevel(0, 9);
        for (var box = 0; box < 3; box++) Level.SetButterflyClaimBox(0, box);
        Level.butterflyModeQuitType = LevelData.ButterflyModeQuitType.Win;
        ButterflyMapNewController.EnterMap();
        TapButton<ButterflyUnlockTipDialog>("GoToMap");
        PlayUntilScene(SceneNames.Map);
    }

    /// <summary>Leaving a won level before its win dialog goes back to the map without asking whether to give up.</summary>
    [Fact]
    public void WonLevelCannotBeGivenUp()
    {
        OpenLevel();
        Game.GameComplete();
        OpenSettings();
        PlayFor(DoubleClickGuard.Duration);
        Tap(StaticUI.Instance.settingPanel.Node.FindDeep("BottomButton")!);
        PlayUntil(static () => CurrentDialog is not null);
        Assert.IsType<ButterFlyGameStartDialog>(CurrentDialog);
        Assert.False(StaticUI.Instance.HasSomethingShow());
    }

    /// <summary>The player lacks the coins for more moves, and opens the shop. After the shop and its video offer, the dialog is still there.</summary>
    [Fact]
    public void OfferOfMovesIsShownAgainAfterTheShop()
    {
        OpenLevel();
        UseUpMoves();
        var failDialog = (ButterFlyFailDialog)CurrentDialog!;
        Player.CurrencyData.SetBalance(0);
        Player.BusinessData.ConfigData.ADsConfig.ShopRewardVideoConfig = new() { IsShown = true, RewardCoin = 25 };
        failDialog.BuyMoves();
        PlayFor(1);
        Assert.IsType<StoreDialog>(CurrentDialog);

        CurrentDialog.CloseButton();
        PlayFor(1);
        Tap(Assert.IsType<RewardVideoDialog>(CurrentDialog).Node.FindDeep("Watch")!);
        PlayUntil(static () => CurrentDialog is GiftDialog);
        CurrentDialog!.Close();
        PlayFor(1);
        Assert.Same(failDialog, CurrentDialog);
    }

    [Theory, InlineData(false), InlineData(true)]
    public void MoreMovesArePaidOnce(bool tapsBoard)
    {
        OpenLevel();
        UseUpMoves(tapsBoard);
        PlayFor(1);
        var failDialog = (ButterFlyFailDialog)CurrentDialog!;
        Player.CurrencyData.SetBalance(300);
        failDialog.BuyMoves();
        failDialog.BuyMoves();
        Assert.Equal(300 - Player.BusinessData.EconomicButterflyMoveCoin, Player.CurrencyData.CurrentBalance);
        Assert.Equal(3, Game.Moves);
        PlayFor(1);
        Assert.Null(CurrentDialog);
        Assert.False(Game.IsBusy || Game.FailCover.Active || Game.forbidenCtrlCover.Active);
    }

    /// <summary>Fewer letters are hidden than butterflies are missing, so neither hints nor more moves could win the level.</summary>
    [Fact]
    public void HintsAndMovesThatCannotHelpAreNotSold()
    {
        OpenLevel();
        Player.CurrencyData.SetBalance(300);
        RevealTooManyLetters();
        var hints = Player.SkillData[PropType.normalHint].Count;
        var hidden = Game.GetUnShowedCells().Count;
        Tap(Game._skillManager.normalHint.hintButton);
        Assert.Equal(300, Player.CurrencyData.CurrentBalance);
        Assert.Equal(hints, Player.SkillData[PropType.normalHint].Count);
        Assert.Equal(hidden, Game.GetUnShowedCells().Count);
        UseLastMove();
        PlayUntil(static () => CurrentDialog is not null);
        Assert.IsType<ButterFlyGameRetryDialog>(CurrentDialog);
    }

    /// <summary>Neither the offer of more moves nor the return to the map interrupts a player who has opened the dictionary.</summary>
    [Theory, InlineData(false), InlineData(true)]
    public void EndOfALevelWaitsForTheDictionary(bool isLost)
    {
        OpenLevel();
        if (isLost) RevealTooManyLetters();
        UseLastMove();
        DictionaryDialog.Open(DialogType.DictionaryDialog, ["SHOW"]);
        PlayUntil(static () => Game.IsGameFinish());
        PlayFor(4);
        Assert.Equal(SceneNames.Butterfly, Stage.Scenes.Active);
        Assert.True(CurrentDialog is DictionaryDialog);
        CurrentDialog!.Close();
        PlayUntil(() => isLost ? CurrentDialog is ButterFlyGameRetryDialog : CurrentDialog is ButterFlyFailDialog);
    }

    [Fact]
    public void OfferOfMovesReturnsAfterALookAtTheBoard()
    {
        OpenLevel();
        UseUpMoves();
        ((ButterFlyFailDialog)CurrentDialog!).ShowBoard();
        PlayFor(1);
        Assert.Null(CurrentDialog);

        Tap(Game.Node);
        PlayFor(1);
        Assert.IsType<ButterFlyFailDialog>(CurrentDialog);
        CurrentDialog.CloseButton();
        TapButton<ButterflyGiveUpDialog>("No");
        PlayUntil(static () => CurrentDialog is ButterFlyFailDialog);
        PlayFor(1);
        CurrentDialog!.CloseButton();
        PlayFor(1);
        ((ButterflyGiveUpDialog)CurrentDialog!).ConfirmGiveUp();
        PlayUntil(static () => CurrentDialog is ButterFlyGameRetryDialog);
        Assert.Equal(0, Level.GetButterflyUnlockLevel(2));
        Assert.Equal(2, Player.PlayerData.LifeCount);
    }

    /// <summary>Escape opens neither the settings nor another scene.</summary>
    [Theory, InlineData(SceneNames.ButterflyMap), InlineData(SceneNames.HolidayMap)]
    public void EscapeIsIgnoredWhileTheMapIsAnimated(string map)
    {
        StartGame();
        LoadScene(map);
        PlayUntilScene(map);
        PlayFor(0.5f);
        Stage.Input.KeyDown(Key.Escape);
        PlayFor(0.5f);
        Assert.Equal(map, Stage.Scenes.Active);
        Assert.False(StaticUI.Instance.IsSettingShowing());
    }

    [Fact]
    public void GiftIsPaidOnceEvenAfterARestart()
    {
        StartGame();
        Level.ButterflyUnlockSubworld = 0;
        Level.butterflyModeQuitType = LevelData.ButterflyModeQuitType.Win;
        Level.SetButterflyUnlockLevel(0, 3);
        var coins = Player.CurrencyData.CurrentBalance;
        ButterflyMapNewController.EnterMap();
        PlayUntil(static () => CurrentDialog is GiftShowDialog);
        Assert.Equal(coins + 30, Player.CurrencyData.CurrentBalance);
        Assert.Equal(0, Level.GetButterflyClaimBox(0));

        Restart();
        StartGame();
        ButterflyMapNewController.EnterMap();
        PlayUntil(static () => CurrentDialog is ButterFlyGameStartDialog);
        Assert.Equal(coins + 30, Player.CurrencyData.CurrentBalance);
        Assert.Equal(3, Level.ButterflyCurrentLevel);
    }

    /// <summary>Each dialog of the gardens has an additional explanation when it first opens.</summary>
    [Fact]
    public void DialogsOfTheGardensExplainThemselvesOnce()
    {
        StartGame();
        ButterflyMapNewController.EnterMap();
        PlayUntil(static () => CurrentDialog is ButterFlyGameStartDialog);
        CurrentDialog!.Close();
        Player.PlayerData.LifeCount = 0;
        Func<Dialog>[] createDialogs =
        [
            static () => new ButterFlyGameRetryDialog(LevelData.ButterflyModeQuitType.GiveUp),
            static () => new BuyLifeDialog(), static () => new GiftShowDialog([]),
        ];
        foreach (var createDialog in createDialogs) Assert.Equal(1, CountParagraphs(createDialog()) - CountParagraphs(createDialog()));

        static int CountParagraphs(Dialog dialog)
        {
            Dialogs.Open(dialog);
            PlayFor(1);
            var count = dialog.Node.FindDeep<Card>()!.Children.OfType<Paragraph>().Count();
            dialog.ClickClose();
            return count;
        }
    }

    /// <summary>A level chosen during the page transition would be opened in the next garden.</summary>
    [Fact]
    public void LevelsCannotBeChosenDuringThePageTransition()
    {
        StartGame();
        Level.ButterflyUnlockSubworld = 4;
        Level.SetButterflyUnlockLevel(0, 9);
        for (var box = 0; box < 3; box++) Level.SetButterflyClaimBox(0, box);
        ButterflyMapNewController.EnterMap();
        PlayUntil(static () => CurrentDialog is not null);
        Level.ButterflyCurrentSubworld = 0;
        Level.butterflyModeQuitType = LevelData.ButterflyModeQuitType.Win;
        LoadScene(SceneNames.ButterflyMap);
        PlayUntil(static () => Level.butterflyModeQuitType == LevelData.ButterflyModeQuitType.None);
        while (Level.ButterflyCurrentSubworld == 0)
        {
            Tap(Stage.World.FindDeep("Garden 1")!.FindDeep("Level 3")!);
            Assert.Null(CurrentDialog);
            PlayFor(0.2f);
        }
    }

    /// <summary>The offer also closes when a life comes back by itself. This doesn't count as declined.</summary>
    [Theory]
    [InlineData("button", 1)]
    [InlineData("key", 1)]
    [InlineData("life", 0)]
    public void OnlyClosingTheOfferOfLivesIsReported(string reason, int reports)
    {
        StartGame();
        Player.PlayerData.LifeCount = 0;
        Dialogs.ShowDialog(DialogType.BuyLifeDialog);
        PlayFor(1);
        var offer = CurrentDialog!;
        if (reason == "button") offer.ClickClose();
        else if (reason == "key") offer.OnBackPressed();
        else Player.PlayerData.LifeCount = 1;
        PlayUntil(static () => Dialogs.Current is null);
        Assert.Equal(reports, ReportFile.ReadLines().Count(static line => line.Contains("\"ad_butterfly_close\"")));
    }

    /// <summary>One life comes back every 30 minutes, up to three.</summary>
    /// <param name="minutes">Minutes that pass; negative if the clock is set back.</param>
    /// <param name="progress">Minutes afterwards since the last life came back.</param>
    [Theory]
    [InlineData(0, 65, 2, 5)]
    [InlineData(1, 65, 3, 5)]
    [InlineData(3, 120, 3, 0)]
    [InlineData(0, 29, 0, 29)]
    [InlineData(2, -120, 2, 0)]
    public void LivesComeBackWithTime(int lives, int minutes, int livesAfter, int progress)
    {
        StartGame();
        var player = Player.PlayerData;
        player.LifeCount = lives;
        player.RecoveryLifeStartTime = Stage.Clock.Now;
        Stage.Clock.SetNow(Stage.Clock.UtcNow.AddMinutes(minutes));
        Lives.Current.Recover();
        Assert.Equal(livesAfter, player.LifeCount);
        Assert.Equal(progress, (Stage.Clock.Now - player.RecoveryLifeStartTime).TotalMinutes, 0.1);
    }

    /// <summary>The wait for the next life begins with the first life that a level takes. Further levels don't begin it again.</summary>
    /// <param name="lives">Lives before the level, which starts 20 minutes after the last life came back.</param>
    /// <param name="minutesLeft">Minutes until the next life after the start of the level.</param>
    [Theory]
    [InlineData(3, 30)]
    [InlineData(2, 10)]
    [InlineData(1, 10)]
    public void OnlyTheFirstLifeThatIsUsedBeginsTheWait(int lives, int minutesLeft)
    {
        StartGame();
        var player = Player.PlayerData;
        player.LifeCount = lives;
        player.RecoveryLifeStartTime = Stage.Clock.Now;
        Stage.Clock.SetNow(Stage.Clock.UtcNow.AddMinutes(20));
        Lives.Current.UseLife();
        Assert.Equal(lives - 1, player.LifeCount);
        Assert.Equal(minutesLeft, Lives.Current.TimeToNextLife.TotalMinutes, 0.1);
    }

    /// <param name="videos">Videos that were watched before this one.</param>
    /// <param name="minutes">Minutes since the next life began to come back.</param>
    /// <param name="livesAfter">Lives after the video.</param>
    /// <param name="minutesLeft">Minutes until the next life after the video.</param>
    [Theory]
    [InlineData(0, 10, 1, 20)]
    [InlineData(1, 10, 1, 20)]
    [InlineData(2, 5, 0, 5)]
    [InlineData(2, 15, 1, 25)]
    public void FirstVideoGivesALifeAndLaterOnesShortenTheWait(int videos, int minutes, int livesAfter, int minutesLeft)
    {
        StartGame();
        var player = Player.PlayerData;
        Player.BusinessData.ConfigData.ADsConfig.ButterFlyRewardVideoConfig = new() { RewardTime = "30,20,10" };
        player.LifeCount = 0;
        player.ButterflyVideoShowTimes = videos;
        player.RecoveryLifeStartTime = Stage.Clock.Now;
        Stage.Clock.SetNow(Stage.Clock.UtcNow.AddMinutes(minutes));
        Dialogs.ShowDialog(DialogType.GiftLifeDialog);
        Assert.Equal(livesAfter, player.LifeCount);
        Assert.Equal(minutesLeft, Lives.Current.TimeToNextLife.TotalMinutes, 0.1);
    }

    /// <summary>The gardens and the Halloween nights have videos of their own: in their levels for a hint, and in the offer of lives for a life.</summary>
    [Theory, InlineData("b3-1"), InlineData("h1-1")]
    public void VideosGiveAHintAndALife(string level)
    {
        StartGame();
        Level.ButterFlyTotalUnLockedLevel = 18;
        TestLevel.Open(level);
        PlayUntil(static () => LevelMaster.Instance is { gamePtr: ButterFlyGame { forbidenCtrlCover.Active: false }, gameTV.isShown: true });
        var hints = Player.SkillData.NormalHintRemainCount;
        Tap(LevelMaster.Instance.gameTV!.Node);
        PlayUntil(static () => CurrentDialog is HintRewardDialog, frame: 0.05f);
        Assert.Equal(hints + 1, Player.SkillData.NormalHintRemainCount);
        CurrentDialog!.Close();

        Lives.Current.Count = 0;
        Dialogs.ShowDialog(Lives.Current.BuyDialog);
        TapButton<BuyLifeDialog>("Video");
        TapButton<GiftLifeDialog>("Claim");
        PlayFor(1);
        Assert.Null(CurrentDialog);
        Assert.Equal(1, Lives.Current.Count);
    }

    /// <param name="newest">The player's newest level of the word game.</param>
    /// <param name="garden">Index of the last unlocked garden; -1 for none.</param>
    [Theory]
    [InlineData(16, false, -1)]
    [InlineData(17, true, -1)]
    [InlineData(18, true, 0)]
    [InlineData(31, true, 1)]
    [InlineData(49, true, 2)]
    public void GardensOpenWithTheLevelsOfTheMainGame(int newest, bool isStarted, int garden)
    {
        StartGame();
        SetNewestLevel(newest);
        Player.ButterflyData.CheckToUnlockSubworld();
        Assert.Equal(isStarted, Player.PlayerData.IsButterflyStart);
        Assert.Equal(garden, Level.ButterflyUnlockSubworld);
    }

    [Theory]
    [InlineData("no JSON")]
    [InlineData("""{"gid":"7"}""")]
    [InlineData("""{"data":{"UnlockLevel":1,"LifeCoin":5},"gid":"7"}""")]
    [InlineData("""{"data":{"LifeCoin":5,"Gift":[{"levelCount":3,"GiftItems":[{}]}]},"gid":"7"}""")] // without a price for moves
    [InlineData("""{"data":{"LifeCoin":5,"MoveCoin":5,"Gift":[{"levelCount":6,"GiftItems":[{}]}]},"gid":"7"}""")] // without the second gift
    public void IncompleteResponseIsIgnored(string response)
    {
        StartGame();
        var gardens = Player.ButterflyData.Gardens.Count;
        Player.ButterflyData.OnLoadSuccess(response);
        Errors.Clear();
        Assert.Equal(16, Player.ButterflyData.UnlockLevel);
        Assert.Equal(gardens, Player.ButterflyData.Gardens.Count);
    }

    [Fact]
    public void LetterOfAHintReturnsToTheBoardAfterTheAnimation()
    {
        OpenLevel();
        var word = Game.GetUnFinishWord().MaxBy(CountButterflies)!;
        Assert.True(CountButterflies(word) > 0);
        Game.AnswerCheckQueue(word.Answer);
        var cell = Game.GetUnShowedCells()[0];
        cell.SetHintShown();
        Game.NewFindCellOperation(cell);
        Assert.True(Game.IsBusy);
        PlayUntil(static () => !Game.IsBusy);
        Assert.Same(Game.cellShowTrans, cell.Node.Parent);
    }

    [Fact]
    public void HintCountsBeforeTheLastMoveEndsTheLevel()
    {
        OpenLevel();
        Player.SkillData.MultiHintUnlock = true;
        Player.SkillData.AddMultiHintCount(1);
        while (Game.Moves > 1) Game.OnRightAnswer();
        Game._skillManager.multiHint.MultiHintClick();
        Game.AnswerCheckQueue(Game.GetUnFinishWord().MinBy(CountButterflies)!.Answer);
        PlayUntil(static () => Game.IsGameFinish());
        Assert.True(Game.catchedCount > 0);
    }

    /// <summary>The first level has just enough moves, so its tutorial must not waste one on a word without butterflies.</summary>
    [Fact]
    public void TutorialSuggestsOnlyWordsWithButterflies()
    {
        OpenLevel(garden: 0);
        PlayUntil(static () => Game.Wheel.GetFixedAnswer() == "SHOW");
        foreach (var cell in Game.wordList.Find(static word => word.Answer == "SHOW")!.cellList) cell.butterFly = null;
        var suggested = Game.FindAnUnSolvedAnswer();
        Assert.NotEqual("SHOW", suggested);
        Assert.True(CountButterflies(Game.wordList.Find(word => word.Answer == suggested)!) > 0);
    }

    [Fact]
    public void WrongWordRepeatsTheTutorial()
    {
        OpenLevel(3, garden: 0);
        var guide = LevelMaster.Instance.userGuide!;
        PlayUntil(() => guide.GuideTypeStatus == UserGuid.GuideType.CatchButterfly2);
        // Swipes over the first letter of the word only.
        Press(GetScreenPosition(Game.Wheel.panLettersList.Find(static letter => letter.Letter == "H")!.Node));
        Assert.Equal(UserGuid.GuideType.None, guide.GuideTypeStatus);
        Release();
        Assert.Equal(UserGuid.GuideType.CatchButterfly2, guide.GuideTypeStatus);
    }
}
