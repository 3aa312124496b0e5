namespace Quillet.Tests;

/// <summary>From a win to the next level, in the play scene.</summary>
public class LevelFlowTests : GameTest
{
    private const int Worlds = 42;

    private static DataManager Player => AppFacade.Instance.GetDataManager;
    private static LevelData Level => Player.LevelData;
    private static (int, int, int) Current => (Level.CurrentWorld, Level.CurrentSubWorld, Level.CurrentLevel);
    private static (int, int, int) Unlocked => (Level.UnlockedWorld, Level.UnlockedSubWorld, Level.UnlockedLevel);

    public LevelFlowTests() => StartGame();

    private static void StandAt((int World, int SubWorld, int Level) newest, (int World, int SubWorld, int Level) played)
    {
        (Level.UnlockedWorld, Level.UnlockedSubWorld, Level.UnlockedLevel) = newest;
        (Level.CurrentWorld, Level.CurrentSubWorld, Level.CurrentLevel) = played;
        Player.LoadLevel(played.World, played.SubWorld);
        Level.LoadGameLevel();
        Level.LevelProgress = ["101"];
    }

    private static void Win()
    {
        PlaySceneStateController.winMoveController.Win();
        PlayFrame();
    }

    /// <summary>World, sub-world and level of the newest one before and after.</summary>
    [Theory]
    [InlineData(0, 0, 5, 0, 0, 6)]
    [InlineData(0, 0, 11, 0, 1, 0)]
    [InlineData(0, 1, 11, 0, 1, 12)]
    [InlineData(2, 4, 17, 3, 0, 0)]
    [InlineData(Worlds - 1, 4, 17, Worlds, 0, 0)]
    public void AWinOfTheNewestLevelOpensTheNext(int world, int subWorld, int level, int nextWorld, int nextSubWorld, int nextLevel)
    {
        StandAt((world, subWorld, level), (world, subWorld, level));
        Player.ScoreData.PlayerScore = 7;
        Win();
        Assert.Equal((nextWorld, nextSubWorld, nextLevel), Current);
        Assert.Equal(Current, Unlocked);
        Assert.Empty(Level.LevelProgress);
        Assert.Equal((7, 0), (Player.ScoreData.All_PlayerScore, Player.ScoreData.PlayerScore));
        Assert.Equal(nextWorld == Worlds, Level.HasPassAllLevel());
        Assert.True(NewWinDialog.isLastLevel);
        Assert.Equal(nextLevel == 0, NewWinDialog.isSubWorldLastLevel);
    }

    [Fact]
    public void AnOlderLevelLeavesTheNewestAsItIs()
    {
        StandAt(newest: (0, 1, 0), played: (0, 0, 10));
        Win();
        Assert.Equal((0, 0, 11), Current);
        Assert.Equal((0, 1, 0), Unlocked);
        Assert.Equal(["101"], Level.LevelProgress);
        Assert.False(NewWinDialog.isLastLevel);
    }

    [Fact]
    public void TheNextButtonLeadsOnOnceAlsoToAnotherSubWorld()
    {
        StandAt((0, 0, 10), (0, 0, 10));
        Win();
        var next = Stage.World.FindDeep<NewWinDialog>()!;
        next.NextClick();
        next.NextClick();
        PlayFrame();
        Assert.Equal((0, 0, 11), Current);
        Assert.False(next.Node.Active);
        Assert.Equal(Player.WordData.GameNormalSubWorld!.GetGameLevel(11), Level.gameLevelData.GameLevel);

        // By way of the map, after the gift.
        Win();
        next.NextClick();
        CrossMap();
        Assert.Equal(SceneNames.Play, Stage.Scenes.Active);
        Assert.Equal((0, 1, 0), Current);
        Assert.Equal(18, Player.WordData.GameNormalSubWorld!.GetLevelCount());
        Assert.NotEmpty(LevelMaster.instance.gamePtr.wordList);
    }

    [Fact]
    public void ThePartyIsSeenToGoOverTheNextLevel()
    {
        StandAt((0, 0, 10), (0, 0, 10));
        Win();
        var party = Stage.World.FindDeep<NewWinDialog>()!.Node;
        party.Get<NewWinDialog>()!.NextClick();
        PlayFrame();
        string[] parts = ["Rays", "Next"];
        Assert.All(parts, part => Assert.NotNull(party.Parent!.FindDeep(part)));
        PlayFor(1);
        Assert.All(parts, part => Assert.Null(party.Parent!.FindDeep(part)));
    }

