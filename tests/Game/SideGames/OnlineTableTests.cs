/*
 * Runs the game against a local service whose responses are set by path in LocalService.Faults,
 * and checks which tables end up stored and in use. StartWith plays one session until a named file
 * is stored, then closes the stage and opens a new one for the next start. StartWithoutResponses
 * starts the game while the table paths fail, so a changed value seen afterwards has to come from
 * the stored files. Tests that need both the service and the tables in one session call StartGame
 * themselves. The data folder is what the sessions of a test share.
 */
using Quillet.Game.SideGames;
using Quillet.Game.Tiles;
using Quillet.Service;

namespace Quillet.Tests;

/// <summary>Tables of the puzzle games from the service. Valid ones replace the shipped ones, and invalid ones are ignored.</summary>
public class OnlineTableTests : GameTest
{
    /// <summary>
    /// These are keys of LocalService.Faults as well. A response set under one of them takes the
    /// place of the wildcard's status 500 for that table.
    /// </summary>
    private const string VersionsPath = "/TileConfig/tile_version.txt", LevelsPath = "/TileConfig/tile_level_config.txt",
        WeeksPath = "/TileConfig/tile_open_config.txt";
    /// <summary>
    /// Holds a single row, level 1 of play mode 0. Tests recognise it by the price of 120 in the
    /// first row.
    /// </summary>
    private const string HigherPrice = """{"0":[{"Id":1,"Chessboard":"1","LevelReward":"10000,15;","PlayonCoin1":120}]}""";

    /// <summary>
    /// Both belong to level 4. The target is recognised by its targetParams "7", and the board by
    /// its whole text.
    /// </summary>
    private const string Target = """[{"ID":4,"levelID":4,"target":2,"targetParams":"7"}]""", Board = """{"4":"1-0-0-0-0-3_0"}""";

    /// <summary>
    /// Evaluated at each use, so a condition passed to PlayUntil sees rows that arrive while it
    /// waits.
    /// </summary>
    private static ConfigManager Tables => AppFacade.Instance.ConfigManager;
    private static IReadOnlyList<TileLevelConfig_Data> Tiles => Tables.GetLevels(0).Rows;

    /// <summary>Names of the stored tables.</summary>
    private string[] StoredFiles => [.. Directory.GetFiles(DataFolder, "*.txt", SearchOption.AllDirectories)
        .Where(static path => path.Contains("TileConfig")).Select(static path => Path.GetFileName(path)!).Order()];

    /// <summary>Starts the game, waits until a file from the service is stored, and closes the game.</summary>
    /// <param name="file">File that is stored last.</param>
    /// <param name="responses">Responses of the service by path.</param>
    private void StartWith(string file, params (string Path, string Text)[] responses)
    {
        // Paths without a response of their own fail with status 500, so a test gets the tables it
        // names and no others.
        StartGame(prepare: () =>
        {
            GoOnline();
            LocalService.Faults["/TileConfig/*"] = Fault.Status(500);
            foreach (var (path, text) in responses) LocalService.Faults[path] = Fault.RespondWith(text);
        });
        // The wait below ends as soon as the file exists. These two seconds let other files arrive
        // too, so that a later check of StoredFiles can notice an unwanted one.
        PlayFor(2);
        PlayUntil(() => StoredFiles.Contains(file));
        Stage.Close();
        // Writes may still be running when the stage closes. The next start reads these files, so
        // they have to be finished before a new stage opens.
        SafeFile.WaitForWrites();
        OpenStage();
    }

    private static void StartWithoutResponses()
    {
        StartGame(prepare: static () =>
        {
            GoOnline();
            // The list of versions is set by its own path besides the wildcard, because a response
            // left there by an earlier start would otherwise still apply.
            LocalService.Faults["/TileConfig/*"] = LocalService.Faults[VersionsPath] = Fault.Status(500);
        });
        PlayFor(1);
    }

    [Fact]
    public void ChangedPriceIsStored()
    {
        // A stored table is named after its number and version, so "1":4 becomes 1_4.txt. Neither
        // 9 at version 1 nor 2 at version 0 may leave a file.
        StartWith("1_4.txt", (VersionsPath, """{"1":4,"9":1,"2":0}"""), (LevelsPath, HigherPrice));
        Assert.Equal(["1_4.txt", "tile_version.txt"], StoredFiles);
        StartWithoutResponses();
        PlayUntil(static () => Tiles[0].PlayonCoin1 == 120);
        // The service sent one row, yet 60 are there. Rows are merged into the shipped levels and
        // don't replace the list.
        Assert.Equal(60, Tiles.Count);
    }

