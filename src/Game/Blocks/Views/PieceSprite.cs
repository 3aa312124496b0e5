namespace Quillet.Game.Blocks;

/// <summary>Draws a piece in its slot or above the pointer, and animates it when it moves from one to the other.</summary>
/// <param name="node">The node of the slot. The piece is drawn relative to it.</param>
/// <param name="maxIdleScale">The maximum scale of the piece while it is in its slot.</param>
public sealed class PieceSprite(Node node, PuzzleItemData slot, float maxIdleScale)
{
    private const float MoveDuration = 0.2f;

    /// <summary>The maximum width and height of a piece while it is in its slot.</summary>
    private const float MaxIdleSize = 204;

    private float scale;
    private Tween? moveTween;

    /// <summary>The position of the piece's centre, relative to its slot.</summary>
    public Vec2 Position { get; set; }

    /// <summary>The scale of the piece while it is in its slot. Long pieces are smaller, so that every rotation fits into the slot.</summary>
    private float IdleScale
    {
        get
        {
            if (slot.PuzzleData is not { } piece) return maxIdleScale;
            return Math.Min(maxIdleScale, MaxIdleSize / (CommonConstant.CELL_INTERVAL * Math.Max(piece.Width, piece.Height)));
        }
    }

    /// <summary>Animates a new piece that appears in its slot.</summary>
    public void PopIn(float delay)
    {
        Position = Vec2.Zero;
        scale = 0;
        moveTween?.Kill();
        moveTween = node.TweenValue(0, IdleScale, MoveDuration, value => scale = value).Ease(Ease.BackOut).Delay(delay);
    }

    /// <summary>Changes the size of the piece to that of the board's cells.</summary>
    public void GrowToBoardSize()
    {
        moveTween?.Kill();
        moveTween = node.TweenValue(scale, Chessboard.BoardScale, MoveDuration, value => scale = value);
    }

    /// <summary>Moves the piece back to its slot, with an animation.</summary>
    public void ReturnToSlot(Action onCompleted)
    {
        var startPosition = Position;
        var startScale = scale;
        var endScale = IdleScale;
        moveTween?.Kill();
        moveTween = node.TweenValue(1, 0, MoveDuration, remaining =>
        {
            Position = startPosition * remaining;
            scale = endScale + (startScale - endScale) * remaining;
        }).Then(onCompleted);
    }

    /// <summary>Puts the piece into its slot without an animation.</summary>
    public void Reset()
    {
        moveTween?.Kill();
        Position = Vec2.Zero;
        scale = IdleScale;
    }

    public void Draw(Painter painter, bool hasShadow)
    {
        if (slot.PuzzleData is not { } piece) return;
        var step = CommonConstant.CELL_INTERVAL * scale;
        var corner = Position + new Vec2(-(piece.Width - 1) * step / 2, (piece.Height - 1) * step / 2);
        if (hasShadow) DrawShadow(painter, corner, step);
        foreach (var cell in slot.CellsData)
            if (cell.IsFilled) Cell.Draw(painter, cell, corner + new Vec2(cell.PositionX * step, -cell.PositionY * step), step);
    }

    private void DrawShadow(Painter painter, Vec2 corner, float step)
    {
        foreach (var cell in slot.CellsData)
        {
            if (!cell.IsFilled) continue;
            // The shadow of a cell is larger than the cell, and lies a little below it.
            var size = step * 1.6f;
            var left = corner.X + cell.PositionX * step - step * 0.75f;
            var bottom = corner.Y - cell.PositionY * step - step * 0.95f;
            painter.DrawPicture("ui/glow", new(left, bottom, size, size), new Color(0.1f, 0.05f, 0.2f, 0.4f));
        }
    }
}
