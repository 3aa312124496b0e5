namespace Quillet.Game.SideGames;

/// <summary>Keeps its node above the banner ad, and moves it down while there is none.</summary>
/// <param name="scale">Whether the node moves by the smaller distance.</param>
public sealed class BannerAdapter(bool scale = false) : Component
{
    private bool isAboveBanner = true;

    /// <summary>How far the node moves.</summary>
    private float Distance => scale ? 100 : 150;

    private static string[] BannerEvents => [GlobalEvents.RemoveAd, GlobalEvents.ShowBanner, GlobalEvents.HideBanner];

    public void UpdatePosition()
    {
        var canShowBanner = AppFacade.Instance.GetAdManager.IsTileBannerAvailable();
        if (canShowBanner == isAboveBanner) return;
        isAboveBanner = canShowBanner;
        Node.Y += canShowBanner ? Distance : -Distance;
    }

    protected override void OnCreate()
    {
        UpdatePosition();
        foreach (var eventName in BannerEvents) EventDispatcher.AddEventListener(eventName, UpdatePosition);
    }

    protected override void OnDestroy()
    {
        foreach (var eventName in BannerEvents) EventDispatcher.RemoveEventListener(eventName, UpdatePosition);
    }
}
