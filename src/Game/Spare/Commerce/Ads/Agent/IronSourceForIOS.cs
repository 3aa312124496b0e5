/*
 * Answers requests about ads, the phone and notifications with constants, and does nothing for
 * commands. Two kinds of members reach other classes: GetVersionName asks PlatformUtil, and the
 * log methods write through IronSourceForAndroid, so their lines carry the same prefix. No state
 * is kept, so the order of calls doesn't matter.
 */
namespace Quillet.Game;

/// <summary>The counterpart of <see cref="IronSourceForAndroid"/> for iOS. It was never implemented, so all methods return fixed values.</summary>
public static class IronSourceForIOS
{
    public static bool IsIPhonePlayer() => false;
    public static void DebugLog(string text) => IronSourceForAndroid.DebugLog(text);
    public static void DebugLogError(string text) => IronSourceForAndroid.DebugLog(text);

    /// <summary>
    /// The opposite of the Android fallback, which reports a reachable network.
    /// </summary>
    public static bool IsNetworkReachable() => false;
    public static bool IsInterstitialReady(string location) => false;
    public static bool IsRewardedVideoAvailable() => false;
    public static bool IsRewardedVideoReady() => false;
    public static bool IsReleaseBuild() => false;
    /// <summary>
    /// IronSourceAgent.WordCheck returns this value, so a change here reaches its callers.
    /// </summary>
    public static bool WordCheck(string word) => false;
    public static bool IsAppInstalled(string urlScheme) => false;
    public static string GetAdvertisingId() => "";
    public static string GetAppCar() => "Unknown";
    public static string GetVersionCode() => "0";
    public static string GetVersionName() => PlatformUtil.GetVersionName();
    public static string GetCountry() => "editor_china";
    /// <summary>
    /// A fixed height, whether or not ShowBanner was called; the Android counterpart returns 0.
    /// </summary>
    public static int GetBannerHeight() => 90;
    public static int GetNotificationState() => 2;
    public static int GetNotificationTypeCallbacks() => 0;

    public static void InitAdLibrary() { }
    public static void OpenApp(string url) { }
    public static void LoadRewardedVideo() { }
    public static void InitRewardedVideos() { }
    public static void LoadInterstitial() { }
    public static void ShowInterstitial() { }
    public static void ShowRewardedVideo() { }
    public static void ShowBanner() { }
    public static void HideBanner() { }
    public static void LoadBanner() { }
    public static void SetInterstitialConfig(int interval, int count) { }
    /// <summary>
    /// An overload that shares only its name with the method without parameters, which returns 0.
    /// This one takes two texts and returns nothing.
    /// </summary>
    public static void GetNotificationTypeCallbacks(string name, string message) { }
    public static void SetAdsRemoved(bool areRemoved) { }
    public static void ShareGamePicture(string text, string picture) { }
    public static void SetUserTag(string tag) { }
    public static void SetLevel(int highest) { }
    public static void OpenNotificationSettings() { }
    public static void RequestNotificationPermission() { }
    public static void RemoveNotificationPermission() { }
}
