/*
 * Keeps the levels in three JSON files below the root, which Read and Write load afresh at each
 * call, while the pool and the logic are read once at construction. A level is put together from
 * its row, found by ID, its board, found by the row's levelID, and its percentage, found by
 * position in the list. Write replaces one level and keeps the others.
 */
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Quillet.Game;
using Quillet.Game.Blocks;
using Quillet.Game.SideGames;
using Quillet.Tools.Tables;

namespace Quillet.Tools.Blocks;

/// <summary>Reads and writes the tables and levels of the blocks.</summary>
internal sealed class BlockFiles(string root)
{
    private const string Journey = "BlockJourneyLevel_Sheet1", Boards = "BlockLevels", Levels = "TileLevelConfig_Block";

    private readonly List<BlockPool_Data> pool = ReadRows<BlockPool_Data>(root, "BlockPool_Sheet1");
    private readonly List<BlockGenerateLogic_Data> logic = ReadRows<BlockGenerateLogic_Data>(root, "BlockGenerateLogic_Sheet1");

    public BlockTables Tables => CreateTables([], static _ => "");

    public BlockTables CreateTables(IReadOnlyList<BlockJourneyLevel_Data> levels, Func<int, string> board) => new(pool, logic, levels, board);

    public BlockBoard Read(int level)
    {
        var row = ReadRows<BlockJourneyLevel_Data>(root, Journey).Find(row => row.ID == level)
            ?? throw new FileNotFoundException($"Level {level} of the blocks doesn't exist. Run tools/make blocks");
        return new(this, row, ReadBoards()[row.levelID], ReadRows<TileLevelConfig_Data>(root, Levels)[level - 1].Time1);
    }

    public void Write(BlockJourneyLevel_Data row, string board, int hardFromPercent)
    {
        // This list must already have an entry for the level. Otherwise the index below throws
        // before any file is changed. The other two files accept new levels.
        var levels = ReadRows<TileLevelConfig_Data>(root, Levels);
        // The column is named after other puzzle games, where it holds a time.
        levels[row.ID - 1].Time1 = hardFromPercent;
        TablesTool.Write(GetSheetFile(root, Levels), levels.Select(static level => JObject.FromObject(level)));
        // Leaves out the old row of the level before adding the new one, so writing a level twice
        // still gives one row.
        var rows = ReadRows<BlockJourneyLevel_Data>(root, Journey).Where(other => other.ID != row.ID).Append(row).OrderBy(static row => row.ID);
        TablesTool.Write(GetSheetFile(root, Journey), rows.Select(static row => JObject.FromObject(row)));
        var boards = ReadBoards();
        boards[row.levelID] = board;
        File.WriteAllText(GetSheetFile(root, Boards), JsonConvert.SerializeObject(boards, Formatting.Indented) + "\n");
    }

    private SortedDictionary<int, string> ReadBoards()
    {
        var file = GetSheetFile(root, Boards);
        return File.Exists(file) ? JsonConvert.DeserializeObject<SortedDictionary<int, string>>(File.ReadAllText(file))! : [];
    }

    /// <summary>
    /// Static, with the root as a parameter, because the field initializers above need it through
    /// ReadRows and can't call instance methods.
    /// </summary>
    private static string GetSheetFile(string root, string name) => Path.Combine(root, "content", "config", "tile", name + ".json");

    private static List<T> ReadRows<T>(string root, string sheet) =>
        File.Exists(GetSheetFile(root, sheet)) ? JsonConvert.DeserializeObject<Table<T>>(File.ReadAllText(GetSheetFile(root, sheet)))!.dataList : [];

    private sealed class Table<T> : BaseSheet<T>;
}
