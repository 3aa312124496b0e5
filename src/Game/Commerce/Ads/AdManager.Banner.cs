namespace Quillet.Game;

// The banner at the lower edge of some screens. Players who have bought the removal of ads don't see it.
public sealed partial class AdManager
{
    /// <summary>The banner's height in pixels, on a screen that is <see cref="ReferenceScreenHeight"/> pixels high.</summary>
    private const int BannerHeight = 150;

    private const int ReferenceScreenHeight = 1920;

    /// <summary>The banner's height in canvas units.</summary>
    public static float BannerCanvasHeight => BannerHeight * Canvas.WordGameSize.Y / ReferenceScreenHeight;

    public int GetBannerHeight() => BannerHeight;

    public bool IsBannerAvailable() => CanShowBanner(Data.LevelData.CurrentAbsUnlockLevel, ADsConfig.BannerBeginLevel);
    public bool IsButterflyBannerAvailable() => CanShowBanner(Data.LevelData.ButterFlyTotalUnLockedLevel, ADsConfig.ButterflyBannerBeginLevel);
    public bool IsHalloweenBannerAvailable() => CanShowBanner(Data.BigActivitysdata.localHalloweenData.playedLevel, ADsConfig.HolidayBannerBeginLevel);
    public bool IsTileBannerAvailable() => ADUtil.IsBannerReady() && !AreAdsRemoved("banner invalid");

    public void ShowBanner()
    {
        if (!AreAdsRemoved("ShowBanner")) ADUtil.ShowBanner();
    }

    public void HideBanner() => ADUtil.HideBanner();

    public void ShowTileBanner()
    {
        if (IsTileBannerAvailable()) ShowBanner();
        else HideBanner();
    }

    private static bool CanShowBanner(int level, int firstLevel)
    {
        if (!ADUtil.IsBannerReady() || AreAdsRemoved("banner invalid")) return false;
        if (level >= firstLevel) return true;
        KeelLog.Log.Info($"banner invalid - not reach level {level}/{firstLevel}");
        return false;
    }
}
