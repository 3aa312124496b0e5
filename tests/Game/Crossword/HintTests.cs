namespace Quillet.Tests;

/// <summary>The hints at work on a board: what they show, what they cost, and what is kept.</summary>
public class HintTests : GameTest
{
    private const float Entrance = 3;

    private static DataManager Player => AppFacade.Instance.GetDataManager;
    private static BaseGame Board => LevelMaster.instance.gamePtr;
    private static SkillManager Hints => Board._skillManager;
    private static string Seen =>
        string.Join(' ', Board.wordList.Select(static word => string.Concat(word.cellList.Select(static cell => cell.isShown ? cell.letter : "."))));

    /// <summary>Three words that don't touch.</summary>
    private static readonly LevelLayout Apart = new()
    {
        letter = "PINET", row = 5, col = 4, answers = ["0|0|H|PINE", "2|0|H|TINE", "4|0|H|NITE"],
    };

    public HintTests()
    {
        StartGame();
        Player.SkillData.UnlockMultiHint();
        // The first level hides them.
        EventDispatcher.TriggerEvent(GlobalEvents.HideSkills, true);
        Enter(Apart);
    }

    private static void Enter(LevelLayout layout, int newest = 7, int current = 7)
    {
        var level = Player.LevelData;
        (level.UnlockedWorld, level.UnlockedSubWorld, level.UnlockedLevel) = LevelData.FromAbsoluteLevel(newest);
        (level.CurrentWorld, level.CurrentSubWorld, level.CurrentLevel) = LevelData.FromAbsoluteLevel(current);
        level.LevelProgress = [];
        level.gameLevelData.LoadData(new GameLevel(layout));
        Board.Restart();
        PlayFor(Entrance);
    }

    private static HintBase Of(PropType kind) => kind switch
    {
        PropType.normalHint => Hints.normalHint,
        PropType.specificHint => Hints.specificHint,
        _ => Hints.multiHint,
    };

    private static void Use(PropType kind)
    {
        Of(kind).hintButton.Press();
        if (Hints.specificHint.isActive) Board.wordList[1].cellList[2].SpecificClick();
    }

    [Theory]
    // A free one goes first, whatever the player has.
    [InlineData(PropType.normalHint, 2, 500, false, "P... .... ....", 1, 500)]
    [InlineData(PropType.specificHint, 1, 0, false, ".... ..N. ....", 0, 0)]
    [InlineData(PropType.multiHint, 3, 500, false, "PINE T... N...", 2, 500)]
    // Then the price, and half of it during a sale.
    [InlineData(PropType.normalHint, 0, 50, false, "P... .... ....", 0, 0)]
    [InlineData(PropType.specificHint, 0, 120, false, ".... ..N. ....", 0, 20)]
    [InlineData(PropType.multiHint, 0, 280, false, "PINE T... N...", 0, 0)]
    [InlineData(PropType.normalHint, 0, 50, true, "P... .... ....", 0, 25)]
    [InlineData(PropType.specificHint, 0, 50, true, ".... ..N. ....", 0, 0)]
    [InlineData(PropType.multiHint, 0, 141, true, "PINE T... N...", 0, 1)]
    // Without either nothing happens but that the player is told where help is: in the shop or at the video.
    [InlineData(PropType.normalHint, 0, 49, false, ".... .... ....", 0, 49)]
    [InlineData(PropType.specificHint, 0, 49, true, ".... .... ....", 0, 49)]
    [InlineData(PropType.multiHint, 0, 279, false, ".... .... ....", 0, 279)]
    public void ShowsLettersForWhatThePlayerHas(PropType kind, int free, int coins, bool sale, string seen, int freeAfter, int coinsAfter)
    {
        Player.SkillData[kind].Count = free;
        Player.CurrencyData.SetBalance(coins);
        if (sale) Player.SkillData[kind].AddSale(0.5f, 60);

        Use(kind);

        Assert.Equal(seen, Seen);
        Assert.Equal((freeAfter, coinsAfter), (Player.SkillData[kind].Count, Player.CurrencyData.CurrentBalance));
        var used = seen.Any(char.IsLetter);
        Assert.Equal(!used, DialogController.instance!.IsDialogShowing(DialogType.Shop) || LevelMaster.instance.gameTV!.VideoGuidGameObject.ActiveInHierarchy);
        Assert.Equal(used ? 1 : 0, new[] { Player.PropStatisticsData.Consume }.Sum(static all => all.hint1 + all.hint2 + all.hint3));
        // The record of the level has what was paid for, whatever becomes of the flight.
        Assert.Equal(seen.Count(char.IsLetter), Player.LevelData.LevelProgress.Sum(static word => word.Count(static letter => letter == '1')));
    }