    /// <summary>
    /// In several cases the first row is a change that would be accepted alone, and a bad row or
    /// reward elsewhere still discards the whole table. The others are cut off, an array in place
    /// of an object, or empty.
    /// </summary>
    [Theory]
    [InlineData("""{"0":[{"Id":1,"Chessboard":"1","PlayonCo""")]
    [InlineData("""{"0":[{"Id":1,"Chessboard":"1","PlayonCoin1":120},{"Id":99,"Chessboard":"1"}]}""")]
    [InlineData("""{"0":[{"Id":1,"Chessboard":"none","PlayonCoin1":120}]}""")]
    [InlineData("""{"0":[{"Id":1,"Chessboard":"1","PlayonCoin1":120,"LevelReward":"77,1;"}]}""")]
    [InlineData("""{"0":[{"Id":1,"Chessboard":"1","PlayonCoin1":120}],"3":[{"Id":1,"Chessboard":"20001"}]}""")]
    [InlineData("""[1,2]""")]
    [InlineData("")]
    public void InvalidTablesAreIgnoredAndRequestedAgain(string table)
    {
        // An invalid table leaves no file to wait for, so the list of versions is awaited instead.
        StartWith("tile_version.txt", (VersionsPath, """{"1":4}"""), (LevelsPath, table));
        // The list is stored with version 4 although the table was rejected. The next start offers
        // version 4 again, so a higher number can't be what causes the second request.
        Assert.Equal(["tile_version.txt"], StoredFiles);
        // The table is requested again at the next start.
        StartWith("1_4.txt", (VersionsPath, """{"1":4}"""), (LevelsPath, HigherPrice));
        StartWithoutResponses();
        PlayUntil(static () => Tiles[0].PlayonCoin1 == 120);
    }

    [Fact]
    public void WeeksCanBeAddedAndInvalidOnesAreIgnored()
    {
        // "soon" is no date, so the week is refused. The second start raises the version from 1 to
        // 2 and sends the same week with a proper end.
        StartWith("tile_version.txt", (VersionsPath, """{"2":1}"""), (WeeksPath, """[{"Id":9000,"OpenTime":"2050-01-01","EndTime":"soon"}]"""));
        Assert.Equal(["tile_version.txt"], StoredFiles);
        StartWith("2_2.txt", (VersionsPath, """{"2":2}"""), (WeeksPath, """[{"Id":9000,"OpenTime":"2050-01-01","EndTime":"2050-01-08","PlayMode":3}]"""));
        StartWithoutResponses();
        // The added week comes last, behind the shipped ones.
        PlayUntil(static () => Tables.GetTileOpenConfigs()[^1].Id == 9000);
    }

    /// <summary>Targets of the block puzzle belong to certain boards, so both are used only together.</summary>
    [Theory]
    [InlineData("""{"5":1,"8":1}""", Target, Board, true)]
    [InlineData("""{"5":1,"8":1}""", Target, null, false)]
    [InlineData("""{"5":1,"8":1}""", null, Board, false)]
    [InlineData("""{"5":1,"8":1}""", Target, """{"4":"1-0-0-0-0-3_99"}""", false)]
    [InlineData("""{"5":1}""", """[{"ID":4,"levelID":4,"target":1,"targetParams":"7"}]""", null, false)]
    [InlineData("""{"8":1}""", null, Board, true)]
    public void BlockLevelsAreUsedOnlyWithTheirBoards(string versions, string? levels, string? boards, bool isUsed)
    {
        StartGame(prepare: () =>
        {
            GoOnline();
            var faults = LocalService.Faults;
            faults["/TileConfig/*"] = Fault.Status(500);
            faults[VersionsPath] = Fault.RespondWith(versions);
            // A null text leaves the path to the wildcard, so the table is announced in the
            // versions but its request fails.
            if (levels is not null) faults["/TileConfig/block_journey_level.txt"] = Fault.RespondWith(levels);
            if (boards is not null) faults["/TileConfig/block_level.txt"] = Fault.RespondWith(boards);
        });
        PlayUntil(() => StoredFiles.Contains("tile_version.txt"));
        // Refused tables give no sign that could be awaited. Two more seconds give a wrongly
        // accepted one time to show up.
        PlayFor(2);
        if (isUsed) PlayUntil(static () => Tables.Blocks.LoadBoard(4) == "1-0-0-0-0-3_0");
        // In the last case a board arrives without a level table being announced. The board is
        // then used while the target stays as shipped, so the expected value is true && false.
        Assert.Equal(isUsed && levels is not null, Tables.Blocks.FindLevel(4)!.targetParams == "7");
        Assert.Equal(isUsed, Tables.Blocks.LoadBoard(4) == "1-0-0-0-0-3_0");
    }

