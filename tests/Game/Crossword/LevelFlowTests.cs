/*
 * Plays through wins, restarts and new starts of a running game. StandAt puts the player at a
 * chosen place, Win reports the level as won without swiping its words, and the tests then compare
 * Current, Unlocked, the progress and the dialogs. Unlocked is the newest level that the player
 * has reached, Current the one being played; they differ while an older level is replayed. Tests
 * of a new start call Restart and then StartGame, and rely on the values stored before.
 */
namespace Quillet.Tests;

/// <summary>From one level to the next: wins, restarts, and the end of the game.</summary>
public class LevelFlowTests : GameTest
{
    /// <summary>
    /// The number of worlds in the map. They count from 0, so the last is Worlds - 1, and an
    /// unlocked world equal to Worlds means that all levels are passed.
    /// </summary>
    private const int Worlds = 42;

    private static LevelData Level => Player.LevelData;
    private static (int World, int SubWorld, int Level) Current => (Level.CurrentWorld, Level.CurrentSubWorld, Level.CurrentLevel);
    private static (int World, int SubWorld, int Level) Unlocked => (Level.UnlockedWorld, Level.UnlockedSubWorld, Level.UnlockedLevel);

    public LevelFlowTests() => StartGame();

    /// <summary>
    /// The positions are written first, then the data of the played level is loaded. The progress
    /// has one text per word and one digit per cell, 1 for a shown letter. "101" serves as a mark
    /// by which tests see whether a win has cleared it.
    /// </summary>
    private static void StandAt((int World, int SubWorld, int Level) newest, (int World, int SubWorld, int Level) played)
    {
        (Level.UnlockedWorld, Level.UnlockedSubWorld, Level.UnlockedLevel) = newest;
        (Level.CurrentWorld, Level.CurrentSubWorld, Level.CurrentLevel) = played;
        Player.LoadLevel(played.World, played.SubWorld);
        Level.LoadGameLevel();
        Level.LevelProgress = ["101"];
    }

    /// <summary>
    /// Calls the controller directly, so the words of the board needn't be found. The frame lets
    /// the game react before the test looks at the result.
    /// </summary>
    private static void Win()
    {
        PlaySceneStateController.winMoveController.Win();
        PlayFrame();
    }

    /// <summary>The parameters are the position of the newest level before and after the win.</summary>
    [Theory]
    [InlineData(0, 0, 5, 0, 0, 6)]
    [InlineData(0, 0, 11, 0, 1, 0)]
    [InlineData(0, 1, 11, 0, 1, 12)]
    [InlineData(2, 4, 17, 3, 0, 0)]
    [InlineData(Worlds - 1, 4, 17, Worlds, 0, 0)]
    public void WinningTheNewestLevelUnlocksTheNext(int world, int subWorld, int level, int nextWorld, int nextSubWorld, int nextLevel)
    {
        // The rows cover the middle of a sub-world, the end of the first one at level 11, a later
        // one that goes on after 11, the end of a world, and the end of the map.
        StandAt((world, subWorld, level), (world, subWorld, level));
        Player.ScoreData.PlayerScore = 7;
        Win();
        Assert.Equal((nextWorld, nextSubWorld, nextLevel), Current);
        Assert.Equal(Current, Unlocked);
        Assert.Empty(Level.LevelProgress);
        // The score of the level moves to the total, and the level's own starts again at 0.
        Assert.Equal(7, Player.ScoreData.All_PlayerScore);
        Assert.Equal(0, Player.ScoreData.PlayerScore);
        Assert.Equal(nextWorld == Worlds, Level.HasPassAllLevel());
        Assert.True(NewWinDialog.isLastLevel);
        Assert.Equal(nextLevel == 0, NewWinDialog.isSubWorldLastLevel);
    }

    /// <summary>The player may close the game in the win dialog, and continue on another computer.</summary>
    [Fact]
    public void WinIsUploadedAtOnce()
    {
        var saves = AppFacade.Instance.GetDataSyncManager;
        StandAt((0, 0, 5), (0, 0, 5));
        GoOnline();
        // Uploads the position before the win. Waiting until level 5 has arrived makes sure that
        // the 6 below comes from the win.
        saves.OnCompleteLevel();
        PlayUntil(() => saves.LastSyncData?.UnlockedLevel == 5);
        Win();
        PlayUntil(() => saves.LastSyncData?.UnlockedLevel == 6);
    }

