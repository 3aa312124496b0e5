/*
 * Writes small map configurations as JSON, loads them with LevelLoopController and checks the
 * worlds that appear in Player.MapData. The tests that load set MaxUnlockDate first, since it
 * decides which rows are open. CreateRow marks the paths of each row with its ID and the last
 * paths with 9, so the result shows which of them were used. The last two tests skip loading and
 * check how a single row is read and parsed.
 */
using Newtonsoft.Json;

namespace Quillet.Tests;

/// <summary>The configuration of the map, which adds a world each month.</summary>
public class MapConfigurationTests : DataTest
{
    private readonly LevelLoopController map = new();

    /// <summary>
    /// The tripled braces put literal braces around the numbers, so ID 2 gives "{2,2,2,2,2}".
    /// </summary>
    private static LevelLoopConfig_Data CreateRow(int id, string month, string start, string end) => new()
    {
        ID = id, UnLockMonth = month, StartIndex = start, EndIndex = end, MapColor = "5aa9e6", CellType = "{0,1}", PanColor = "{ff0000,00ff00}",
        MidWorldPath = $"{{{id},{id},{id},{id},{id}}}", LastWorldPath = "{9,9,9,9,9}",
    };

    /// <summary>
    /// Goes through the file, so reading the JSON is tested too.
    /// </summary>
    private void Load(params LevelLoopConfig_Data[] rows)
    {
        WriteContent("config/LevelLoopConfig_Sheet1.json", JsonConvert.SerializeObject(new LevelLoopConfig { dataList = [.. rows] }));
        map.Load();
    }

    [Theory]
    [InlineData(1970, 1, 1, 1)]
    [InlineData(2024, 2, 29, 1)]
    [InlineData(2024, 3, 1, 2)]
    [InlineData(2030, 1, 1, 3)]
    public void WorldsOpenByMonth(int year, int month, int day, int openWorlds)
    {
        map.MaxUnlockDate = new DateTime(year, month, day);
        // The second world opens on the first day of its month: one world on 29 February 2024, two
        // on 1 March.
        Load(CreateRow(1, "1970/1", "0-0", "0-4"), CreateRow(2, "2024/3", "1-3", "2-4"), CreateRow(3, "2024/4", "0-1", "1-4"));
        var data = Player.MapData!;
        Assert.Equal(openWorlds, data.WorldCount);
        Assert.Equal(openWorlds * 5, data.SubWorldCount);
        // The last world has a layout of its own, as no other follows it yet.
        Assert.Equal([.. Enumerable.Range(1, openWorlds - 1), 9], data.MapWroldArray.Select(static world => world.MapArray[0]));
        // World 1 starts at 1-3, and its sub-worlds continue with 1-4, 2-0 and 2-1, so index 3
        // refers to (2, 1). A world that isn't open is returned unchanged.
        Assert.Equal(openWorlds > 1 ? new(2, 1) : new(1, 3), data.GetReferenceResWorldLocation(1, 3));
        Assert.Equal(new(7, 2), data.GetReferenceResWorldLocation(7, 2));
    }

    [Theory]
    [InlineData(false, 2)]
    [InlineData(true, 1)]
    public void TestersCanUnlockTheNextMonth(bool isRelease, int openWorlds)
    {
        Stage.World.Add(new Node { Components = [new ConsoleManager { AppIsRelease = isRelease }] });
        map.MaxUnlockDate = new DateTime(2024, 2, 10);
        Load(CreateRow(1, "1970/1", "0-0", "0-4"), CreateRow(2, "2024/3", "1-0", "1-4"), CreateRow(3, "2024/4", "2-0", "2-4"));
        // Moves from February to March, which opens the second row but not the April one. In a
        // release the call must change nothing.
        map.GMAddOneMonth();
        Assert.Equal(openWorlds, Player.MapData!.WorldCount);
    }

    [Theory]
    [InlineData("0-0", "0-3", "2024/3")]
    [InlineData("1-3", "2-2", "2024/3")]
    [InlineData("1", "2-4", "2024/3")]
    [InlineData("1-x", "2-4", "2024/3")]
    [InlineData("1-0", "1-4", "March")]
    public void MapEndsBeforeAnInvalidRow(string start, string end, string month)
    {
        map.MaxUnlockDate = new DateTime(2024, 5, 1);
        // The third row is valid and its month has come, yet only one world is expected: loading
        // stops at the bad row instead of skipping it.
        Load(CreateRow(1, "1970/1", "0-0", "0-4"), CreateRow(2, month, start, end), CreateRow(3, "2024/4", "1-0", "1-4"));
        Assert.Equal(1, Player.MapData!.WorldCount);
        Assert.NotEmpty(Errors);
        Errors.Clear();
    }

    [Fact]
    public void RowsAreReadByColumnName()
    {
        var row = CreateRow(1, "1970/1", "0-0", "0-4");
        var copy = new LevelLoopConfig_Data();
        // The columns are passed in reverse order, so reading them by position would mix up the
        // values.
        copy.Init(typeof(LevelLoopConfig_Data).GetFields().Reverse().ToDictionary(static column => column.Name, column => (object)$"{column.GetValue(row)}"));
        Assert.StartsWith("ID=1,UnLockMonth=1970/1,WordId=0,WorldName=,StartIndex=0-0,", $"{copy}");
        Assert.Equal(11, copy.GetColumnsCount());
        Assert.Equal($"{row}", $"{copy}");
    }

    [Fact]
    public void MissingColoursHaveDefaults()
    {
        var world = MapWorldParser.Parse(CreateRow(1, "1970/1", "0-0", "0-4"));
        // The row has two entries for each list, so index 4 is past the end and gets the default.
        Assert.Equal([0, 1, 0], new[] { 0, 1, 4 }.Select(world.GetCellType));
        Assert.Equal(["#ff0000", "#00ff00", "#0eb42d"], new[] { 0, 1, 4 }.Select(world.GetPanColor));
    }
}
