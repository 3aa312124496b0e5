namespace Quillet.Game;

/// <summary>
/// The base of what each screen with a banner at its lower edge has: it decides whether the banner may show, and makes room
/// for it as long as it does.
/// </summary>
public class AdjustUI : Component
{
    private bool canShowAd, bannerShowed, exclusiveConditionHappen;

    /// <summary>In the units of the screen's layout.</summary>
    protected float bannerHeight { get; private set; }

    protected static AdManager Ads => AppFacade.Instance.GetAdManager;

    private static bool IsNotShowBannerScene => PlayMode.FindByLevelScene(Stage.Scenes.Active) is { SupportsBanner: false };

    public bool canShowBanner() => canShowAd;

    // ---- what screens change ----

    /// <summary>Whether no room is needed.</summary>
    protected virtual bool ResetBannerHeight() => false;
    /// <summary>A screen's own reason to have no banner.</summary>
    protected virtual bool CanShowBannerForSelfReason() => true;
    protected virtual bool IsBannerAvailable() => Ads.IsBannerAvailable();
    /// <summary>The room is made already; what came since then may need it too.</summary>
    protected virtual void AdjustMaplocation() { }
    /// <summary>Makes room, and answers whether the banner may come.</summary>
    protected virtual bool ShowAd() => false;
    /// <summary>Takes the room back.</summary>
    protected virtual void RemoveAd() { }

    // ---- the decision ----

    public void OnConfigDataGot()
    {
        canShowAd = IsBannerAvailable() && !exclusiveConditionHappen;
        if (IsNotShowBannerScene) Hide();
        else if (!CanShowBannerForSelfReason()) HideBanner();
        else if (canShowAd && bannerShowed) AdjustMaplocation();
        else if (canShowAd)
        {
            if (!ShowAd()) return;
            Show();
            bannerShowed = true;
        }
        else
        {
            if (bannerShowed) RemoveAd();
            Hide();
            bannerShowed = false;
        }
    }

    /// <summary>Somebody who had asked to hide it needs that no more.</summary>
    public void ShowBanner()
    {
        if (IsNotShowBannerScene) Hide();
        else if (!CanShowBannerForSelfReason()) HideBanner();
        else
        {
            exclusiveConditionHappen = false;
            if (bannerShowed) Show();
            else OnConfigDataGot();
        }
    }

    /// <summary>For a moment: the layout keeps the room.</summary>
    public void HideBanner()
    {
        exclusiveConditionHappen = true;
        Hide();
    }

    protected override void OnStart()
    {
        bannerHeight = ResetBannerHeight() ? 0 : AdManager.BannerCanvasHeight;
        EventDispatcher.AddEventListener(GlobalEvents.RemoveAd, OnConfigDataGot);
        foreach (var news in BusinessConfigManager.ChangeEvents) EventDispatcher.AddEventListener(news, OnConfigDataGot);
        EventDispatcher.AddEventListener(GlobalEvents.ShowBanner, ShowBanner);
        EventDispatcher.AddEventListener(GlobalEvents.HideBanner, HideBanner);
        EventDispatcher.AddEventListener<bool>(GlobalEvents.OnSettingSlideShow, OnSettingPanelSetLineDrawer);
        OnConfigDataGot();
    }

    protected override void OnDestroy()
    {
        // The next screen decides for itself.
        Ads.OrNull()?.HideBanner();
    }

    private void OnSettingPanelSetLineDrawer(bool open)
    {
        if (open) HideBanner();
        else ShowBanner();
    }

    private static void Show()
    {
        Ads.ShowBanner();
        EventDispatcher.TriggerEvent(GlobalEvents.BannerAppeared);
    }

    private static void Hide()
    {
        Ads.HideBanner();
        if (Data.PlayerData.IsRemoveAd) EventDispatcher.TriggerEvent(GlobalEvents.BannerDisaAppeared);
    }
}
