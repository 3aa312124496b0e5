using Quillet.Service;

namespace Quillet.Tests;

/// <summary>The weekly tournament as the player sees it: words bring stars, a win uploads them, and the end pays a reward once.</summary>
public class TournamentPlayTests : GameTest
{
    /// <summary>A grid of two by two letters: when both horizontal words are found, the vertical ones are complete, too.</summary>
    private static readonly LevelLayout smallLevel = new()
    {
        Letters = "ITNO", RowCount = 2, ColumnCount = 2, Answers = ["0|0|H|IT", "1|0|H|NO", "0|0|V|IN", "0|1|V|TO"],
    };

    public TournamentPlayTests() => StartAndLoadWords();

    private static WeekendRankData Rank => Player.WeekendRankData;
    private static LevelData Level => Player.LevelData;
    private static WeekendRankManager Manager => AppFacade.Instance.GetWeekendRankManager;
    private static BaseGame Board => LevelMaster.Instance.gamePtr;

    private static void StartAndLoadWords()
    {
        StartGame();
        Assert.True(SpinWait.SpinUntil(static () => Player.BonusData.IsExitInBonusWords("quizzes"), TimeSpan.FromSeconds(30)));
    }

    /// <summary>Starts a tournament, as if the service had announced it.</summary>
    private static void StartTournament(int type = 0) =>
        Manager.OnActivityConfigLoaded(new() { IsStart = true, RankId = 7, RankType = type, CountDown = 3600 });

    /// <summary>Opens a level, and replaces its grid with a small one.</summary>
    private static void OpenLevel(int played = 70, int newest = 70)
    {
        SetNewestLevel(newest);
        (Level.CurrentWorld, Level.CurrentSubWorld, Level.CurrentLevel) = LevelPositions.FromNumber(played);
        Player.LoadLevel(Level.CurrentWorld, Level.CurrentSubWorld);
        LoadScene(SceneNames.Play);
        PlayFor(1);
        Level.gameLevelData.LoadData(new GameLevel(smallLevel));
        Board.Restart();
        PlayFor(2);
        // A popup that opens at the start would hold the win back until it is closed.
        Dialogs.CloseCurrentDialog();
    }

    private static void FindWords(string words)
    {
        foreach (var word in words.Split(' ')) Board.AnswerCheckQueue(word);
    }

    /// <summary>Ends the tournament, as if the service had sent the final table with the player at this place.</summary>
    /// <param name="superReward">Coins that only a super tournament adds.</param>
    private static void EndTournament(int place, int reward, int superReward = 0)
    {
        Manager.OnActivityConfigLoaded(new() { RankId = 7, NextTime = 3600 });
        Rank.IsDuringRank.Value = Rank.IsDone.Value = Rank.IsRewardClaimed.Value = false;
        Rank.FinalRankList.Value = [.. Enumerable.Range(1, 20).Select(i => new RankPlayer
        {
            UserName = $"Player {i}", Star = 500 - i, RewardCoin = i == place ? reward : 0, RewardCoinV2 = i == place ? superReward : 0,
            DeviceID = i == place ? WeekendRankManager.DeviceId : "",
        })];
    }

    /// <summary>Other players see the name in the table, so it must not be empty or in a script that the game's font lacks.</summary>
    [Theory]
    [InlineData("", "Bee")]
    [InlineData("   ", "Bee")]
    [InlineData("Ольга", "Bee")]
    [InlineData(" Ant ", "Ant")]
    [InlineData("Željko", "Željko")]
    public void EmptyOrUnreadableNamesAreRejected(string typedName, string savedName)
    {
        Rank.UserName.Value = "Bee";
        var dialog = Dialogs.Open(new WeekRankChangeNameDialog());
        PlayFor(1);
        dialog.Node.FindDeep<TextField>()!.Text = typedName;
        Stage.Input.KeyDown(Key.Enter);
        PlayFrame();
        Tap(dialog.Node.FindDeep("Save")!);
        PlayFor(1);
        Assert.Equal(savedName, Rank.UserName.Value);
        Assert.Equal(savedName == "Bee", CurrentDialog == dialog);
    }

