namespace Quillet.Game;

// Interstitials: full-screen ads between levels. Players who have bought the removal of ads don't see them.
public sealed partial class AdManager
{
    private const string NonPayingTag = "user_free";
    private const float InterstitialDelay = 0.5f;

    /// <summary>Shows an interstitial after a level, if the configuration of the player's segment allows it.</summary>
    public void ShowInterstitial(string location)
    {
        if (IsReplacedBySale() || AreAdsRemoved("ShowInterstitial")) return;
        // After a win, the next level is already unlocked. The level that was just won is one lower.
        var level = Data.LevelData.CurrentAbsUnlockLevel - (location == Location_PassLevel ? 1 : 0);
        if (level < ADsConfig.InterstitialBeginLevel && Data.PlayerData.OpenShopTimes < ADsConfig.InterstitialShopOpenTimes)
        {
            KeelLog.Log.Info("ShowInterstitial - not reach condition");
            return;
        }
        if (!IsInterstitialLoaded()) return;
        After(InterstitialDelay, () => ShowAd(location, ADUtil.ShowInterstitial));
        ReportDataManager.InterstitialAdShow("normal");
    }

    /// <summary>Shows an interstitial, regardless of the player's segment and level.</summary>
    public void ShowInterstitialIgnoreCondition(string location)
    {
        if (!AreAdsRemoved("ShowInterstitialIgnoreCondition")) StartInterstitial(location, "normal");
    }

    public void ShowButterflyInterstitial() =>
        ShowModeInterstitial("butterfly", Data.LevelData.ButterFlyTotalUnLockedLevel, ADsConfig.ButterflyInterstitialBeginLevel);

    public void ShowHalloweenInterstitial() =>
        ShowModeInterstitial("holidays", Data.BigActivitysdata.localHalloweenData.playedLevel, ADsConfig.HolidayInterstitialBeginLevel);

    // These methods do nothing, because the ad library loads ads by itself.
    public void LoadRewardVideo() { }
    public void LoadInterstitial(string location) { }
    public void SetGameLevel(int level) { }

    /// <param name="mode">The name of the play mode in reports.</param>
    /// <param name="level">The player's level in this play mode.</param>
    /// <param name="firstLevel">The play mode shows interstitials from this level on.</param>
    private void ShowModeInterstitial(string mode, int level, int firstLevel)
    {
        if (AreAdsRemoved("ShowInterstitial")) return;
        if (level >= firstLevel) StartInterstitial(Location_PassLevel, mode);
        else KeelLog.Log.Info($"ShowInterstitial - not reach condition {level} / {firstLevel}");
    }

    /// <summary>
    /// Returns whether the player sees a sale instead of the interstitial. If a sale is about to open, the configuration decides whether the player sees
    /// both. Players who never pay always see both.
    /// </summary>
    private static bool IsReplacedBySale()
    {
        if (Data.BusinessData.PlayerTag == NonPayingTag)
        {
            // In English: "Showing an interstitial to the segment user_free"
            KeelLog.Log.Info("offerInterstitial:user_free层展示插屏");
            return false;
        }
        if (!SalePopupCommand.IsShowPromoteDlg()) return false;
        if (!ADsConfig.offerShowInterstitial)
        {
            // In English: "There is a sale, so segments other than user_free see no interstitial"
            KeelLog.Log.Info("offerInterstitial:除user_free外的分层有促销不再展示插屏");
            return true;
        }
        // In English: "There is a sale, but segments other than user_free see the interstitial for now. This is only reported."
        KeelLog.Log.Info("offerInterstitial:除user_free外的分层有促销，暂时显示插屏，只打点上报。");
        ReportDataManager.InterstitialOfferConflict();
        return false;
    }

    private void StartInterstitial(string location, string mode)
    {
        if (!IsInterstitialLoaded()) return;
        ShowAd(location, ADUtil.ShowInterstitial);
        ReportDataManager.InterstitialAdShow(mode);
    }

    private static bool IsInterstitialLoaded()
    {
        if (ADUtil.IsInterstitialReady()) return true;
        KeelLog.Log.Info("ShowInterstitial - no cache");
        return false;
    }

    /// <param name="caller">The start of the line in the log, such as the name of the method that can't show its ad.</param>
    private static bool AreAdsRemoved(string caller)
    {
        var isRemoved = Data.PlayerData.IsRemoveAd;
        if (isRemoved) KeelLog.Log.Info($"{caller} - ad removed");
        return isRemoved;
    }
}
