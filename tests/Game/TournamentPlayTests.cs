using Quillet.Service;

namespace Quillet.Tests;

/// <summary>What is played and seen of the tournament: words bring stars, a win hands them in, and the end pays once.</summary>
public class TournamentPlayTests : GameTest
{
    /// <summary>The second word across completes both that go down.</summary>
    private static readonly LevelLayout Square = new() { letter = "ITNO", row = 2, col = 2, answers = ["0|0|H|IT", "1|0|H|NO", "0|0|V|IN", "0|1|V|TO"] };

    public TournamentPlayTests() => Begin();

    private static DataManager Player => AppFacade.Instance.GetDataManager;
    private static WeekendRankData Rank => Player.WeekendRankData;
    private static LevelData Level => Player.LevelData;
    private static WeekendRankManager Manager => AppFacade.Instance.GetWeekendRankManager;
    private static BaseGame Board => LevelMaster.instance.gamePtr;
    private static Dialog? Shown => DialogController.instance?.current;

    private static void Begin()
    {
        StartGame();
        Assert.True(SpinWait.SpinUntil(static () => Player.BonusData.IsExitInBonusWords("quizzes"), TimeSpan.FromSeconds(30)));
    }

    private static void Run(int type = 0) => Manager.OnActivityConfigLoaded(new() { IsStart = true, RankId = 7, RankType = type, CountDown = 3600 });

    /// <summary>The newest level, or the one before, with a small grid.</summary>
    private static void Enter(int played = 70, int newest = 70)
    {
        (Level.UnlockedWorld, Level.UnlockedSubWorld, Level.UnlockedLevel) = LevelData.FromAbsoluteLevel(newest);
        (Level.CurrentWorld, Level.CurrentSubWorld, Level.CurrentLevel) = LevelData.FromAbsoluteLevel(played);
        Player.LoadLevel(Level.CurrentWorld, Level.CurrentSubWorld);
        AppFacade.Instance.GetSceneLoadManager.LoadScene(SceneNames.Play);
        PlayFor(1);
        Level.gameLevelData.LoadData(new GameLevel(Square));
        Board.Restart();
        PlayFor(2);
        // What greets the player holds the win until it is closed.
        DialogController.instance!.CloseCurrentDialog();
    }

    private static void Say(string words)
    {
        foreach (var word in words.Split(' ')) Board.AnswerCheckQueue(word);
    }

    /// <summary>What the service says at the end, with the player at this place.</summary>
    private static void End(int place, int reward)
    {
        Manager.OnActivityConfigLoaded(new() { RankId = 7, NextTime = 3600 });
        (Rank.IsDuringRank.Value, Rank.IsDone.Value, Rank.IsRewardClaimed.Value) = (false, false, false);
        Rank.FinalRankList.Value = [.. Enumerable.Range(1, 20).Select(i => new RankPlayer
        {
            UserName = $"Player {i}", Star = 500 - i, RewardCoin = i == place ? reward : 0, DeviceID = i == place ? WeekendRankManager.DeviceId : "",
        })];
    }

    /// <summary>By it the others in the table know the player.</summary>
    [Theory]
    [InlineData("", "Bee")]
    [InlineData("   ", "Bee")]
    [InlineData("Ольга", "Bee")]
    [InlineData(" Ant ", "Ant")]
    [InlineData("Željko", "Željko")]
    public void ANameThatNobodyCanReadIsRefused(string typed, string kept)
    {
        Rank.UserName.Value = "Bee";
        var dialog = DialogController.instance!.Open(new WeekRankChangeNameDialog());
        PlayFor(1);
        dialog.Node.FindDeep<TextField>()!.Text = typed;
        Stage.Input.KeyDown(Key.Enter);
        PlayFrame();
        Tap(dialog.Node.FindDeep("Save")!);
        PlayFor(1);
        Assert.Equal((kept, kept == "Bee"), (Rank.UserName.Value, Shown == dialog));
    }

