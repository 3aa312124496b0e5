namespace Quillet.Engine;

public enum ScrollDirection { Vertical, Horizontal, Both }

/// <summary>
/// Shows a part of a larger node, which the player scrolls by dragging or with the wheel. Inside another scroller, it only handles drags in its own
/// direction.
/// </summary>
public class Scroller : Node, IDragTarget, IWheelTarget, IWidget
{
    /// <summary>If the content moves faster than this, a press only stops it and isn't a click. In units per second.</summary>
    private const float CatchSpeed = 60;

    private Node content = null!;
    private ScrollMotion motion;

    /// <summary>The offset at which the content was last placed.</summary>
    private Vec2 placedOffset;

    /// <summary>Where the player started to drag, relative to the node's pivot.</summary>
    private Vec2 dragStart;

    private Tween? tween;

    public Scroller()
    {
        ClipsChildren = true;
        Touchable = true;
        Content = new Node("Content");
    }

    /// <summary>How far one step of the wheel scrolls, in units.</summary>
    public static float WheelStep => Stage.Input.HasPreciseScrolling ? 24 : 120;

    public ScrollDirection Direction { get; set; }

    /// <summary>The node that is scrolled. Its size may change at any time. Setting another node destroys the old one.</summary>
    public Node Content
    {
        get => content;
        set
        {
            if (content.Exists()) content.DestroyNow();
            content = Add(value);
        }
    }

    /// <summary>Whether the player can scroll. Code can always do so.</summary>
    public bool Enabled { get; set; } = true;

    /// <summary>How far the content is scrolled, in units to the right and down.</summary>
    public Vec2 Offset
    {
        get => motion.Offset;
        set
        {
            StopMotion();
            motion.Offset = value;
            PlaceContent();
        }
    }

    /// <summary>The largest possible offset, at the end of the content. It is 0 in a direction that can't be scrolled.</summary>
    public Vec2 MaxOffset
    {
        get
        {
            var hiddenSize = content.RealSize - RealSize;
            return new(CanScrollX ? Math.Max(hiddenSize.X, 0) : 0, CanScrollY ? Math.Max(hiddenSize.Y, 0) : 0);
        }
    }

    private bool CanScrollX => Direction != ScrollDirection.Vertical;
    private bool CanScrollY => Direction != ScrollDirection.Horizontal;

    /// <summary>How far the content is scrolled: from 0 at its start to 1 at its end. Can only be set when the list is in the scene.</summary>
    public float ScrollProgress
    {
        get
        {
            var length = GetMainAxis(MaxOffset);
            return length > 0 ? GetMainAxis(Offset) / length : 0;
        }
        set => Offset = AlongMainAxis(value * GetMainAxis(MaxOffset));
    }

    /// <summary>The speed of the content, in units per second.</summary>
    public Vec2 Velocity => motion.Velocity;

    /// <summary>Whether the player is dragging the content.</summary>
    public bool IsDragged { get; private set; }

    /// <summary>
    /// How far the player has dragged in the current or last drag. Positive towards the end of the content. Can be larger than the content itself.
    /// </summary>
    public Vec2 DragDistance { get; private set; }

    /// <summary>Called whenever the content was scrolled.</summary>
    public Action? Scrolled { get; set; }

    /// <summary>Scrolls to an offset with an animation. It stops if the player starts to drag.</summary>
    public Tween ScrollTo(Vec2 offset, float seconds)
    {
        var from = Offset;
        StopMotion();
        tween = this.TweenValue(0, 1, seconds, progress =>
        {
            motion.Offset = Vec2.Lerp(from, offset, progress);
            PlaceContent();
        }).Ease(Ease.CubicInOut);
        return tween;
    }

    /// <summary>Scrolls until a node of the content is in the middle of the view, or as close to it as possible.</summary>
    public void ScrollTo(Node node, float seconds = 0)
    {
        // If the node was added in this frame, the layout must place it first.
        (content as Layout)?.UpdateLayout();
        var center = content.ToLocal(node.ToWorld(node.Rect.Center)) - content.Rect.Min;
        var offset = ClampOffset(new(center.X - RealSize.X / 2, content.RealSize.Y - center.Y - RealSize.Y / 2));
        if (seconds > 0) ScrollTo(offset, seconds);
        else Offset = offset;
    }

    /// <summary>Returns the X or the Y of a point or size, depending on the scroll direction.</summary>
    protected float GetMainAxis(Vec2 vector) => Direction == ScrollDirection.Horizontal ? vector.X : vector.Y;

    /// <summary>Returns a vector of the given length in the scroll direction.</summary>
    protected Vec2 AlongMainAxis(float length) => Direction == ScrollDirection.Horizontal ? (length, 0) : (0, length);

    protected Vec2 ClampOffset(Vec2 offset)
    {
        var maxOffset = MaxOffset;
        return (Math.Clamp(offset.X, 0, maxOffset.X), Math.Clamp(offset.Y, 0, maxOffset.Y));
    }

