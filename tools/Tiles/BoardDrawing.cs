using System.Globalization;
using Quillet.Game.Tiles;

namespace Quillet.Tools.Tiles;

/// <summary>A board as it is drawn in a text file, floor by floor; it has no faces yet.</summary>
internal sealed record BoardDrawing(string Name, DataAsset Layout)
{
    private const string NextFloor = "-", Piles = "piles";
    private const int RoomForPiles = 4;

    /// <summary>All drawings of a file, level by level.</summary>
    public static BoardDrawing[] Read(string root, string file) =>
        [.. string.Join('\n', File.ReadLines(Path.Combine(root, "tools", "Tiles", file)).Where(static line => !line.StartsWith('#')))
            .Split("\n\n", StringSplitOptions.RemoveEmptyEntries).Select(static text => Read(text.Trim('\n').Split('\n')))];

    private static BoardDrawing Read(string[] lines)
    {
        var tiles = new List<(int X, int Down, int Floor)>();
        var (floor, line, piles) = (1, 0, Array.Empty<int>());
        foreach (var text in lines[1..])
        {
            if (text.StartsWith(Piles, StringComparison.Ordinal))
                piles = [.. text.Split(' ')[1..].Select(static height => int.Parse(height, CultureInfo.InvariantCulture))];
            else if (text == NextFloor) (floor, line) = (floor + 1, 0);
            else
            {
                for (var x = text.IndexOf('['); x >= 0; x = text.IndexOf('[', x + 1)) tiles.Add((x, 2 * line + floor - 1, floor));
                line++;
            }
        }
        var (left, bottom) = (tiles.Min(static tile => tile.X), tiles.Max(static tile => tile.Down) + (piles.Length > 0 ? RoomForPiles : 0));
        var middle = tiles.Max(static tile => tile.X) - left;
        var blocks = tiles.ConvertAll(tile => new DataBlock { isLook = true, x = tile.X - left, y = bottom - tile.Down, floor = tile.Floor });
        foreach (var (index, height) in piles.Index())
            for (var level = 1; level <= height; level++) blocks.Add(new() { x = PileAt(index), floor = level });
        return new(lines[0], new() { blocks = blocks, spacePercent = [50, 0, 50], levels = [new()] });

        // Spread out below the middle of the heap.
        int PileAt(int index) => Math.Max((middle + (2 * index - piles.Length + 1) * 3) / 2, 0);
    }
}
