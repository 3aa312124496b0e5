namespace Quillet.Engine;

/// <summary>
/// Scroll offset and speed along one axis. The content follows the finger, slows down after release, resists beyond its ends and springs
/// back. The motion is the same at any frame rate.
/// </summary>
internal struct ScrollAxis
{
    /// <summary>How quickly the speed decays after release, per second.</summary>
    private const float Friction = 2.2f;

    /// <summary>How quickly the spring closes in on its target, per second.</summary>
    private const float SpringRate = 13;

    /// <summary>How quickly the measured speed adapts to the finger's, per second.</summary>
    private const float SpeedTrackingRate = 30;

    /// <summary>In units per second. Slower content counts as standing still.</summary>
    private const float StopSpeed = 8;

    /// <summary>In units. The spring snaps to its target from this distance.</summary>
    private const float SnapDistance = 0.2f;

    /// <summary>The share of the finger's movement that the content follows just beyond an end. Further out the share gets smaller.</summary>
    private const float FollowShare = 0.55f;

    /// <summary>From 0 at the start of the content to <see cref="MaxOffset"/>; outside that range while the player pulls it further.</summary>
    public float Offset;

    /// <summary>In units per second.</summary>
    public float Speed;

    public float MaxOffset;

    /// <summary>Length of the visible part of the content.</summary>
    public float ViewLength;

    /// <summary>The offset to which a spring pulls the content; null to let it roll freely.</summary>
    public float? Target;

    /// <summary>The offset at which the drag began, without the resistance beyond the ends.</summary>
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

    /// <param name="distance">How far the finger is from where the drag started.</param>
    public void Drag(float distance)
    {
        var wanted = dragStart + distance;
        var inside = Math.Clamp(wanted, 0, MaxOffset);
        Offset = inside + AddResistance(wanted - inside);
    }

    /// <summary>Updates the speed while the finger drags, so that the content keeps it after release.</summary>
    public void TrackSpeed(float seconds)
    {
        if (seconds <= 0) return;
        var currentSpeed = (Offset - trackedOffset) / seconds;
        Speed += (currentSpeed - Speed) * (1 - MathF.Exp(-SpeedTrackingRate * seconds));
        trackedOffset = Offset;
    }

    /// <summary>Moves the content on while nobody drags it.</summary>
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

    /// <summary>A critically damped spring: it reaches the destination as fast as possible without swinging past it.</summary>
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

    /// <summary>Returns how far the content moves beyond an end when the finger pulls it by this distance: always less than the visible length.</summary>
    private readonly float AddResistance(float distance)
    {
        if (ViewLength <= 0) return 0;
        var pull = Math.Abs(distance) * FollowShare / ViewLength;
        return Math.Sign(distance) * ViewLength * (1 - 1 / (pull + 1));
    }

    /// <summary>The inverse of <see cref="AddResistance"/>.</summary>
    private readonly float RemoveResistance(float overscroll)
    {
        if (ViewLength <= 0) return 0;
        // Limited, because no finite distance moves the content by its whole visible length.
        var overscrollShare = Math.Min(Math.Abs(overscroll) / ViewLength, 0.99f);
        return Math.Sign(overscroll) * ViewLength / FollowShare * (1 / (1 - overscrollShare) - 1);
    }
}
