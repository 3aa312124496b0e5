namespace Quillet.Game;

/// <summary>Puts its node between two places, by how tall the window is.</summary>
public sealed class FlowerPosSuit : Component
{
    /// <summary>Height by width, from which each of the two counts alone.</summary>
    private const float baseSmall = 1.333f, baseLarge = 2.165f;

    public required Vec2 pointSmall { get; init; }
    public required Vec2 pointLarge { get; init; }

    protected override void OnStart()
    {
        var tall = Stage.Screen.HeightToWidth;
        var share = Math.Clamp((tall - baseSmall) / (baseLarge - baseSmall), 0, 1);
        Node.WorldPosition = pointSmall + (pointLarge - pointSmall) * share;
    }
}
