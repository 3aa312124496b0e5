/*
 * Checks how rows of the map's configuration become worlds in GameData.MapData. Load writes the
 * rows to the JSON file that LevelLoopController reads, after the test has set MaxUnlockDate to
 * choose the open months. The remaining tests work on a single row, without the file.
 */
using Newtonsoft.Json;

namespace Quillet.Tests;

public class MapTests : DataTest
{
    private readonly LevelLoopController map = new();

    /// <summary>
    /// Each row carries its ID in the middle paths and 9 in the last ones, so the first entry of a
    /// world's MapArray tells which set was taken.
    /// </summary>
    private static LevelLoopConfig_Data Row(int id, string month, string start, string end) => new()
    {
        ID = id, UnLockMonth = month, StartIndex = start, EndIndex = end, MapColor = "5aa9e6", CellType = "{0,1}", PanColor = "{ff0000,00ff00}",
        MidWorldPath = $"{{{id},{id},{id},{id},{id}}}", LastWorldPath = "{9,9,9,9,9}",
    };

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
    public void WorldsOpenByMonth(int year, int month, int day, int open)
    {
        map.MaxUnlockDate = new DateTime(year, month, day);
        // With all three rows open, the first entries are 1, 2 and 9; with one row open, just 9.
        Load(Row(1, "1970/1", "0-0", "0-4"), Row(2, "2024/3", "1-3", "2-4"), Row(3, "2024/4", "0-1", "1-4"));
        var data = GameData.MapData!;
        Assert.Equal((open, open * 5), (data.WorldCount, data.SubWorldCount));
        // The last one leads nowhere yet, so it has its own templates.
        Assert.Equal([.. Enumerable.Range(1, open - 1), 9], data.MapWroldArray.Select(static world => world.MapArray[0]));
        // Counting three on from 1-3, with five sub-worlds to a world, gives 1-4, 2-0 and 2-1.
        // Locations outside the open worlds come back as they are.
        Assert.Equal(open > 1 ? new(2, 1) : new(1, 3), data.GetReferenceResWorldLocation(1, 3));
        Assert.Equal(new(7, 2), data.GetReferenceResWorldLocation(7, 2));
    }

    [Theory]
    [InlineData(false, 2)]
    [InlineData(true, 1)]
    public void ATesterCanSeeTheNextMonth(bool release, int open)
    {
        // The console manager has to be in the world before GMAddOneMonth is called, as its
        // release setting decides whether the month is added.
        Stage.World.Add(new Node { Components = [new ConsoleManager { AppIsRelease = release }] });
        map.MaxUnlockDate = new DateTime(2024, 2, 10);
        Load(Row(1, "1970/1", "0-0", "0-4"), Row(2, "2024/3", "1-0", "1-4"), Row(3, "2024/4", "2-0", "2-4"));
        map.GMAddOneMonth();
        Assert.Equal(open, GameData.MapData!.WorldCount);
    }

    [Theory]
    [InlineData("0-0", "0-3", "2024/3")]
    [InlineData("1-3", "2-2", "2024/3")]
    [InlineData("1", "2-4", "2024/3")]
    [InlineData("1-x", "2-4", "2024/3")]
    [InlineData("1-0", "1-4", "March")]
    public void ABrokenRowEndsTheMap(string start, string end, string month)
    {
        map.MaxUnlockDate = new DateTime(2024, 5, 1);
        // Row 3 would be open in May, so a count of 1 shows that nothing after the broken row is
        // used.
        Load(Row(1, "1970/1", "0-0", "0-4"), Row(2, month, start, end), Row(3, "2024/4", "1-0", "1-4"));
        Assert.Equal(1, GameData.MapData!.WorldCount);
        Assert.NotEmpty(Errors);
        // The errors are expected here and are cleared once checked.
        Errors.Clear();
    }

    [Fact]
    public void ARowReadsItsColumnsByName()
    {
        var row = Row(1, "1970/1", "0-0", "0-4");
        var copy = new LevelLoopConfig_Data();
        // Reversing the fields proves that names decide, not positions. Values are passed as text,
        // and a null becomes an empty text, which prints the same.
        copy.Init(typeof(LevelLoopConfig_Data).GetFields().Reverse().ToDictionary(static column => column.Name, column => (object)$"{column.GetValue(row)}"));
        Assert.StartsWith("ID=1,UnLockMonth=1970/1,WordId=0,WorldName=,StartIndex=0-0,", $"{copy}");
        Assert.Equal((11, $"{row}"), (copy.GetColumnsCount(), $"{copy}"));
    }

    [Fact]
    public void MissingColoursHaveDefaults()
    {
        var world = LevelLoopController.ParseRow(Row(1, "1970/1", "0-0", "0-4"));
        // Indexes 0 and 1 come from the row, and index 4 falls back to cell type 0.
        Assert.Equal([0, 1, 0], new[] { 0, 1, 4 }.Select(world.GetCellType));
        // Colours are written without "#" in the row and returned with it.
        Assert.Equal(["#ff0000", "#00ff00", "#0eb42d"], new[] { 0, 1, 4 }.Select(world.GetPanColor));
    }
}