    /// <summary>And with one left, the second click opens no shop.</summary>
    [Theory]
    [InlineData(PropType.normalHint)]
    [InlineData(PropType.specificHint)]
    [InlineData(PropType.multiHint)]
    public void ADoubleClickIsOne(PropType kind)
    {
        (Player.SkillData[kind].Count, var place) = (1, GetScreenPosition(Of(kind).hintButton));
        Tap(place);
        PlayFor(0.2f);
        Tap(place);
        Assert.Equal(kind == PropType.specificHint, Hints.specificHint.isActive);
        Assert.Equal(kind == PropType.specificHint ? 1 : 0, Player.SkillData[kind].Count);
        Assert.False(DialogController.instance!.IsDialogShowing());
    }

    [Theory]
    [InlineData(PropType.normalHint)]
    [InlineData(PropType.specificHint)]
    [InlineData(PropType.multiHint)]
    public void CostsNothingWhenThereIsNothingToShow(PropType kind)
    {
        foreach (var word in Apart.answers) Board.AnswerCheckQueue(word.Split('|')[3]);
        Assert.True(Board.IsGameFinish());
        Player.SkillData[kind].Count = 1;
        Player.CurrencyData.SetBalance(500);

        Use(kind);

        Assert.Equal((1, 500), (Player.SkillData[kind].Count, Player.CurrencyData.CurrentBalance));
        Assert.Equal(0, Player.PropStatisticsData.Consume.equivalent_coin_all);
        Assert.False(Hints.specificHint.isActive);
    }

    [Theory]
    [InlineData(PropType.normalHint, 1)]
    [InlineData(PropType.specificHint, 1)]
    [InlineData(PropType.multiHint, 0)]
    public void OnlyHintsForASingleLetterBringItsCoin(PropType kind, int coins)
    {
        foreach (var cell in Board.allCells) cell.isCoin = true;
        Player.SkillData[kind].Count = 1;
        var before = Player.CurrencyData.CurrentBalance;
        Use(kind);
        PlayFor(2);
        Assert.Equal(before + coins, Player.CurrencyData.CurrentBalance);
    }

    [Fact]
    public void ManyWordsGetALetterEach()
    {
        Enter(new()
        {
            letter = "PINETS", row = 8, col = 3,
            answers = ["0|0|H|PIN", "1|0|H|TIN", "2|0|H|NET", "3|0|H|PET", "4|0|H|TEN", "5|0|H|SIT", "6|0|H|SET", "7|0|H|PEN"],
        });
        Player.SkillData.MultiHintRemainCount = 1;
        Use(PropType.multiHint);
        Assert.Equal("P.. T.. N.. P.. T.. S.. S.. P..", Seen);
    }

    [Fact]
    public void WhereButterfliesHideTheMultiHintFindsOne()
    {
        Player.LevelData.gameMode = LevelData.GameMode.ButterFly;
        Player.SkillData.MultiHintRemainCount = 2;
        // Without any it would be wasted.
        Use(PropType.multiHint);
        Assert.Equal((".... .... ....", 2), (Seen, Player.SkillData.MultiHintRemainCount));

        var cell = Board.wordList[1].cellList[2];
        cell.butterFly = cell.Node.Add<ButterFly>();
        Use(PropType.multiHint);
        Assert.Equal((".... ..N. ....", 1), (Seen, Player.SkillData.MultiHintRemainCount));
        Assert.Same(Board.cellShowTrans, cell.Node.Parent);
    }

    [Fact]
    public void TheLastLetterEndsTheLevel()
    {
        Board.AnswerCheckQueue("PINE");
        Board.AnswerCheckQueue("TINE");
        Player.SkillData.MultiHintRemainCount = 1;
        Use(PropType.multiHint);
        Assert.True(Board.IsGameFinish());
        // No swipes after the last word, also when a picked letter was the last one.
        Assert.False(Board._pan.lineDrawer.canControl);
    }

