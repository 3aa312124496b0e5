namespace Quillet.Game;

/// <summary>Moves a node slowly with the pointer. On phones, it moved when the player tilted the device.</summary>
public sealed class TrackCamera : Component
{
    private const float AccelerometerUpdateInterval = 1 / 60f, LowPassKernelWidthInSeconds = 1;
    private const float LowPassFilterFactor = AccelerometerUpdateInterval / LowPassKernelWidthInSeconds;

    private Vec2 _lowPassValue;

    public float MoveSpeed { get; init; } = 50;

    /// <summary>The maximum distance in each direction, in world units.</summary>
    public float XOffset { get; init; } = 20;

    public float YOffset { get; init; } = 20;

    /// <summary>From -1 to 1 in both directions.</summary>
    private static Vec2 Tilt => Stage.Input.PointerPosition / Stage.Screen.Size * 2 - Vec2.One;

    protected override void OnStart() => _lowPassValue = Tilt;

    protected override void OnUpdate()
    {
        _lowPassValue = Vec2.Lerp(_lowPassValue, Tilt, LowPassFilterFactor);
        Node.WorldPosition = Vec2.Lerp(Node.WorldPosition, _lowPassValue * (XOffset, YOffset), Math.Clamp(Stage.Clock.Delta * MoveSpeed, 0, 1));
    }
}
