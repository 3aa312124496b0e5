namespace Quillet.Game;

/// <summary>Makes space for an ad banner at the bottom of a scene, by shrinking the nodes that fill the scene.</summary>
public sealed class AdjustPlaceScene : AdjustUI
{
    public required Node[] Objects { get; init; }

    /// <summary>
    /// Whether a banner may be shown. By default, this depends on the current play mode. The maps of some modes have rules of their own.
    /// </summary>
    public Func<bool> IsBannerAllowed { get; init; } = static () => PlayMode.Current.IsBannerAvailable;

    protected override bool IsBannerAvailable() => IsBannerAllowed();
    protected override bool ShowAd() => Shrink(bannerHeight);
    protected override void RemoveAd() => Shrink(-bannerHeight);

    private bool Shrink(float amount)
    {
        foreach (var node in Objects)
        {
            node.Height -= amount;
            // Moves the node's centre, so that its upper edge stays in place.
            node.Y += amount / 2;
        }
        return true;
    }
}
