namespace Quillet.Game;

/// <summary>The calls to the ad library. It has no rules of its own: those are the ad manager's.</summary>
public static class ADUtil
{
    public static void InitAdlib()
    {
        if (IsBannerReady()) TestAdLibrary.Load(AdKind.banner);
    }

    public static bool IsRewardVideoReady() => TestAdLibrary.IsReady;
    public static void ShowRewardVideo() => TestAdLibrary.Show(AdKind.rewardVideo);

    public static bool IsInterstitialReady() => TestAdLibrary.IsInterstitialReady;
    public static void ShowInterstitial() => TestAdLibrary.Show(AdKind.interstitial);

    public static bool IsBannerReady() => TestAdLibrary.HasAds && TestAdLibrary.HasBanner;
    public static void ShowBanner() => TestAdLibrary.ShowBanner();
    public static void HideBanner() => TestAdLibrary.HideBanner();

    public static void ShowTestTool() => DialogController.instance?.Open(new TestAdsDialog());

    // What the last ad earned for a thousand showings, as a decimal number; empty when that isn't known
    public static string FetchVideoAdEcpm() => TestAdLibrary.Ecpm;
    public static string FetchInterAdEcpm() => TestAdLibrary.Ecpm;
    public static string FetchBannerAdEcpm() => TestAdLibrary.Ecpm;
}
