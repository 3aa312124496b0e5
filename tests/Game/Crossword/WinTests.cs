namespace Quillet.Tests;

/// <summary>What words earn, and how a win pays it.</summary>
public class WinTests : GameTest
{
    /// <summary>PIN across, NET down from its last letter, TEN across.</summary>
    private static readonly LevelLayout Small = new() { letter = "PINET", row = 3, col = 5, answers = ["0|0|H|PIN", "0|2|V|NET", "2|2|H|TEN"] };
    /// <summary>The second word across completes both that go down.</summary>
    private static readonly LevelLayout Square = new() { letter = "ITNO", row = 2, col = 2, answers = ["0|0|H|IT", "1|0|H|NO", "0|0|V|IN", "0|1|V|TO"] };
    private static readonly LevelLayout Long = new() { letter = "PINET", row = 1, col = 4, answers = ["0|0|H|PINE"] };

    public WinTests()
    {
        Begin();
        Player.LevelData.LevelProgress = [];
    }

    private static DataManager Player => AppFacade.Instance.GetDataManager;
    private static LevelData Level => Player.LevelData;
    private static CurrencyData Money => Player.CurrencyData;
    private static BaseGame Board => LevelMaster.instance.gamePtr;
    private static ExtraWordComponent BonusWords => Board.ExtraWordController!;
    private static NewWinDialog Dialog => Stage.World.FindDeep<NewWinDialog>(hidden: true)!;

    /// <summary>Until the lists of words are there, which another thread reads, the shortest words first.</summary>
    private static void Begin()
    {
        StartGame();
        Assert.True(SpinWait.SpinUntil(static () => Player.BonusData.IsExitInBonusWords("quizzes"), TimeSpan.FromSeconds(30)));
    }

    private static void StandAt(int newest, int played)
    {
        (Level.UnlockedWorld, Level.UnlockedSubWorld, Level.UnlockedLevel) = LevelData.FromAbsoluteLevel(newest);
        (Level.CurrentWorld, Level.CurrentSubWorld, Level.CurrentLevel) = LevelData.FromAbsoluteLevel(played);
        Player.LoadLevel(Level.CurrentWorld, Level.CurrentSubWorld);
        Level.LoadGameLevel();
    }

    private static void Enter(LevelLayout layout, int newest = 7, int played = 7)
    {
        StandAt(newest, played);
        Level.gameLevelData.LoadData(new GameLevel(layout));
        Board.Restart();
        PlayFor(3);
    }

    private static void Say(string words)
    {
        foreach (var word in words.Split(' ')) Board.AnswerCheckQueue(word);
    }

    /// <summary>A complete board leads there by itself.</summary>
    private static void Win()
    {
        if (!Board.IsGameFinish()) PlaySceneStateController.winMoveController.Win();
        do PlayFrame();
        while (!Dialog.ActiveInHierarchy);
    }

    /// <summary>A point a word, one less than the row's length for each word in a row, and bonus words by their length.</summary>
    [Theory]
    [InlineData("PIN NET TEN", 1 + 2 + 3)]
    [InlineData("PIN XQ NET TEN", 1 + 1 + 2)]
    [InlineData("PIN TIE NET XQ TEN", 1 + 1 + 2 + 1)]
    [InlineData("PINE INEPT TIE TIE PIN PIN NET", 2 + 3 + 1 + 1 + 2)]
    public void WordsEarnPoints(string words, int points)
    {
        Enter(Small);
        Say(words);
        Assert.Equal(points, Player.ScoreData.PlayerScore);
        Win();
        Assert.Equal((points, 0), (Player.ScoreData.All_PlayerScore, Player.ScoreData.PlayerScore));

        Enter(Small, newest: 9, played: 8);
        Say(words);
        Win();
        Assert.Equal(points, Player.ScoreData.All_PlayerScore);
    }

    [Fact]
    public void WordsThatCompleteEachOtherAreARow()
    {
        Enter(Square);
        Say("IT NO");
        Assert.Equal(1 + 3 + 3, Player.ScoreData.PlayerScore);
        Assert.Equal(4, Board._comboManager!.GetComboNum());
    }

