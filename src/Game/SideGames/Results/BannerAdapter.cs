namespace Quillet.Game.SideGames;

/// <summary>Keeps a node above the banner ad. Without an ad, the node moves down.</summary>
/// <param name="movesLess">Whether the node moves down by a smaller distance than usual.</param>
public sealed class BannerAdapter(bool movesLess = false) : Component
{
    private bool hasBanner = true;

    /// <summary>How far the node moves down without an ad.</summary>
    private float Distance => movesLess ? 100 : 150;

    private static string[] BannerEvents => [GlobalEvents.RemoveAd, GlobalEvents.ShowBanner, GlobalEvents.HideBanner];

    protected override void OnCreate()
    {
        UpdatePosition();
        foreach (var eventName in BannerEvents) EventDispatcher.AddEventListener(eventName, UpdatePosition);
    }

    protected override void OnDestroy()
    {
        foreach (var eventName in BannerEvents) EventDispatcher.RemoveEventListener(eventName, UpdatePosition);
    }

    private void UpdatePosition()
    {
        var isBannerAvailable = AppFacade.Instance.GetAdManager.IsTileBannerAvailable();
        if (isBannerAvailable == hasBanner) return;
        hasBanner = isBannerAvailable;
        Node.Y += isBannerAvailable ? Distance : -Distance;
    }
}
