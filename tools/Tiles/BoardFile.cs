using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Quillet.Game.SideGames;
using Quillet.Game.Tiles;

namespace Quillet.Tools.Tiles;

/// <summary>The files of all boards with tiles. They contain the tiles' positions and faces, and columns for the level's row in the level table.</summary>
internal static class BoardFile
{
    public static DataAsset Read(string root, int number) => JsonConvert.DeserializeObject<DataAsset>(File.ReadAllText(GetPath(root, number)))!;

    /// <summary>Sets the columns of the level's row that are stored with the board.</summary>
    public static void Fill(TileLevelConfig_Data row, string root, int number)
    {
        row.Chessboard = $"{number}";
        if (JObject.Parse(File.ReadAllText(GetPath(root, number)))["row"] is { } columns) JsonConvert.PopulateObject(columns.ToString(), row);
    }

    /// <param name="cards">The faces of the tiles. Null if the game deals new ones at every start.</param>
    /// <param name="row">An object with the columns for the level's row.</param>
    public static void Write(string root, int number, DataAsset board, IReadOnlyList<int>? cards, object? row = null)
    {
        var tiles = board.blocks!.Select((tile, index) =>
            new DataBlock { isLook = tile.isLook, x = tile.x, y = tile.y, floor = tile.floor, card = cards?[index] ?? 0 });
        Directory.CreateDirectory(Path.GetDirectoryName(GetPath(root, number))!);
        var rowProperty = row is null ? "" : $"\"row\":{JsonConvert.SerializeObject(row)},";
        File.WriteAllText(GetPath(root, number),
            $"{{\"spacePercent\":{JsonConvert.SerializeObject(board.spacePercent)},\"levels\":[{{}}],{rowProperty}\"blocks\":[\n"
            + string.Join(",\n", tiles.Select(JsonConvert.SerializeObject)) + "\n]}\n");
    }

    /// <summary>Returns the size of a board without its piles, in tiles.</summary>
    public static (double Width, double Height) GetSize(BoardLayout layout)
    {
        var mainPlaces = layout.Places.Where(static place => place.IsInMainPart).ToArray();
        // Positions are in half tiles.
        var width = (mainPlaces.Max(static place => place.X) - mainPlaces.Min(static place => place.X)) / 2.0 + 1;
        var height = (mainPlaces.Max(static place => place.Y) - mainPlaces.Min(static place => place.Y)) / 2.0 + 1;
        return (width, height);
    }

    private static string GetPath(string root, int number) => Path.Combine(root, "content", "tilegameleveldata", $"{number}.json");
}
