namespace Quillet.Tests;

/// <summary>Points, bonus words and gifts, and the dialog after a win.</summary>
public class WinTests : GameTest
{
    /// <summary>PIN across, NET down from its last letter, TEN across.</summary>
    private static readonly LevelLayout smallLevel = new() { Letters = "PINET", RowCount = 3, ColumnCount = 5, Answers = ["0|0|H|PIN", "0|2|V|NET", "2|2|H|TEN"] };

    /// <summary>A grid of two by two letters: when both horizontal words are found, the vertical ones are complete, too.</summary>
    private static readonly LevelLayout squareLevel = new() { Letters = "ITNO", RowCount = 2, ColumnCount = 2, Answers = ["0|0|H|IT", "1|0|H|NO", "0|0|V|IN", "0|1|V|TO"] };

    private static readonly LevelLayout longWordLevel = new() { Letters = "PINET", RowCount = 1, ColumnCount = 4, Answers = ["0|0|H|PINE"] };

    public WinTests()
    {
        StartAndLoadWords();
        Player.LevelData.LevelProgress = [];
    }

    private static LevelData Level => Player.LevelData;
    private static CurrencyData Money => Player.CurrencyData;
    private static BaseGame Board => LevelMaster.Instance.gamePtr;
    private static ExtraWordComponent BonusWords => Board.ExtraWordController!;
    private static NewWinDialog Dialog => Stage.World.FindDeep<NewWinDialog>(includeInactive: true)!;

    /// <summary>Starts the game, and waits until a worker has loaded the lists of bonus words. The longest words come last.</summary>
    private static void StartAndLoadWords()
    {
        StartGame();
        Assert.True(SpinWait.SpinUntil(static () => Player.BonusData.IsExitInBonusWords("quizzes"), TimeSpan.FromSeconds(30)));
    }

    private static void StandAt(int newest, int played)
    {
        SetNewestLevel(newest);
        (Level.CurrentWorld, Level.CurrentSubWorld, Level.CurrentLevel) = LevelPositions.FromNumber(played);
        Player.LoadLevel(Level.CurrentWorld, Level.CurrentSubWorld);
        Level.LoadGameLevel();
    }

    private static void OpenLevel(LevelLayout layout, int newest = 7, int played = 7)
    {
        StandAt(newest, played);
        Level.gameLevelData.LoadData(new GameLevel(layout));
        Board.Restart();
        PlayFor(3);
    }

    private static void FindWords(string words)
    {
        foreach (var word in words.Split(' ')) Board.AnswerCheckQueue(word);
    }

    /// <summary>
    /// Plays until the win dialog is open. If words are missing, the level is won without them, and its tutorials can still open behind the dialog.
    /// </summary>
    private static void Win()
    {
        if (!Board.IsGameFinish()) PlaySceneStateController.winMoveController.Win();
        do
        {
            PlayFrame();
        }
        while (!Dialog.ActiveInHierarchy);
    }

    /// <summary>
    /// Each word brings one point. Several words in a row without a wrong one bring more, and so do bonus words, depending on their length.
    /// </summary>
    [Theory]
    [InlineData("PIN NET TEN", 1 + 2 + 3)]
    [InlineData("PIN XQ NET TEN", 1 + 1 + 2)]
    [InlineData("PIN TIE NET XQ TEN", 1 + 1 + 2 + 1)]
    [InlineData("PINE INEPT TIE TIE PIN PIN NET", 2 + 3 + 1 + 1 + 2)]
    public void WordsEarnPointsInTheNewestLevel(string words, int points)
    {
        OpenLevel(smallLevel);
        FindWords(words);
        Assert.Equal(points, Player.ScoreData.PlayerScore);
        Win();
        Assert.Equal(points, Player.ScoreData.All_PlayerScore);
        Assert.Equal(0, Player.ScoreData.PlayerScore);

        OpenLevel(smallLevel, newest: 9, played: 8);
        FindWords(words);
        Win();
        Assert.Equal(points, Player.ScoreData.All_PlayerScore);
    }

