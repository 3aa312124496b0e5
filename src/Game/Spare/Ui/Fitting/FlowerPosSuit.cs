namespace Quillet.Game;

/// <summary>Moves its node to a position that depends on the window's aspect ratio.</summary>
public sealed class FlowerPosSuit : Component
{
    /// <summary>The ratios of height to width for <see cref="pointSmall"/> and <see cref="pointLarge"/>. Positions in between are interpolated.</summary>
    private const float SmallRatio = 1.333f, LargeRatio = 2.165f;

    public required Vec2 pointSmall { get; init; }
    public required Vec2 pointLarge { get; init; }

    protected override void OnStart()
    {
        var ratio = Stage.Screen.HeightToWidth;
        var weight = Math.Clamp((ratio - SmallRatio) / (LargeRatio - SmallRatio), 0, 1);
        Node.WorldPosition = pointSmall + (pointLarge - pointSmall) * weight;
    }
}
