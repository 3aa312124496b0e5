namespace Quillet.Game;

/// <summary>Blocks clicks with a panel while the component's node is visible, except for the first moment.</summary>
public sealed class MapBolckDelay : Component
{
    private const float Delay = 0.3f;

    public required Node BolckImage { get; init; }

    protected override void OnEnable() => After(Delay, () => BolckImage.Touchable = true);
    protected override void OnDisable() => BolckImage.Touchable = false;
}
