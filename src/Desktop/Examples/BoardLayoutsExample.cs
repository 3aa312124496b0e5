using Newtonsoft.Json;
using Quillet.Game.Tiles;

namespace Quillet.Desktop;

/// <summary>All heaps of the tiles on one sheet. Whoever doesn't know them should tell at a glance what each of them is.</summary>
internal static class BoardLayoutsExample
{
    private const int Columns = 6, Levels = 60;
    private static readonly Vec2 cell = (118, 126);

    public static Node Create()
    {
        var page = new Panel("Heaps") { Anchor = Anchor.Fill, Color = "#aab8f6" };
        for (var level = 1; level <= Levels; level++)
        {
            var (row, column) = Math.DivRem(level - 1, Columns);
            page.Add(Heap(level)).Position = ((column - (Columns - 1) / 2f) * cell.X, ((Levels / Columns - 1) / 2f - row) * cell.Y);
        }
        return page;
    }

    private static BlockCreate Heap(int level)
    {
        var layout = JsonConvert.DeserializeObject<DataAsset>(Stage.Bundles.Load($"tilegameleveldata/{level}")!.ReadText($"{level}")!)!;
        var board = new TileBoard(new(layout), layout.Faces);
        var blocks = board.Tiles.ToDictionary(static tile => tile, static tile => new BaseBlock(tile, (140, 148), static _ => { }));
        var heap = new BlockCreate(blocks, board.Layout, (140, 148), 0);
        heap.Fit(cell - (12, 12));
        foreach (var (tile, block) in blocks)
        {
            heap.PlaceBlock(block);
            block.SetShade(board.IsOpen(tile) ? 0 : BaseBlock.MASK_A);
        }
        return heap;
    }
}
