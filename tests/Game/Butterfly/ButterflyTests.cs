namespace Quillet.Tests;

/// <summary>The butterfly mode: what races, wins and losses write down, and what lives and gifts do.</summary>
public class ButterflyTests : GameTest
{
    private static DataManager Player => AppFacade.Instance.GetDataManager;
    private static LevelData Level => Player.LevelData;
    private static ButterFlyGame Game => (ButterFlyGame)LevelMaster.instance.gamePtr;
    private static Dialog? Dialog => DialogController.instance?.current;

    /// <summary>Of the third garden, where nothing is taught any more, unless it is another.</summary>
    private static void Enter(int level = 0, int garden = 2)
    {
        StartGame();
        Level.ButterflyUnlockSubworld = garden;
        Assert.True(ButterflyMode.TrySelectLevel(garden, level));
        Level.SetButterflyUnlockLevel(garden, level);
        ButterflyMode.CurrentOrDefault.Play();
        PlayUntil(static () => LevelMaster.instance?.gamePtr is ButterFlyGame { forbidenCtrlCover.Active: false });
    }

    /// <param name="asks">Whether the player taps the board before the question comes by itself.</param>
    private static void UseUpMoves(bool asks = false)
    {
        FindLastWord();
        if (asks)
        {
            PlayUntil(static () => Game.FailCover.Active);
            Tap(Game.Node);
        }
        PlayUntil(static () => Dialog is ButterFlyFailDialog);
    }

    /// <summary>With the last move, and without butterflies.</summary>
    private static void FindLastWord()
    {
        while (Game.moves > 1) Game.OnRightAnswer();
        Game.AnswerCheckQueue(Game.GetUnFinishWord().MinBy(Butterflies)!.answer);
    }

    /// <summary>Hints on letters without butterflies, until the level can't be won any more.</summary>
    private static void ShowTooMuch()
    {
        while (Game.CanUseHints())
        {
            var cell = Game.GetUnShowedCells().Find(static cell => cell.butterFly is null)!;
            cell.SetHintShown();
            Game.NewFindCellOperation(cell);
            PlayUntil(static () => !Game.IsBusy);
        }
    }

    private static int Butterflies(Word word) => word.cellList.Count(static cell => cell.butterFly is not null);

    /// <summary>However many levels a garden has, each stop has room for itself, and the way only leads on.</summary>
    [Theory, InlineData(4), InlineData(12), InlineData(16)]
    public void APathHasRoomForEachStop(int stops)
    {
        var path = new GardenPath(stops);
        Assert.Equal(stops, path.StopIndices.Distinct().Count());
        Assert.Equal(path.StopIndices.Order(), path.StopIndices);
        var places = path.StopIndices.ConvertAll(stop => path.Points[stop]);
        for (var i = 1; i < stops; i++) Assert.True(Vec2.Distance(places[i - 1], places[i]) > 80 * GardenPath.GetScale(places[i].Y), $"{i}");
        Assert.All(path.FlowerBeds, bed => Assert.DoesNotContain(places, place => Vec2.Distance(place, bed.Place) < 40 * GardenPath.GetScale(place.Y)));
    }

    [Fact]
    public void AWinIsWrittenBeforeItIsSeen()
    {
        Enter();
        Assert.Equal(2, Player.PlayerData.LifeCount);
        while (Game.catchedCount < Game.target)
        {
            if (Game.moves < 2) Game.GameRebirth();
            var word = Game.GetUnFinishWord().MaxBy(Butterflies)!;
            Game.AnswerCheckQueue(word.answer);
            if (Game.catchedCount < Game.target) PlayUntil(static () => !Game.IsBusy);
        }
        // The butterflies are still in the air.
        Assert.Equal((1, 3, LevelData.ButterflyModeQuitType.Win), (Level.GetButterflyUnlockLevel(2), Player.PlayerData.LifeCount, Level.butterflyModeQuitType));
        var points = Player.ScoreData.All_PlayerScore;
        Assert.True(points > 0);
        PlayUntil(static () => Dialog is ButterFlyWinDialog);
        Assert.Equal(points, Player.ScoreData.All_PlayerScore);
        // What flew there from moves and words is all of it.
        PlayFor(1);
        Assert.Equal($"{points}", Game.scoreComp!.scoreText.Text);
    }

