namespace Quillet.Game.Blocks;

/// <summary>
/// A piece on offer. Touched, it is above the pointer at once and grows to the size of the board; let go where it was picked up or
/// where it doesn't fit, it glides home. While pieces can be turned, a tap turns it, and a hold or a move picks it up.
/// </summary>
public sealed class PuzzleItem : Node, IPointerTarget, IDragTarget
{
    private const float DragScale = Chessboard.BoardScale, ScaleTime = 0.2f, HoldTime = 0.3f, Room = 204;
    /// <summary>So near to where it was picked up, letting go puts it back.</summary>
    private const float HomeSpot = 20;

    private readonly GameManager game;
    private readonly PuzzleItemData slot;
    private readonly Chessboard board;
    /// <summary>At the corner of its plate.</summary>
    private readonly Panel turns = new("Turns")
    {
        Picture = "ui/badge-green", Size = (68, 65), Position = (124, 80), Active = false,
        Children = [new Panel { Picture = "ui/refresh", Size = (40, 40), Y = 1 }],
    };

    private Vec2 at, pickedUp;
    private readonly float idleScale;
    private float size;
    private bool held;
    private double pressed;
    private Tween? moving;

    /// <param name="idleScale">How large it lies there.</param>
    public PuzzleItem(GameManager game, PuzzleItemData slot, Chessboard board, float idleScale = 0.5f)
    {
        (this.game, this.slot, this.board, this.idleScale) = (game, slot, board, idleScale);
        size = Idle;
        (Name, Size, Touchable) = ($"Piece{slot.PuzzleItemNumber}", (312, 290), true);
        Add(turns);
        AddComponent(new Stepper(this));
    }

    /// <summary>Where it can be put aside.</summary>
    public PuzzleHolder? Holder { get; init; }
    /// <summary>Whether it hangs above the pointer.</summary>
    public bool IsHeld => held;

    /// <summary>A long one lies smaller, so that it keeps within its place whichever way it is turned.</summary>
    private float Idle => slot.PuzzleData is { } puzzle
        ? Math.Min(idleScale, Room / (CommonConstant.CELL_INTERVAL * Math.Max(puzzle.Width, puzzle.Height)))
        : idleScale;

    private bool CanTurn => game.RotateMode && slot.CanRotate;

    // Outside of the mode for turning there is nothing that a touch could mean but to take it.
    public bool StartsDragOnPress => !slot.IsEmpty && game.GameStart && !CanTurn;
    public bool WantsDrag(Vec2 direction) => !slot.IsEmpty && game.GameStart;

    /// <summary>A new piece pops in.</summary>
    public void PopIn(float delay)
    {
        (at, size) = (Vec2.Zero, 0);
        moving?.Kill();
        moving = this.TweenValue(0, Idle, ScaleTime, value => size = value).Ease(Ease.BackOut).Delay(delay);
    }

    public void OnPress(Vec2 screen) => pressed = Stage.Clock.Time;

    public void OnRelease(Vec2 screen, bool inside)
    {
        pressed = 0;
        if (held) OnDragEnd(screen);
        else if (inside && game.Rotate(slot)) Sound.instance?.Play(Sound.Block.PuzzleRotate, 1);
    }

    public void OnCancel()
    {
        pressed = 0;
        if (held) GoHome();
    }

    public void OnDragCancel() => OnCancel();

    public void OnDragStart(Vec2 screen)
    {
        if (slot.IsEmpty || held) return;
        (held, pickedUp) = (true, Picking.ScreenToLocal(this, screen));
        Order = 1;
        moving?.Kill();
        moving = this.TweenValue(size, DragScale, ScaleTime, value => size = value);
        game.ChessboardData.OnPuzzleItemBeginDrag(slot);
        OnDrag(screen);
    }

