namespace Quillet.Game;

/// <summary>Calls the ad library. <see cref="AdManager"/> decides when ads may be shown.</summary>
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

    public static void ShowTestTool() => DialogController.Instance?.Open(new TestAdsDialog());

    // The earnings from the last ad per thousand impressions, as a decimal number. Empty if unknown.
    public static string FetchVideoAdEcpm() => TestAdLibrary.Ecpm;
    public static string FetchInterAdEcpm() => TestAdLibrary.Ecpm;
    public static string FetchBannerAdEcpm() => TestAdLibrary.Ecpm;
}