    /// <summary>Places a child of the content.</summary>
    /// <param name="offset">The distance of its upper left corner from that of the content, to the right and down.</param>
    protected static void PlaceChild(Node child, Vec2 offset, Vec2 size)
    {
        child.Anchor = Anchor.TopLeft;
        child.Size = size;
        child.Position = (offset.X + child.Pivot.X * size.X, -offset.Y - (1 - child.Pivot.Y) * size.Y);
    }

    /// <summary>Makes a spring pull the content to an offset.</summary>
    protected void SpringTo(Vec2 offset)
    {
        StopMotion();
        motion.SpringTo(offset);
    }

    /// <summary>Called when the player ends a drag. <see cref="Velocity"/> is still the speed of the drag.</summary>
    protected virtual void OnReleased() { }

    /// <summary>Called in each frame, and whenever code changes the offset.</summary>
    protected virtual void OnContentPlaced() { }

    protected override void OnActiveChanged(bool isActive)
    {
        if (isActive)
        {
            Stage.Widgets.Add(this);
            Update();
        }
        else
        {
            IsDragged = false;
            motion.ClearVelocity();
        }
    }

    void IWidget.UpdateLayout() => Update();

    private void Update()
    {
        motion.SetSizes(MaxOffset, RealSize);
        var isAnimated = tween is { IsDone: false };
        if (IsDragged) motion.TrackVelocity(Stage.Clock.RealDelta);
        else if (!isAnimated) motion.Advance(Stage.Clock.RealDelta);
        PlaceContent();
    }

    private void PlaceContent()
    {
        // If the content is smaller than the scroller, it lies at the start of the scroll direction. Across the scroll direction, it is centred.
        content.Anchor = Direction switch
        {
            ScrollDirection.Vertical => Anchor.Top,
            ScrollDirection.Horizontal => Anchor.Left,
            _ => Anchor.TopLeft,
        };
        content.Pivot = content.Anchor.Min;
        var offset = Offset;
        content.Position = new(-offset.X, offset.Y);
        var hasMoved = offset != placedOffset;
        placedOffset = offset;
        OnContentPlaced();
        if (hasMoved) Scrolled?.Invoke();
    }

    private void StopMotion()
    {
        tween?.Kill();
        motion.Stop();
    }

    // ---- pointer ----

    // A press stops fast content. But while a spring moves the content, for example after a wheel event, the player can already click on it.
    bool IDragTarget.StartsDragOnPress => Enabled && !motion.HasSpring && Velocity.Length > CatchSpeed;

    bool IDragTarget.WantsDrag(Vec2 direction)
    {
        if (!Enabled) return false;
        var isHorizontal = Math.Abs(direction.X) > Math.Abs(direction.Y);
        return isHorizontal ? MaxOffset.X > 0 : MaxOffset.Y > 0;
    }

    void IDragTarget.OnDragStart(Vec2 screenPosition)
    {
        StopMotion();
        IsDragged = true;
        DragDistance = Vec2.Zero;
        dragStart = Picking.ScreenToLocal(this, screenPosition);
        motion.StartDrag();
    }

    void IDragTarget.OnDrag(Vec2 screenPosition)
    {
        var distance = Picking.ScreenToLocal(this, screenPosition) - dragStart;
        DragDistance = (-distance.X, distance.Y);
        if (CanScrollX) motion.DragX(DragDistance.X);
        if (CanScrollY) motion.DragY(DragDistance.Y);
        PlaceContent();
    }

    void IDragTarget.OnDragEnd(Vec2 screenPosition)
    {
        IsDragged = false;
        OnReleased();
    }

    /// <summary>
    /// Stops the content where it is. The drag didn't end normally, so its distance is reset. Otherwise, a pager would turn the page.
    /// </summary>
    void IDragTarget.OnDragCancel()
    {
        DragDistance = Vec2.Zero;
        motion.ClearVelocity();
        ((IDragTarget)this).OnDragEnd(default);
    }

    bool IWheelTarget.OnWheel(Vec2 steps)
    {
        var mainSteps = GetMainSteps(steps);
        if (!Enabled || GetMainAxis(MaxOffset) <= 0 || mainSteps == 0) return false;
        OnWheel(mainSteps);
        return true;
    }

    /// <summary>Returns how many wheel steps this scroller should use. A mouse wheel only has vertical steps, a touchpad has both.</summary>
    private float GetMainSteps(Vec2 steps)
    {
        if (Direction != ScrollDirection.Horizontal) return steps.Y;
        if (Math.Abs(steps.X) > Math.Abs(steps.Y)) return steps.X;
        // If this scroller is part of a vertical list, vertical steps scroll that list instead.
        return IsInVerticalScroller() ? 0 : steps.Y;
    }

    /// <param name="steps">Positive towards the start of the content.</param>
    protected virtual void OnWheel(float steps)
    {
        var target = ClampOffset(motion.Destination - AlongMainAxis(steps * WheelStep));
        // A touchpad sends an event in each frame. If each event stopped the spring, the content would hardly move.
        if (!motion.HasSpring) StopMotion();
        motion.SpringTo(target);
    }

    private bool IsInVerticalScroller()
    {
        for (var node = Parent; node is not null; node = node.Parent)
            if (node is Scroller { Direction: not ScrollDirection.Horizontal }) return true;
        return false;
    }
}