    /// <summary>The player stands second.</summary>
    [Fact]
    public void ANewNameStandsInTheTableAtOnce()
    {
        (Rank.UserName.Value, Rank.ChnageNameGuideShown.Value) = ("Bee", true);
        Run();
        (Rank.Star.Value, Rank.RoomId.Value) = (498, 1);
        Rank.RankList.Value = [.. Enumerable.Range(1, 20).Select(static i => new RankPlayer
        {
            UserName = i == 2 ? "Bee" : $"Player {i}", Star = 500 - i, DeviceID = i == 2 ? WeekendRankManager.DeviceId : "",
        })];
        Manager.GetRankList();
        DialogController.instance!.ShowDialog(DialogType.WeekRankListDialog);
        PlayFor(2);
        DialogController.instance.Open(new WeekRankChangeNameDialog(), DialogShow.OVER_CURRENT);
        PlayFor(1);
        Shown!.Node.FindDeep<TextField>()!.Text = "Ant";
        Tap(Shown.Node.FindDeep("Save")!);
        PlayFor(1.5f);
        Assert.Equal((1, 0), (Names("Podium", "Ant"), Names("Podium", "Bee")));
        Shown.Close();
        PlayFor(1);
        DialogController.instance.ShowDialog(DialogType.WeekRankListDialog);
        PlayFor(2);
        Assert.Equal((1, 0), (Names("Podium", "Ant"), Names("Podium", "Bee")));

        static int Names(string part, string name) => Count(Shown!.Node.FindDeep(part)!, name);
        static int Count(Node node, string text) => (node is Label label && label.Text == text ? 1 : 0) + node.Children.Sum(child => Count(child, text));
    }

    [Theory]
    [InlineData("IT", 1)]
    [InlineData("IT NO", 4)]
    [InlineData("IT INTO INTO XQ", 2)]
    public void WordsOfTheNewestLevelBringStars(string words, int stars)
    {
        Run();
        Enter();
        Assert.Equal(SceneNames.Tournament, Stage.Scenes.Active);
        Level.LevelProgress = [];
        Board.Restart();
        Say(words);
        Assert.Equal(stars, Level.LevelProgressStar.Value + Rank.Star.Value);
        PlayFor(3);
        if (words == "IT NO")
        {
            Assert.Equal((stars, 0), (Rank.Star.Value, Level.LevelProgressStar.Value));
            return;
        }
        // They wait when the level is left.
        AppFacade.Instance.GetSceneLoadManager.LoadScene(SceneNames.Play);
        PlayFor(1);
        Assert.Equal(stars, Level.LevelProgressStar.Value);
    }

    /// <summary>While the player looks that word up the tournament may end, or the title come.</summary>
    [Fact]
    public void StarsCountFromTheLastWordOnAndOnce()
    {
        Run();
        Enter();
        Say("IT NO");
        Assert.Equal(4, Rank.Star.Value);
        AppFacade.Instance.GetSceneLoadManager.LoadScene(SceneNames.Login);
        PlayFor(1);
        Enter();
        PlayUntil(static () => Stage.World.FindDeep<NewWeekRankWinDialog>() is not null);
        Assert.Equal(4, Rank.Star.Value);
    }

    [Fact]
    public void ANoticeComesAtOnceButNotOverAWin()
    {
        Run();
        Enter();
        // The jar introduces itself.
        Shown?.Close();
        PlayFor(1);
        var notice = Stage.World.FindDeep("Notice")!;
        Notice.instance!.ShowMessage("a", "LEVEL", "");
        PlayFor(1);
        Assert.True(notice.Y < 0);
        PlayFor(3);
        Say("IT NO");
        Notice.instance!.ShowMessage("b", "LEVEL", "");
        PlayUntil(static () => Stage.World.FindDeep<NewWeekRankWinDialog>() is not null);
        PlayFor(5);
        Assert.True(notice.Y > 0);
    }

    [Fact]
    public void OlderLevelsAndTimesWithoutATournamentBringNone()
    {
        Run();
        Enter(played: 69);
        Assert.Equal(SceneNames.Play, Stage.Scenes.Active);
        Say("IT INTO");
        Assert.Equal(0, Level.LevelProgressStar.Value);

        Enter();
        End(place: 3, reward: 0);
        Say("IT INTO NO");
        PlayFor(3);
        Assert.Equal((0, 0), (Rank.Star.Value, Level.LevelProgressStar.Value));
    }

    [Theory]
    [InlineData(true, SceneNames.Tournament)]
    [InlineData(false, SceneNames.Play)]
    public void TheNextLevelFollowsWhereItCounts(bool goesOn, string scene)
    {
        Run();
        Enter();
        var board = Board;
        Say("IT NO");
        PlayUntil(static () => Stage.World.FindDeep<NewWeekRankWinDialog>() is not null);
        if (!goesOn) End(place: 3, reward: 0);
        PlayUntil(static () =>
        {
            // The piggy bank may come first.
            Shown?.Close();
            return Stage.World.FindDeep<NewWeekRankWinDialog>()!.ContentCanvasGroup.Interactable;
        });
        PlayFor(1);
        Tap(Stage.World.FindDeep<NewWeekRankWinDialog>()!.NextButton);
        PlayUntil(() => Stage.Scenes.Active == scene && Stage.World.FindDeep<NewWinDialog>() is null);
        PlayFor(1);
        Assert.Equal((71, goesOn), (Level.CurrentAbsLevel, Board == board));
    }