    [Theory]
    [InlineData(3)]
    [InlineData(99)]
    public void WhereThereIsNothingToPlayTheMapComes(int level)
    {
        StandAt((0, 0, 3), (0, 0, 3));
        Player.WordData.GameNormalSubWorld!.gamelevellist[3] = new GameLevel(new() { letter = "CAT", answers = [] });
        Level.CurrentLevel = level;
        PlaySceneStateController.winMoveController.ReStart();
        PlayFrame();
        Assert.Equal("This level can't be played.", Toast.instance!.currentAToast?.msg);
        PlayUntil(static () => Stage.Scenes.Active == SceneNames.Map);
        Assert.Equal((0, 0, 3), Unlocked);
    }

    [Theory]
    [InlineData(PrefKeys.Current_World)]
    [InlineData(PrefKeys.Current_Sub_World)]
    [InlineData(PrefKeys.Current_Level)]
    public void APlayerWhosePlaceIsLostBeginsAtTheFirstLevel(string lost)
    {
        StandAt((1, 2, 3), (1, 2, 3));
        CPlayerPrefs.DeleteKey(lost);
        PlaySceneStateController.winMoveController.ReStart();
        Assert.Equal((0, 0, 0), Current);
        Assert.Equal(12, Player.WordData.GameNormalSubWorld!.GetLevelCount());
        Assert.NotEmpty(LevelMaster.instance.gamePtr.wordList);
    }

    [Fact]
    public void WhileNothingHappensNoGarbageIsMade()
    {
        StandAt((0, 0, 6), (0, 0, 6));
        PlaySceneStateController.winMoveController.ReStart();
        PlayFor(5);
        Garbage.AssertNone(static () => PlayFor(1));
    }

    [Fact]
    public void ASceneWithoutALevelDoesNothing()
    {
        AppFacade.Instance.GetDataManager.GoldpigData.UnlockedLevel = 1000;
        Stage.Scenes.Load(SceneNames.GoldPig);
        PlayFor(1);
        Assert.Equal(SceneNames.GoldPig, Stage.Scenes.Active);
        Win();
        PlaySceneStateController.winMoveController.ReStart();
        Assert.Empty(LevelMaster.instance.gamePtr.wordList);
        Assert.Equal((0, 0, 0), Unlocked);
    }

    [Fact]
    public void AfterTheLastWorldTheLastLevelIsPlayedAgain()
    {
        StandAt((Worlds, 0, 0), (3, 2, 1));
        CUtils.Go(7);
        Assert.Equal((3, 2, 1), Current);
        CUtils.Go(0);
        Assert.Equal((Worlds - 1, 4, 17), Current);
        Assert.True(Level.IsFinalLevel());

        StandAt((Worlds, 0, 0), (Worlds - 1, 4, 17));
        Win();
        var card = Stage.World.FindDeep<NewWinDialog>()!;
        Assert.Equal($"LEVEL {Level.ClassicTotalLevelCount:N0}\nCOMPLETE", card.m_bigWinDescription.Text);
        Assert.False(card.NextLevelText.Parent!.Active);
    }

    [Fact]
    public void TheWayLeadsThroughAllLevelsToTheLastWhichIsPlayedAgain()
    {
        var (coins, newest, total, memory) = (Player.CurrencyData.CurrentBalance, 1, Level.ClassicTotalLevelCount, 0L);
        Const.AutoPlay = true;
        try
        {
            PlaySceneStateController.winMoveController.ReStart();
            for (var left = 100 * total; left > 0 && !Level.HasPassAllLevel(); left--)
            {
                PlayFrame(0.1f);
                if (Stage.Scenes.Active == SceneNames.Map) CrossMap();
                Assert.InRange(Level.CurrentAbsUnlockLevel, newest, newest + 1);
                newest = Level.CurrentAbsUnlockLevel;
                if (newest == total / 2) memory = GC.GetTotalMemory(forceFullCollection: true);
            }
        }
        finally { Const.AutoPlay = false; }
        // It ends on the map, with a word about what is to come.
        AppFacade.Instance.GetSceneLoadManager.LoadScene(SceneNames.Map);
        PlayUntil(static () => Stage.World.FindDeep("End") is not null);
        PlayFor(3);
        Tap(MapWorld.main!.GetScreenPosition(Stage.World.FindDeep($"Level{total}")!.WorldPosition));
        PlayUntil(static () => Stage.Scenes.Active == SceneNames.Play);
        PlayFor(3);
        Assert.InRange(GC.GetTotalMemory(forceFullCollection: true), 0, memory + 1_000_000);
        Assert.Equal((total + 1, total), (newest, Level.CurrentAbsLevel));
        Assert.True(Level.IsFinalLevel());
        Assert.Equal(coins + Player.MapData!.SubWorldCount * Const.SUBLEVEL_REWARD, Player.CurrencyData.CurrentBalance);
    }