    public void OnDrag(Vec2 screen)
    {
        if (!held || slot.PuzzleData is not { } puzzle) return;
        Follow(screen, puzzle);
        var (x, y) = IsHome(screen) ? Chessboard.Outside : IsTaught(screen, puzzle) ? slot.LimitPosition : board.GetPositionInChessboard(screen, puzzle);
        game.ChessboardData.OnPuzzleItemDrag(slot, x, y);
    }

    public void OnDragEnd(Vec2 screen)
    {
        pressed = 0;
        if (!held || slot.PuzzleData is null) return;
        OnDrag(screen);
        if (game.ChessboardData.Preview is not { } place)
        {
            if (!IsHome(screen) && Holder?.IsPuzzleEnterHolder(screen, slot) == true)
            {
                Rest();
                game.ChessboardData.OnPuzzleItemEndDrag(slot);
                Sound.instance?.Play(Sound.Block.PuzzleHolder, 1);
                game.TryHold(slot);
                return;
            }
            Sound.instance?.Play(Sound.Block.PuzzleDropOff, 1);
            GoHome();
            return;
        }
        Rest();
        game.ChessboardData.OnPuzzleItemEndDrag(slot);
        game.TryPlace(slot, place.PosX, place.PosY);
    }

    protected override void Draw(Painter to, Vec2 size)
    {
        turns.Active = CanTurn && !held;
        if (slot.PuzzleData is not { } puzzle) return;
        var step = CommonConstant.CELL_INTERVAL * this.size;
        var corner = at + new Vec2(-(puzzle.Width - 1) * step / 2, (puzzle.Height - 1) * step / 2);
        if (held) DrawShadow(to, corner, step);
        foreach (var cell in slot.CellsData)
            if (cell.IsFilled) Cell.Draw(to, cell, corner + new Vec2(cell.PositionX * step, -cell.PositionY * step), step);
    }

    private void DrawShadow(Painter to, Vec2 corner, float step)
    {
        foreach (var cell in slot.CellsData)
            if (cell.IsFilled)
                to.Picture("ui/glow",
                    new(corner.X + cell.PositionX * step - step * 0.75f, corner.Y - cell.PositionY * step - step * 0.95f, step * 1.6f, step * 1.6f),
                    new Color(0.1f, 0.05f, 0.2f, 0.4f));
    }

    /// <summary>Who is new to it brings the pointer to the place that a lesson marks, and not the piece.</summary>
    private bool IsTaught(Vec2 screen, PuzzleData puzzle) =>
        slot.LimitPosition != PuzzleItemData.UnlimitPosition && board.IsOver(screen, puzzle, slot.LimitPosition);

    private bool IsHome(Vec2 screen) => Vec2.Distance(Picking.ScreenToLocal(this, screen), pickedUp) < HomeSpot;

    /// <summary>Its lower edge hangs above the pointer, as high as the board reckons with.</summary>
    private void Follow(Vec2 screen, PuzzleData puzzle) =>
        at = Picking.ScreenToLocal(this, screen) + new Vec2(0, (CommonConstant.PUZZLE_MOVE_OFFSET + puzzle.Height * 0.5f * CommonConstant.CELL_INTERVAL) * DragScale);

    private void GoHome()
    {
        held = false;
        game.ChessboardData.OnPuzzleItemEndDrag(slot);
        var (from, scale, idle) = (at, size, Idle);
        moving?.Kill();
        moving = this.TweenValue(1, 0, ScaleTime, value => (at, size) = (from * value, idle + (scale - idle) * value)).Then(() => Order = 0);
    }

    private void Rest()
    {
        moving?.Kill();
        (held, at, size, Order) = (false, Vec2.Zero, Idle, 0);
    }

    /// <summary>A piece that can be turned is picked up by holding it, too.</summary>
    private void Step()
    {
        if (pressed > 0 && !held && Stage.Clock.Time - pressed >= HoldTime) OnDragStart(Stage.Input.PointerPosition);
        else if (held && pressed > 0) OnDrag(Stage.Input.PointerPosition);
    }

    private sealed class Stepper(PuzzleItem piece) : Component
    {
        protected override void OnUpdate() => piece.Step();
    }
}
