namespace Quillet.Game;

/// <summary>Moves a node slowly with the pointer. On phones, it moved when the player tilted the device.</summary>
public sealed class TrackCamera : Component
{
    private const float FrameDuration = 1 / 60f, SmoothingDuration = 1;
    private const float SmoothingFactor = FrameDuration / SmoothingDuration;

    private Vec2 smoothedTilt;

    public float MoveSpeed { get; init; } = 50;

    /// <summary>The maximum distance in each direction, in world units.</summary>
    public float XOffset { get; init; } = 20;

    public float YOffset { get; init; } = 20;

    /// <summary>From -1 to 1 in both directions.</summary>
    private static Vec2 Tilt => Stage.Input.PointerPosition / Stage.Screen.Size * 2 - Vec2.One;

    protected override void OnStart() => smoothedTilt = Tilt;

    protected override void OnUpdate()
    {
        smoothedTilt = Vec2.Lerp(smoothedTilt, Tilt, SmoothingFactor);
        Node.WorldPosition = Vec2.Lerp(Node.WorldPosition, smoothedTilt * (XOffset, YOffset), Math.Clamp(Stage.Clock.Delta * MoveSpeed, 0, 1));
    }
}
