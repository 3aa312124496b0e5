namespace Quillet.Game;

/// <summary>Lifts the lower edge of what fills a scene, so that all of it finds its place in what is left.</summary>
public sealed class AdjustPlaceScene : AdjustUI
{
    public required Node[] objects { get; init; }

    /// <summary>Whether the banner may come. A level asks its mode; a map has a rule of its own.</summary>
    public Func<bool> IsBannerAllowed { get; init; } = static () => PlayMode.Current.IsBannerAvailable;

    protected override bool IsBannerAvailable() => IsBannerAllowed();
    protected override bool ShowAd() => Shrink(bannerHeight);
    protected override void RemoveAd() => Shrink(-bannerHeight);

    private bool Shrink(float room)
    {
        foreach (var node in objects) (node.Height, node.Y) = (node.Height - room, node.Y + room / 2);
        return true;
    }
}