    /// <summary>What flies on under the way home has nothing to say about the board.</summary>
    [Fact]
    public void WhoGivesUpInARaceIsNotToldOfADefeat()
    {
        Enter(level: 4);
        Game.AnswerCheckQueue(Game.GetUnFinishWord().MaxBy(Butterflies)!.answer);
        // It ends before the scene does.
        PlayFor(2);
        Assert.True(Game.IsBusy);
        StaticUI.Instance.ShowSetting(true, true);
        PlayFor(DoubleClickGuard.Duration);
        Tap(StaticUI.Instance.settingPanel.Node.FindDeep("BottomButton")!);
        PlayUntil(static () => Dialog is ButterflyGiveUpDialog);
        ((ButterflyGiveUpDialog)Dialog!).YesButtonClick();
        for (; Stage.Scenes.Active != SceneNames.ButterflyMap; PlayFrame()) Assert.Null(Toast.instance?.currentAToast);
    }

    /// <summary>Whoever leaves before the last dialog.</summary>
    [Fact]
    public void AWonLevelCantBeGivenUp()
    {
        Enter();
        Game.GameComplete();
        StaticUI.Instance.ShowSetting(true, true);
        PlayFor(DoubleClickGuard.Duration);
        Tap(StaticUI.Instance.settingPanel.Node.FindDeep("BottomButton")!);
        PlayUntil(static () => Dialog is not null);
        Assert.IsType<ButterFlyGameStartDialog>(Dialog);
        Assert.False(StaticUI.Instance.HasSomethingShow());
    }

    /// <summary>The shop, and what is offered to who leaves it, lie over the question only for a while.</summary>
    [Fact]
    public void AQuestionIsThereAgainAfterTheShop()
    {
        Enter();
        UseUpMoves();
        var question = (ButterFlyFailDialog)Dialog!;
        Player.CurrencyData.SetBalance(0);
        Player.BusinessData.ConfigData.ADsConfig.ShopRewardVideoConfig = new() { IsShown = true, RewardCoin = 25 };
        question.GoOnButtonClick();
        PlayFor(1);
        Assert.IsType<StoreDialog>(Dialog);
        Dialog.CloseButton();
        PlayFor(1);
        Tap(Assert.IsType<RewardVideoDialog>(Dialog).Node.FindDeep("Watch")!);
        PlayUntil(static () => Dialog is GiftDialog);
        Dialog!.Close();
        PlayFor(1);
        Assert.Same(question, Dialog);
    }

    [Theory, InlineData(false), InlineData(true)]
    public void MoreMovesCostTheirPriceOnce(bool asks)
    {
        Enter();
        UseUpMoves(asks);
        PlayFor(1);
        var fail = (ButterFlyFailDialog)Dialog!;
        Player.CurrencyData.SetBalance(300);
        fail.GoOnButtonClick();
        fail.GoOnButtonClick();
        Assert.Equal((300 - Player.BusinessData.EconomicButterflyMoveCoin, 3), (Player.CurrencyData.CurrentBalance, Game.moves));
        PlayFor(1);
        Assert.Null(Dialog);
        Assert.False(Game.IsBusy || Game.FailCover.Active || Game.forbidenCtrlCover.Active);
    }

    /// <summary>Too few letters are hidden for the butterflies that are missing: neither a hint nor more moves could win the level.</summary>
    [Fact]
    public void NothingIsSoldThatCantHelp()
    {
        Enter();
        Player.CurrencyData.SetBalance(300);
        ShowTooMuch();
        var (hints, hidden) = (Player.SkillData[PropType.normalHint].Count, Game.GetUnShowedCells().Count);
        Tap(Game._skillManager.normalHint.hintButton);
        Assert.Equal((300, hints, hidden), (Player.CurrencyData.CurrentBalance, Player.SkillData[PropType.normalHint].Count, Game.GetUnShowedCells().Count));
        FindLastWord();
        PlayUntil(static () => Dialog is not null);
        Assert.IsType<ButterFlyGameRetryDialog>(Dialog);
    }

