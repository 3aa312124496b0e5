namespace Quillet.Game.Blocks;

/// <summary>Keeps a piece that was put aside. It isn't there while it is locked.</summary>
public sealed class PuzzleHolder : Node
{
    private const float IdleScale = 0.33f;

    private readonly GameManager game;

    public PuzzleHolder(GameManager game, Chessboard board)
    {
        this.game = game;
        (Name, Size, Active) = ("Holder", (312, 222), !game.PuzzleHolderData.Locked);
        Add(new Panel { Picture = "ui/box-40", Anchor = Anchor.Fill, Color = Color.White.Fade(0.42f) });
        Add(new PuzzleItem(game, game.PuzzleHolderData.PuzzleItemData, board, IdleScale));
    }

    /// <summary>Whether a square of the piece that hangs over this point of the screen lies over the holder, and it can take one.</summary>
    public bool IsPuzzleEnterHolder(Vec2 screen, PuzzleItemData slot)
    {
        if (!game.PuzzleHolderData.CanTake(slot) || slot.PuzzleData is not { } puzzle) return false;
        const float step = CommonConstant.CELL_INTERVAL * Chessboard.BoardScale;
        var at = Picking.ScreenToLocal(this, screen);
        var corner = new Vec2(at.X - (puzzle.Width - 1) * step / 2,
            at.Y + CommonConstant.PUZZLE_MOVE_OFFSET * Chessboard.BoardScale + (puzzle.Height - 0.5f) * step);
        foreach (var cell in slot.CellsData)
            if (cell.IsFilled && Rect.Contains(corner + new Vec2(cell.PositionX, -cell.PositionY) * step)) return true;
        return false;
    }
}
