namespace Quillet.Game;

/// <summary>Lifts what stands at the lower edge of a screen.</summary>
public sealed class AdjustMapUI : AdjustUI
{
    /// <summary>None where there is room enough.</summary>
    public Node[] objects { get; init; } = [];

    protected override bool ShowAd() => Lift(bannerHeight);
    protected override void RemoveAd() => Lift(-bannerHeight);

    private bool Lift(float way)
    {
        foreach (var node in objects) node.Y += way;
        return true;
    }
}
