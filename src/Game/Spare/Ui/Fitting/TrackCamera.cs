namespace Quillet.Game;

/// <summary>Lets a node drift after the pointer, as it would with the tilt of a phone.</summary>
public sealed class TrackCamera : Component
{
    private const float AccelerometerUpdateInterval = 1 / 60f, LowPassKernelWidthInSeconds = 1;
    private const float LowPassFilterFactor = AccelerometerUpdateInterval / LowPassKernelWidthInSeconds;

    private Vec2 _lowPassValue;

    public float MoveSpeed { get; init; } = 50;
    /// <summary>How far it goes to each side, in units of the world.</summary>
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
