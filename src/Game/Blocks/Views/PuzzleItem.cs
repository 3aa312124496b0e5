namespace Quillet.Game.Blocks;

/// <summary>
/// Displays a piece in its slot. The player drags it to the board; dragging starts as soon as the pointer is pressed. If the piece doesn't fit where
/// it is dropped, it returns to its slot. While pieces can be rotated, a click rotates the piece, and a drag or a long press picks it up.
/// </summary>
public sealed class PuzzleItem : Node, IPointerTarget, IDragTarget
{
    private const float DragScale = Chessboard.BoardScale, MoveDuration = 0.2f, LongPressDuration = 0.3f;

    /// <summary>The maximum width and height of a piece while it is in its slot.</summary>
    private const float MaxIdleSize = 204;

    /// <summary>If the player drops the piece this close to where they picked it up, it returns to its slot.</summary>
    private const float ReturnDistance = 20;

    private readonly GameManager game;
    private readonly PuzzleItemData slot;
    private readonly Chessboard board;

    /// <summary>A badge on the piece that tells the player that it can be rotated.</summary>
    private readonly Panel rotateBadge = new("Turns")
    {
        Picture = "ui/badge-green", Size = (68, 65), Position = (124, 80), Active = false,
        Children = [new Panel { Picture = "ui/refresh", Size = (40, 40), Y = 1 }],
    };

    /// <summary>The position of the piece's centre, relative to its slot.</summary>
    private Vec2 piecePosition;

    private float pieceScale;
    private readonly float idleScale;

    /// <summary>The position of the pointer when the player picked up the piece.</summary>
    private Vec2 pickUpPosition;

    /// <summary>When the player pressed the pointer on the piece. 0 if it isn't pressed.</summary>
    private double pressTime;

    private Tween? moveTween;

    /// <param name="idleScale">The maximum scale of the piece while it is in its slot.</param>
    public PuzzleItem(GameManager game, PuzzleItemData slot, Chessboard board, float idleScale = 0.5f)
    {
        this.game = game;
        this.slot = slot;
        this.board = board;
        this.idleScale = idleScale;
        pieceScale = GetIdleScale();
        Name = $"Piece{slot.PuzzleItemNumber}";
        Size = (312, 290);
        Touchable = true;
        Add(rotateBadge);
        AddComponent(new Updater(this));
    }

    /// <summary>The holder, where the player can keep a piece for later.</summary>
    public PuzzleHolder? Holder { get; init; }

    /// <summary>Whether the player is dragging the piece.</summary>
    public bool IsDragged { get; private set; }

    private bool CanRotate => game.RotateMode && slot.CanRotate;

    // If the piece can be rotated, a press may be a click that rotates it. Otherwise, dragging starts immediately.
    public bool StartsDragOnPress => !slot.IsEmpty && game.GameStart && !CanRotate;
    public bool WantsDrag(Vec2 direction) => !slot.IsEmpty && game.GameStart;

    /// <summary>Animates a new piece that appears in its slot.</summary>
    public void PopIn(float delay)
    {
        piecePosition = Vec2.Zero;
        pieceScale = 0;
        moveTween?.Kill();
        moveTween = this.TweenValue(0, GetIdleScale(), MoveDuration, value => pieceScale = value).Ease(Ease.BackOut).Delay(delay);
    }

    public void OnPress(Vec2 screenPosition) => pressTime = Stage.Clock.Time;

    public void OnRelease(Vec2 screenPosition, bool isInside)
    {
        pressTime = 0;
        if (IsDragged) OnDragEnd(screenPosition);
        else if (isInside && game.Rotate(slot)) Sound.Instance?.Play(Sound.Block.PuzzleRotate, 1);
    }

    public void OnCancel()
    {
        pressTime = 0;
        if (IsDragged) ReturnToSlot();
    }

    public void OnDragCancel() => OnCancel();

    public void OnDragStart(Vec2 screenPosition)
    {
        if (slot.IsEmpty || IsDragged) return;
        IsDragged = true;
        pickUpPosition = Picking.ScreenToLocal(this, screenPosition);
        DrawOrder = 1;
        moveTween?.Kill();
        moveTween = this.TweenValue(pieceScale, DragScale, MoveDuration, value => pieceScale = value);
        game.ChessboardData.OnPuzzleItemBeginDrag(slot);
        OnDrag(screenPosition);
    }

    public void OnDrag(Vec2 screenPosition)
    {
        if (!IsDragged || slot.PuzzleData is not { } piece) return;
        MoveToPointer(screenPosition, piece);
        var (x, y) = GetBoardPosition(screenPosition, piece);
        game.ChessboardData.OnPuzzleItemDrag(slot, x, y);
    }