    /// <summary>The question that follows the last move, and the way home from a garden that can't be won any more.</summary>
    [Theory, InlineData(false), InlineData(true)]
    public void TheEndWaitsForWhatThePlayerReads(bool lost)
    {
        Enter();
        if (lost) ShowTooMuch();
        FindLastWord();
        DictionaryDialog.Open(DialogType.DictionaryDialog, ["SHOW"]);
        PlayUntil(static () => Game.IsGameFinish());
        PlayFor(4);
        Assert.Equal((SceneNames.Butterfly, true), (Stage.Scenes.Active, Dialog is DictionaryDialog));
        Dialog!.Close();
        PlayUntil(() => lost ? Dialog is ButterFlyGameRetryDialog : Dialog is ButterFlyFailDialog);
    }

    [Fact]
    public void WhoLooksAtTheBoardFirstIsAskedAgain()
    {
        Enter();
        UseUpMoves();
        ((ButterFlyFailDialog)Dialog!).MinButtonClick();
        PlayFor(1);
        Assert.Null(Dialog);
        Tap(Game.Node);
        PlayFor(1);
        Assert.IsType<ButterFlyFailDialog>(Dialog);
        Dialog.CloseButton();
        PlayFor(1);
        ((ButterflyGiveUpDialog)Dialog!).YesButtonClick();
        PlayUntil(static () => Dialog is ButterFlyGameRetryDialog);
        Assert.Equal((0, 2), (Level.GetButterflyUnlockLevel(2), Player.PlayerData.LifeCount));
    }

    /// <summary>Neither the settings nor the way out.</summary>
    [Theory, InlineData(SceneNames.ButterflyMap), InlineData(SceneNames.HolidayMap)]
    public void EscapeOpensNothingWhileTheMapMovesByItself(string map)
    {
        StartGame();
        AppFacade.Instance.GetSceneLoadManager.LoadScene(map);
        PlayUntil(() => Stage.Scenes.Active == map);
        PlayFor(0.5f);
        Stage.Input.KeyDown(Key.Escape);
        PlayFor(0.5f);
        Assert.Equal((map, false), (Stage.Scenes.Active, StaticUI.Instance.IsSettingShowing()));
    }

    [Fact]
    public void AGiftIsPaidOnceHoweverItIsOpened()
    {
        StartGame();
        (Level.ButterflyUnlockSubworld, Level.butterflyModeQuitType) = (0, LevelData.ButterflyModeQuitType.Win);
        Level.SetButterflyUnlockLevel(0, 3);
        var coins = Player.CurrencyData.CurrentBalance;
        ButterflyMapNewController.EnterMap();
        PlayUntil(static () => Dialog is GiftShowDialog);
        Assert.Equal((coins + 30, 0), (Player.CurrencyData.CurrentBalance, Level.GetButterflyClaimBox(0)));
        Restart();
        StartGame();
        ButterflyMapNewController.EnterMap();
        PlayUntil(static () => Dialog is ButterFlyGameStartDialog);
        Assert.Equal(coins + 30, Player.CurrencyData.CurrentBalance);
        Assert.Equal(3, Level.ButterflyCurrentLevel);
    }

    /// <summary>Each card of the gardens has one line more when it first opens.</summary>
    [Fact]
    public void WhatMattersInTheGardensIsExplainedOnce()
    {
        StartGame();
        ButterflyMapNewController.EnterMap();
        PlayUntil(static () => Dialog is ButterFlyGameStartDialog);
        Dialog!.Close();
        Player.PlayerData.LifeCount = 0;
        Func<Dialog>[] cards =
        [
            static () => new ButterFlyGameRetryDialog(LevelData.ButterflyModeQuitType.GiveUp),
            static () => new BuyLifeDialog(), static () => new GiftShowDialog([]),
        ];
        foreach (var card in cards) Assert.Equal(1, Lines(card()) - Lines(card()));

        static int Lines(Dialog dialog)
        {
            DialogController.instance!.Open(dialog);
            PlayFor(1);
            var count = dialog.Node.FindDeep<Card>()!.Children.OfType<Paragraph>().Count();
            dialog.ClickClose();
            return count;
        }
    }