    [Fact]
    public void WrongWordEndsTheCombo()
    {
        Enter(Small);
        var praise = Stage.World.FindDeep<Compliment>()!;
        Say("PIN");
        Assert.Null(praise.currentPack);
        Say("TIE NET");
        var first = praise.currentPack!;
        Assert.Equal(complimentPack.Type.Good, first.type);
        Say("TEN");
        Assert.Equal(complimentPack.Type.Great, praise.currentPack!.type);
        Assert.NotSame(first, praise.currentPack);
        // It stands where the next word is formed.
        PlayFor(0.6f);
        Assert.Equal(1, praise.currentPack.Node.Alpha);
        Tap((360, 1000));
        PlayFor(0.2f);
        Assert.Equal(0, praise.currentPack.Node.Alpha);
        Assert.True(Board._comboManager!.IsComboStatus());
        Say("XQ");
        Assert.False(Board._comboManager.IsComboStatus());
    }

    [Fact]
    public void PointsThatFlyAreAddedWhereTheyLand()
    {
        Enter(Small);
        Say("TIE");
        var landed = 0;
        BonusWords.TextFly("TIE", () => landed++);
        BonusWords.ShowComboNum("PINE");
        Stage.World.FindDeep<Compliment>()!.showComboNum(4);
        PlayFor(4);
        Assert.Equal((1, 1 + 2 + 3), (landed, Player.ScoreData.PlayerScore));
    }

    [Fact]
    public void BonusWordsAreOrderedByLengthAndNotTooShort()
    {
        Enter(Long);
        Assert.Equal(3, BonusWords.DisableWord);
        Say("TIE PINT");
        Assert.Equal(["PINT"], BonusWords.ExtraWords);

        Enter(Small);
        Say("TIE INEPT TIE NIP");
        Assert.Equal(["TIE", "NIP", "PINT", "INEPT"], BonusWords.ExtraWords);
        PlayFor(1);
        Assert.Equal("4", BonusWords.m_bonusNumberBg.Text);
    }

    [Fact]
    public void BonusWordsWaitForTheWinAndArePaidOnce()
    {
        Enter(Small);
        var coins = Money.CurrentBalance;
        Say("TIE PINE TIP");

        Restart();
        Begin();
        Enter(Small);
        Assert.Equal(3, BonusWords.ExtraWords.Count);
        // An older level has its own, which bring nothing, also if it is the one before.
        Enter(Small, newest: 7, played: 6);
        Say("NIP");
        Assert.Equal(["NIP"], BonusWords.ExtraWords);
        Assert.Equal(0, BonusWords.BonusRewardCount);
        Win();
        PlayFor(3);
        Assert.Equal(coins, Money.CurrentBalance);

        Enter(Small);
        Assert.Equal(3, BonusWords.ExtraWords.Count);
        Win();
        PlayFor(3);
        Assert.Equal((coins + 3, 0), (Money.CurrentBalance, Money.PendingBalance));
        Enter(Small, newest: 8, played: 8);
        Assert.Empty(BonusWords.ExtraWords);
    }

    /// <summary>An update has brought another board meanwhile.</summary>
    [Fact]
    public void BonusWordsOfAnEarlierBoardArePaidOnce()
    {
        (Player.PlayerData.ExtraProgress, var coins) = (3, Money.CurrentBalance);
        Enter(Small);
        Say("TIE");
        Win();
        PlayFor(3);
        Assert.Equal((coins + 4, 0, 0), (Money.CurrentBalance, Money.PendingBalance, Player.PlayerData.ExtraProgress));
    }

    /// <summary>Whose words wait when the level is left, and whose bring coins.</summary>
    [Theory]
    [InlineData(LevelData.GameMode.Daily, true)]
    [InlineData(LevelData.GameMode.ButterFly, false)]
    [InlineData(LevelData.GameMode.GoldPig, false)]
    public void BonusWordsOfSideModesBringCoinsToo(LevelData.GameMode mode, bool kept)
    {
        // These are the road's.
        Player.PlayerData.ExtraProgress = 3;
        Level.gameMode = mode;
        Enter(Small);
        Say("TIE PINE");
        Assert.Equal(2, BonusWords.BonusRewardCount);
        Enter(Small);
        Assert.Equal(kept ? 2 : 0, BonusWords.ExtraWords.Count);
    }

