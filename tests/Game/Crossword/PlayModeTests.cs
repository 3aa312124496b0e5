namespace Quillet.Tests;

/// <summary>A new mode answers only what it must, and disturbs nobody.</summary>
public sealed class PlayModeTests : GameTest
{
    private static DataManager Player => AppFacade.Instance.GetDataManager;
    private static BaseGame Board => LevelMaster.instance.gamePtr;
    private static NewWinDialog? Win => Stage.World.FindDeep<NewWinDialog>();

    private static string Road => string.Join("\n",
        Player.LevelData.CurrentAbsUnlockLevel, Player.LevelData.CurrentAbsLevel, Player.CurrencyData.CurrentBalance,
        string.Join(",", Player.LevelData.LevelProgress), string.Join(",", Player.PlayerData.GetExtraWords("Extra_prefixClassic") ?? []),
        Player.ScoreData.All_PlayerScore, Player.ScoreData.Score, Player.PlayerData.CompleteLevelPerDay, Player.RankData.Previouslevel);

    [Fact]
    public void NewPlayModeDoesNotChangeTheRoad()
    {
        StartGame(prepare: static () => PlayMode.All.Add(new Practice()));
        TestLevel.Open("30");
        PlayFor(2);
        Board.AnswerCheckQueue(Board.wordList[0].answer);
        Player.PlayerData.SetExtraWords("Extra_prefixClassic", ["kept"]);
        PlayFor(1);
        var (before, colour) = (Road, Player.LevelData.gameLevelData.PanColor);

        Stage.Scenes.Register("Practice", static () =>
        {
            Player.LevelData.Mode = PlayMode.All[^1];
            return PlayScene.Build(PlayMode.All[^1]);
        });
        AppFacade.Instance.GetSceneLoadManager.LoadSceneAsync("Practice");
        PlayUntil(static () => Stage.Scenes.Active == "Practice");
        for (var round = 0; round < 2; round++)
        {
            // A level that was won begins anew, with nothing found in it.
            PlayUntil(static () => Puzzle.IsPlaying && !Board.IsGameFinish());
            Assert.DoesNotContain(Board.wordList, static word => word.hasFind);
            Assert.Equal(colour, Player.LevelData.gameLevelData.PanColor);
            foreach (var word in new[] { "PIN", "NET", "TEN" }) Board.AnswerCheckQueue(word);
            PlayUntil(static () => Win is not null);
            Assert.False(Puzzle.IsPlaying);
            Assert.Equal(before, Road);
            PlayFor(2);
            Win!.NextClick();
            PlayFor(1);
        }
        Assert.Equal("Practice", Stage.Scenes.Active);
        LevelMaster.instance.OnSettingPanelBottomButtonClick();
        PlayUntil(static () => Stage.Scenes.Active == SceneNames.Map);
        Assert.Equal(before, Road);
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
    public void LevelsAreOpenedByTheNamesOfTheirPuzzles(string name, string? scene, string? level)
    {
        var puzzle = Puzzle.FindByLevelName(name);
        Assert.Equal(scene, puzzle?.Scene);
        if (puzzle is null) return;
        StartGame();
        TestLevel.Open(name);
        PlayUntil(() => Stage.Scenes.Active == scene);
        PlayFor(1);
        var opened = scene == SceneNames.Butterfly
            ? $"{Player.LevelData.ButterflyCurrentSubworld + 1}-{Player.LevelData.ButterFlySubworldLevel + 1}"
            : $"{Puzzle.Current.LevelNumber}";
        Assert.Equal(level, opened);
    }

    private sealed class Practice : PlayMode
    {
        public override LevelData.GameMode gameMode => LevelData.GameMode.Classic;
        public override string Scene => "Practice";
        public override string ReportName => "practice";
        public override int LevelNumber => 1;
        public override int Points { get; set; }

        public override bool LoadLevel(GameLevelData level) =>
            level.LoadData(new GameLevel(new LevelLayout { letter = "PINET", row = 5, col = 5, answers = ["0|0|H|PIN", "0|2|V|NET", "4|0|HA|TEN"] }));
    }
}