    [Fact]
    public void NewNameIsShownInTheTableAtOnce()
    {
        Rank.UserName.Value = "Bee";
        Rank.ChnageNameGuideShown.Value = true;
        StartTournament();
        Rank.Star.Value = 498;
        Rank.RoomId.Value = 1;
        Rank.RankList.Value = [.. Enumerable.Range(1, 20).Select(static i => new RankPlayer
        {
            UserName = i == 2 ? "Bee" : $"Player {i}", Star = 500 - i, DeviceID = i == 2 ? WeekendRankManager.DeviceId : "",
        })];
        Manager.GetRankList();
        Dialogs.ShowDialog(DialogType.WeekRankListDialog);
        PlayFor(2);
        Dialogs.Open(new WeekRankChangeNameDialog(), DialogShow.OVER_CURRENT);
        PlayFor(1);
        CurrentDialog!.Node.FindDeep<TextField>()!.Text = "Ant";
        Tap(CurrentDialog.Node.FindDeep("Save")!);
        PlayFor(1.5f);
        Assert.Equal(1, CountNames("Podium", "Ant"));
        Assert.Equal(0, CountNames("Podium", "Bee"));

        CurrentDialog.Close();
        PlayFor(1);
        Dialogs.ShowDialog(DialogType.WeekRankListDialog);
        PlayFor(2);
        Assert.Equal(1, CountNames("Podium", "Ant"));
        Assert.Equal(0, CountNames("Podium", "Bee"));

        static int CountNames(string part, string name) => CountTexts(CurrentDialog!.Node.FindDeep(part)!, name);
        static int CountTexts(Node node, string text) =>
            (node is Label label && label.Text == text ? 1 : 0) + node.Children.Sum(child => CountTexts(child, text));
    }

    [Theory]
    [InlineData("IT", 1)]
    [InlineData("IT NO", 4)]
    [InlineData("IT INTO INTO XQ", 2)]
    public void WordsOfTheNewestLevelBringStars(string words, int stars)
    {
        StartTournament();
        OpenLevel();
        Assert.Equal(SceneNames.Tournament, Stage.Scenes.Active);
        Level.LevelProgress = [];
        Board.Restart();
        FindWords(words);
        Assert.Equal(stars, Level.LevelProgressStar.Value + Rank.Star.Value);

        PlayFor(3);
        if (words == "IT NO")
        {
            Assert.Equal(stars, Rank.Star.Value);
            Assert.Equal(0, Level.LevelProgressStar.Value);
            return;
        }

        // The stars are kept when the player leaves the level.
        LoadScene(SceneNames.Play);
        PlayFor(1);
        Assert.Equal(stars, Level.LevelProgressStar.Value);
    }

    /// <summary>
    /// The stars are credited with the last word, before the win is shown: the player may still look the word up while the tournament ends
    /// or the game returns to the title. They must not be credited again afterwards.
    /// </summary>
    [Fact]
    public void StarsAreCreditedOnceWithTheLastWord()
    {
        StartTournament();
        OpenLevel();
        FindWords("IT NO");
        Assert.Equal(4, Rank.Star.Value);
        LoadScene(SceneNames.Login);
        PlayFor(1);
        OpenLevel();
        PlayUntil(static () => Stage.World.FindDeep<NewWeekRankWinDialog>() is not null);
        Assert.Equal(4, Rank.Star.Value);
    }

    [Fact]
    public void NoticeIsShownAtOnceButNotOverTheWinDialog()
    {
        StartTournament();
        OpenLevel();
        // Closes the introduction of the coin jar.
        CurrentDialog?.Close();
        PlayFor(1);
        var notice = Stage.World.FindDeep("Notice")!;
        Notice.Instance!.ShowMessage("a", "LEVEL", "");
        PlayFor(1);
        Assert.True(notice.Y < 0);

        PlayFor(3);
        FindWords("IT NO");
        Notice.Instance!.ShowMessage("b", "LEVEL", "");
        PlayUntil(static () => Stage.World.FindDeep<NewWeekRankWinDialog>() is not null);
        PlayFor(5);
        Assert.True(notice.Y > 0);
    }