    [Fact]
    public void EachSubWorldOpensAGarden()
    {
        StandAt((2, 4, 16), (2, 4, 16));
        Win();
        var newestGarden = Level.ButterflyUnlockSubworld;
        // The upper limit leaves room for one more garden, which the second win needs.
        Assert.InRange(newestGarden, 0, Level.ButterflyTotalSubworlds - 2);
        Assert.False(Player.PlayerData.IsButterflyHasNewUnlock);

        // Level 17 is the last of its sub-world, unlike 16 above, so only this win opens a garden.
        StandAt((2, 4, 17), (2, 4, 17));
        Win();
        Assert.Equal(newestGarden + 1, Level.ButterflyUnlockSubworld);
        Assert.True(Player.PlayerData.IsButterflyHasNewUnlock);
    }

    [Fact]
    public void FiveNewLevelsEarnTheDailyBox()
    {
        for (var level = 2; level < 7; level++)
        {
            // Checked before each of the five wins, at levels 2 to 6, so the box must not come
            // after the fourth.
            Assert.False(DailyBox.IsAvailable);
            StandAt((0, 0, level), (0, 0, level));
            Win();
        }
        Assert.True(DailyBox.IsAvailable);
    }

    [Fact]
    public void WinningAnOlderLevelKeepsTheNewest()
    {
        StandAt(newest: (0, 1, 0), played: (0, 0, 10));
        Win();
        Assert.Equal((0, 0, 11), Current);
        Assert.Equal((0, 1, 0), Unlocked);
        // The progress belongs to the newest level, so winning an older one must not clear it.
        Assert.Equal(["101"], Level.LevelProgress);
        Assert.False(NewWinDialog.isLastLevel);
    }

    [Fact]
    public void NextButtonOpensTheNextLevelOnce()
    {
        StandAt((0, 0, 10), (0, 0, 10));
        Win();
        var winDialog = Stage.World.FindDeep<NewWinDialog>()!;
        winDialog.NextClick();
        // A second click before the next frame must not skip a level: the player still arrives at
        // 11, not beyond.
        winDialog.NextClick();
        PlayFrame();
        Assert.Equal((0, 0, 11), Current);
        Assert.False(winDialog.Node.Active);
        Assert.Equal(Player.WordData.GameNormalSubWorld!.GetGameLevel(11), Level.gameLevelData.GameLevel);

        // After the last level of a sub-world the map is shown before the next level.
        Win();
        winDialog.NextClick();
        CrossMap();
        Assert.Equal(SceneNames.Play, Stage.Scenes.Active);
        Assert.Equal((0, 1, 0), Current);
        // The first sub-world has 12 levels, so 18 shows that the data of the next one has been
        // loaded.
        Assert.Equal(18, Player.WordData.GameNormalSubWorld!.GetLevelCount());
        Assert.NotEmpty(LevelMaster.Instance.gamePtr.wordList);
    }

    [Fact]
    public void WinDialogFadesOutOverTheNextLevel()
    {
        StandAt((0, 0, 10), (0, 0, 10));
        Win();
        var winDialog = Stage.World.FindDeep<NewWinDialog>()!.Node;
        winDialog.Get<NewWinDialog>()!.NextClick();
        PlayFrame();
        string[] parts = ["Rays", "Next"];
        // Searched from the parent, which finds the parts both inside the dialog and beside it.
        // They outlive the click by a frame and are gone a second later.
        Assert.All(parts, part => Assert.NotNull(winDialog.Parent!.FindDeep(part)));
        PlayFor(1);
        Assert.All(parts, part => Assert.Null(winDialog.Parent!.FindDeep(part)));
    }

    [Theory]
    [InlineData(3)]
    [InlineData(99)]
    public void LevelThatCannotBePlayedLeadsToTheMap(int level)
    {
        StandAt((0, 0, 3), (0, 0, 3));
        // A level without answers can't be played. The other row asks for level 99, which doesn't
        // exist; both must lead to the same message and the map.
        Player.WordData.GameNormalSubWorld!.Levels[3] = new GameLevel(new() { Letters = "CAT", Answers = [] });
        Level.CurrentLevel = level;
        PlaySceneStateController.winMoveController.ReStart();
        PlayFrame();
        Assert.Equal("This level can't be played.", Toast.Instance!.currentAToast?.Text);
        PlayUntilScene(SceneNames.Map);
        Assert.Equal((0, 0, 3), Unlocked);
    }

    [Theory]
    [InlineData(PrefKeys.Current_World)]
    [InlineData(PrefKeys.Current_Sub_World)]
    [InlineData(PrefKeys.Current_Level)]
    public void FirstLevelIsOpenedIfTheCurrentOneIsUnknown(string lostKey)
    {
        StandAt((1, 2, 3), (1, 2, 3));
        CPlayerPrefs.DeleteKey(lostKey);
        PlaySceneStateController.winMoveController.ReStart();
        // One lost part makes the whole position unknown. The two that remain must not be combined
        // with a 0, as in (0, 2, 3).
        Assert.Equal((0, 0, 0), Current);
        Assert.Equal(12, Player.WordData.GameNormalSubWorld!.GetLevelCount());
        Assert.NotEmpty(LevelMaster.Instance.gamePtr.wordList);
    }

