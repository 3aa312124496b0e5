namespace Quillet.Game;

/// <summary>
/// Calls methods of the app's activity on Android. As there is no activity on a computer, each call is only logged, and returns the value for a
/// failed call.
/// </summary>
public static class IronSourceForAndroid
{
    public static bool IsAndroidPlayer() => false;

    public static void DebugLog(string text) => KeelLog.Log.Info("[IronSourcePlugin]: " + text);
    public static void DebugLogError(string text) => KeelLog.Log.Warning("[IronSourcePlugin]: " + text);

    // Ads
    public static void InitInterstitial() => Call("InitInterstitial");
    public static void LoadInterstitial(string loaction) => DebugLog("loadInterstitial " + loaction);
    public static bool IsInterstitialReady(string location)
    {
        DebugLog("IsInterstitialReady");
        return false;
    }
    public static void ShowInterstitial(string platformName) => Call("ShowInterstitial");
    public static bool IsRewardedVideoAvailable() => CallActivity("IsRewardedVideoAvailable", false);
    public static bool GetRewardedVideoAvailabilityState() => CallActivity("getRewardedVideoAvailabilityState", false);
    public static void ShowRewardBasedVideo() => Call("ShowRewardBasedVideo");
    public static void ShowBanner() => Call("ShowBanner");
    public static void HideBanner() => Call("HideBanner");
    public static int GetBannerHeight() => CallActivity("getBannerHeight", 0);
    public static bool IsShowAdColony() => CallActivity("isShowAdColony", false);
    public static void DiableAD() => Call("disableAD");
    public static void EnableAD() => Call("enableAD");
    public static void SetInterstitialConfig(int intrvalTime, int maxTimes) => Call("setAdConfig");

    // The player
    public static void setLevel(int level) => Call("setGameLevel");
    public static void SetUserTag(string playTag) => Call("setUserTag");
    public static void ShareGamePicture(string text, string pic) => Call("shareGamePic");
    public static void logException(string text) => Call("logException");

    // The phone
    public static string GetAndroidId() => CallActivity("getAndroidId", "");
    public static string GetAndroidUUId() => CallActivity("getUniquePsuedoID", "");
    public static string GetAndroidGAID() => CallActivity("GetAndroidGaid", "");
    public static string GetImeiData() => CallActivity("getImeiData", "");
    public static int GetVersionCode() => CallActivity("getVersionCode", 0);
    public static string GetVersionName() => CallActivity("getVersionName", "0.0.0");
    public static bool GetAppIsRelease() => CallActivity("isBuildRelease", false);
    public static bool IsNetEnable() => CallActivity("isNetEnable", true);
    public static string GetAndroidNativeCountry() => CallActivity("GetDeviceRegion", "Unknown");
    public static string GetAppCar() => CallActivity("GetAppCar", "");
    public static int GetAppstartFromCode() => CallActivity("getClickNotificationId", 0);
    public static int GetPushNotificationState() => CallActivity("getPushNotificationState", 0);
    public static void RequestPushAuthentication() => Call("requestPushAuthentication");
    public static void RemovePushAuthentication() => Call("removePushAuthentication");

    private static void Call(string method) => CallActivity(method, 0);

    private static T CallActivity<T>(string method, T fallback)
    {
        DebugLog($"{method} failed: there is no activity");
        return fallback;
    }
}
