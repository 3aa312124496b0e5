using System.Globalization;
using Quillet.Game.Tiles;

namespace Quillet.Tools.Tiles;

/// <summary>The shape of a board, drawn with characters in a text file, floor by floor. Its tiles have no faces yet.</summary>
internal sealed record BoardDrawing(string Name, DataAsset Layout)
{
    private const string FloorSeparator = "-", PilesPrefix = "piles";

    /// <summary>The height of the space below the other tiles for piles, in half tiles.</summary>
    private const int PilesHeight = 4;

    /// <summary>Reads all drawings of a file, one for each level.</summary>
    public static BoardDrawing[] Read(string root, string file) =>
        [.. string.Join('\n', File.ReadLines(Path.Combine(root, "tools", "Tiles", file)).Where(static line => !line.StartsWith('#')))
            .Split("\n\n", StringSplitOptions.RemoveEmptyEntries).Select(static text => Read(text.Trim('\n').Split('\n')))];

    private static BoardDrawing Read(string[] lines)
    {
        // Positions are in half tiles, from the left and from the top.
        var tiles = new List<(int X, int Down, int Floor)>();
        var floor = 1;
        var line = 0;
        int[] pileHeights = [];
        foreach (var text in lines[1..])
        {
            if (text.StartsWith(PilesPrefix, StringComparison.Ordinal))
                pileHeights = [.. text.Split(' ')[1..].Select(static height => int.Parse(height, CultureInfo.InvariantCulture))];
            else if (text == FloorSeparator)
            {
                floor++;
                line = 0;
            }
            else
            {
                // Each tile is drawn as "[]". Higher floors are shifted by half a tile for each floor.
                for (var x = text.IndexOf('['); x >= 0; x = text.IndexOf('[', x + 1)) tiles.Add((x, 2 * line + floor - 1, floor));
                line++;
            }
        }
        var left = tiles.Min(static tile => tile.X);
        var bottom = tiles.Max(static tile => tile.Down) + (pileHeights.Length > 0 ? PilesHeight : 0);
        var width = tiles.Max(static tile => tile.X) - left;
        var blocks = tiles.ConvertAll(tile => new DataBlock { isLook = true, x = tile.X - left, y = bottom - tile.Down, floor = tile.Floor });
        foreach (var (index, height) in pileHeights.Index())
            for (var level = 1; level <= height; level++) blocks.Add(new() { x = GetPileX(index), floor = level });
        return new(lines[0], new() { blocks = blocks, spacePercent = [50, 0, 50], levels = [new()] });

        // The piles are centred below the other tiles.
        int GetPileX(int index) => Math.Max((width + (2 * index - pileHeights.Length + 1) * 3) / 2, 0);
    }
}