    [Fact]
    public void IdleLevelAllocatesNoMemory()
    {
        StandAt((0, 0, 6), (0, 0, 6));
        PlaySceneStateController.winMoveController.ReStart();
        // Lets the start of the level pass first, so that only the idle state is measured. The
        // static lambda below captures nothing and so adds no closure of its own.
        PlayFor(5);
        Allocations.AssertNone(static () => PlayFor(1));
    }

    [Fact]
    public void SceneWithoutALevelIgnoresWinsAndRestarts()
    {
        Player.GoldpigData.UnlockedLevel = 1000;
        Stage.Scenes.Load(SceneNames.GoldPig);
        PlayFor(1);
        Assert.Equal(SceneNames.GoldPig, Stage.Scenes.Active);
        // Neither the win nor the restart may move the player's position or fill the empty board.
        Win();
        PlaySceneStateController.winMoveController.ReStart();
        Assert.Empty(LevelMaster.Instance.gamePtr.wordList);
        Assert.Equal((0, 0, 0), Unlocked);
    }

    [Fact]
    public void AfterTheLastWorldTheLastLevelIsPlayedAgain()
    {
        // The newest position lies behind the last world, while an older level is being played.
        // The first call of Go keeps that level, the second leads to the last one that exists.
        StandAt((Worlds, 0, 0), (3, 2, 1));
        CUtils.Go(7);
        Assert.Equal((3, 2, 1), Current);
        CUtils.Go(0);
        Assert.Equal((Worlds - 1, 4, 17), Current);
        Assert.True(Level.IsFinalLevel());

        StandAt((Worlds, 0, 0), (Worlds - 1, 4, 17));
        Win();
        var winDialog = Stage.World.FindDeep<NewWinDialog>()!;
        // The last level has no successor, so the dialog shows the total number of levels instead
        // of the label of a next one.
        Assert.Equal($"LEVEL {Level.ClassicTotalLevelCount:N0}\nCOMPLETE", winDialog.ReplayedLevelText.Text);
        Assert.False(winDialog.NextButton.LevelText.Parent!.Active);
    }

    [Fact]
    public void AllLevelsCanBePlayedInARow()
    {
        var coins = Player.CurrencyData.CurrentBalance;
        var newest = 1;
        var total = Level.ClassicTotalLevelCount;
        var memoryAtHalf = 0L;
        Const.AutoPlay = true;
        try
        {
            PlaySceneStateController.winMoveController.ReStart();
            // The limit ends the loop if the game gets stuck. It allows 100 frames of 0.1 seconds
            // per level on average, or ten seconds of game time.
            for (var left = 100 * total; left > 0 && !Level.HasPassAllLevel(); left--)
            {
                PlayFrame(0.1f);
                if (Stage.Scenes.Active == SceneNames.Map) CrossMap();
                // Checked in each frame: the newest level may stay or rise by one, so a skipped or
                // lost level fails here and not only at the end.
                Assert.InRange(Level.CurrentAbsUnlockLevel, newest, newest + 1);
                newest = Level.CurrentAbsUnlockLevel;
                if (newest == total / 2) memoryAtHalf = GC.GetTotalMemory(forceFullCollection: true);
            }
        }
        finally { Const.AutoPlay = false; }

        // After the last level the map announces new ones, and the last level can be played again.
        LoadScene(SceneNames.Map);
        PlayUntil(static () => Stage.World.FindDeep("End") is not null);
        PlayFor(3);
        Tap(MapWorld.Main!.GetScreenPosition(Stage.World.FindDeep($"Level{total}")!.WorldPosition));
        PlayUntilScene(SceneNames.Play);
        PlayFor(3);
        // Half of all levels lie between the two measurements. Memory that is kept for each level
        // would add up to more than the allowed megabyte.
        Assert.InRange(GC.GetTotalMemory(forceFullCollection: true), 0, memoryAtHalf + 1_000_000);
        Assert.Equal(total + 1, newest);
        Assert.Equal(total, Level.CurrentAbsLevel);
        Assert.True(Level.IsFinalLevel());
        // The reward is paid once per sub-world.
        Assert.Equal(coins + Player.MapData!.SubWorldCount * Const.SUBLEVEL_REWARD, Player.CurrencyData.CurrentBalance);
    }