    [Fact]
    public void CompletedWordsCountForTheCombo()
    {
        OpenLevel(squareLevel);
        FindWords("IT NO");
        Assert.Equal(1 + 3 + 3, Player.ScoreData.PlayerScore);
        Assert.Equal(4, Board._comboManager!.GetComboNum());
    }

    [Fact]
    public void WrongWordEndsTheCombo()
    {
        OpenLevel(smallLevel);
        var praise = Stage.World.FindDeep<Compliment>()!;
        FindWords("PIN");
        Assert.Null(praise.CurrentPack);

        FindWords("TIE NET");
        var firstPraise = praise.CurrentPack!;
        Assert.Equal(complimentPack.PraiseKind.Good, firstPraise.Kind);
        FindWords("TEN");
        Assert.Equal(complimentPack.PraiseKind.Great, praise.CurrentPack!.Kind);
        Assert.NotSame(firstPraise, praise.CurrentPack);

        // The praise covers the place where the next word is shown, so it disappears with the next tap.
        PlayFor(0.6f);
        Assert.Equal(1, praise.CurrentPack.Node.Alpha);
        Tap((360, 1000));
        PlayFor(0.2f);
        Assert.Equal(0, praise.CurrentPack.Node.Alpha);
        Assert.True(Board._comboManager!.IsInCombo());
        FindWords("XQ");
        Assert.False(Board._comboManager.IsInCombo());
    }

    [Fact]
    public void FlyingPointsAreAddedWhenTheyLand()
    {
        OpenLevel(smallLevel);
        FindWords("TIE");
        var landed = 0;
        BonusWords.ShowWordFlight("TIE", () => landed++);
        BonusWords.ShowPointsFlight("PINE");
        Stage.World.FindDeep<Compliment>()!.FlyPointsToScore(4);
        PlayFor(4);
        Assert.Equal(1, landed);
        Assert.Equal(1 + 2 + 3, Player.ScoreData.PlayerScore);
    }

    [Fact]
    public void BonusWordsAreSortedByLengthAndHaveAMinimum()
    {
        // The player knows the counter already, so no tutorial explains it.
        Player.PlayerData.Unlocked_ExtraWord = true;
        OpenLevel(longWordLevel);
        Assert.Equal(3, BonusWords.DisableWord);
        FindWords("TIE PINT");
        Assert.Equal(["PINT"], BonusWords.ExtraWords);

        OpenLevel(smallLevel);
        FindWords("TIE INEPT TIE NIP");
        Assert.Equal(["TIE", "NIP", "PINT", "INEPT"], BonusWords.ExtraWords);
        PlayFor(1);
        Assert.Equal("4", BonusWords.extraWordCanvasObj.CountBadge.Text);
        Tap(BonusWords.extraWordCanvasObj);
        Assert.Equal(DialogType.ExtraWord, CurrentDialog?.dialogType);
    }

    [Fact]
    public void BonusWordsArePaidOnceWithTheWin()
    {
        OpenLevel(smallLevel);
        var coins = Money.CurrentBalance;
        FindWords("TIE PINE TIP");

        Restart();
        StartAndLoadWords();
        OpenLevel(smallLevel);
        Assert.Equal(3, BonusWords.ExtraWords.Count);

        // Older levels have bonus words of their own, which bring no coins.
        OpenLevel(smallLevel, newest: 7, played: 6);
        FindWords("NIP");
        Assert.Equal(["NIP"], BonusWords.ExtraWords);
        Assert.Equal(0, BonusWords.BonusRewardCount);

        Win();
        PlayFor(3);
        Assert.Equal(coins, Money.CurrentBalance);

        OpenLevel(smallLevel);
        Assert.Equal(3, BonusWords.ExtraWords.Count);
        Win();
        PlayFor(3);
        Assert.Equal(coins + 3, Money.CurrentBalance);
        Assert.Equal(0, Money.PendingBalance);
        OpenLevel(smallLevel, newest: 8, played: 8);
        Assert.Empty(BonusWords.ExtraWords);
    }

