namespace Quillet.Game;

/// <summary>Turns its node for as long as it is seen.</summary>
public sealed class Rotate : Component
{
    /// <summary>Against the clock.</summary>
    public float degreesPerSecond { get; set; } = 45;

    protected override void OnUpdate() => Node.Rotation = (Node.Rotation + degreesPerSecond * Stage.Clock.Delta) % 360;
}