    /// <summary>The game was killed between the last word and the win. The level also counts as won if a new version has another board for it.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void CompleteLevelIsWonAtTheNextStart(bool hasOtherBoard)
    {
        StandAt((0, 0, 11), (0, 0, 11));
        // All digits are 1, so all words count as found. In the first case the lengths don't need
        // to fit the present board; in the second they are taken from its answers.
        Level.LevelProgress = hasOtherBoard
            ? ["111", "1111"]
            : [.. Player.WordData.GameNormalSubWorld!.GetGameLevel(11)!.Answers.Select(static word => new string('1', word.Length))];
        if (hasOtherBoard) UPlayerPrefs.DeleteKey(PrefKeys.Level_Board);
        var coins = Player.CurrencyData.CurrentBalance;
        Restart();
        StartGame();
        Assert.True(LevelMaster.Instance.gamePtr.CheckIsFull());
        PlayFor(5);
        Assert.Equal((0, 1, 0), Unlocked);
        // Part of the reward may still be pending, so only the sum of both balances is certain.
        Assert.Equal(coins + Const.SUBLEVEL_REWARD, Player.CurrencyData.CurrentBalance + Player.CurrencyData.PendingBalance);
        Assert.True(Stage.World.FindDeep<NewWinDialog>().Exists());
    }

    /// <summary>A new version has another board for the player's unfinished level. It starts again, but with the letters that hints had revealed.</summary>
    [Theory]
    [InlineData(1000)]
    [InlineData(3000)]
    public void ChangedBoardStartsAgainWithLettersOfHints(int newest)
    {
        var place = LevelPositions.FromNumber(newest);
        StandAt(place, place);
        // The first two words are complete, the third has only its last letter, as a hint leaves
        // it. Just this letter is carried over to the new board; the two found words are not.
        Level.LevelProgress = ["111", "1111", "001"];
        Player.PlayerData.SetExtraWords(ExtraWordComponent.StorageKey, ["ONE", "TWO"]);
        Player.ScoreData.All_PlayerScore = 5000;
        Player.ScoreData.Score = 12;
        // Old versions didn't store which board the progress belongs to.
        UPlayerPrefs.DeleteKey(PrefKeys.Level_Board);

        // The first start replaces the board, and a word is then found on it. The second start
        // must recognise the board and keep that word: one found word, and a score of 13 instead
        // of 12.
        for (var visit = 0; visit < 2; visit++)
        {
            Restart();
            StartGame();
            var board = LevelMaster.Instance.gamePtr;
            Assert.Equal(newest, Level.CurrentAbsUnlockLevel);
            Assert.Equal(5000, Player.ScoreData.All_PlayerScore);
            Assert.Equal(12 + visit, Player.ScoreData.Score);
            Assert.Equal(visit, board.FoundWordsCount());
            if (visit == 0)
            {
                var shown = board.wordList.SelectMany(static word => word.cellList).Where(static cell => cell.isShown);
                // A cell where two words cross is in both cell lists, so the set removes the
                // duplicate.
                Assert.Equal([board.wordList[2].cellList[2]], shown.ToHashSet());
            }
            // The reward for bonus words of the old board is still paid.
            Assert.Empty(board.ExtraWordController!.ExtraWords);
            Assert.Equal(2, board.ExtraWordController.BonusRewardCount);
            board.AnswerCheckQueue(board.wordList[0].Answer);
        }
    }

    /// <summary>An old version didn't store which board the progress belongs to. As it fits the present one, it is kept.</summary>
    [Fact]
    public void UnchangedBoardKeepsItsProgress()
    {
        StandAt((0, 0, 11), (0, 0, 11));
        var words = Player.WordData.GameNormalSubWorld!.GetGameLevel(11)!.Answers;
        // Only the first word is complete. The lengths fit the answers, which is what lets the
        // progress be kept without a stored board.
        Level.LevelProgress = [.. words.Select(static (word, place) => new string(place == 0 ? '1' : '0', word.Length))];
        UPlayerPrefs.DeleteKey(PrefKeys.Level_Board);
        Restart();
        StartGame();
        Assert.Equal([words[0]], LevelMaster.Instance.gamePtr.wordList.Where(static word => word.hasFind).Select(static word => word.Answer));
    }

    [Fact]
    public void GameStartsWithTheNewestLevel()
    {
        StandAt((1, 2, 3), (1, 2, 3));
        // Goes back to an older level without touching the newest, so the new start has to choose
        // between two different positions.
        StandAt((1, 2, 3), (0, 0, 1));
        Restart();
        StartGame();
        Assert.Equal((1, 2, 3), Current);
        Assert.Equal(["101"], Level.LevelProgress);
    }
}