    /// <summary>The player has found bonus words in this level before an update changed its board.</summary>
    [Fact]
    public void BonusWordsOfAnEarlierBoardArePaidOnce()
    {
        Player.PlayerData.ExtraProgress = 3;
        var coins = Money.CurrentBalance;
        OpenLevel(smallLevel, newest: 7, played: 6);
        Assert.Equal(0, BonusWords.BonusWordCount);
        OpenLevel(smallLevel);
        FindWords("TIE");
        Win();
        PlayFor(3);
        Assert.Equal(coins + 4, Money.CurrentBalance);
        Assert.Equal(0, Money.PendingBalance);
        Assert.Equal(0, Player.PlayerData.ExtraProgress);
    }

    /// <param name="mode">Mode in which the words are found.</param>
    /// <param name="isKept">Whether the words are kept when the player leaves the level.</param>
    [Theory]
    [InlineData(LevelData.GameMode.Daily, true)]
    [InlineData(LevelData.GameMode.ButterFly, false)]
    [InlineData(LevelData.GameMode.GoldPig, false)]
    public void BonusWordsOfOtherModesBringCoins(LevelData.GameMode mode, bool isKept)
    {
        // Bonus words of the word game must not count here.
        Player.PlayerData.ExtraProgress = 3;
        Level.gameMode = mode;
        OpenLevel(smallLevel);
        FindWords("TIE PINE");
        Assert.Equal(2, BonusWords.BonusRewardCount);
        OpenLevel(smallLevel);
        Assert.Equal(isKept ? 2 : 0, BonusWords.ExtraWords.Count);
    }

    /// <summary>After the last word the player can still open the dictionary, the settings or a video. The win dialog waits for their end.</summary>
    [Theory]
    [InlineData("page")]
    [InlineData("settings")]
    [InlineData("video")]
    public void WinDialogWaitsForWhatThePlayerHasOpened(string opened)
    {
        OpenLevel(smallLevel);
        FindWords("TIE PINE PIN NET TEN INEPT");
        Assert.True(Board.IsGameFinish());
        if (opened == "page") DictionaryDialog.Open(DialogType.DictionaryDialog, ["TIE"]);
        else if (opened == "settings") OpenSettings(isAnimated: true);
        else TestAdLibrary.Show(AdKind.rewardVideo);
        PlayFor(4);
        Assert.False(Dialog.ActiveInHierarchy);
        if (opened == "settings") CloseSettings(isAnimated: true);
        // After a video a dialog shows its reward.
        else PlayUntil(static () => CurrentDialog is not null);
        Dialogs.CloseCurrentDialog();
        PlayUntil(static () => Dialog.ActiveInHierarchy);
    }

    [Fact]
    public void BackKeyLeadsFromTheWinDialogToTheMap()
    {
        OpenLevel(smallLevel);
        FindWords("TIE PINE PIN NET TEN");
        var coins = Money.CurrentBalance;
        Win();
        PlayFor(1);
        Stage.Input.KeyDown(Key.Escape);
        PlayUntilScene(SceneNames.Map);
        Assert.Equal(8, Level.CurrentAbsUnlockLevel);
        // The coins for bonus words are paid although their animation hasn't ended.
        Assert.Equal(coins + 2, Money.CurrentBalance);
        Assert.False(StaticUI.Instance.isWinDialogShowing);
    }

    /// <summary>A notice, for example about a completed quest, is shown in the next level or on the map.</summary>
    [Theory]
    [InlineData(SceneNames.Play)]
    [InlineData(SceneNames.Map)]
    public void NoticeWaitsForTheEndOfTheWinDialog(string next)
    {
        OpenLevel(smallLevel);
        FindWords("PIN NET TEN");
        Notice.Instance!.ShowMessage("a", "LEVEL", "");
        Win();
        PlayFor(4);
        Assert.False(IsNoticeVisible());
        if (next == SceneNames.Map) Dialog.MapClick();
        else Dialog.NextClick();
        PlayUntil(IsNoticeVisible);
        Assert.Equal(next, Stage.Scenes.Active);
        Assert.False(Dialog is { ActiveInHierarchy: true });

        static bool IsNoticeVisible() => Stage.World.FindDeep("Notice")!.Y < 0;
    }

