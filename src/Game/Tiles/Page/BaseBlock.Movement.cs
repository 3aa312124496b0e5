namespace Quillet.Game.Tiles;

// Moves the tile on the board, and into the tray.
public sealed partial class BaseBlock
{
    private const float MinFlightDuration = 0.3f, MaxFlightDuration = 0.6f, FlightSpeed = 1800, ShakeDuration = 0.5f;

    // A tile flies into the tray with a hop: it first rises by HopHeight, and then falls. The rise takes HopPeakShare of the flight's duration.
    private const float HopHeight = 200, HopPeakShare = 0.2f;

    private Tween? moveTween, shakeTween;

    // The duration of the tile's movement in seconds, and its progress from 0 to 1.
    private float moveDuration, moveProgress;
    private Vec2 moveTarget;

    /// <summary>Whether the tile is moving to another position.</summary>
    public bool IsFlying => moveTween is { IsDone: false };

    /// <summary>The position to which the tile is moving, or its position if it isn't moving.</summary>
    public Vec2 Destination => IsFlying ? moveTarget : Position;

    /// <summary>
    /// Moves the tile into the tray with a hop. If the tile is already on its way, only its target changes, and it arrives at the same time as before.
    /// </summary>
    /// <returns>The duration in seconds; 0 if the tile is already moving to the target.</returns>
    public float MoveToSelectArea(Vec2 target)
    {
        var isRedirected = IsFlying;
        if (isRedirected && target == moveTarget) return 0;
        var start = Position;
        var startScale = Scale.X;
        var duration = isRedirected ? moveDuration * (1 - moveProgress) : GetFlightDuration(start, target);
        StartMovement(target, duration, progress =>
        {
            var x = start.X + (target.X - start.X) * progress;
            var y = isRedirected ? float.Lerp(start.Y, target.Y, progress) : GetHopY(start.Y, target.Y, progress);
            Position = (x, y);
            Scale = Vec2.One * float.Lerp(startScale, selectScale, progress);
        });
        return duration;
    }

    /// <summary>Moves the tile in a straight line to a position in its parent.</summary>
    public Tween GlideTo(Vec2 target, float scale, float seconds)
    {
        var start = Position;
        var startScale = Scale.X;
        return StartMovement(target, seconds, progress =>
        {
            Position = Vec2.Lerp(start, target, progress);
            Scale = Vec2.One * float.Lerp(startScale, scale, progress);
        });
    }

    /// <summary>Moves the tile to a position at once, without an animation.</summary>
    public void PutAt(Vec2 position, float scale)
    {
        moveTween?.Kill();
        shakeTween?.Kill();
        Position = position;
        Scale = (scale, scale);
    }

    /// <summary>Shakes the tile, to show that the player can't take it.</summary>
    public void Shake()
    {
        if (!IsFlying) shakeTween = this.PunchPosition((15, 0), ShakeDuration, 10);
    }

    /// <param name="move">Moves the tile. The argument runs from 0 at the start to 1 at the target.</param>
    private Tween StartMovement(Vec2 target, float seconds, Action<float> move)
    {
        moveTween?.Kill();
        moveTarget = target;
        moveDuration = seconds;
        moveProgress = 0;
        moveTween = this.TweenValue(0, 1, seconds, progress =>
        {
            moveProgress = progress;
            move(progress);
        });
        return moveTween;
    }

    private static float GetFlightDuration(Vec2 start, Vec2 target) =>
        Math.Clamp(Vec2.Distance(start, target) / FlightSpeed, MinFlightDuration, MaxFlightDuration);

    /// <summary>Returns the height of a tile that hops into the tray: it rises to a peak, and then falls to the target.</summary>
    private static float GetHopY(float start, float target, float progress)
    {
        var peak = start + HopHeight;
        if (progress < HopPeakShare) return float.Lerp(start, peak, Ease.SineOut(progress / HopPeakShare));
        return float.Lerp(peak, target, Ease.SineInOut((progress - HopPeakShare) / (1 - HopPeakShare)));
    }
}
