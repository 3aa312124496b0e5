namespace Quillet.Game;

/// <summary>Shrinks the nodes that fill a scene from below while a banner is shown.</summary>
public sealed class AdjustPlaceScene : AdjustUI
{
    public required Node[] Objects { get; init; }

    /// <summary>Whether a banner may be shown. By default the current mode decides; the maps of modes have rules of their own.</summary>
    public Func<bool> IsBannerAllowed { get; init; } = static () => PlayMode.Current.IsBannerAvailable;

    protected override bool IsBannerAvailable() => IsBannerAllowed();
    protected override bool ShowAd() => Shrink(bannerHeight);
    protected override void RemoveAd() => Shrink(-bannerHeight);

    private bool Shrink(float amount)
    {
        foreach (var node in Objects)
        {
            node.Height -= amount;
            // The upper edge stays where it is.
            node.Y += amount / 2;
        }
        return true;
    }
}
