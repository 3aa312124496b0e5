using Newtonsoft.Json.Linq;

namespace Quillet.Game;

// Reports about ads: whether each ad was shown to the end, and how much it has earned. The Chinese texts describe the tables in the log.
public static partial class BQAnalyReport
{
    public static void AdInterstitialComplete(string path, string adPlatform, string placementId, string ecpm)
    {
        var row = FillAdRow(new(), path, Data.AdData.InterstitialAdDisplayCount, adPlatform, placementId, ecpm);
        PostCommTable("ad_interstitial_complete", row, "插屏完成表");
    }

    public static void AdVideoComplete(string path, string adPlatform, string placementId, string ecpm)
    {
        var row = FillAdRow(new(), path, Data.PlayerData.VideoShowTimes, adPlatform, placementId, ecpm);
        PostCommTable("ad_video_complete", row, "总视频表");
    }

    public static void AdVideoShowFail(string path, string adPlatform, string placementId)
    {
        var row = FillAdRow(new() { ["table"] = "ad_video_fail" }, path, Data.PlayerData.VideoShowFailTimes, adPlatform, placementId, ecpm: null);
        PostCommTable("ad_video_fail", row, "视频失败表");
    }

    public static void RewardAD(AdModel ad) => PostCommTable("RewardAD", CreateAdModelRow(ad), "奖励视频");
    public static void BannerAD(AdModel ad) => PostCommTable("BannerAD", CreateAdModelRow(ad), "Banner");
    public static void InterAD(AdModel ad) => PostCommTable("InterAD", CreateAdModelRow(ad), "插屏");

    /// <summary>Adds values about the player and an ad to a row of a report table.</summary>
    /// <param name="path">The place in the game where the ad was shown.</param>
    /// <param name="adCount">The number of ads of this kind that have ended in the same way.</param>
    /// <param name="ecpm">The earnings per thousand impressions. Null if the table has no column for them.</param>
    private static JObject FillAdRow(JObject row, string path, int adCount, string? adPlatform, string placementId, string? ecpm)
    {
        var player = Data.PlayerData;
        var skills = Data.SkillData;
        row["userid"] = PlatformUtil.GetDeviceId();
        row["version"] = PlatformUtil.GetVersionName();
        row["userType"] = Data.BusinessData.PlayerTag;
        row["address"] = path;
        row["levelNum"] = $"{Puzzle.Current.LevelNumber}";
        row["sceneName"] = AppFacade.Instance.GetSceneLoadManager.GetActiveSceneName();
        row["installdays"] = $"{(int)(Stage.Clock.Now - player.InstallAppTime).TotalDays}";
        row["onlinedays"] = $"{player.LoginDays}";
        row["leftCoin"] = $"{Data.CurrencyData.CurrentBalance}";
        row["lefthint1"] = skills.NormalHintRemainCount;
        row["lefthint2"] = skills.SpecificHintRemainCount;
        row["lefthint3"] = skills.MultiHintRemainCount;
        row["adcount"] = $"{adCount}";
        row["reporttime"] = $"{Stage.Clock.Now:yyyy-MM-dd HH:mm:ss}";
        row["platform"] = adPlatform ?? "";
        if (ecpm is not null) row["ecpm"] = ecpm;
        row["placementid"] = placementId;
        return row;
    }

    private static JObject CreateAdModelRow(AdModel ad) => new()
    {
        ["user_id"] = PlatformUtil.GetDeviceId(),
        ["user_id_new"] = "",
        ["ingame_position"] = ad.ingame_position,
        ["ad_platform"] = ad.ad_platform,
        ["placement_id"] = ad.placement_id,
        ["video_id"] = ad.video_id,
        ["ecpm"] = ad.ecpm,
        ["event_time"] = $"{Stage.Clock.UtcNow:yyyy-MM-dd HH:mm:ss}",
        ["app_version"] = PlatformUtil.GetVersionName(),
        ["device_type"] = "android",
        ["device_mode"] = "desktop",
        ["os_version"] = Environment.OSVersion.VersionString,
        ["classiclevel_position"] = Data.LevelData.CurrentAbsLevel,
    };
}