    [Fact]
    public void OlderLevelsAndEndedTournamentsBringNoStars()
    {
        StartTournament();
        OpenLevel(played: 69);
        Assert.Equal(SceneNames.Play, Stage.Scenes.Active);
        FindWords("IT INTO");
        Assert.Equal(0, Level.LevelProgressStar.Value);

        OpenLevel();
        EndTournament(place: 3, reward: 0);
        FindWords("IT INTO NO");
        PlayFor(3);
        Assert.Equal(0, Rank.Star.Value);
        Assert.Equal(0, Level.LevelProgressStar.Value);
    }

    [Theory]
    [InlineData(true, SceneNames.Tournament)]
    [InlineData(false, SceneNames.Play)]
    public void NextLevelOpensInTheTournamentOnlyWhileItRuns(bool isRunning, string scene)
    {
        StartTournament();
        OpenLevel();
        var board = Board;
        FindWords("IT NO");
        PlayUntil(static () => Stage.World.FindDeep<NewWeekRankWinDialog>() is not null);
        if (!isRunning) EndTournament(place: 3, reward: 0);
        PlayUntil(static () =>
        {
            // The coin jar may open first.
            CurrentDialog?.Close();
            return Stage.World.FindDeep<NewWeekRankWinDialog>()!.ContentCanvasGroup.Interactable;
        });
        PlayFor(1);
        Tap(Stage.World.FindDeep<NewWeekRankWinDialog>()!.NextButton);
        PlayUntil(() => Stage.Scenes.Active == scene && Stage.World.FindDeep<NewWinDialog>() is null);
        PlayFor(1);
        Assert.Equal(71, Level.CurrentAbsLevel);
        Assert.Equal(isRunning, Board == board);
    }

    /// <summary>
    /// Animated stars that are still on the win dialog would appear on the next one. Level 84 is the last of its land, where the gift's coins
    /// fly first.
    /// </summary>
    [Theory, InlineData(70), InlineData(84)]
    public void WinDialogIsEmptyAfterTheNextLevelWasOpenedAtOnce(int level)
    {
        StartTournament();
        OpenLevel(level, level);
        FindWords("IT NO");
        PlayUntil(static () => Stage.World.FindDeep<RubyFly>() is { Node.Parent: var parent } && parent?.Get<NewWinDialog>() is not null);
        var winDialog = Stage.World.FindDeep<NewWinDialog>()!;
        Press(GetScreenPosition(winDialog.NextButton));
        PlayFor(0.1f);
        Assert.Null(winDialog.Node.FindDeep("Guide"));

        Release();
        PlayUntil(() => !winDialog.Node.ActiveInHierarchy);
        PlayFor(1);
        Assert.DoesNotContain(winDialog.Node.Children, static star => star.Get<RubyFly>() is not null);
        // The tutorial is postponed to the next win.
        Assert.Null(winDialog.Node.FindDeep("Guide"));
        Assert.False(Rank.WinDlgEnterGuideShown.Value);
    }

    /// <summary>Level 84 is the last of its land, so the dialog stays open until the gift's coins have flown. The tutorial must not cover them.</summary>
    [Fact]
    public void BackKeyClosesTheTutorialOfTheWinDialog()
    {
        StartTournament();
        OpenLevel(84, 84);
        FindWords("IT NO");
        PlayUntil(static () => Stage.World.FindDeep<NewWinDialog>()?.Node.FindDeep("Guide") is not null);
        var winDialog = Stage.World.FindDeep<NewWinDialog>()!;
        Stage.Input.KeyDown(Key.Escape);
        PlayFor(0.1f);
        Assert.True(winDialog.Node.ActiveInHierarchy);
        Assert.Null(winDialog.Node.FindDeep("Guide"));
    }