    /// <summary>With it the next garden's levels would be meant.</summary>
    [Fact]
    public void NoLevelCanBeChosenWhileThePageTurns()
    {
        StartGame();
        Level.ButterflyUnlockSubworld = 4;
        Level.SetButterflyUnlockLevel(0, 9);
        for (var box = 0; box < 3; box++) Level.SetButterflyClaimBox(0, box);
        ButterflyMapNewController.EnterMap();
        PlayUntil(static () => Dialog is not null);
        (Level.ButterflyCurrentSubworld, Level.butterflyModeQuitType) = (0, LevelData.ButterflyModeQuitType.Win);
        AppFacade.Instance.GetSceneLoadManager.LoadScene(SceneNames.ButterflyMap);
        PlayUntil(static () => Level.butterflyModeQuitType == LevelData.ButterflyModeQuitType.None);
        for (; Level.ButterflyCurrentSubworld == 0; PlayFor(0.2f))
        {
            Tap(Stage.World.FindDeep("Garden 1")!.FindDeep("Level 3")!);
            Assert.Null(Dialog);
        }
    }

    /// <summary>Only a player who declines it has declined it.</summary>
    [Theory]
    [InlineData("button", 1)]
    [InlineData("key", 1)]
    [InlineData("life", 0)]
    public void WhoClosesTheOfferOfLivesIsCounted(string way, int told)
    {
        StartGame();
        Player.PlayerData.LifeCount = 0;
        DialogController.instance!.ShowDialog(DialogType.BuyLifeDialog);
        PlayFor(1);
        var offer = DialogController.instance.current!;
        if (way == "button") offer.ClickClose();
        else if (way == "key") offer.onBackPressed();
        else Player.PlayerData.LifeCount = 1;
        PlayUntil(static () => DialogController.instance.current is null);
        Assert.Equal(told, ReportFile.Read().Count(static line => line.Contains("\"ad_butterfly_close\"")));
    }

    /// <summary>Lives and the minutes since the next one began to come back, before and after.</summary>
    [Theory]
    [InlineData(0, 65, 2, 5)]
    [InlineData(1, 65, 3, 5)]
    [InlineData(3, 120, 3, 0)]
    [InlineData(0, 29, 0, 29)]
    [InlineData(2, -120, 2, 0)]
    public void LivesComeBackByTheClock(int lives, int minutes, int expected, int left)
    {
        StartGame();
        var player = Player.PlayerData;
        (player.LifeCount, player.RecoveryLifeStartTime) = (lives, Stage.Clock.Now);
        Stage.Clock.SetNow(Stage.Clock.UtcNow.AddMinutes(minutes));
        Lives.Current.Recover();
        Assert.Equal(expected, player.LifeCount);
        Assert.Equal(left, (Stage.Clock.Now - player.RecoveryLifeStartTime).TotalMinutes, 0.1);
    }

    /// <summary>The videos before it, the minutes since the next life began to come back, the lives after it, and the minutes until the next one.</summary>
    [Theory]
    [InlineData(0, 10, 1, 20)]
    [InlineData(1, 10, 1, 20)]
    [InlineData(2, 5, 0, 5)]
    [InlineData(2, 15, 1, 25)]
    public void OnlyTheFirstVideoBringsALifeOnTop(int videos, int minutes, int expected, int left)
    {
        StartGame();
        var player = Player.PlayerData;
        Player.BusinessData.ConfigData.ADsConfig.ButterFlyRewardVideoConfig = new() { RewardTime = "30,20,10" };
        (player.LifeCount, player.ButterflyVideoShowTimes, player.RecoveryLifeStartTime) = (0, videos, Stage.Clock.Now);
        Stage.Clock.SetNow(Stage.Clock.UtcNow.AddMinutes(minutes));
        DialogController.instance!.ShowDialog(DialogType.GiftLifeDialog);
        Assert.Equal(expected, player.LifeCount);
        Assert.Equal(left, Lives.Current.TimeToNextLife.TotalMinutes, 0.1);
    }