    public enum WayOut { BackKey, CloseButton, HintButton, Cell, PoorCell, NextLevel, Lesson }

    [Theory]
    [InlineData(WayOut.BackKey)]
    [InlineData(WayOut.CloseButton)]
    [InlineData(WayOut.HintButton)]
    [InlineData(WayOut.Cell)]
    [InlineData(WayOut.PoorCell)]
    [InlineData(WayOut.NextLevel)]
    [InlineData(WayOut.Lesson)]
    public void EveryWayOutOfPickingPutsTheBoardBack(WayOut way)
    {
        var (node, hint) = (Board.Node, Hints.specificHint);
        var home = (node.Parent, node.Index, node.WorldPosition);
        Player.CurrencyData.SetBalance(100);
        hint.SpecificHintClick();
        Assert.True(hint.isActive && !Board._pan.lineDrawer.canControl && node.Parent != home.Parent);
        Assert.Equal(12, Board.allCells.Count(static cell => cell.isSpecificStatus));
        PlayFor(0.5f);

        var cell = Board.allCells[5];
        if (way == WayOut.BackKey) Assert.True(hint.onBackPressed());
        else if (way == WayOut.CloseButton) hint.SpecialHintCloseButton.Press();
        else if (way == WayOut.HintButton) hint.SpecificHintClick();
        else if (way == WayOut.NextLevel) Enter(Apart);
        else if (way == WayOut.Lesson) EventDispatcher.TriggerEvent(GlobalEvents.HideSkills, false);
        else
        {
            if (way == WayOut.PoorCell) Player.CurrencyData.SetBalance(99);
            cell.SpecificClick();
            Assert.Equal(way == WayOut.Cell, cell.isShown);
        }

        Assert.Equal(home, (node.Parent, node.Index, node.WorldPosition));
        Assert.True(Board._pan.lineDrawer.canControl && hint.hintButton.Active);
        Assert.False(hint.isActive || StaticUI.Instance.isSpecialHintShowing || Board.allCells.Exists(static one => one.isSpecificStatus));
        PlayFor(1);
        Assert.False(hint._rawImage.Active || hint.SpecialHintCloseButton.Active);
    }

    [Fact]
    public void ALessonsHintIsFreeOnce()
    {
        Player.CurrencyData.SetBalance(0);
        var hint = Hints.specificHint;
        hint.freeTime = true;
        hint.SpecificHintClick();
        hint.SpecialHintCloseButton.Press();
        Assert.True(hint.isActive);
        Board.allCells[0].SpecificClick();
        Assert.Equal((true, 0, false), (Board.allCells[0].isShown, Player.CurrencyData.CurrentBalance, hint.freeTime));
    }

    [Fact]
    public void LeavingTheSceneWhilePickingLocksNothing()
    {
        Hints.specificHint.freeTime = true;
        Hints.specificHint.SpecificHintClick();
        Stage.Scenes.Unload(SceneNames.Play);
        Assert.False(StaticUI.Instance.isSpecialHintShowing);
    }

