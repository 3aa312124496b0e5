using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Quillet.Game;
using Quillet.Game.Blocks;
using Quillet.Game.SideGames;
using Quillet.Tools.Tables;

namespace Quillet.Tools.Blocks;

/// <summary>What the game of blocks ships with.</summary>
internal sealed class BlockFiles(string root)
{
    private const string Journey = "BlockJourneyLevel_Sheet1", Boards = "BlockLevels", Levels = "TileLevelConfig_Block";

    private readonly List<BlockPool_Data> pool = Rows<BlockPool_Data>(root, "BlockPool_Sheet1");
    private readonly List<BlockGenerateLogic_Data> logic = Rows<BlockGenerateLogic_Data>(root, "BlockGenerateLogic_Sheet1");

    public BlockTables Tables => CreateTables([], static _ => "");

    public BlockTables CreateTables(IReadOnlyList<BlockJourneyLevel_Data> levels, Func<int, string> board) => new(pool, logic, levels, board);

    public BlockBoard Read(int level)
    {
        var row = Rows<BlockJourneyLevel_Data>(root, Journey).Find(row => row.ID == level)
            ?? throw new FileNotFoundException($"Level {level} of the blocks wasn't made");
        return new(this, row, ReadBoards()[row.levelID], Rows<TileLevelConfig_Data>(root, Levels)[level - 1].Time1);
    }

    public void Write(BlockJourneyLevel_Data row, string board, int time)
    {
        var levels = Rows<TileLevelConfig_Data>(root, Levels);
        levels[row.ID - 1].Time1 = time;
        TablesTool.Write(Sheet(root, Levels), levels.Select(static level => JObject.FromObject(level)));
        var rows = Rows<BlockJourneyLevel_Data>(root, Journey).Where(other => other.ID != row.ID).Append(row).OrderBy(static row => row.ID);
        TablesTool.Write(Sheet(root, Journey), rows.Select(static row => JObject.FromObject(row)));
        var boards = ReadBoards();
        boards[row.levelID] = board;
        File.WriteAllText(Sheet(root, Boards), JsonConvert.SerializeObject(boards, Formatting.Indented) + "\n");
    }

    private SortedDictionary<int, string> ReadBoards() =>
        File.Exists(Sheet(root, Boards)) ? JsonConvert.DeserializeObject<SortedDictionary<int, string>>(File.ReadAllText(Sheet(root, Boards)))! : [];

    private static string Sheet(string root, string name) => Path.Combine(root, "content", "config", "tile", name + ".json");

    private static List<T> Rows<T>(string root, string sheet) =>
        File.Exists(Sheet(root, sheet)) ? JsonConvert.DeserializeObject<Table<T>>(File.ReadAllText(Sheet(root, sheet)))!.dataList : [];

    private sealed class Table<T> : BaseSheet<T>;
}
