/*
 * Adds a small extra play mode to the game, wins its level twice and leaves it, while a text
 * snapshot of the word game's progress is compared after each step. The snapshot is taken once a
 * word level is under way, so anything the mode resets or overwrites shows up as a difference. A
 * second test turns level names into puzzles and opens those that exist, to see which level is
 * then current.
 */
namespace Quillet.Tests;

/// <summary>New play modes need few overrides, and don't affect the word game. Levels of all modes can be opened by name.</summary>
public sealed class PlayModeTests : GameTest
{
    private static BaseGame Board => LevelMaster.Instance.gamePtr;
    private static NewWinDialog? WinDialog => Stage.World.FindDeep<NewWinDialog>();

    /// <summary>The player's progress in the word game.</summary>
    private static string MainGameProgress => string.Join("\n",
        Player.LevelData.CurrentAbsUnlockLevel, Player.LevelData.CurrentAbsLevel, Player.CurrencyData.CurrentBalance,
        string.Join(",", Player.LevelData.LevelProgress), string.Join(",", Player.PlayerData.GetExtraWords("Extra_prefixClassic") ?? []),
        Player.ScoreData.All_PlayerScore, Player.ScoreData.Score, Player.PlayerData.CompleteLevelPerDay, Player.RankData.Previouslevel);

    [Fact]
    public void NewPlayModeDoesNotAffectTheMainGame()
    {
        StartGame(prepare: static () => PlayMode.All.Add(new PracticeMode()));
        TestLevel.Open("30");
        PlayFor(2);
        Board.AnswerCheckQueue(Board.wordList[0].Answer);
        Player.PlayerData.SetExtraWords("Extra_prefixClassic", ["kept"]);
        PlayFor(1);
        // One answer has been checked and a bonus word stored by now, so a mode that clears or
        // replaces them changes this text.
        var before = MainGameProgress;
        var colour = Player.LevelData.gameLevelData.PanColor;

        Stage.Scenes.Register("Practice", static () =>
        {
            // The index from the end relies on the practice mode having been added last, in the
            // preparation above.
            Player.LevelData.Mode = PlayMode.All[^1];
            return PlayScene.Build(PlayMode.All[^1]);
        });
        AppFacade.Instance.GetSceneLoadManager.LoadSceneAsync("Practice");
        PlayUntilScene("Practice");
        for (var round = 0; round < 2; round++)
        {
            // After a win the level starts again, without found words.
            PlayUntil(static () => Puzzle.IsPlaying && !Board.IsGameFinish());
            Assert.DoesNotContain(Board.wordList, static word => word.hasFind);
            Assert.Equal(colour, Player.LevelData.gameLevelData.PanColor);
            // These are all the answers of the practice level, so the third one finishes it and
            // brings the win dialog.
            foreach (var word in new[] { "PIN", "NET", "TEN" }) Board.AnswerCheckQueue(word);
            PlayUntil(static () => WinDialog is not null);
            Assert.False(Puzzle.IsPlaying);
            Assert.Equal(before, MainGameProgress);
            PlayFor(2);
            WinDialog!.NextClick();
            PlayFor(1);
        }
        Assert.Equal("Practice", Stage.Scenes.Active);

        LevelMaster.Instance.OnSettingPanelBottomButtonClick();
        PlayUntilScene(SceneNames.Map);
        Assert.Equal(before, MainGameProgress);
    }

    [Theory]
    [InlineData("b2-4", SceneNames.Butterfly, "2-4")]
    [InlineData("b30-9", SceneNames.Butterfly, "30-9")]
    [InlineData("flip-12", SceneNames.Tile, "12")]
    [InlineData("d45", SceneNames.Daily, "46")]
    [InlineData("d367", null, null)]
    [InlineData("b2", null, null)]
    [InlineData("b31-1", null, null)]
    [InlineData("12", null, null)]
    public void LevelsAreOpenedByName(string name, string? scene, string? levelNumber)
    {
        var puzzle = Puzzle.FindByLevelName(name);
        Assert.Equal(scene, puzzle?.Scene);
        // Names that lead to no puzzle end here, with null as the expected scene, and the game
        // isn't started for them.
        if (puzzle is null) return;
        StartGame();
        TestLevel.Open(name);
        PlayUntilScene(puzzle.Scene);
        PlayFor(1);
        // Butterfly positions count from zero, so "2-4" is held as 1 and 3.
        var openedLevel = scene == SceneNames.Butterfly
            ? $"{Player.LevelData.ButterflyCurrentSubworld + 1}-{Player.LevelData.ButterFlySubworldLevel + 1}"
            : $"{Puzzle.Current.LevelNumber}";
        Assert.Equal(levelNumber, openedLevel);
    }

    private sealed class PracticeMode : PlayMode
    {
        public override LevelData.GameMode GameMode => LevelData.GameMode.Classic;
        public override string Scene => "Practice";
        public override string ReportName => "practice";
        public override int LevelNumber => 1;
        /// <summary>
        /// The points live in the mode object itself, apart from Player.ScoreData, which the
        /// snapshot reads.
        /// </summary>
        public override int Points { get; set; }

        /// <summary>
        /// An answer holds row, column, direction and word: NET runs down from the last letter of
        /// PIN to row 2, and TEN stands apart in row 4.
        /// </summary>
        public override bool LoadLevel(GameLevelData level) =>
            level.LoadData(new GameLevel(new LevelLayout { Letters = "PINET", RowCount = 5, ColumnCount = 5, Answers = ["0|0|H|PIN", "0|2|V|NET", "4|0|HA|TEN"] }));
    }
}
