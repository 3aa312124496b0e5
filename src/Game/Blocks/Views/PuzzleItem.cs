namespace Quillet.Game.Blocks;

/// <summary>
/// Displays a piece in its slot. The player drags it to the board; dragging starts as soon as the pointer is pressed. If the piece doesn't fit where
/// it is dropped, it returns to its slot. While pieces can be rotated, a click rotates the piece, and a drag or a long press picks it up.
/// </summary>
public sealed class PuzzleItem : Node, IPointerTarget, IDragTarget
{
    private const float LongPressDuration = 0.3f;

    /// <summary>If the player drops the piece this close to where they picked it up, it returns to its slot.</summary>
    private const float ReturnDistance = 20;

    private readonly GameManager game;
    private readonly PuzzleItemData slot;
    private readonly Chessboard board;
    private readonly PieceSprite sprite;

    /// <summary>A badge on the piece that tells the player that it can be rotated.</summary>
    private readonly Panel rotateBadge = new("Turns")
    {
        Picture = "ui/badge-green", Size = (68, 65), Position = (124, 80), Active = false,
        Children = [new Panel { Picture = "ui/refresh", Size = (40, 40), Y = 1 }],
    };

    /// <summary>The position of the pointer when the player picked up the piece.</summary>
    private Vec2 pickUpPosition;

    /// <summary>When the player pressed the pointer on the piece. Null if it isn't pressed.</summary>
    private double? pressTime;

    /// <param name="idleScale">The maximum scale of the piece while it is in its slot.</param>
    public PuzzleItem(GameManager game, PuzzleItemData slot, Chessboard board, float idleScale = 0.5f)
    {
        this.game = game;
        this.slot = slot;
        this.board = board;
        sprite = new(this, slot, idleScale);
        sprite.Reset();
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
    public void PopIn(float delay) => sprite.PopIn(delay);

    public void OnPress(Vec2 screenPosition) => pressTime = Stage.Clock.Time;

    public void OnRelease(Vec2 screenPosition, bool isInside)
    {
        pressTime = null;
        if (IsDragged) OnDragEnd(screenPosition);
        else if (isInside && game.Rotate(slot)) Sound.Instance?.Play(Sound.Block.PuzzleRotate, 1);
    }

    public void OnCancel()
    {
        pressTime = null;
        if (IsDragged) ReturnToSlot();
    }

    public void OnDragCancel() => OnCancel();

    public void OnDragStart(Vec2 screenPosition)
    {
        if (slot.IsEmpty || IsDragged) return;
        IsDragged = true;
        pickUpPosition = Picking.ScreenToLocal(this, screenPosition);
        DrawOrder = 1;
        sprite.GrowToBoardSize();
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
        pressTime = null;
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
        sprite.Draw(painter, hasShadow: IsDragged);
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
        var distance = (CommonConstant.PUZZLE_MOVE_OFFSET + piece.Height * 0.5f * CommonConstant.CELL_INTERVAL) * Chessboard.BoardScale;
        sprite.Position = Picking.ScreenToLocal(this, screenPosition) + new Vec2(0, distance);
    }

    private void ReturnToSlot()
    {
        IsDragged = false;
        game.ChessboardData.OnPuzzleItemEndDrag(slot);
        sprite.ReturnToSlot(() => DrawOrder = 0);
    }

    /// <summary>Moves the piece back to its slot without an animation, because the slot is about to become empty.</summary>
    private void ReturnToSlotAtOnce()
    {
        IsDragged = false;
        sprite.Reset();
        DrawOrder = 0;
        game.ChessboardData.OnPuzzleItemEndDrag(slot);
    }

    /// <summary>Lets the player pick up the piece with a long press, and then moves it with the pointer.</summary>
    private void UpdateLongPress()
    {
        if (pressTime is null) return;
        if (IsDragged) OnDrag(Stage.Input.PointerPosition);
        else if (Stage.Clock.Time - pressTime >= LongPressDuration) OnDragStart(Stage.Input.PointerPosition);
    }

    private sealed class Updater(PuzzleItem piece) : Component
    {
        protected override void OnUpdate() => piece.UpdateLongPress();
    }
}
