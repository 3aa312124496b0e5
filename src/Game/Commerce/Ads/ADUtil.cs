namespace Quillet.Game;

/// <summary>The calls to the ad library. It has no rules of its own: those are the ad manager's.</summary>
public static class ADUtil
{
    public static void InitAdlib()
    {
        if (IsBannerReady()) HouseAds.Load(AdKind.banner);
    }

    public static bool IsRewardVideoReady() => HouseAds.IsReady;
    public static void ShowRewardVideo() => HouseAds.Show(AdKind.rewardVideo);

    public static bool IsInterstitialReady() => HouseAds.IsInterstitialReady;
    public static void ShowInterstitial() => HouseAds.Show(AdKind.interstitial);

    public static bool IsBannerReady() => HouseAds.Fill && HouseAds.HasBanner;
    public static void ShowBanner() => HouseAds.ShowBanner();
    public static void HideBanner() => HouseAds.HideBanner();

    public static void ShowTestTool() => DialogController.instance?.Open(new TestAdsDialog());

    // What the last ad earned for a thousand showings, as a decimal number; empty when that isn't known
    public static string FetchVideoAdEcpm() => HouseAds.Earnings;
    public static string FetchInterAdEcpm() => HouseAds.Earnings;
    public static string FetchBannerAdEcpm() => HouseAds.Earnings;
}
