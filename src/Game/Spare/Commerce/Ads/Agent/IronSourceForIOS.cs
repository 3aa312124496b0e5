namespace Quillet.Game;

/// <summary>The counterpart of <see cref="IronSourceForAndroid"/> for iOS. It was never implemented, so all methods return fixed values.</summary>
public static class IronSourceForIOS
{
    public static bool IsIPhonePlayer() => false;
    public static void DebugLog(string text) => IronSourceForAndroid.DebugLog(text);
    public static void DebugLogError(string text) => IronSourceForAndroid.DebugLog(text);

    public static bool IosNetReachAble() => false;
    public static bool IsInterstitialReady(string location) => false;
    public static bool IsRewardedVideoAvailable() => false;
    public static bool RewardedVideoIsReady() => false;
    public static bool GetAppIsRelease() => false;
    public static bool WordCheck(string word) => false;
    public static bool AppIsInstall(string urlScheme) => false;
    public static string GetIDFA() => "";
    public static string IosGetAppCar() => "Unknown";
    public static string GetIosBuildVersion() => "0";
    public static string GetIosVersion() => PlatformUtil.GetVersionName();
    public static string GetCountryName() => "editor_china";
    public static int GetBannerHeight() => 90;
    public static int GetPushNotificationState() => 2;
    public static int getNotificationTypeCallbacks() => 0;

    public static void InitAdLib() { }
    public static void OpenApp(string url) { }
    public static void LoadRewardedVideo() { }
    public static void InitRewardVideo() { }
    public static void LoadInterstitial() { }
    public static void ShowInterstitial() { }
    public static void ShowRewardBasedVideo() { }
    public static void ShowBanner() { }
    public static void HideBanner() { }
    public static void LoadBanner() { }
    public static void SetInterstitialConfig(int interval, int count) { }
    public static void getNotificationTypeCallbacks(string name, string message) { }
    public static void UserPurchase(bool removead) { }
    public static void ShareGamePicture(string text, string pic) { }
    public static void SetUserTag(string playTag) { }
    public static void SetLevel(int highest) { }
    public static void GoToPushSetting() { }
    public static void RequestPushAuthentication() { }
    public static void RemovePushAuthentication() { }
}
