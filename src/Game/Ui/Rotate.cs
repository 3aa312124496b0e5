namespace Quillet.Game;

/// <summary>Rotates its node continuously.</summary>
public sealed class Rotate : Component
{
    /// <summary>Positive values rotate counterclockwise.</summary>
    public float degreesPerSecond { get; set; } = 45;

    protected override void OnUpdate() => Node.Rotation = (Node.Rotation + degreesPerSecond * Stage.Clock.Delta) % 360;
}