    public void OnDragEnd(Vec2 screenPosition)
    {
        pressTime = 0;
        if (!IsDragged || slot.PuzzleData is null) return;
        OnDrag(screenPosition);
        if (game.ChessboardData.Preview is { } place)
        {
            ReturnToSlotAtOnce();
            game.TryPlace(slot, place.PosX, place.PosY);
        }
        else if (!IsNearPickUpPosition(screenPosition) && Holder?.IsPuzzleEnterHolder(screenPosition, slot) == true)
        {
            ReturnToSlotAtOnce();
            Sound.Instance?.Play(Sound.Block.PuzzleHolder, 1);
            game.TryHold(slot);
        }
        else
        {
            Sound.Instance?.Play(Sound.Block.PuzzleDropOff, 1);
            ReturnToSlot();
        }
    }

    protected override void Draw(Painter painter, Vec2 size)
    {
        rotateBadge.Active = CanRotate && !IsDragged;
        if (slot.PuzzleData is not { } piece) return;
        var step = CommonConstant.CELL_INTERVAL * pieceScale;
        var corner = piecePosition + new Vec2(-(piece.Width - 1) * step / 2, (piece.Height - 1) * step / 2);
        if (IsDragged) DrawShadow(painter, corner, step);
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

    /// <summary>Returns the scale of the piece while it is in its slot. Long pieces are smaller, so that every rotation fits into the slot.</summary>
    private float GetIdleScale()
    {
        if (slot.PuzzleData is not { } piece) return idleScale;
        return Math.Min(idleScale, MaxIdleSize / (CommonConstant.CELL_INTERVAL * Math.Max(piece.Width, piece.Height)));
    }

    /// <summary>Returns the column and row of the board above which the dragged piece is, or <see cref="Chessboard.Outside"/>.</summary>
    private (int X, int Y) GetBoardPosition(Vec2 screenPosition, PuzzleData piece)
    {
        if (IsNearPickUpPosition(screenPosition)) return Chessboard.Outside;
        return IsOverTutorialPlace(screenPosition, piece) ? slot.LimitPosition : board.GetPositionInChessboard(screenPosition, piece);
    }

    /// <summary>
    /// Whether the pointer is over the cells that the tutorial highlights. The dragged piece is above the pointer, but many new players move the
    /// pointer to these cells instead of the piece. Therefore both are accepted.
    /// </summary>
    private bool IsOverTutorialPlace(Vec2 screenPosition, PuzzleData piece) =>
        slot.LimitPosition != PuzzleItemData.UnlimitPosition && board.IsOver(screenPosition, piece, slot.LimitPosition);

    private bool IsNearPickUpPosition(Vec2 screenPosition) => Vec2.Distance(Picking.ScreenToLocal(this, screenPosition), pickUpPosition) < ReturnDistance;

    /// <summary>Moves the dragged piece to its place above the pointer. <see cref="Chessboard.GetPositionInChessboard"/> relies on this distance.</summary>
    private void MoveToPointer(Vec2 screenPosition, PuzzleData piece)
    {
        var distance = (CommonConstant.PUZZLE_MOVE_OFFSET + piece.Height * 0.5f * CommonConstant.CELL_INTERVAL) * DragScale;
        piecePosition = Picking.ScreenToLocal(this, screenPosition) + new Vec2(0, distance);
    }

    private void ReturnToSlot()
    {
        IsDragged = false;
        game.ChessboardData.OnPuzzleItemEndDrag(slot);
        var startPosition = piecePosition;
        var startScale = pieceScale;
        var endScale = GetIdleScale();
        moveTween?.Kill();
        moveTween = this.TweenValue(1, 0, MoveDuration, remaining =>
        {
            piecePosition = startPosition * remaining;
            pieceScale = endScale + (startScale - endScale) * remaining;
        }).Then(() => DrawOrder = 0);
    }

    /// <summary>Moves the piece back to its slot without an animation, because the slot is about to become empty.</summary>
    private void ReturnToSlotAtOnce()
    {
        moveTween?.Kill();
        IsDragged = false;
        piecePosition = Vec2.Zero;
        pieceScale = GetIdleScale();
        DrawOrder = 0;
        game.ChessboardData.OnPuzzleItemEndDrag(slot);
    }

    /// <summary>Lets the player pick up the piece with a long press, and then moves it with the pointer.</summary>
    private void UpdateLongPress()
    {
        if (pressTime <= 0) return;
        if (IsDragged) OnDrag(Stage.Input.PointerPosition);
        else if (Stage.Clock.Time - pressTime >= LongPressDuration) OnDragStart(Stage.Input.PointerPosition);
    }

    private sealed class Updater(PuzzleItem piece) : Component
    {
        protected override void OnUpdate() => piece.UpdateLongPress();
    }
}
