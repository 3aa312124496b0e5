using Newtonsoft.Json;
using Quillet.Game.Tiles;

namespace Quillet.Desktop;

/// <summary>
/// The layouts of all levels of the tiles game, side by side. Somebody who sees them for the first time should recognise what each depicts.
/// </summary>
internal static class BoardLayoutsExample
{
    private const int Columns = 6, Levels = 60;
    private static readonly Vec2 cellSize = (118, 126), tileSize = (140, 148);

    public static Node Create()
    {
        var page = new Panel("Heaps") { Anchor = Anchor.Fill, Color = "#aab8f6" };
        for (var level = 1; level <= Levels; level++)
        {
            var (row, column) = Math.DivRem(level - 1, Columns);
            page.Add(CreateLayout(level)).Position = ((column - (Columns - 1) / 2f) * cellSize.X, ((Levels / Columns - 1) / 2f - row) * cellSize.Y);
        }
        return page;
    }

    private static BlockCreate CreateLayout(int level)
    {
        var layout = JsonConvert.DeserializeObject<DataAsset>(Stage.Bundles.Load($"tilegameleveldata/{level}")!.ReadText($"{level}")!)!;
        var board = new TileBoard(new(layout), layout.Faces);
        var blocks = board.Tiles.ToDictionary(static tile => tile, static tile => new BaseBlock(tile, tileSize, static _ => { }));
        var heap = new BlockCreate(blocks, board.Layout, tileSize, 0);
        heap.Fit(cellSize - (12, 12));
        foreach (var (tile, block) in blocks)
        {
            heap.PlaceBlock(block);
            block.SetShade(board.IsOpen(tile) ? 0 : BaseBlock.MASK_A);
        }
        return heap;
    }
}