    [Fact]
    public void WinCountsForTheRightDaySinceTheInstallation()
    {
        Player.PlayerData.InstallAppTime = Stage.Clock.Now.Date.AddDays(-5).AddHours(23);
        OpenLevel(smallLevel);
        Win();
        Assert.Equal(1, PlayerInfoUtils.GetLevelsWonOnDay(6));
        Assert.Equal(1, PlayerInfoUtils.GetLevelsWon());
    }

    /// <summary>
    /// In each frame the paid and the pending coins add up to the same sum, so the gift is complete whenever the game is killed: pending coins are
    /// paid at the next start.
    /// </summary>
    [Fact]
    public void GiftOfASubWorldIsNeverLostOrPaidTwice()
    {
        OpenLevel(smallLevel, newest: 12, played: 12);
        FindWords("TIE PINE");
        var coins = Money.CurrentBalance + 2 + 25;
        Win();
        var dialog = Dialog;
        Assert.Equal("11 / 12", dialog.LvProgressText.Text);
        Assert.Equal(11 / 12f, dialog.ProgressImage.Value);

        PlayAndCheckCoins(() => dialog.Gift.Coins.Active);
        Assert.Equal("12 / 12", dialog.LvProgressText.Text);
        Assert.Equal(1, dialog.ProgressImage.Value);

        Tap(dialog.NextButton);
        PlayAndCheckCoins(() => Stage.Scenes.Active == SceneNames.Map);
        Assert.Equal(coins, Money.CurrentBalance);
        Assert.Equal(0, Money.PendingBalance);

        void PlayAndCheckCoins(Func<bool> isDone)
        {
            for (var left = 5f; !isDone(); left -= FrameTime)
            {
                Assert.True(left > 0);
                PlayFrame();
                Assert.Equal(coins, Money.CurrentBalance + Money.PendingBalance);
                Assert.Null(Player.PlayerData.GetExtraWords("Extra_prefixClassic"));
            }
        }
    }

    /// <summary>After the last level of a sub-world, a video brings more coins. Its dialog leads to the map, and the gift isn't lost on this way.</summary>
    [Fact]
    public void VideoAfterASubWorldIsPaidInAdditionToTheGift()
    {
        var video = new BaseRewardVideoConfig { IsShown = true, RewardCoin = 40 };
        Player.BusinessData.ConfigData.SetUserConfigData(new UserConfig { ConfigADs = new() { VideoMaxCount = 1, SubworldRewardVideoConfig = video } });
        OpenLevel(smallLevel, newest: 12, played: 12);
        FindWords("PIN NET TEN");
        var coins = Money.CurrentBalance;
        Win();
        PlayFor(3);
        Tap(Dialog.VideoButton);
        PlayUntil(static () => CurrentDialog is WinVideoRewardDialog);
        Assert.False(Dialog.VideoButton.Active);
        PlayFor(1);
        Tap(CurrentDialog!.Node.FindDeep("Collect")!);
        PlayUntilScene(SceneNames.Map);
        Assert.Equal(coins + 40 + 25, Money.CurrentBalance);
        Assert.Equal(0, Money.PendingBalance);
    }

    [Theory]
    [InlineData(7)]
    [InlineData(12)]
    public void TapSkipsTheAnimationOfTheWinDialog(int level)
    {
        OpenLevel(smallLevel, level, level);
        FindWords("TIE PINE");
        var coins = Money.CurrentBalance;
        Win();
        PlayFor(0.3f);
        Assert.False(Dialog.ContentCanvasGroup.Interactable);
        Tap((360, 640));
        Assert.True(Dialog.ContentCanvasGroup.Interactable);
        Assert.Equal(coins + 2, Money.CurrentBalance);
        Assert.Equal(1, Dialog.NextButton.Scale.X);
        Assert.Equal($"{level + 1}", Dialog.NextButton.LevelText.Text);
    }

