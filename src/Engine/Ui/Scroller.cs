namespace Quillet.Engine;

public enum ScrollDirection { Vertical, Horizontal, Both }

/// <summary>
/// A window on something larger, moved by finger or wheel. Scrollers can lie in each other: a drag goes to the
/// innermost one that moves in its direction.
/// </summary>
public class Scroller : Node, IDragTarget, IWheelTarget, IWidget
{
    /// <summary>How far a step of the wheel leads.</summary>
    public static float WheelStep => Stage.Input.HasPreciseScrolling ? 24 : 120;

    private Node content = null!;
    private ScrollAxis x, y;
    private Vec2 shown;
    private Vec2 grabbed;
    private bool held;
    private Tween? tween;

    public Scroller()
    {
        Clip = Touchable = true;
        Content = new Node("Content");
    }

    public ScrollDirection Direction { get; set; }

    /// <summary>What is moved. Its size tells how far; it may change at any time.</summary>
    public Node Content
    {
        get => content;
        set
        {
            if (content.Exists()) content.DestroyNow();
            content = Add(value);
        }
    }

    /// <summary>Whether it follows the pointer. By code it can always be moved.</summary>
    public bool Enabled { get; set; } = true;

    /// <summary>How far it is scrolled, in units to the right and down.</summary>
    public Vec2 Offset
    {
        get => new(x.Offset, y.Offset);
        set
        {
            Halt();
            (x.Offset, y.Offset) = value;
            Show();
        }
    }

    /// <summary>How far it can be scrolled.</summary>
    public Vec2 Range
    {
        get
        {
            var room = content.RealSize - RealSize;
            return new(Direction == ScrollDirection.Vertical ? 0 : Math.Max(room.X, 0), Direction == ScrollDirection.Horizontal ? 0 : Math.Max(room.Y, 0));
        }
    }

    /// <summary>How far it is scrolled: 0 at the start, 1 at the end.</summary>
    public float ScrollProgress
    {
        get => GetMainAxis(Range) is var range and > 0 ? GetMainAxis(Offset) / range : 0;
        set => Offset = AlongMainAxis(value * GetMainAxis(Range));
    }

    /// <summary>Units a second.</summary>
    public Vec2 Velocity => new(x.Speed, y.Speed);
    public bool Held => held;
    /// <summary>How far the finger has pulled it on since it was grabbed, ends or not.</summary>
    public Vec2 DragDelta { get; private set; }

    /// <summary>Told whenever it has moved.</summary>
    public Action? Scrolled { get; set; }
    public Action? Grabbed { get; set; }
    public Action? Released { get; set; }

    /// <summary>Glides there in so much time, unless the player grabs it.</summary>
    public Tween ScrollTo(Vec2 offset, float seconds)
    {
        var from = Offset;
        Halt();
        return tween = this.TweenValue(0, 1, seconds, share =>
        {
            (x.Offset, y.Offset) = Vec2.Lerp(from, offset, share);
            Show();
        }).Ease(Ease.CubicInOut);
    }

    /// <summary>Brings a node of the content into the middle, as far as the ends allow.</summary>
    public void ScrollTo(Node node, float seconds = 0)
    {
        // It may have come in this very frame.
        (content as Layout)?.UpdateLayout();
        var middle = content.ToLocal(node.ToWorld(node.Rect.Center)) - content.Rect.Min;
        var to = ClampOffset(new(middle.X - RealSize.X / 2, content.RealSize.Y - middle.Y - RealSize.Y / 2));
        if (seconds > 0) ScrollTo(to, seconds);
        else Offset = to;
    }

    /// <summary>The part of a point or a size that lies in the way of scrolling.</summary>
    protected float GetMainAxis(Vec2 of) => Direction == ScrollDirection.Horizontal ? of.X : of.Y;
    protected Vec2 AlongMainAxis(float main) => Direction == ScrollDirection.Horizontal ? (main, 0) : (0, main);

    protected Vec2 ClampOffset(Vec2 offset)
    {
        var range = Range;
        return (Math.Clamp(offset.X, 0, range.X), Math.Clamp(offset.Y, 0, range.Y));
    }

    /// <summary>Lets a spring draw it there.</summary>
    protected void SpringTo(Vec2 offset)
    {
        Halt();
        (x.Target, y.Target) = (offset.X, offset.Y);
    }

