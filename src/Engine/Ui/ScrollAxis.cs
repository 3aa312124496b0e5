namespace Quillet.Engine;

/// <summary>
/// Scrolls content along one axis. The content follows the finger, keeps rolling after release, resists beyond its ends and springs back. It moves in
/// the same way at any frame rate.
/// </summary>
internal struct ScrollAxis
{
    /// <summary>How quickly the content slows down after the player has released it, per second.</summary>
    private const float Friction = 2.2f;

    /// <summary>How quickly the spring pulls the content to its target, per second.</summary>
    private const float SpringRate = 13;

    /// <summary>How quickly the measured speed follows the speed of the finger, per second.</summary>
    private const float SpeedTrackingRate = 30;

    /// <summary>Content that is slower than this counts as standing still. In units per second.</summary>
    private const float StopSpeed = 8;

    /// <summary>At this distance from its target, the content jumps there. In units.</summary>
    private const float SnapDistance = 0.2f;

    /// <summary>
    /// How far the content follows the finger beyond its end, as a share of the finger's movement. The share gets smaller further out.
    /// </summary>
    private const float FollowShare = 0.55f;

    /// <summary>How far the content is scrolled, from 0 to <see cref="MaxOffset"/>. The player can pull it a little further, against a resistance.</summary>
    public float Offset;

    /// <summary>The speed of the content, in units per second.</summary>
    public float Speed;

    public float MaxOffset;

    /// <summary>Length of the visible part of the content.</summary>
    public float ViewLength;

    /// <summary>The offset to which a spring pulls the content. If null, the content rolls freely.</summary>
    public float? Target;

    /// <summary>The offset at which the drag began, calculated as if the content didn't resist beyond its ends.</summary>
    private float dragStart;

    /// <summary>The offset at the last call of <see cref="TrackSpeed"/>.</summary>
    private float trackedOffset;

    public void StartDrag()
    {
        Target = null;
        Speed = 0;
        trackedOffset = Offset;
        var overscroll = Offset - Math.Clamp(Offset, 0, MaxOffset);
        dragStart = Offset - overscroll + RemoveResistance(overscroll);
    }

    /// <summary>Moves the content while the player drags it.</summary>
    /// <param name="distance">How far the finger is from where the drag started.</param>
    public void Drag(float distance)
    {
        var wanted = dragStart + distance;
        var inside = Math.Clamp(wanted, 0, MaxOffset);
        Offset = inside + AddResistance(wanted - inside);
    }

    /// <summary>Measures the speed of the finger during a drag. The content keeps this speed after release.</summary>
    public void TrackSpeed(float seconds)
    {
        if (seconds <= 0) return;
        var currentSpeed = (Offset - trackedOffset) / seconds;
        Speed += (currentSpeed - Speed) * (1 - MathF.Exp(-SpeedTrackingRate * seconds));
        trackedOffset = Offset;
    }

    /// <summary>Moves the content in each frame while the player isn't dragging it.</summary>
    public void Advance(float seconds)
    {
        var inside = Math.Clamp(Offset, 0, MaxOffset);
        if (Target is null && Offset == inside) Roll(seconds);
        else SpringTo(Target ?? inside, seconds);
    }

    private void Roll(float seconds)
    {
        var decay = MathF.Exp(-Friction * seconds);
        Offset += Speed * (1 - decay) / Friction;
        Speed = Math.Abs(Speed) < StopSpeed ? 0 : Speed * decay;
    }

    /// <summary>Pulls the content to an offset with a spring that doesn't swing past it (critically damped).</summary>
    private void SpringTo(float destination, float seconds)
    {
        var distance = Offset - destination;
        var decay = MathF.Exp(-SpringRate * seconds);
        var push = Speed + SpringRate * distance;
        Offset = destination + (distance + push * seconds) * decay;
        Speed = (Speed - SpringRate * push * seconds) * decay;
        if (Math.Abs(Offset - destination) > SnapDistance || Math.Abs(Speed) > StopSpeed) return;
        Offset = destination;
        Speed = 0;
        Target = null;
    }

    /// <summary>
    /// Returns how far the content moves beyond its end when the finger pulls it by a distance. The result is always less than the visible length.
    /// </summary>
    private readonly float AddResistance(float distance)
    {
        if (ViewLength <= 0) return 0;
        var pull = Math.Abs(distance) * FollowShare / ViewLength;
        return Math.Sign(distance) * ViewLength * (1 - 1 / (pull + 1));
    }

    /// <summary>
    /// Returns how far the finger must pull the content to move it this far beyond its end. This is the inverse of <see cref="AddResistance"/>.
    /// </summary>
    private readonly float RemoveResistance(float overscroll)
    {
        if (ViewLength <= 0) return 0;
        // The share must stay below 1, because no finger can pull the content by its whole visible length.
        var overscrollShare = Math.Min(Math.Abs(overscroll) / ViewLength, 0.99f);
        return Math.Sign(overscroll) * ViewLength / FollowShare * (1 / (1 - overscrollShare) - 1);
    }
}
