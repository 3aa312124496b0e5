namespace Quillet.Game;

// Full-screen ads, which come between levels only, and the banner. Whoever has bought that there are none sees neither.
public sealed partial class AdManager
{
    private const string FreePlayers = "user_free";
    private const float InterstitialDelay = 0.5f;

    /// <summary>Pixels of a screen that is 1920 high.</summary>
    private const int BannerHeight = 150;
    /// <summary>The same in units of the canvas.</summary>
    public static float BannerCanvasHeight => BannerHeight * Canvas.WordGameSize.Y / 1920;

    private static bool NoAds => Data.PlayerData.IsRemoveAd;

    /// <summary>After a level, when the rules of the player's segment allow it.</summary>
    public void ShowInterstitial(string location)
    {
        if (!SegmentAllows()) return;
        if (Removed("ShowInterstitial")) return;
        var level = Data.LevelData.CurrentAbsUnlockLevel - (location == Location_PassLevel ? 1 : 0);
        if (level < ADsConfig.InterstitialBeginLevel && Data.PlayerData.OpenShopTimes < ADsConfig.InterstitialShopOpenTimes)
            KeelLog.Log.Info("ShowInterstitial - not reach condition");
        else if (IsInterstitialReady(location))
        {
            After(InterstitialDelay, () => ShowAD(location, ADUtil.ShowInterstitial));
            ReportDataManager.InterstitialAdShow("normal");
        }
        else KeelLog.Log.Info("ShowInterstitial - no cache");
    }

    /// <summary>Whatever the segment and the level.</summary>
    public void ShowInterstitialIgnoreCondition(string location)
    {
        if (!Removed("ShowInterstitialIgnoreCondition")) ShowInterstitialNow(location, "normal");
    }

    public void ShowButterflyInterstitial() =>
        ShowModeInterstitial(Data.LevelData.ButterFlyTotalUnLockedLevel, ADsConfig.ButterflyInterstitialBeginLevel, "butterfly");
    public void ShowHalloweenInterstitial() =>
        ShowModeInterstitial(Data.BigActivitysdata.localHalloweenData.playedLevel, ADsConfig.HolidayInterstitialBeginLevel, "holidays");

    public bool IsInterstitialReady(string location) => ADUtil.IsInterstitialReady();

    // The library loads by itself.
    public void LoadRewardVideo() { }
    public void LoadInterstitial(string location) { }
    public void SetGameLevel(int level) { }

    // ---- the banner ----

    public bool IsBannerAvailable() => MayShowBanner(Data.LevelData.CurrentAbsUnlockLevel, ADsConfig.BannerBeginLevel);
    public bool IsButterflyBannerAvailable() => MayShowBanner(Data.LevelData.ButterFlyTotalUnLockedLevel, ADsConfig.ButterflyBannerBeginLevel);
    public bool IsHalloweenBannerAvailable() => MayShowBanner(Data.BigActivitysdata.localHalloweenData.playedLevel, ADsConfig.HolidayBannerBeginLevel);
    public bool IsTileBannerAvailable() => ADUtil.IsBannerReady() && !Removed("banner invalid");

    public void ShowTileBanner()
    {
        if (IsTileBannerAvailable()) ShowBanner();
        else HideBanner();
    }

    public void ShowBanner()
    {
        bannerModel.Clear();
        if (!Removed("ShowBanner")) ADUtil.ShowBanner();
    }

    public void HideBanner() => ADUtil.HideBanner();
    public int GetBannerHeight() => BannerHeight;

    private static bool MayShowBanner(int level, int from)
    {
        if (!ADUtil.IsBannerReady() || Removed("banner invalid")) return false;
        if (level >= from) return true;
        KeelLog.Log.Info($"banner invalid - not reach level {level}/{from}");
        return false;
    }

    /// <summary>While a sale is due, one thing is enough; players who never pay see both.</summary>
    private static bool SegmentAllows()
    {
        if (Data.BusinessData.PlayerTag == FreePlayers || !SalePopupCommand.IsShowPromoteDlg()) return true;
        if (!ADsConfig.offerShowInterstitial) return false;
        ReportDataManager.InterstitialOfferConflict();
        return true;
    }

    private void ShowModeInterstitial(int level, int from, string mode)
    {
        if (Removed("ShowInterstitial")) return;
        if (level >= from) ShowInterstitialNow(Location_PassLevel, mode);
        else KeelLog.Log.Info($"ShowInterstitial - not reach condition {level} / {from}");
    }

    private void ShowInterstitialNow(string location, string mode)
    {
        if (!IsInterstitialReady(location))
        {
            KeelLog.Log.Info("ShowInterstitial - no cache");
            return;
        }
        ShowAD(location, ADUtil.ShowInterstitial);
        ReportDataManager.InterstitialAdShow(mode);
    }

    private static bool Removed(string what)
    {
        if (NoAds) KeelLog.Log.Info($"{what} - ad removed");
        return NoAds;
    }
}
