using Quillet.Game.SideGames;
using Quillet.Game.Tiles;
using Quillet.Service;

namespace Quillet.Tests;

/// <summary>What the service changes in the tables of the puzzle games, and what it can't spoil.</summary>
public class OnlineTableTests : GameTest
{
    private const string Versions = "/TileConfig/tile_version.txt", Levels = "/TileConfig/tile_level_config.txt", Weeks = "/TileConfig/tile_open_config.txt";
    private const string Dearer = """{"0":[{"Id":1,"Chessboard":"1","LevelReward":"10000,15;","PlayonCoin1":120}]}""";

    private const string Target = """[{"ID":4,"levelID":4,"target":2,"targetParams":"7"}]""", Board = """{"4":"1-0-0-0-0-3_0"}""";

    private static ConfigManager Tables => AppFacade.Instance.ConfigManager;
    private static IReadOnlyList<TileLevelConfig_Data> Tiles => Tables.GetLevels(0).Rows;

    private string[] Kept => [.. Directory.GetFiles(DataFolder, "*.txt", SearchOption.AllDirectories)
        .Where(static path => path.Contains("TileConfig")).Select(static path => Path.GetFileName(path)!).Order()];

    /// <param name="keeps">What comes last. Answers take their own time.</param>
    /// <param name="answers">What the service says to each of these paths.</param>
    private void StartWith(string keeps, params (string Path, string Says)[] answers)
    {
        StartGame(prepare: () =>
        {
            GoOnline();
            ServiceConnection.LocalService!.Faults["/TileConfig/*"] = Fault.Status(500);
            foreach (var (path, says) in answers) ServiceConnection.LocalService.Faults[path] = Fault.RespondWith(says);
        });
        PlayFor(2);
        PlayUntil(() => Kept.Contains(keeps));
        Stage.Close();
        SafeFile.WaitForWrites();
        OpenStage();
    }

    private static void StartWithoutAnswers()
    {
        StartGame(prepare: static () =>
        {
            GoOnline();
            ServiceConnection.LocalService!.Faults["/TileConfig/*"] = ServiceConnection.LocalService.Faults[Versions] = Fault.Status(500);
        });
        PlayFor(1);
    }

    [Fact]
    public void AChangedPriceHoldsFromThenOn()
    {
        StartWith("1_4.txt", (Versions, """{"1":4,"9":1,"2":0}"""), (Levels, Dearer));
        Assert.Equal(["1_4.txt", "tile_version.txt"], Kept);
        StartWithoutAnswers();
        PlayUntil(static () => Tiles[0].PlayonCoin1 == 120);
        Assert.Equal(60, Tiles.Count);
    }

    [Theory]
    [InlineData("""{"0":[{"Id":1,"Chessboard":"1","PlayonCo""")]
    [InlineData("""{"0":[{"Id":1,"Chessboard":"1","PlayonCoin1":120},{"Id":99,"Chessboard":"1"}]}""")]
    [InlineData("""{"0":[{"Id":1,"Chessboard":"none","PlayonCoin1":120}]}""")]
    [InlineData("""{"0":[{"Id":1,"Chessboard":"1","PlayonCoin1":120,"LevelReward":"77,1;"}]}""")]
    [InlineData("""{"0":[{"Id":1,"Chessboard":"1","PlayonCoin1":120}],"3":[{"Id":1,"Chessboard":"20001"}]}""")]
    [InlineData("""[1,2]""")]
    [InlineData("")]
    public void ATableThatCannotBePlayedChangesNothing(string table)
    {
        StartWith("tile_version.txt", (Versions, """{"1":4}"""), (Levels, table));
        Assert.Equal(["tile_version.txt"], Kept);
        // It is asked for again.
        StartWith("1_4.txt", (Versions, """{"1":4}"""), (Levels, Dearer));
        StartWithoutAnswers();
        PlayUntil(static () => Tiles[0].PlayonCoin1 == 120);
    }

    [Fact]
    public void WeeksCanBeAddedAndDamageIsNoWeek()
    {
        StartWith("tile_version.txt", (Versions, """{"2":1}"""), (Weeks, """[{"Id":9000,"OpenTime":"2050-01-01","EndTime":"soon"}]"""));
        Assert.Equal(["tile_version.txt"], Kept);
        StartWith("2_2.txt", (Versions, """{"2":2}"""), (Weeks, """[{"Id":9000,"OpenTime":"2050-01-01","EndTime":"2050-01-08","PlayMode":3}]"""));
        StartWithoutAnswers();
        PlayUntil(static () => Tables.GetTileOpenConfigs()[^1].Id == 9000);
    }