    /// <summary>The finger has left it, with the speed that it has now.</summary>
    protected virtual void OnReleased() { }
    /// <summary>The content stands at another place, or the own size has changed.</summary>
    protected virtual void OnContentPlaced() { }

    protected override void OnActiveChanged(bool alive)
    {
        if (alive)
        {
            Stage.Widgets.Add(this);
            Settle();
        }
        else (held, x.Speed, y.Speed) = (false, 0, 0);
    }

    void IWidget.UpdateLayout() => Settle();

    private void Settle()
    {
        var (range, view, seconds) = (Range, RealSize, Stage.Clock.RealDelta);
        (x.End, x.ViewLength, y.End, y.ViewLength) = (range.X, view.X, range.Y, view.Y);
        if (held)
        {
            x.TrackSpeed(seconds);
            y.TrackSpeed(seconds);
        }
        else if (tween is not { IsDone: false })
        {
            x.Advance(seconds);
            y.Advance(seconds);
        }
        Show();
    }

    private void Show()
    {
        // Where there is less than the window holds, it stands at the start, or in the middle of the other direction.
        content.Anchor = Direction switch { ScrollDirection.Vertical => Anchor.Top, ScrollDirection.Horizontal => Anchor.Left, _ => Anchor.TopLeft };
        content.Pivot = content.Anchor.Min;
        content.Position = new(-x.Offset, y.Offset);
        var now = Offset;
        var moved = now != shown;
        shown = now;
        OnContentPlaced();
        if (moved) Scrolled?.Invoke();
    }

    private void Halt()
    {
        tween?.Kill();
        (x.Target, y.Target, x.Speed, y.Speed) = (null, null, 0, 0);
    }

    // ---- pointer ----

    // What the wheel or a turned page brings can be clicked on before it rests.
    bool IDragTarget.StartsDragOnPress => Enabled && x.Target is null && y.Target is null && Velocity.Length > 60;

    bool IDragTarget.WantsDrag(Vec2 direction)
    {
        var range = Range;
        if (!Enabled) return false;
        return Math.Abs(direction.X) > Math.Abs(direction.Y) ? range.X > 0 : range.Y > 0;
    }

    void IDragTarget.OnDragStart(Vec2 screen)
    {
        Halt();
        (held, DragDelta) = (true, Vec2.Zero);
        grabbed = Picking.ScreenToLocal(this, screen);
        x.StartDrag();
        y.StartDrag();
        Grabbed?.Invoke();
    }

    void IDragTarget.OnDrag(Vec2 screen)
    {
        var way = Picking.ScreenToLocal(this, screen) - grabbed;
        DragDelta = (-way.X, way.Y);
        if (Direction != ScrollDirection.Vertical) x.Drag(DragDelta.X);
        if (Direction != ScrollDirection.Horizontal) y.Drag(DragDelta.Y);
        Show();
    }

    void IDragTarget.OnDragEnd(Vec2 screen)
    {
        held = false;
        OnReleased();
        Released?.Invoke();
    }

    /// <summary>It rests where it is, and pages don't turn.</summary>
    void IDragTarget.OnDragCancel()
    {
        (DragDelta, x.Speed, y.Speed) = (Vec2.Zero, 0, 0);
        ((IDragTarget)this).OnDragEnd(default);
    }

    bool IWheelTarget.OnWheel(Vec2 steps)
    {
        // A wheel knows only up and down. A way that leads rather aside, over a touchpad, is for what lies side by side.
        var way = Direction != ScrollDirection.Horizontal ? steps.Y : Math.Abs(steps.X) > Math.Abs(steps.Y) ? steps.X : LiesInVertical() ? 0 : steps.Y;
        if (!Enabled || GetMainAxis(Range) <= 0 || way == 0) return false;
        OnWheel(way);
        return true;
    }

    protected virtual void OnWheel(float steps)
    {
        var to = ClampOffset(new Vec2(x.Target ?? x.Offset, y.Target ?? y.Offset) - AlongMainAxis(steps * WheelStep));
        // A touchpad tells of a swipe in each frame: if it began from rest every time, it would hardly move until the fingers have left.
        if ((x.Target ?? y.Target) is null) Halt();
        (x.Target, y.Target) = (to.X, to.Y);
    }

    /// <summary>Over a strip in a list, the wheel turns the list.</summary>
    private bool LiesInVertical()
    {
        for (var node = Parent; node is not null; node = node.Parent)
            if (node is Scroller { Direction: not ScrollDirection.Horizontal }) return true;
        return false;
    }
}