    /// <summary>By the newest level of the road; -1 for no garden.</summary>
    [Theory]
    [InlineData(16, false, -1)]
    [InlineData(17, true, -1)]
    [InlineData(18, true, 0)]
    [InlineData(31, true, 1)]
    [InlineData(49, true, 2)]
    public void GardensOpenAlongTheRoad(int newest, bool started, int garden)
    {
        StartGame();
        (Level.UnlockedWorld, Level.UnlockedSubWorld, Level.UnlockedLevel) = LevelData.FromAbsoluteLevel(newest);
        Player.ButterflyData.CheckToUnlockSubworld();
        Assert.Equal((started, garden), (Player.PlayerData.IsButterflyStart, Level.ButterflyUnlockSubworld));
    }

    [Theory]
    [InlineData("no JSON")]
    [InlineData("""{"gid":"7"}""")]
    [InlineData("""{"data":{"UnlockLevel":1,"LifeCoin":5},"gid":"7"}""")]
    public void AnAnswerWithoutGardensChangesNothing(string answer)
    {
        StartGame();
        var gardens = Player.ButterflyData.Subworlds.Count;
        Player.ButterflyData.OnLoadSuccess(answer);
        Errors.Clear();
        Assert.Equal((16, gardens), (Player.ButterflyData.UnlockLevel, Player.ButterflyData.Subworlds.Count));
    }

    [Fact]
    public void LettersOfAHintWaitForTheEndOfARace()
    {
        Enter();
        var word = Game.GetUnFinishWord().MaxBy(Butterflies)!;
        Assert.True(Butterflies(word) > 0);
        Game.AnswerCheckQueue(word.answer);
        var cell = Game.GetUnShowedCells()[0];
        cell.SetHintShown();
        Game.NewFindCellOperation(cell);
        Assert.True(Game.IsBusy);
        PlayUntil(static () => !Game.IsBusy);
        Assert.Same(Game.cellShowTrans, cell.Node.Parent);
    }

    [Fact]
    public void ABoughtLetterCountsBeforeTheLastMoveIsJudged()
    {
        Enter();
        Player.SkillData.MultiHintUnlock = true;
        Player.SkillData.AddMultiHintCount(1);
        while (Game.moves > 1) Game.OnRightAnswer();
        Game._skillManager.multiHint.MultiHintClick();
        Game.AnswerCheckQueue(Game.GetUnFinishWord().MinBy(Butterflies)!.answer);
        PlayUntil(static () => Game.IsGameFinish());
        Assert.True(Game.catchedCount > 0);
    }

    /// <summary>There are just enough moves for the first level.</summary>
    [Fact]
    public void NoLessonAsksForAWordThatCatchesNothing()
    {
        Enter(garden: 0);
        PlayUntil(static () => Game._pan.GetFixedAnswer() == "SHOW");
        foreach (var cell in Game.wordList.Find(static word => word.answer == "SHOW")!.cellList) cell.butterFly = null;
        var asked = Game.FindAnUnSolvedAnswer();
        Assert.NotEqual("SHOW", asked);
        Assert.True(Butterflies(Game.wordList.Find(word => word.answer == asked)!) > 0);
    }

    [Fact]
    public void AWrongWordBringsTheSameLessonAgain()
    {
        Enter(3, garden: 0);
        var lessons = LevelMaster.instance.userGuide!;
        PlayUntil(() => lessons.GuideTypeStatus == UserGuid.GuideType.CatchButterfly2);
        // Its first letter alone
        Press(GetScreenPosition(Game._pan.panLettersList.Find(static letter => letter.letter == "H")!.Node));
        Assert.Equal(UserGuid.GuideType.None, lessons.GuideTypeStatus);
        Release();
        Assert.Equal(UserGuid.GuideType.CatchButterfly2, lessons.GuideTypeStatus);
    }
}
