namespace Quillet.Engine;

/// <summary>The motion of scrolled content along both axes; see <see cref="ScrollAxis"/>.</summary>
internal struct ScrollMotion
{
    private ScrollAxis x, y;

    /// <summary>How far the content is scrolled, in units to the right and down.</summary>
    public Vec2 Offset
    {
        readonly get => new(x.Offset, y.Offset);
        set => (x.Offset, y.Offset) = value;
    }

    /// <summary>The speed of the content, in units per second.</summary>
    public readonly Vec2 Velocity => new(x.Speed, y.Speed);

    /// <summary>Whether a spring is pulling the content to an offset.</summary>
    public readonly bool HasSpring => x.Target is not null || y.Target is not null;

    /// <summary>The offset to which a spring pulls the content, or else the current offset.</summary>
    public readonly Vec2 Destination => new(x.Target ?? x.Offset, y.Target ?? y.Offset);

    public void SetSizes(Vec2 maxOffset, Vec2 viewSize)
    {
        x.MaxOffset = maxOffset.X;
        y.MaxOffset = maxOffset.Y;
        x.ViewLength = viewSize.X;
        y.ViewLength = viewSize.Y;
    }

    /// <summary>Makes a spring pull the content to an offset.</summary>
    public void SpringTo(Vec2 offset)
    {
        x.Target = offset.X;
        y.Target = offset.Y;
    }

    /// <summary>Stops the content where it is, and removes the spring.</summary>
    public void Stop()
    {
        x.Target = y.Target = null;
        ClearVelocity();
    }

    public void ClearVelocity() => x.Speed = y.Speed = 0;

    public void StartDrag()
    {
        x.StartDrag();
        y.StartDrag();
    }

    /// <summary>Moves the content horizontally while the player drags it.</summary>
    /// <param name="distance">How far the finger is from where the drag started.</param>
    public void DragX(float distance) => x.Drag(distance);

    /// <summary>Like <see cref="DragX"/>, for vertical drags.</summary>
    public void DragY(float distance) => y.Drag(distance);

    /// <summary>Measures the speed of the finger during a drag. The content keeps this speed after release.</summary>
    public void TrackVelocity(float seconds)
    {
        x.TrackSpeed(seconds);
        y.TrackSpeed(seconds);
    }

    /// <summary>Moves the content in each frame while the player isn't dragging it.</summary>
    public void Advance(float seconds)
    {
        x.Advance(seconds);
        y.Advance(seconds);
    }
}
