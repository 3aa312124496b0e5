namespace Quillet.Game.SideGames;

/// <summary>Keeps its node above the banner ad, and moves it down while there is none.</summary>
/// <param name="scale">Whether the node moves by the smaller distance.</param>
public sealed class BannerAdapter(bool scale = false) : Component
{
    private bool mCanShowBanner = true;

    /// <summary>How far the node moves.</summary>
    private float offset => scale ? 100 : 150;

    private static string[] BannerEvents => [GlobalEvents.RemoveAd, GlobalEvents.ShowBanner, GlobalEvents.HideBanner];

    public void RefreshAdapter()
    {
        var canShowBanner = AppFacade.Instance.GetAdManager.IsTileBannerAvailable();
        if (canShowBanner == mCanShowBanner) return;
        mCanShowBanner = canShowBanner;
        Node.Y += canShowBanner ? offset : -offset;
    }

    protected override void OnCreate()
    {
        RefreshAdapter();
        foreach (var eventName in BannerEvents) EventDispatcher.AddEventListener(eventName, RefreshAdapter);
    }

    protected override void OnDestroy()
    {
        foreach (var eventName in BannerEvents) EventDispatcher.RemoveEventListener(eventName, RefreshAdapter);
    }
}
