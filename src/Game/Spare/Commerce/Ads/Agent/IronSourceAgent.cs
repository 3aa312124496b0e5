/*
 * Forwards static calls about ads, the player and the phone to IronSourceForAndroid, which is
 * called Android here. That class only logs and returns fixed values, so most results are
 * constants. A few methods add logic of their own: ShowInterstitial checks two conditions,
 * GetDeviceId can switch to another source, and GetVersionCode turns a number into text. The class
 * keeps no state between calls.
 */
using System.Globalization;

namespace Quillet.Game;

using Android = IronSourceForAndroid;

/// <summary>
/// The former access to ads and to information about the phone. It was replaced by <see cref="ADUtil"/> and <see cref="PlatformUtil"/>.
/// </summary>
public static class IronSourceAgent
{
    /// <summary>An id that doesn't identify a device.</summary>
    private const string NoId = "00000000";

    // ---- ads ----

    public static void InitAdLibrary() { }
    public static void InitRewardedVideos() => Android.InitInterstitial();
    public static void InitInterstitials() => Android.InitInterstitial();
    public static void SetInterstitialConfig(int interval, int maxCount) => Android.SetInterstitialConfig(interval, maxCount);

    public static void LoadInterstitial(string location) => Android.LoadInterstitial(location);
    /// <summary>
    /// Rewarded videos are loaded through the interstitial call, told apart by the location
    /// "reward", which is also the value of AdManager.Location_RewardVideo.
    /// </summary>
    public static void LoadRewardedVideo() => Android.LoadInterstitial("reward");
    public static void LoadBanner() { }

    public static bool IsInterstitialReady(string location) => Android.IsInterstitialReady(location);
    public static bool IsRewardedVideoAvailable() => Android.IsRewardedVideoAvailable();
    /// <summary>
    /// Asks a different activity method than IsRewardedVideoAvailable does, so the two answers are
    /// independent of each other.
    /// </summary>
    public static bool IsRewardedVideoReady() => Android.GetRewardedVideoAvailabilityState();
    public static bool IsAdColonyShown() => Android.IsShowAdColony();

    public static void ShowInterstitial(string platformName)
    {
        // Both conditions must hold. The network is asked first, which writes a log line even for
        // a player who has removed ads. As IsNetEnable returns true, IsRemoveAd decides the
        // outcome.
        if (IsNetworkReachable() && !Data.PlayerData.IsRemoveAd) Android.ShowInterstitial(platformName);
    }

    public static void ShowRewardedVideo() => Android.ShowRewardBasedVideo();

    public static void ShowBanner()
    {
        KeelLog.Log.Info("Ironsource: ShowBanner");
        Android.ShowBanner();
    }

    public static void HideBanner()
    {
        KeelLog.Log.Info("Ironsource: HideBanner");
        Android.HideBanner();
    }

    public static int GetBannerHeight() => Android.GetBannerHeight();

    public static void SetAdsEnabled(bool areEnabled)
    {
        if (areEnabled) Android.EnableAD();
        else Android.DiableAD();
    }

    // ---- the player ----

    public static void SetGameLevel(int level) => Android.setLevel(level);
    public static void SetUserTag(string tag) => Android.SetUserTag(tag);
    public static void ShareGamePicture(string text, string picture) => Android.ShareGamePicture(text, picture);
    /// <summary>
    /// Joins both parts with a space, so "Load" and "timeout" become "Load timeout".
    /// </summary>
    public static void ReportException(string name, string message) => Android.logException(name + " " + message);

    // ---- the phone ----

    /// <summary>Returns an id of the device that is never empty.</summary>
    public static string GetDeviceId()
    {
        var id = Android.GetAndroidId();
        // Two results of GetAndroidId count as no id, and PlatformUtil supplies the id instead.
        return id is "" or NoId ? PlatformUtil.GetDeviceId() : id;
    }

    public static string GetUniqueId() => Android.GetAndroidUUId();
    public static string GetAdvertisingId() => Android.GetAndroidGAID();
    public static string GetImei() => Android.GetImeiData();
    /// <summary>
    /// The invariant culture keeps the text independent of the phone's language. The fallback 0
    /// becomes "0".
    /// </summary>
    public static string GetVersionCode() => Android.GetVersionCode().ToString(CultureInfo.InvariantCulture);
    public static string GetVersionName() => Android.GetVersionName();
    public static bool IsReleaseBuild() => Android.GetAppIsRelease();
    public static bool IsNetworkReachable() => Android.IsNetEnable();
    public static string GetCountry() => Android.GetAndroidNativeCountry();
    public static bool IsAppInstalled(string urlScheme) => false;
    /// <summary>
    /// Goes to the iOS counterpart, unlike the other forwarded calls, and gets false for every
    /// word.
    /// </summary>
    public static bool WordCheck(string word) => IronSourceForIOS.WordCheck(word);

    // ---- notifications ----

    /// <summary>Returns the id of the notification with which the player has opened the game.</summary>
    public static int GetOpenedNotificationId() => Android.GetAppstartFromCode();

    public static int GetNotificationState() => Android.GetPushNotificationState();
    public static void RequestNotificationPermission() => Android.RequestPushAuthentication();
    public static void RemoveNotificationPermission() => Android.RemovePushAuthentication();
    public static void OpenNotificationSettings() { }
}
