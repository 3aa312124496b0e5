using System.Globalization;

namespace Quillet.Game;

using Android = IronSourceForAndroid;

/// <summary>
/// The former access to ads and to information about the phone. It was replaced by <see cref="ADUtil"/> and <see cref="PlatformUtil"/>.
/// </summary>
public static class IronSourceAgent
{
    private const string NoId = "00000000";

    // Ads
    public static void InitAdlib() { }
    public static void InitRewardVideo() => Android.InitInterstitial();
    public static void InitInterstitial() => Android.InitInterstitial();
    public static void loadInterstitial(string loaction) => Android.LoadInterstitial(loaction);
    public static void loadRewardedVideo() => Android.LoadInterstitial("reward");
    public static void LoadBanner() { }
    public static bool IsInterstitialReady(string location) => Android.IsInterstitialReady(location);
    public static void ShowInterstitial(string platformName)
    {
        if (GetNetReachAble() && !Data.PlayerData.IsRemoveAd) Android.ShowInterstitial(platformName);
    }
    public static bool IsRewardedVideoAvailable() => Android.IsRewardedVideoAvailable();
    public static void ShowRewardBasedVideo() => Android.ShowRewardBasedVideo();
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
    public static bool IsShowAdColony() => Android.IsShowAdColony();
    public static void DisableAD(bool removead)
    {
        if (removead) Android.DiableAD();
        else Android.EnableAD();
    }
    public static void EnableAD() => Android.EnableAD();
    public static bool GetRewardedVideoAvailabilityState() => Android.GetRewardedVideoAvailabilityState();
    public static bool RewardedVideoIsReady() => Android.GetRewardedVideoAvailabilityState();
    public static void SetInterstitialConfig(int intrvalTime, int maxTimes) => Android.SetInterstitialConfig(intrvalTime, maxTimes);

    // The player
    public static void SetGameLevel(int level) => Android.setLevel(level);
    public static void SetUserTag(string playTag) => Android.SetUserTag(playTag);
    public static void ShareGamePicture(string text, string pic) => Android.ShareGamePicture(text, pic);
    public static void sendException(string name, string message) => Android.logException(name + " " + message);

    // The phone
    public static string GetIDFA() => Android.GetAndroidId();

    /// <summary>Returns an id of the device that is never empty.</summary>
    public static string GetDeviceId() => Android.GetAndroidId() is not ("" or NoId) and var id ? id : PlatformUtil.GetDeviceId();

    public static string GetBIIDFA() => Android.GetAndroidUUId();
    public static string GetGAID() => Android.GetAndroidGAID();
    public static string GetImeiData() => Android.GetImeiData();
    public static string GetBuildId() => Android.GetVersionCode().ToString(CultureInfo.InvariantCulture);
    public static string GetVersionId() => Android.GetVersionName();
    public static bool GetAppIsRelease() => Android.GetAppIsRelease();
    public static bool GetNetReachAble() => Android.IsNetEnable();
    public static string GetNativeCountry() => Android.GetAndroidNativeCountry();
    public static int GetNotificationBackId() => Android.GetAppstartFromCode();
    public static int GetNotificationState() => Android.GetPushNotificationState();
    public static void RequestPushAuthentication() => Android.RequestPushAuthentication();
    public static void RemovePushAuthentication() => Android.RemovePushAuthentication();
    public static void GoToPushSetting() { }
    public static string GetAppCar() => "";
    public static bool WordCheck(string word) => IronSourceForIOS.WordCheck(word);
    public static bool AppIsInstall(string urlScheme) => false;
}