    /// <summary>After the last word the board can't be touched, but what stands around it can.</summary>
    [Theory]
    [InlineData("page")]
    [InlineData("settings")]
    [InlineData("video")]
    public void AWinWaitsForWhatThePlayerLooksAt(string what)
    {
        Enter(Small);
        Say("TIE PINE PIN NET TEN INEPT");
        Assert.True(Board.IsGameFinish());
        if (what == "page") DictionaryDialog.Open(DialogType.DictionaryDialog, ["TIE"]);
        else if (what == "settings") StaticUI.Instance.ShowSetting(true, false);
        else TestAdLibrary.Show(AdKind.rewardVideo);
        PlayFor(4);
        Assert.False(Dialog.ActiveInHierarchy);
        if (what == "settings") StaticUI.Instance.ShowSetting(false, false);
        // A video is followed by what it brings.
        else PlayUntil(static () => DialogController.instance!.current is not null);
        DialogController.instance!.CloseCurrentDialog();
        PlayUntil(static () => Dialog.ActiveInHierarchy);
    }

    [Fact]
    public void TheBackKeyLeadsFromAWinToTheMap()
    {
        Enter(Small);
        Win();
        PlayFor(1);
        Stage.Input.KeyDown(Key.Escape);
        PlayUntil(static () => Stage.Scenes.Active == SceneNames.Map);
        Assert.Equal((8, false), (Level.CurrentAbsUnlockLevel, StaticUI.Instance.isWinDialogShowing));
    }

    /// <summary>Such as that a quest is done with it. It is read in the next level, or on the map.</summary>
    [Theory]
    [InlineData(SceneNames.Play)]
    [InlineData(SceneNames.Map)]
    public void ANoticeWaitsUntilTheWinHasBeenSeen(string next)
    {
        Enter(Small);
        Say("PIN NET TEN");
        Notice.instance!.ShowMessage("a", "LEVEL", "");
        Win();
        PlayFor(4);
        Assert.False(IsRead());
        if (next == SceneNames.Map) Dialog.MapClick();
        else Dialog.NextClick();
        PlayUntil(IsRead);
        Assert.Equal((next, false), (Stage.Scenes.Active, Dialog is { ActiveInHierarchy: true }));

        static bool IsRead() => Stage.World.FindDeep("Notice")!.Y < 0;
    }

    [Fact]
    public void AWinCountsForItsDayOfPlayAlsoInTheNextMonth()
    {
        Player.PlayerData.InstallAppTime = Stage.Clock.Now.Date.AddDays(-5).AddHours(23);
        Enter(Small);
        Win();
        Assert.Equal((1, 1), (PlayerInfoUtils.Get1stWeekPassLevel(6), PlayerInfoUtils.GetPassLevelDay()));
    }

    /// <summary>A game that is killed keeps what was stored by the end of a frame, and pays what it owes when it starts again.</summary>
    [Fact]
    public void TheLastLevelOfASubWorldBringsAGiftThatNoMomentCanLose()
    {
        Enter(Small, newest: 12, played: 12);
        Say("TIE PINE");
        var coins = Money.CurrentBalance + 2 + 25;
        Win();
        var dialog = Dialog;
        Assert.Equal(("11 / 12", 11 / 12f), (dialog.LvProgressText.Text, dialog.ProgressImage.Value));
        Watch(() => dialog.m_subworldCoin.Active);
        Assert.Equal(("12 / 12", 1), (dialog.LvProgressText.Text, dialog.ProgressImage.Value));

        Tap(dialog.NextButton);
        Watch(() => Stage.Scenes.Active == SceneNames.Map);
        Assert.Equal((coins, 0), (Money.CurrentBalance, Money.PendingBalance));

        void Watch(Func<bool> done)
        {
            for (var left = 5f; !done(); left -= FrameTime)
            {
                Assert.True(left > 0);
                PlayFrame();
                Assert.Equal(coins, Money.CurrentBalance + Money.PendingBalance);
                Assert.Null(Player.PlayerData.GetExtraWords("Extra_prefixClassic"));
            }
        }
    }

