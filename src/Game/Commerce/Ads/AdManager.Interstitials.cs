namespace Quillet.Game;

// Interstitials, which are full-screen ads between levels, and the banner. Players who have bought the removal of ads see neither.
public sealed partial class AdManager
{
    private const string NonPayingTag = "user_free";
    private const float InterstitialDelay = 0.5f;

    /// <summary>The banner's height in pixels, on a screen that is <see cref="ReferenceScreenHeight"/> pixels high.</summary>
    private const int BannerHeight = 150;

    private const int ReferenceScreenHeight = 1920;

    /// <summary>The banner's height in canvas units.</summary>
    public static float BannerCanvasHeight => BannerHeight * Canvas.WordGameSize.Y / ReferenceScreenHeight;

    private static bool HasRemovedAds => Data.PlayerData.IsRemoveAd;

    /// <summary>Shows a full-screen ad after a level, if the configuration of the player's segment allows it.</summary>
    public void ShowInterstitial(string location)
    {
        if (!IsAllowedBesideSale()) return;
        if (AreAdsRemoved("ShowInterstitial")) return;
        // After a win, the next level is already unlocked. The level that was just won is one lower.
        var level = Data.LevelData.CurrentAbsUnlockLevel - (location == Location_PassLevel ? 1 : 0);
        if (level < ADsConfig.InterstitialBeginLevel && Data.PlayerData.OpenShopTimes < ADsConfig.InterstitialShopOpenTimes)
        {
            KeelLog.Log.Info("ShowInterstitial - not reach condition");
            return;
        }
        if (!IsInterstitialReady(location))
        {
            KeelLog.Log.Info("ShowInterstitial - no cache");
            return;
        }
        After(InterstitialDelay, () => ShowAd(location, ADUtil.ShowInterstitial));
        ReportDataManager.InterstitialAdShow("normal");
    }

    /// <summary>Shows a full-screen ad, regardless of the player's segment and level.</summary>
    public void ShowInterstitialIgnoreCondition(string location)
    {
        if (!AreAdsRemoved("ShowInterstitialIgnoreCondition")) ShowInterstitialNow(location, "normal");
    }

    public void ShowButterflyInterstitial() =>
        ShowModeInterstitial(Data.LevelData.ButterFlyTotalUnLockedLevel, ADsConfig.ButterflyInterstitialBeginLevel, "butterfly");
    public void ShowHalloweenInterstitial() =>
        ShowModeInterstitial(Data.BigActivitysdata.localHalloweenData.playedLevel, ADsConfig.HolidayInterstitialBeginLevel, "holidays");

    public bool IsInterstitialReady(string location) => ADUtil.IsInterstitialReady();

    // These methods do nothing, because the ad library loads ads by itself.
    public void LoadRewardVideo() { }
    public void LoadInterstitial(string location) { }
    public void SetGameLevel(int level) { }

    // ---- the banner ----

    public bool IsBannerAvailable() => CanShowBanner(Data.LevelData.CurrentAbsUnlockLevel, ADsConfig.BannerBeginLevel);
    public bool IsButterflyBannerAvailable() => CanShowBanner(Data.LevelData.ButterFlyTotalUnLockedLevel, ADsConfig.ButterflyBannerBeginLevel);
    public bool IsHalloweenBannerAvailable() => CanShowBanner(Data.BigActivitysdata.localHalloweenData.playedLevel, ADsConfig.HolidayBannerBeginLevel);
    public bool IsTileBannerAvailable() => ADUtil.IsBannerReady() && !AreAdsRemoved("banner invalid");

    public void ShowTileBanner()
    {
        if (IsTileBannerAvailable()) ShowBanner();
        else HideBanner();
    }

    public void ShowBanner()
    {
        bannerModel.Clear();
        if (!AreAdsRemoved("ShowBanner")) ADUtil.ShowBanner();
    }

    public void HideBanner() => ADUtil.HideBanner();
    public int GetBannerHeight() => BannerHeight;

    private static bool CanShowBanner(int level, int firstLevel)
    {
        if (!ADUtil.IsBannerReady() || AreAdsRemoved("banner invalid")) return false;
        if (level >= firstLevel) return true;
        KeelLog.Log.Info($"banner invalid - not reach level {level}/{firstLevel}");
        return false;
    }

    /// <summary>
    /// Returns whether a full-screen ad may be shown now. It may always be shown, unless a sale is about to open as well. In that case, the
    /// configuration decides whether the player sees both. Players who never pay always see both.
    /// </summary>
    private static bool IsAllowedBesideSale()
    {
        if (Data.BusinessData.PlayerTag == NonPayingTag || !SalePopupCommand.IsShowPromoteDlg()) return true;
        if (!ADsConfig.offerShowInterstitial) return false;
        ReportDataManager.InterstitialOfferConflict();
        return true;
    }

    /// <param name="firstLevel">The play mode shows ads from this level on.</param>
    /// <param name="mode">The name of the play mode in reports.</param>
    private void ShowModeInterstitial(int level, int firstLevel, string mode)
    {
        if (AreAdsRemoved("ShowInterstitial")) return;
        if (level >= firstLevel) ShowInterstitialNow(Location_PassLevel, mode);
        else KeelLog.Log.Info($"ShowInterstitial - not reach condition {level} / {firstLevel}");
    }

    private void ShowInterstitialNow(string location, string mode)
    {
        if (!IsInterstitialReady(location))
        {
            KeelLog.Log.Info("ShowInterstitial - no cache");
            return;
        }
        ShowAd(location, ADUtil.ShowInterstitial);
        ReportDataManager.InterstitialAdShow(mode);
    }

    /// <param name="caller">The start of the line in the log, such as the name of the method that can't show its ad.</param>
    private static bool AreAdsRemoved(string caller)
    {
        if (HasRemovedAds) KeelLog.Log.Info($"{caller} - ad removed");
        return HasRemovedAds;
    }
}
