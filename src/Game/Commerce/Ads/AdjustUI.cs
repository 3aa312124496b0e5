namespace Quillet.Game;

/// <summary>
/// Base class for screens with an ad banner at their lower edge. Decides when the banner is shown. Derived classes change the screen's layout to make
/// space for it.
/// </summary>
public class AdjustUI : Component
{
    /// <summary>Whether the player sees a banner at this point of the game, and no dialog hides it.</summary>
    private bool canShow;

    /// <summary>Whether the layout leaves space for the banner.</summary>
    private bool hasBannerSpace;

    /// <summary>Whether the banner is hidden for a while, for example by a dialog. The layout keeps the space for it.</summary>
    private bool isPaused;

    /// <summary>The banner's height in units of the screen's layout.</summary>
    protected static float bannerHeight => AdManager.BannerCanvasHeight;

    private static AdManager Ads => AppFacade.Instance.GetAdManager;

    public bool canShowBanner() => canShow;

    // ---- overridden by screens ----

    /// <summary>Whether this kind of screen ever shows a banner.</summary>
    protected virtual bool SupportsBanner => PlayMode.FindByLevelScene(Stage.Scenes.Active) is not { SupportsBanner: false };

    /// <summary>Whether the player sees banners at this point of the game.</summary>
    protected virtual bool IsBannerAvailable() => Ads.IsBannerAvailable();

    /// <summary>Changes the layout to make space for the banner. Returns whether the banner may be shown.</summary>
    protected virtual bool ShowAd() => false;

    /// <summary>Removes the space for the banner from the layout.</summary>
    protected virtual void RemoveAd() { }

    /// <summary>Adjusts nodes that were added after the layout had made space for the banner.</summary>
    protected virtual void AdjustNewNodes() { }

    // ---- the decision ----

    protected override void OnStart()
    {
        EventDispatcher.AddEventListener(GlobalEvents.RemoveAd, UpdateBanner);
        foreach (var changeEvent in BusinessConfigManager.ChangeEvents) EventDispatcher.AddEventListener(changeEvent, UpdateBanner);
        EventDispatcher.AddEventListener(GlobalEvents.ShowBanner, ResumeBanner);
        EventDispatcher.AddEventListener(GlobalEvents.HideBanner, PauseBanner);
        EventDispatcher.AddEventListener<bool>(GlobalEvents.OnSettingSlideShow, OnSettingsToggled);
        UpdateBanner();
    }

    // The next screen shows the banner again if it supports one.
    protected override void OnDestroy() => Ads.OrNull()?.HideBanner();

    /// <summary>Shows or hides the banner, and adapts the layout. Called when a condition for the banner may have changed.</summary>
    private void UpdateBanner()
    {
        canShow = IsBannerAvailable() && !isPaused;
        if (!SupportsBanner) HideBanner();
        else if (!canShow) RemoveBanner();
        else if (hasBannerSpace) AdjustNewNodes();
        else AddBanner();
    }

    private void AddBanner()
    {
        if (!ShowAd()) return;
        ShowBanner();
        hasBannerSpace = true;
    }

    private void RemoveBanner()
    {
        if (hasBannerSpace) RemoveAd();
        HideBanner();
        hasBannerSpace = false;
    }

    private void PauseBanner()
    {
        isPaused = true;
        HideBanner();
    }

    private void ResumeBanner()
    {
        if (!SupportsBanner)
        {
            HideBanner();
            return;
        }
        isPaused = false;
        if (hasBannerSpace) ShowBanner();
        else UpdateBanner();
    }

    private void OnSettingsToggled(bool isOpen)
    {
        if (isOpen) PauseBanner();
        else ResumeBanner();
    }

    private static void ShowBanner()
    {
        Ads.ShowBanner();
        EventDispatcher.TriggerEvent(GlobalEvents.BannerAppeared);
    }

    private static void HideBanner()
    {
        Ads.HideBanner();
        if (Data.PlayerData.IsRemoveAd) EventDispatcher.TriggerEvent(GlobalEvents.BannerDisaAppeared);
    }
}