    /// <summary>It would lie on the next card. At the end of a land the gift's coins fly first.</summary>
    [Theory, InlineData(70), InlineData(84)]
    public void NothingStaysOnTheCardWhenThePlayerGoesOnAtOnce(int level)
    {
        Run();
        Enter(level, level);
        Say("IT NO");
        PlayUntil(static () => Stage.World.FindDeep<RubyFly>() is { Node.Parent: var card } && card?.Get<NewWinDialog>() is not null);
        var card = Stage.World.FindDeep<NewWinDialog>()!;
        Press(GetScreenPosition(card.NextButton));
        PlayFor(0.1f);
        Assert.Null(card.Node.FindDeep("Guide"));
        Release();
        PlayUntil(() => !card.Node.ActiveInHierarchy);
        PlayFor(1);
        Assert.DoesNotContain(card.Node.Children, static star => star.Get<RubyFly>() is not null);
        // The lesson comes after the next win.
        Assert.Equal((null, false), (card.Node.FindDeep("Guide"), Rank.WinDlgEnterGuideShown.Value));
    }

    /// <summary>The table of the winners comes first, then the gift. Whenever the game is killed, it goes on there and pays once.</summary>
    [Theory]
    [InlineData("")]
    [InlineData("table")]
    [InlineData("gift")]
    [InlineData("coins")]
    public void TheEndPaysOnceWhereverTheGameIsKilled(string killedAt)
    {
        End(place: 3, reward: 250);
        var coins = Player.CurrencyData.CurrentBalance;
        foreach (var step in new[] { "table", "gift", "coins" })
        {
            if (step == "coins") Assert.IsType<WeekRankGiftDialog>(Shown);
            else PlayUntil(() => Shown is not null);
            if (step == "table") Assert.IsType<WeekRankFinishDialog>(Shown);
            PlayFor(1);
            if (step == "coins") Tap(Shown!.Node.FindDeep("Collect")!);
            if (step == killedAt)
            {
                Restart();
                Begin();
                if (step == "coins") break;
                PlayUntil(() => Shown is not null);
                PlayFor(1);
            }
            if (step == "table") Tap(Shown!.Node.FindDeep("Continue")!);
            PlayFor(step == "coins" ? 3 : 0.1f);
        }
        PlayFor(2);
        Assert.Null(Shown);
        Assert.Equal((coins + 250, true, true), (Player.CurrencyData.CurrentBalance, Rank.IsDone.Value, Rank.IsRewardClaimed.Value));
    }

    /// <summary>A touch that is meant for "Play" would hit them.</summary>
    [Fact]
    public void TheEndWaitsUntilTheTitleHasGone()
    {
        End(place: 3, reward: 250);
        AppFacade.Instance.GetSceneLoadManager.LoadScene(SceneNames.Login);
        PlayFor(3);
        Assert.Equal((SceneNames.Login, null), (Stage.Scenes.Active, Shown));
        AppFacade.Instance.GetSceneLoadManager.LoadScene(SceneNames.Map);
        PlayUntil(static () => Shown is WeekRankFinishDialog);
    }

    /// <summary>It is thought of seconds after a level has opened.</summary>
    [Fact]
    public void TheEndWaitsForWhoReadsSomethingInALevel()
    {
        Enter();
        End(place: 3, reward: 250);
        DictionaryDialog.Open(DialogType.DictionaryDialog, ["IT"]);
        EventDispatcher.TriggerEvent(GlobalEvents.SceneChanged);
        PlayFor(2);
        Assert.IsType<DictionaryDialog>(Shown);
        Shown.Close();
        PlayUntil(static () => Shown is WeekRankFinishDialog);
    }

    [Fact]
    public void TheOwnRowIsPinnedWhileItIsOutOfSight()
    {
        End(place: 17, reward: 0);
        PlayUntil(static () => Shown is WeekRankFinishDialog);
        PlayFor(2);
        var table = Stage.World.FindDeep<WeekRankListView>()!;
        var pinned = table.GetCurPlayer()!;
        // Over it the wheel turns the list, too.
        Move(GetScreenPosition(pinned));
        Stage.Input.Wheel(-1);
        PlayFor(1);
        Assert.True(table.FindDeep<Scroller>()!.Offset.Y > 100);
        for (var i = 0; i < 2; i++) Drag((360, 300), (360, 1000));
        PlayFor(2);
        Assert.NotSame(pinned, table.GetCurPlayer());
        Assert.Equal((0, true), (pinned.Alpha, table.GetCurPlayer()!.IsCurPlayer));
    }
}
