namespace Quillet.Game.SideGames;

/// <summary>Keeps its node above the banner ad, and moves it down while there is none.</summary>
/// <param name="movesLess">Whether the node moves by the smaller distance.</param>
public sealed class BannerAdapter(bool movesLess = false) : Component
{
    private bool hasBanner = true;

    /// <summary>How far the node moves.</summary>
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
