namespace Quillet.Game;

/// <summary>Moves nodes at the lower edge of a screen up while an ad banner is shown.</summary>
public sealed class AdjustMapUI : AdjustUI
{
    /// <summary>The nodes that are moved up. Empty on screens that already have enough space for the banner.</summary>
    public Node[] Objects { get; init; } = [];

    protected override bool ShowAd() => MoveUp(bannerHeight);
    protected override void RemoveAd() => MoveUp(-bannerHeight);

    private bool MoveUp(float distance)
    {
        foreach (var node in Objects) node.Y += distance;
        return true;
    }
}