    [Fact]
    public void ButtonsShowWhatThePlayerHasOrPays()
    {
        var hint = Hints.normalHint;
        string Look() => $"{hint._skillCountObject.Text}|{(hint._coinsObject.Active ? hint._hint_Cost.Text : "")}|" +
            (hint._hintHalfComp.hintHalfObject.Active ? $"{hint._hintHalfComp.coinCost.Text} {hint._hintHalfComp.hintHalfTime.Text}" : "");
        Assert.Equal("|50|", Look());
        Player.SkillData.AddHintHalfTime(1, 0);
        Assert.Equal("||25 1:00:00", Look());
        Player.SkillData.AddHintHalfTime(24, 0);
        PlayFor(1.5f);
        Assert.Equal("||25 1d:0h", Look());
        Player.SkillData.AddNormalHintCount(2);
        Assert.Equal("2||", Look());
        hint.HintClick();
        hint.HintClick();
        Assert.StartsWith("||25 1d:0h", Look());
        Stage.Clock.SetNow(Stage.Clock.UtcNow.AddDays(2));
        PlayFor(0.1f);
        Assert.Equal("|50|", Look());
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void AVideoPaysOnlyWhoWatchesItToTheEnd(bool patient)
    {
        var ads = AppFacade.Instance.GetAdManager;
        Assert.True(ads.GameVideoIsAvailable());
        Assert.True(ads.ShowGameRewardVideo());
        Assert.False(ads.ShowGameRewardVideo());
        PlayFor(2);
        if (patient) PlayFor(4);
        else AppFacade.Instance.GetKeyEventManager.onBackPressed();
        PlayFor(0.2f);

        Assert.Equal(patient, DialogController.instance!.IsDialogShowing(DialogType.HintRewardDialog));
        Assert.Equal(patient ? 1 : 0, Player.PlayerData.VideoShowTimes);
        Assert.True(ads.NormalVideoIsAvailable());
        Assert.False(ads.GameVideoIsAvailable());
        PlayFor(120);
        Assert.True(ads.GameVideoIsAvailable());
    }

    /// <summary>The levels that are started one after another, and those among them that begin with an offer.</summary>
    /// <param name="newest">The player's newest level; 0 for whichever is started.</param>
    [Theory]
    // Neither levels that were won before nor the first ones, each new one once; and two refusals are enough.
    [InlineData(30, 100, "29 30 29 30", "30")]
    [InlineData(0, 100, "24 30 31 32", "30 31")]
    [InlineData(30, 0, "30 30", "")]
    public void BeesAreOfferedInNewLevels(int newest, int rate, string levels, string offers)
    {
        (Player.BeeData.Config!.BeforeGame_RV_Rate, Player.BeeData.Config.BeforeGame_RV_Limit) = (rate, 2);
        var offered = new List<string>();
        foreach (var level in levels.Split(' '))
        {
            Enter(Apart, newest == 0 ? int.Parse(level) : newest, int.Parse(level));
            if (DialogController.instance!.current is not BeeRewardVideoDialog offer) continue;
            offered.Add(level);
            offer.CloseButton();
            PlayFor(1);
        }
        Assert.Equal(offers, string.Join(' ', offered));
    }

    [Fact]
    public void NoMoreBeesAreOfferedThanThereAreWordsForThem()
    {
        (Player.BeeData.Config!.BeforeGame_RV_Rate, Player.BeeData.Config.BeforeGame_RV_BeeCount) = (100, Apart.answers.Length + 1);
        Enter(Apart, newest: 30, current: 30);
        Assert.Null(DialogController.instance!.current);
    }

    [Fact]
    public void BeesAreNotOfferedRightAfterSomethingElse()
    {
        Player.BeeData.Config!.BeforeGame_RV_Rate = 100;
        DialogController.instance!.ShowDialog(DialogType.rate);
        Enter(Apart, newest: 30, current: 30);
        DialogController.instance.CloseCurrentDialog();
        PlayFor(2);
        Assert.Null(DialogController.instance.current);
        Enter(Apart, newest: 31, current: 31);
        Assert.IsType<BeeRewardVideoDialog>(DialogController.instance.current);
    }

    [Fact]
    public void BeesLeaveALetterAndCoins()
    {
        Board.AnswerCheckQueue("PINE");
        PlayFor(1);
        Board.ShowBee();
        // The player owns what they bring before they have come.
        Assert.Equal("PINE T... N...", Seen);
        Assert.Equal(["1111", "1222", "1222"], Player.LevelData.LevelProgress);
        Assert.True(Board.forbidenCtrlCover.Active);
        PlayFor(6);
        Assert.False(Board.forbidenCtrlCover.Active);
        Assert.Equal("N", Board.wordList[2].cellList[0].letterText.Text);

        var coins = Player.CurrencyData.CurrentBalance;
        Board.AnswerCheckQueue("TINE");
        PlayFor(2);
        Assert.Equal(coins + 3, Player.CurrencyData.CurrentBalance);
    }

    [Fact]
    public void ABeeThatBringsTheLastLetterEndsTheLevel()
    {
        Board.AnswerCheckQueue("PINE");
        Board.AnswerCheckQueue("TINE");
        for (var i = 0; i < 3; i++) Hints.normalHint.HintClick();
        Assert.False(Board.IsGameFinish());
        Board.ShowBee();
        PlayFor(6);
        Assert.True(Board.IsGameFinish() && Board.forbidenCtrlCover.Active);
        // Letters that come later don't end it a second time.
        Board.CheckComplete();
        PlayFor(4);
        Assert.Equal(8, Player.LevelData.CurrentAbsUnlockLevel);
    }
}