    [Theory]
    [InlineData(7)]
    [InlineData(12)]
    public void ATapSkipsTheParty(int level)
    {
        Enter(Small, level, level);
        Say("TIE PINE");
        var coins = Money.CurrentBalance;
        Win();
        PlayFor(0.3f);
        Assert.False(Dialog.ContentCanvasGroup.Interactable);
        Tap((360, 640));
        Assert.True(Dialog.ContentCanvasGroup.Interactable);
        Assert.Equal((coins + 2, 1, $"{level + 1}"), (Money.CurrentBalance, Dialog.NextButton.Scale.X, Dialog.NextLevelText.Text));
    }

    /// <summary>Who plays a hundred levels an evening has seen enough parties.</summary>
    [Theory]
    [InlineData(7, 2)]
    [InlineData(12, 2 + 25)]
    public void NobodyHasToWaitForTheParty(int level, int won)
    {
        Enter(Small, level, level);
        Say("TIE PINE");
        var coins = Money.CurrentBalance;
        Win();
        PlayFor(0.5f);
        Tap(Dialog.NextButton);
        PlayFor(4);
        if (level == 12) CrossMap();
        Assert.Equal((coins + won, 0), (Money.CurrentBalance, Money.PendingBalance));
        Assert.Equal(level + 1, Level.CurrentAbsLevel);
        Assert.False(Dialog.ActiveInHierarchy || Board.IsGameFinish());
    }

    /// <summary>After some wins the map has something to show first.</summary>
    [Theory]
    [InlineData(7, 7, true)]
    [InlineData(12, 12, false)]
    [InlineData(17, 17, false)]
    [InlineData(40, 12, false)]
    [InlineData(40, 17, true)]
    public void NextSaysALevelOnlyWhereItLeadsThere(int newest, int played, bool goesOn)
    {
        Enter(Small, newest, played);
        Win();
        PlayFor(5);
        var says = Dialog.NextLevelText.Parent!.ActiveInHierarchy;
        Tap(Dialog.NextButton);
        PlayFor(3);
        Assert.Equal((goesOn, goesOn), (says, Stage.Scenes.Active != SceneNames.Map));
    }

    [Theory, InlineData(60, true), InlineData(61, false)]
    public void ThePuzzlesOfTheWeekWaitWhileOneIsLeft(int next, bool wait)
    {
        Enter(Small, 40, 40);
        AppFacade.Instance.ActivityManager.OpenTestWeek(0);
        AppFacade.Instance.AdditionalGameManager.MaxReachLevel = next;
        Win();
        Assert.Equal(wait, Dialog.TileObject.ActiveInHierarchy);
    }

    /// <summary>Numbers as the shop's table has them, and whether the piggy bank comes first.</summary>
    [Theory]
    [InlineData("10", "50", true)]
    [InlineData("10", "", false)]
    [InlineData("ten", "50", false)]
    public void ThePiggyBankIsSettledFirst(string adjust, string limit, bool settled)
    {
        Enter(Small);
        Player.BusinessData.ConfigData.SetUserConfigData(new UserConfig { ConfigStoreData = new IapStore() });
        Player.PiggyBankData.IsActive = true;
        Player.PiggyBankData.ShowingIapList.Add(new IapItem { piggybankadjustcoins = adjust, piggybanklimitcoins = limit });
        Say("PIN");
        Win();
        Assert.Equal(settled ? 0 : 1, Dialog.ContentCanvasGroup.Alpha);
        // However the settlement ends, the party follows, and only once.
        DialogController.instance!.CloseCurrentDialog();
        PlayFor(4);
        EventDispatcher.TriggerEvent(GlobalEvents.PiggyBankFinish);
        PlayFrame();
        Assert.True(Dialog.ContentCanvasGroup.Interactable);
        Assert.Equal("1", Dialog.ScoreText.Text);
    }
}
