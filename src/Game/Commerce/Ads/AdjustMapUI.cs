namespace Quillet.Game;

/// <summary>Moves the nodes at the lower edge of a screen up while a banner is shown.</summary>
public sealed class AdjustMapUI : AdjustUI
{
    /// <summary>The nodes to move. Empty on screens that have enough space for the banner anyway.</summary>
    public Node[] Objects { get; init; } = [];

    protected override bool ShowAd() => MoveUp(bannerHeight);
    protected override void RemoveAd() => MoveUp(-bannerHeight);

    private bool MoveUp(float distance)
    {
        foreach (var node in Objects) node.Y += distance;
        return true;
    }
}