    /// <summary>
    /// The end shows the final table first, and then the reward. If the game is killed during a step, the next start shows that step again,
    /// and the reward is paid once.
    /// </summary>
    [Theory]
    [InlineData("")]
    [InlineData("table")]
    [InlineData("gift")]
    [InlineData("coins")]
    public void RewardIsPaidOnceWhereverTheGameIsKilled(string killedAt)
    {
        EndTournament(place: 3, reward: 250);
        var coins = Player.CurrencyData.CurrentBalance;
        foreach (var step in new[] { "table", "gift", "coins" })
        {
            if (step == "coins") Assert.IsType<WeekRankGiftDialog>(CurrentDialog);
            else PlayUntil(() => CurrentDialog is not null);
            if (step == "table") Assert.IsType<WeekRankFinishDialog>(CurrentDialog);
            PlayFor(1);
            if (step == "coins") Tap(CurrentDialog!.Node.FindDeep("Collect")!);
            if (step == killedAt)
            {
                Restart();
                StartAndLoadWords();
                if (step == "coins") break;
                PlayUntil(() => CurrentDialog is not null);
                PlayFor(1);
            }
            if (step == "table") Tap(CurrentDialog!.Node.FindDeep("Continue")!);
            PlayFor(step == "coins" ? 3 : 0.1f);
        }

        PlayFor(2);
        Assert.Null(CurrentDialog);
        Assert.Equal(coins + 250, Player.CurrencyData.CurrentBalance);
        Assert.True(Rank.IsDone.Value);
        Assert.True(Rank.IsRewardClaimed.Value);
    }

    [Theory]
    [InlineData(WeekendRankData.NormalType, 250)]
    [InlineData(WeekendRankData.SuperType, 350)]
    public void RewardIsAlsoPaidWhenItIsClosedWithTheBackKey(int type, int reward)
    {
        EndTournament(place: 3, reward: 250, superReward: 100);
        Rank.RankType.Value = type;
        Rank.IsDone.Value = true;
        var coins = Player.CurrencyData.CurrentBalance;
        Manager.ShowPendingResult();
        PlayUntil(static () => CurrentDialog is WeekRankGiftDialog);
        PlayFor(1);
        PressEscape();
        PlayUntil(static () => CurrentDialog is null);
        Assert.Equal(coins + reward, Player.CurrencyData.CurrentBalance);
        Assert.False(Manager.HasPendingResult);
    }

    /// <summary>An empty table would count as seen, and the player would never get the reward.</summary>
    [Fact]
    public void FinalTableIsNotShownBeforeItHasArrived()
    {
        EndTournament(place: 3, reward: 250);
        Rank.FinalRankList.Value = null;
        LoadScene(SceneNames.Map);
        PlayFor(3);
        Assert.Null(CurrentDialog);
        Assert.False(Rank.IsDone.Value);
    }

    /// <summary>On the title a tap on "Play" could hit the dialog that has just opened.</summary>
    [Fact]
    public void FinalTableIsNotShownOnTheTitle()
    {
        EndTournament(place: 3, reward: 250);
        LoadScene(SceneNames.Login);
        PlayFor(3);
        Assert.Equal(SceneNames.Login, Stage.Scenes.Active);
        Assert.Null(CurrentDialog);
        LoadScene(SceneNames.Map);
        PlayUntil(static () => CurrentDialog is WeekRankFinishDialog);
    }

    /// <summary>The game shows the end of the tournament seconds after a level has opened. The player may have opened a dialog by then.</summary>
    [Fact]
    public void FinalTableWaitsForAnOpenDialog()
    {
        OpenLevel();
        EndTournament(place: 3, reward: 250);
        DictionaryDialog.Open(DialogType.DictionaryDialog, ["IT"]);
        EventDispatcher.TriggerEvent(GlobalEvents.SceneChanged);
        PlayFor(2);
        Assert.IsType<DictionaryDialog>(CurrentDialog);
        CurrentDialog.Close();
        PlayUntil(static () => CurrentDialog is WeekRankFinishDialog);
    }

    [Fact]
    public void OwnRowIsPinnedWhileItIsScrolledOutOfView()
    {
        EndTournament(place: 17, reward: 0);
        PlayUntil(static () => CurrentDialog is WeekRankFinishDialog);
        PlayFor(2);
        var table = Stage.World.FindDeep<WeekRankListView>()!;
        var pinned = table.GetCurPlayer()!;
        // The mouse wheel also scrolls the list while the pointer is over the pinned row.
        Move(GetScreenPosition(pinned));
        Stage.Input.Wheel(-1);
        PlayFor(1);
        Assert.True(table.FindDeep<Scroller>()!.Offset.Y > 100);

        for (var i = 0; i < 2; i++) Drag((360, 300), (360, 1000));
        PlayFor(2);
        Assert.NotSame(pinned, table.GetCurPlayer());
        Assert.Equal(0, pinned.Alpha);
        Assert.True(table.GetCurPlayer()!.IsOwnRow);
    }
}
