namespace Quillet.Game;

/// <summary>
/// Asks the app's activity on a phone. There is none on a computer, so each call leaves a line in the log and answers what it
/// answers where a phone can't.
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
    public static bool IsRewardedVideoAvailable() => Ask("IsRewardedVideoAvailable", false);
    public static bool GetRewardedVideoAvailabilityState() => Ask("getRewardedVideoAvailabilityState", false);
    public static void ShowRewardBasedVideo() => Call("ShowRewardBasedVideo");
    public static void ShowBanner() => Call("ShowBanner");
    public static void HideBanner() => Call("HideBanner");
    public static int GetBannerHeight() => Ask("getBannerHeight", 0);
    public static bool IsShowAdColony() => Ask("isShowAdColony", false);
    public static void DiableAD() => Call("disableAD");
    public static void EnableAD() => Call("enableAD");
    public static void SetInterstitialConfig(int intrvalTime, int maxTimes) => Call("setAdConfig");

    // The player
    public static void setLevel(int level) => Call("setGameLevel");
    public static void SetUserTag(string playTag) => Call("setUserTag");
    public static void ShareGamePicture(string text, string pic) => Call("shareGamePic");
    public static void logException(string text) => Call("logException");

    // The phone
    public static string GetAndroidId() => Ask("getAndroidId", "");
    public static string GetAndroidUUId() => Ask("getUniquePsuedoID", "");
    public static string GetAndroidGAID() => Ask("GetAndroidGaid", "");
    public static string GetImeiData() => Ask("getImeiData", "");
    public static int GetVersionCode() => Ask("getVersionCode", 0);
    public static string GetVersionName() => Ask("getVersionName", "0.0.0");
    public static bool GetAppIsRelease() => Ask("isBuildRelease", false);
    public static bool IsNetEnable() => Ask("isNetEnable", true);
    public static string GetAndroidNativeCountry() => Ask("GetDeviceRegion", "Unknown");
    public static string GetAppCar() => Ask("GetAppCar", "");
    public static int GetAppstartFromCode() => Ask("getClickNotificationId", 0);
    public static int GetPushNotificationState() => Ask("getPushNotificationState", 0);
    public static void RequestPushAuthentication() => Call("requestPushAuthentication");
    public static void RemovePushAuthentication() => Call("removePushAuthentication");

    private static void Call(string method) => Ask(method, 0);

    private static T Ask<T>(string method, T fallback)
    {
        DebugLog($"{method} failed: there is no activity");
        return fallback;
    }
}
