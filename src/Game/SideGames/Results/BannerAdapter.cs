namespace Quillet.Game.SideGames;

/// <summary>Keeps its node above the banner. Without one it stands lower.</summary>
/// <param name="scale">For what moves less.</param>
public sealed class BannerAdapter(bool scale = false) : Component
{
    private bool mCanShowBanner = true;

    private float offset => scale ? 100 : 150;

    public void RefreshAdapter()
    {
        var can = AppFacade.Instance.GetAdManager.IsTileBannerAvailable();
        if (can == mCanShowBanner) return;
        mCanShowBanner = can;
        Node.Y += can ? offset : -offset;
    }

    protected override void OnCreate()
    {
        RefreshAdapter();
        foreach (var news in new[] { GlobalEvents.RemoveAd, GlobalEvents.ShowBanner, GlobalEvents.HideBanner })
            EventDispatcher.AddEventListener(news, RefreshAdapter);
    }

    protected override void OnDestroy()
    {
        foreach (var news in new[] { GlobalEvents.RemoveAd, GlobalEvents.ShowBanner, GlobalEvents.HideBanner })
            EventDispatcher.RemoveEventListener(news, RefreshAdapter);
    }
}