    /// <summary>The next level can be opened while the animation still runs. All coins are paid.</summary>
    [Theory]
    [InlineData(7, 2)]
    [InlineData(12, 2 + 25)]
    public void NextLevelCanBeOpenedDuringTheAnimation(int level, int wonCoins)
    {
        OpenLevel(smallLevel, level, level);
        FindWords("TIE PINE PIN NET TEN");
        var coins = Money.CurrentBalance;
        Win();
        PlayFor(0.5f);
        Tap(Dialog.NextButton);
        PlayFor(4);
        if (level == 12) CrossMap();
        Assert.Equal(coins + wonCoins, Money.CurrentBalance);
        Assert.Equal(0, Money.PendingBalance);
        Assert.Equal(level + 1, Level.CurrentAbsLevel);
        Assert.False(Dialog.ActiveInHierarchy || Board.IsGameFinish());
    }

    /// <summary>After some wins the game shows the map first. The button must not name the next level then.</summary>
    [Theory]
    [InlineData(7, 7, true)]
    [InlineData(12, 12, false)]
    [InlineData(17, 17, false)]
    [InlineData(40, 12, false)]
    [InlineData(40, 17, true)]
    public void NextButtonNamesTheLevelOnlyIfItLeadsThere(int newest, int played, bool leadsToLevel)
    {
        OpenLevel(smallLevel, newest, played);
        Win();
        PlayFor(5);
        var namesLevel = Dialog.NextButton.LevelText.Parent!.ActiveInHierarchy;
        Tap(Dialog.NextButton);
        PlayFor(3);
        Assert.Equal(leadsToLevel, namesLevel);
        Assert.Equal(leadsToLevel, Stage.Scenes.Active != SceneNames.Map);
    }

    [Theory, InlineData(60, true), InlineData(61, false)]
    public void PuzzleGamesAreOfferedWhileLevelsAreLeft(int nextLevel, bool isShown)
    {
        OpenLevel(smallLevel, 40, 40);
        AppFacade.Instance.ActivityManager.OpenTestWeek(0);
        AppFacade.Instance.AdditionalGameManager.MaxReachLevel = nextLevel;
        Win();
        Assert.Equal(isShown, Dialog.NextButton.PuzzleGameButton.ActiveInHierarchy);
    }

    /// <param name="adjust">Coins from which the jar is worth buying, as the configuration contains them.</param>
    /// <param name="limit">Coins that the jar can hold, as the configuration contains them.</param>
    /// <param name="isFirst">Whether the coin jar is shown before the win dialog.</param>
    [Theory]
    [InlineData("10", "50", true)]
    [InlineData("10", "", false)]
    [InlineData("ten", "50", false)]
    public void CoinJarIsShownBeforeTheWinDialog(string adjust, string limit, bool isFirst)
    {
        OpenLevel(smallLevel);
        Player.BusinessData.ConfigData.SetUserConfigData(new UserConfig { ConfigStoreData = new IapStore() });
        Player.PiggyBankData.IsActive = true;
        Player.PiggyBankData.ShowingIapList.Add(new IapItem { piggybankadjustcoins = adjust, piggybanklimitcoins = limit });
        FindWords("PIN");
        Win();
        Assert.Equal(isFirst ? 0 : 1, Dialog.ContentCanvasGroup.Alpha);

        // The win dialog appears after the coin jar, even if its event is raised again.
        Dialogs.CloseCurrentDialog();
        PlayFor(4);
        EventDispatcher.TriggerEvent(GlobalEvents.PiggyBankFinish);
        PlayFrame();
        Assert.True(Dialog.ContentCanvasGroup.Interactable);
        Assert.Equal("1", Dialog.ScoreText.Text);
    }
}
