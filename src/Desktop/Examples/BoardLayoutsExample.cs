/*
 * Builds one page with a grid of small tile boards, one for each level from 1 to 60. Create works
 * out the cell of each level, and CreateLayout reads that level's data, turns it into a board with
 * blocks and shrinks the result to the cell. The blocks get an empty press handler, so the boards
 * are only for looking at.
 */
using Newtonsoft.Json;
using Quillet.Game.Tiles;

namespace Quillet.Desktop;

/// <summary>Shows the layouts of all levels of the tiles game side by side, to check that players can recognise what each layout depicts.</summary>
internal static class BoardLayoutsExample
{
    private const int ColumnCount = 6;
    private const int RowCount = 10;
    private const int LevelCount = ColumnCount * RowCount;
    private static readonly Vec2 CellSize = (118, 126);
    private static readonly Vec2 TileSize = (140, 148);

    public static Node Create()
    {
        var page = new Panel("Heaps") { Anchor = Anchor.Fill, Color = "#aab8f6" };
        for (var level = 1; level <= LevelCount; level++)
        {
            // Levels fill the grid row by row from the top left, centred on the page. Level 1 gets
            // row 0, column 0 and position (-295, 567); level 60 gets row 9, column 5 and (295,
            // -567).
            var (row, column) = Math.DivRem(level - 1, ColumnCount);
            var x = (column - (ColumnCount - 1) / 2f) * CellSize.X;
            var y = ((RowCount - 1) / 2f - row) * CellSize.Y;
            page.Add(CreateLayout(level)).Position = (x, y);
        }
        return page;
    }

    private static BlockCreate CreateLayout(int level)
    {
        var layout = JsonConvert.DeserializeObject<DataAsset>(Stage.Bundles.Load($"tilegameleveldata/{level}")!.ReadText($"{level}")!)!;
        var board = new TileBoard(new(layout), layout.Faces);
        var blocks = board.Tiles.ToDictionary(static tile => tile, static tile => new BaseBlock(tile, TileSize, static _ => { }));
        var blockStack = new BlockCreate(blocks, board.Layout, TileSize, floorOffset: 0);
        // The fitted size is 106 by 114, which leaves a gap of 12 between neighbouring cells.
        blockStack.Fit(CellSize - (12, 12));
        foreach (var (tile, block) in blocks)
        {
            blockStack.PlaceBlock(block);
            // Tiles that the board's rules don't count as open are shaded, so the layers can be
            // told apart.
            block.SetShade(board.IsOpen(tile) ? 0 : BaseBlock.MASK_A);
        }
        return blockStack;
    }
}
