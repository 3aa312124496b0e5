/*
 * Stands in front of the Android activity with a static method for each request. Methods with a
 * result pass the activity method's name and a fallback to CallActivity, which logs the name and
 * returns the fallback. Methods without a result get there through Call. LoadInterstitial and
 * IsInterstitialReady write their own log line instead. IronSourceAgent is a caller of most
 * methods, and IronSourceForIOS shares the log methods.
 */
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

    // ---- ads ----

    public static void InitInterstitial() => Call("InitInterstitial");
    /// <summary>
    /// Logs the location without the failure text that CallActivity would add.
    /// </summary>
    public static void LoadInterstitial(string location) => DebugLog("loadInterstitial " + location);
    public static bool IsInterstitialReady(string location)
    {
        DebugLog("IsInterstitialReady");
        return false;
    }
    public static void ShowInterstitial(string platformName) => Call("ShowInterstitial");
    public static bool IsRewardedVideoAvailable() => CallActivity("IsRewardedVideoAvailable", fallback: false);
    public static bool GetRewardedVideoAvailabilityState() => CallActivity("getRewardedVideoAvailabilityState", fallback: false);
    public static void ShowRewardBasedVideo() => Call("ShowRewardBasedVideo");
    public static void ShowBanner() => Call("ShowBanner");
    public static void HideBanner() => Call("HideBanner");
    public static int GetBannerHeight() => CallActivity("getBannerHeight", fallback: 0);
    public static bool IsShowAdColony() => CallActivity("isShowAdColony", fallback: false);
    public static void DiableAD() => Call("disableAD");
    public static void EnableAD() => Call("enableAD");
    /// <summary>
    /// Neither number is passed on or logged; only the name "setAdConfig" appears in the log. The
    /// same holds for the arguments of the other methods that use Call.
    /// </summary>
    public static void SetInterstitialConfig(int interval, int maxCount) => Call("setAdConfig");

    // ---- the player ----

    public static void setLevel(int level) => Call("setGameLevel");
    public static void SetUserTag(string tag) => Call("setUserTag");
    public static void ShareGamePicture(string text, string picture) => Call("shareGamePic");
    public static void logException(string text) => Call("logException");

    // ---- the phone ----

    public static string GetAndroidId() => CallActivity("getAndroidId", fallback: "");
    public static string GetAndroidUUId() => CallActivity("getUniquePsuedoID", fallback: "");
    public static string GetAndroidGAID() => CallActivity("GetAndroidGaid", fallback: "");
    public static string GetImeiData() => CallActivity("getImeiData", fallback: "");
    public static int GetVersionCode() => CallActivity("getVersionCode", fallback: 0);
    /// <summary>
    /// The fallback has the form of a version, so callers that show or split it get three numeric
    /// parts.
    /// </summary>
    public static string GetVersionName() => CallActivity("getVersionName", fallback: "0.0.0");
    public static bool GetAppIsRelease() => CallActivity("isBuildRelease", fallback: false);
    /// <summary>
    /// The one yes-or-no call here whose fallback is true. With false,
    /// IronSourceAgent.ShowInterstitial would stop at its network check and never get to the
    /// activity call.
    /// </summary>
    public static bool IsNetEnable() => CallActivity("isNetEnable", fallback: true);
    public static string GetAndroidNativeCountry() => CallActivity("GetDeviceRegion", fallback: "Unknown");
    public static string GetAppCar() => CallActivity("GetAppCar", fallback: "");
    public static int GetAppstartFromCode() => CallActivity("getClickNotificationId", fallback: 0);
    public static int GetPushNotificationState() => CallActivity("getPushNotificationState", fallback: 0);
    public static void RequestPushAuthentication() => Call("requestPushAuthentication");
    public static void RemovePushAuthentication() => Call("removePushAuthentication");

    /// <summary>
    /// The 0 only fixes the type parameter as int; the result is dropped.
    /// </summary>
    private static void Call(string method) => CallActivity(method, fallback: 0);

    /// <summary>Logs the call and returns the fallback.</summary>
    /// <param name="method">The name of the activity's method.</param>
    private static T CallActivity<T>(string method, T fallback)
    {
        // For example, setLevel(5) logs "[IronSourcePlugin]: setGameLevel failed: there is no
        // activity" at the information level. Nothing is thrown, so callers can tell a failed call
        // only by its fallback.
        DebugLog($"{method} failed: there is no activity");
        return fallback;
    }
}
