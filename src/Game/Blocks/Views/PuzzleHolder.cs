namespace Quillet.Game.Blocks;

/// <summary>Displays the holder, where the player can keep a piece for later. Hidden while the holder is locked.</summary>
public sealed class PuzzleHolder : Node
{
    private const float IdleScale = 0.33f;

    private readonly GameManager game;

    public PuzzleHolder(GameManager game, Chessboard board)
    {
        this.game = game;
        Name = "Holder";
        Size = (312, 222);
        Active = !game.PuzzleHolderData.Locked;
        Add(new Panel { Picture = "ui/box-40", Anchor = Anchor.Fill, Color = Color.White.Fade(0.42f) });
        Add(new PuzzleItem(game, game.PuzzleHolderData.PuzzleItemData, board, IdleScale));
    }

    /// <summary>Returns whether the player can drop the dragged piece into the holder: the holder is free, and the piece is above it.</summary>
    public bool IsPuzzleEnterHolder(Vec2 screenPosition, PuzzleItemData slot)
    {
        if (!game.PuzzleHolderData.CanTake(slot) || slot.PuzzleData is not { } piece) return false;
        const float step = CommonConstant.CELL_INTERVAL * Chessboard.BoardScale;
        var pointer = Picking.ScreenToLocal(this, screenPosition);
        var corner = new Vec2(pointer.X - (piece.Width - 1) * step / 2,
            pointer.Y + CommonConstant.PUZZLE_MOVE_OFFSET * Chessboard.BoardScale + (piece.Height - 0.5f) * step);
        foreach (var cell in slot.CellsData)
            if (cell.IsFilled && Rect.Contains(corner + new Vec2(cell.PositionX, -cell.PositionY) * step)) return true;
        return false;
    }
}