    /// <summary>A level with a new shape is ready before the table with that shape.</summary>
    [Fact]
    public void BlockLevelCanContainANewShape()
    {
        StartGame(prepare: static () =>
        {
            GoOnline();
            var faults = LocalService.Faults;
            faults["/TileConfig/*"] = Fault.Status(500);
            faults[VersionsPath] = Fault.RespondWith("""{"5":1,"6":1}""");
            // The shape arrives after the level that names it, so the level has to wait for the
            // shape and must not be refused on arrival.
            faults["/TileConfig/block_pool.txt"] = new LateText("""[{"ID":999,"isAlien":true,"layout":"1.1.1"}]""");
            faults["/TileConfig/block_journey_level.txt"] = Fault.RespondWith("""[{"ID":4,"levelID":4,"target":3,"targetParams":"7_999-0"}]""");
        });
        PlayUntil(static () => Tables.Blocks.FindLevel(4)!.targetParams == "7_999-0");
    }

    /// <summary>The shipped board is played instead of one that can't be won.</summary>
    /// <param name="level">In the game of pairs the first level has fixed faces. In the others they are dealt at random.</param>
    [Theory]
    [InlineData(0, 1, "3,3,3", true)]
    [InlineData(0, 1, "3,3,3,3,4,4", false)]
    [InlineData(0, 1, "40,40,40", false)]
    [InlineData(1, 1, "3,4", true)]
    [InlineData(1, 1, "3,3,3", false)]
    [InlineData(2, 1, "3,4", false)]
    [InlineData(2, 2, "3,4", true)]
    public void BoardFromTheServiceIsPlayedOnlyIfItCanBeWon(int playMode, int level, string faces, bool isPlayed)
    {
        const string boardsPath = "/TileConfig/tile_game_level_asset.txt";
        // The blocks lie in one row on one floor. "3,4" gives two of them, at x 0 and x 2.
        var blocks = faces.Split(',').Select(static (face, place) => $$"""{"isLook":true,"x":{{2 * place}},"y":0,"floor":1,"card":{{face}}}""");
        var board = $$"""{"spacePercent":[50,0,50],"levels":[{}],"blocks":[{{string.Join(',', blocks)}}]}""";
        // The same board is sent under 500 numbers, so the test needn't know which of them the row
        // of the level names.
        var allBoards = string.Join(',', Enumerable.Range(1, 500).Select(number => $"\"{number}\":{board}"));
        StartGame(prepare: () =>
        {
            GoOnline();
            LocalService.Faults["/TileConfig/*"] = Fault.Status(500);
            LocalService.Faults[VersionsPath] = Fault.RespondWith("""{"4":1}""");
            LocalService.Faults[boardsPath] = Fault.RespondWith($"{{{allBoards}}}");
        });
        PlayUntil(() => StoredFiles.Contains("tile_version.txt"));
        // Tables with face 40 are not awaited. The others are stored even if their board can't be
        // won, as with "3,3,3,3,4,4", and such a board is passed over when FindBoard looks for
        // one.
        if (!faces.Contains("40")) PlayUntil(() => StoredFiles.Contains("4_1.txt"));
        AppFacade.Instance.ActivityManager.OpenTestWeek(playMode);
        // Faces 3 and 4 make no pair. In mode 2 they are refused at level 1, where they are fixed,
        // and accepted at level 2, where two blocks can be dealt as a pair.
        var usedBoard = ((TileSideGame)SideGame.FindByPlayMode(playMode)!).FindBoard(Tables.GetTileLevelConfigById(level)!)!;
        // The board is recognised by its number of blocks. This relies on the shipped board having
        // a different number.
        Assert.Equal(isPlayed, usedBoard.blocks!.Count == faces.Split(',').Length);
    }

    [Fact]
    public void InvalidListOfVersionsKeepsTheOldTables()
    {
        StartWith("1_4.txt", (VersionsPath, """{"1":4}"""), (LevelsPath, HigherPrice));
        StartGame(prepare: static () =>
        {
            GoOnline();
            // The list breaks off in the middle, so it can't be read.
            LocalService.Faults[VersionsPath] = Fault.RespondWith("""{"1":""");
        });
        PlayUntil(static () => Tiles[0].PlayonCoin1 == 120);
        // The price was right in the session with the broken list. Another start shows that this
        // list hasn't spoiled what is stored either.
        Restart();
        StartWithoutResponses();
        PlayUntil(static () => Tiles[0].PlayonCoin1 == 120);
    }

    /// <summary>Responds with a text, but only after half a second.</summary>
    private sealed record LateText(string Text) : Fault
    {
        /// <summary>
        /// The usual response is not requested from respond. If the request is cancelled during the
        /// delay, the delay throws and no text is returned.
        /// </summary>
        public override async Task<ServiceResponse> Apply(Func<ServiceResponse> respond, CancellationToken cancellation)
        {
            await Task.Delay(500, cancellation);
            return ServiceResponse.Text(Text, 200);
        }
    }
}
