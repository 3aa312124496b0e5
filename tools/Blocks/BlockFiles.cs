using Newtonsoft.Json;
using Quillet.Game;
using Quillet.Game.Blocks;

namespace Quillet.Tools.Blocks;

/// <summary>Reads what the game of blocks ships with.</summary>
internal static class BlockFiles
{
    public static BlockTables Read(string root)
    {
        return new(Rows<BlockPool_Data>("BlockPool_Sheet1"), Rows<BlockGenerateLogic_Data>("BlockGenerateLogic_Sheet1"), Rows<BlockJourneyLevel_Data>("BlockJourneyLevel_Sheet1"),
            id => File.Exists(Board(root, id)) ? File.ReadAllText(Board(root, id)) : "");

        List<T> Rows<T>(string sheet)
        {
            var path = Path.Combine(root, "content", "config", "tile", sheet + ".json");
            return File.Exists(path) ? JsonConvert.DeserializeObject<Sheet<T>>(File.ReadAllText(path))!.dataList : [];
        }
    }

    public static string Board(string root, int id) => Path.Combine(root, "content", "blocks", $"{id}.txt");

    private sealed class Sheet<T> : BaseSheet<T>;
}
