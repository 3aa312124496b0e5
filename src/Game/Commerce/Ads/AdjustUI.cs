namespace Quillet.Game;

/// <summary>Base class for screens with an ad banner at their lower edge. Decides whether the banner is shown, and makes space for it.</summary>
public class AdjustUI : Component
{
    private bool isBannerAvailable;

    /// <summary>Whether the layout leaves space for the banner. The space remains while the banner is hidden temporarily.</summary>
    private bool hasBannerSpace;

    /// <summary>Whether <see cref="HideBanner"/> has hidden the banner temporarily.</summary>
    private bool isBannerHidden;

    /// <summary>The banner's height in units of the screen's layout, or 0 if the screen needs no space for the banner.</summary>
    protected float bannerHeight { get; private set; }

    protected static AdManager Ads => AppFacade.Instance.GetAdManager;

    private static bool IsSceneWithoutBanner => PlayMode.FindByLevelScene(Stage.Scenes.Active) is { SupportsBanner: false };

    public bool canShowBanner() => isBannerAvailable;

    // ---- overridden by screens ----

    /// <summary>Whether the screen needs no extra space for the banner. <see cref="bannerHeight"/> is then 0.</summary>
    protected virtual bool NeedsNoBannerSpace() => false;

    /// <summary>Whether the screen allows the banner at the moment. Screens override this to hide the banner.</summary>
    protected virtual bool CanScreenShowBanner() => true;

    protected virtual bool IsBannerAvailable() => Ads.IsBannerAvailable();

    /// <summary>Adjusts nodes that were added after the layout had made space for the banner.</summary>
    protected virtual void AdjustNewNodes() { }

    /// <summary>Changes the layout to make space for the banner. Returns whether the banner may be shown.</summary>
    protected virtual bool ShowAd() => false;

    /// <summary>Removes the space for the banner from the layout.</summary>
    protected virtual void RemoveAd() { }

    // ---- the decision ----

    /// <summary>Shows or hides the banner, and adapts the layout. Called when a condition for the banner may have changed.</summary>
    private void UpdateBanner()
    {
        isBannerAvailable = IsBannerAvailable() && !isBannerHidden;
        if (IsSceneWithoutBanner) HideAdBanner();
        else if (!CanScreenShowBanner()) HideBanner();
        else if (!isBannerAvailable) RemoveBanner();
        else if (hasBannerSpace) AdjustNewNodes();
        else AddBanner();
    }

    /// <summary>Makes space for the banner and shows it, if the screen allows that.</summary>
    private void AddBanner()
    {
        if (!ShowAd()) return;
        ShowAdBanner();
        hasBannerSpace = true;
    }

    /// <summary>Hides the banner, and removes the space for it.</summary>
    private void RemoveBanner()
    {
        if (hasBannerSpace) RemoveAd();
        HideAdBanner();
        hasBannerSpace = false;
    }

    /// <summary>Shows the banner again after <see cref="HideBanner"/>.</summary>
    public void ShowBanner()
    {
        if (IsSceneWithoutBanner) HideAdBanner();
        else if (!CanScreenShowBanner()) HideBanner();
        else
        {
            isBannerHidden = false;
            if (hasBannerSpace) ShowAdBanner();
            else UpdateBanner();
        }
    }

    /// <summary>Hides the banner temporarily. The layout keeps the space for it.</summary>
    public void HideBanner()
    {
        isBannerHidden = true;
        HideAdBanner();
    }

    protected override void OnStart()
    {
        bannerHeight = NeedsNoBannerSpace() ? 0 : AdManager.BannerCanvasHeight;
        EventDispatcher.AddEventListener(GlobalEvents.RemoveAd, UpdateBanner);
        foreach (var changeEvent in BusinessConfigManager.ChangeEvents) EventDispatcher.AddEventListener(changeEvent, UpdateBanner);
        EventDispatcher.AddEventListener(GlobalEvents.ShowBanner, ShowBanner);
        EventDispatcher.AddEventListener(GlobalEvents.HideBanner, HideBanner);
        EventDispatcher.AddEventListener<bool>(GlobalEvents.OnSettingSlideShow, OnSettingsToggled);
        UpdateBanner();
    }

    protected override void OnDestroy()
    {
        // The next screen shows the banner again if it supports one.
        Ads.OrNull()?.HideBanner();
    }

    private void OnSettingsToggled(bool isOpen)
    {
        if (isOpen) HideBanner();
        else ShowBanner();
    }

    private static void ShowAdBanner()
    {
        Ads.ShowBanner();
        EventDispatcher.TriggerEvent(GlobalEvents.BannerAppeared);
    }

    private static void HideAdBanner()
    {
        Ads.HideBanner();
        if (Data.PlayerData.IsRemoveAd) EventDispatcher.TriggerEvent(GlobalEvents.BannerDisaAppeared);
    }
}