    /// <summary>A target of the blocks is made for its board.</summary>
    [Theory]
    [InlineData("""{"5":1,"8":1}""", Target, Board, true)]
    [InlineData("""{"5":1,"8":1}""", Target, null, false)]
    [InlineData("""{"5":1,"8":1}""", null, Board, false)]
    [InlineData("""{"5":1,"8":1}""", Target, """{"4":"1-0-0-0-0-3_99"}""", false)]
    [InlineData("""{"5":1}""", """[{"ID":4,"levelID":4,"target":1,"targetParams":"7"}]""", null, false)]
    [InlineData("""{"8":1}""", null, Board, true)]
    public void LevelsOfTheBlocksComeWithTheirBoards(string versions, string? levels, string? boards, bool holds)
    {
        StartGame(prepare: () =>
        {
            GoOnline();
            var faults = ServiceConnection.LocalService!.Faults;
            faults["/TileConfig/*"] = Fault.Status(500);
            faults[Versions] = Fault.RespondWith(versions);
            if (levels is not null) faults["/TileConfig/block_journey_level.txt"] = Fault.RespondWith(levels);
            if (boards is not null) faults["/TileConfig/block_level.txt"] = Fault.RespondWith(boards);
        });
        PlayUntil(() => Kept.Contains("tile_version.txt"));
        PlayFor(2);
        if (holds) PlayUntil(static () => Tables.Blocks.LoadBlockLevelById(4) == "1-0-0-0-0-3_0");
        Assert.Equal((holds && levels is not null, holds),
            (Tables.Blocks.GetBlockJourneyLevelById(4)!.targetParams == "7", Tables.Blocks.LoadBlockLevelById(4) == "1-0-0-0-0-3_0"));
    }

    /// <summary>In place of a board that nobody could win, the shipped one is played.</summary>
    /// <param name="level">The first one of the pairs keeps its faces, chance deals those of the others.</param>
    [Theory]
    [InlineData(0, 1, "3,3,3", true)]
    [InlineData(0, 1, "3,3,3,3,4,4", false)]
    [InlineData(0, 1, "40,40,40", false)]
    [InlineData(1, 1, "3,4", true)]
    [InlineData(1, 1, "3,3,3", false)]
    [InlineData(2, 1, "3,4", false)]
    [InlineData(2, 2, "3,4", true)]
    public void ABoardOfTheServiceIsPlayedIfItCanBeWon(int playMode, int level, string faces, bool isPlayed)
    {
        const string boards = "/TileConfig/tile_game_level_asset.txt";
        var blocks = faces.Split(',').Select(static (face, place) => $$"""{"isLook":true,"x":{{2 * place}},"y":0,"floor":1,"card":{{face}}}""");
        var board = $$"""{"spacePercent":[50,0,50],"levels":[{}],"blocks":[{{string.Join(',', blocks)}}]}""";
        var all = string.Join(',', Enumerable.Range(1, 500).Select(number => $"\"{number}\":{board}"));
        StartGame(prepare: () =>
        {
            GoOnline();
            ServiceConnection.LocalService!.Faults["/TileConfig/*"] = Fault.Status(500);
            ServiceConnection.LocalService.Faults[Versions] = Fault.RespondWith("""{"4":1}""");
            ServiceConnection.LocalService.Faults[boards] = Fault.RespondWith($"{{{all}}}");
        });
        PlayUntil(() => Kept.Contains("tile_version.txt"));
        if (!faces.Contains("40")) PlayUntil(() => Kept.Contains("4_1.txt"));
        AppFacade.Instance.ActivityManager.OpenTestWeek(playMode);
        var found = ((TileSideGame)SideGame.FindByPlayMode(playMode)!).FindBoard(Tables.GetTileLevelConfigById(level)!)!;
        Assert.Equal(isPlayed, found.blocks!.Count == faces.Split(',').Length);
    }

    [Fact]
    public void AListThatIsNoneLeavesTheOldOne()
    {
        StartWith("1_4.txt", (Versions, """{"1":4}"""), (Levels, Dearer));
        StartGame(prepare: static () =>
        {
            GoOnline();
            ServiceConnection.LocalService!.Faults[Versions] = Fault.RespondWith("""{"1":""");
        });
        PlayUntil(static () => Tiles[0].PlayonCoin1 == 120);
        Restart();
        StartWithoutAnswers();
        PlayUntil(static () => Tiles[0].PlayonCoin1 == 120);
    }
}