    /// <summary>As after a kill between the last word and the win, also when a new version brings another board.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void ALevelThatWasLeftCompleteIsWonAtTheNextStart(bool other)
    {
        StandAt((0, 0, 11), (0, 0, 11));
        Level.LevelProgress = other
            ? ["111", "1111"]
            : [.. Player.WordData.GameNormalSubWorld!.GetGameLevel(11)!.Answers.Select(static word => new string('1', word.Length))];
        if (other) UPlayerPrefs.DeleteKey(PrefKeys.Level_Board);
        var coins = Player.CurrencyData.CurrentBalance;
        Restart();
        StartGame();
        Assert.True(LevelMaster.instance.gamePtr.CheckIsFull());
        PlayFor(5);
        Assert.Equal((0, 1, 0), Unlocked);
        Assert.Equal(coins + Const.SUBLEVEL_REWARD, Player.CurrencyData.CurrentBalance + Player.CurrencyData.PendingBalance);
        Assert.True(Stage.World.FindDeep<NewWinDialog>().Exists());
    }

    /// <summary>A new version has brought another board for the level that the player was in. What hints had shown is shown there, too.</summary>
    [Theory]
    [InlineData(1000)]
    [InlineData(3000)]
    public void AnotherBoardBeginsAnew(int newest)
    {
        var place = LevelData.FromAbsoluteLevel(newest);
        StandAt(place, place);
        Level.LevelProgress = ["111", "1111", "001"];
        Player.PlayerData.SetExtraWords(ExtraWordComponent.Preferkey, ["ONE", "TWO"]);
        (Player.ScoreData.All_PlayerScore, Player.ScoreData.Score) = (5000, 12);
        // As an old version leaves it.
        UPlayerPrefs.DeleteKey(PrefKeys.Level_Board);

        for (var visit = 0; visit < 2; visit++)
        {
            Restart();
            StartGame();
            var board = LevelMaster.instance.gamePtr;
            Assert.Equal((newest, 5000, 12 + visit), (Level.CurrentAbsUnlockLevel, Player.ScoreData.All_PlayerScore, Player.ScoreData.Score));
            Assert.Equal(visit, board.FoundWordsCount());
            if (visit == 0)
            {
                var shown = board.wordList.SelectMany(static word => word.cellList).Where(static cell => cell.isShown);
                Assert.Equal([board.wordList[2].cellList[2]], shown.ToHashSet());
            }
            // What it had earned besides is paid all the same.
            Assert.Equal((0, 2), (board.ExtraWordController!.ExtraWords.Count, board.ExtraWordController.BonusRewardCount));
            board.AnswerCheckQueue(board.wordList[0].answer);
        }
    }

    /// <summary>An old version didn't write down which board it was.</summary>
    [Fact]
    public void TheSameBoardGoesOn()
    {
        StandAt((0, 0, 11), (0, 0, 11));
        var words = Player.WordData.GameNormalSubWorld!.GetGameLevel(11)!.Answers;
        Level.LevelProgress = [.. words.Select(static (word, place) => new string(place == 0 ? '1' : '0', word.Length))];
        UPlayerPrefs.DeleteKey(PrefKeys.Level_Board);
        Restart();
        StartGame();
        Assert.Equal([words[0]], LevelMaster.instance.gamePtr.wordList.Where(static word => word.hasFind).Select(static word => word.answer));
    }

    [Fact]
    public void AfterARestartThePlayerStandsAtTheNewestLevel()
    {
        StandAt((1, 2, 3), (1, 2, 3));
        StandAt((1, 2, 3), (0, 0, 1));
        Restart();
        StartGame();
        Assert.Equal((1, 2, 3), Current);
        Assert.Equal(["101"], Level.LevelProgress);
    }
}
