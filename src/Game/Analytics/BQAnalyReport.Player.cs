using Newtonsoft.Json;
using Quillet.Service;

namespace Quillet.Game;

// Reports about the player: their progress, the groups to which they belong, and how they found the game.
public static partial class BQAnalyReport
{
    /// <summary>The key under which <see cref="UserPool"/> stores the player's level when it is called for the first time.</summary>
    private const string FirstLevelKey = "UserPoolLevel";

    /// <summary>Reports the player's initial values. Called only once per installation.</summary>
    public static void PostUserInitialValue() =>
        Post(OwnTablePath + "InitialValue", CreateRow("InitialValue"), "PostUserInitialValue", "InitialValue List:", "InitialValue List:");

    /// <summary>Reports the id and the name that friends see, once per account. Other personal data is never collected.</summary>
    public static void PostFbBaseData(string id, string name)
    {
        if (id == "" || id == Data.PlayerData.FaqReportFbbaseDataFBId) return;
        Data.PlayerData.FaqReportFbbaseDataFBId = id;
        Post(OwnTablePath + "FbBaseData", CreateRow("FbBaseData", id, name), "FBBaseData", "bigquery FBbaseData result ", "bigquery FBbaseData error ");
    }

    /// <summary>Reports that the player is active. Called when the game starts, and when the player returns after a long pause.</summary>
    public static void PostUserActiveNEW()
    {
        PostRow("UserActiveNEW", "用户活跃UserActiveNEW");
        PlayerTagChange();
    }

    /// <summary>Reports the groups to which the player belongs, if they have changed since the last report.</summary>
    public static void PlayerTagChange()
    {
        const string lastRowKey = "NeedReportTagChange";
        var row = CreateRow("UserTagChange");
        if (UPlayerPrefs.GetString(lastRowKey) == row.ToString()) return;
        UPlayerPrefs.SetString(lastRowKey, row.ToString());
        Post(OwnTablePath + "UserTagChange", row, "用户标签转换表", "", "",
            static response => GameAnalytics.fabricLogEvent(response is null ? "PlayerTagChange_failed" : "PlayerTagChange_successful"));
    }

    /// <summary>Reports that a reminder has brought the player back to the game.</summary>
    public static void postNotifationBQ(int reminderType, int daysAway) => PostRow("remind_success", "打开推送记录表", reminderType, daysAway);

    /// <summary>Reports an event of an ad for the studio's other game.</summary>
    /// <param name="action">0 if the ad was shown, 1 if it was clicked, 2 if the other game was found on this computer.</param>
    /// <param name="place">Where the ad was shown: 1 on the title screen, 2 after a win, 3 as a video.</param>
    /// <param name="pictureNumber">The number of the ad's picture.</param>
    public static void InternalPush(int action, int place, int pictureNumber) =>
        Post(OwnTablePath + "mainBase", CreateRow("InternalPush", action, place, pictureNumber), "内推表", "", "", static response =>
            GameAnalytics.fabricLogEvent(response is null ? "InternalPush_failed" : "InternalPush_successful"));

    /// <summary>Reports that the player's progress was synchronised with the service.</summary>
    /// <param name="action">"normal_sync", or the progress that the player has chosen to keep: "use_cloud" or "use_local".</param>
    public static void DataSyncRecord(SyncData record, string action)
    {
        if (Data is null) return;
        PostRow("DataSyncRecord", "同步记录表", record.DeviceId, record.FbUserId, record.UnLockedWorld, record.UnlockedSubWorld, record.UnlockedLevel,
            ToJson(record.ButterflySubworldUnlockLevel), ToJson(record.ButterflyClaimedBox),
            record.DailySignClaimCount, record.LastDailySignClaimDate, record.MultiHintUnlock ? 1 : 0,
            record.UserScore, record.DailyChallengeStars, record.PlayerTag, ToJson(record.PurchaseRecord),
            record.Coin, record.Hint1, record.Hint2, record.Hint3,
            record.DynamicLevelEnableGroup, record.EconomicConfigData, record.ShopRandId, action);

        static string ToJson(object? map) => map is null ? "" : JsonConvert.SerializeObject(map);
    }

    public static void UpLoadTableLogin() => PostRow("TransferLogin", "推送打开优化");

    /// <param name="button">The button that the player has clicked: 1 to upload, 2 to copy, 3 to close.</param>
    public static void UpLoadTableShow(int button) => PostRow("TransferShow", "推送打开优化", $"{button}");

    /// <summary>Stores the player's level when called for the first time. <see cref="PostUserPool"/> uses it to find out whether the player is new.</summary>
    public static void UserPool()
    {
        if (UPlayerPrefs.GetInt(FirstLevelKey, -1) < 0) UPlayerPrefs.SetInt(FirstLevelKey, Data.LevelData.CurrentAbsUnlockLevel);
    }

    /// <summary>Reports which ad campaign has led to the installation. Sent once per installation.</summary>
    public static void PostUserPool(AFConversionEntity record)
    {
        if (Data.PlayerData.ReporteUserPool.Value) return;
        Data.PlayerData.ReporteUserPool.Value = true;
        var isNewPlayer = UPlayerPrefs.GetInt(FirstLevelKey, -1) < 2;
        PostRow("UserPool", "注册表", record.media_source, record.campaign_id, record.campaign,
            record.ad_id, record.adgroup_id, record.adset_id, record.site_id, record.install_time,
            PlatformUtil.GetNativeCountry(), Settings.PackageId, isNewPlayer ? "1" : "0");
    }

    /// <summary>Reports which ad campaign has led to the installation, in the table "BaseData".</summary>
    public static void PostUserBaseData(AFConversionEntity record)
    {
        var campaign = record.campaign_id is { Length: > 0 } id ? id : record.campaign;
        // The status is either "Organic" or "Non-organic". The second one means that an ad campaign has led to the installation.
        var cameByCampaign = record.af_status?.Contains("Non") == true;
        var firstVersion = DataHepler.IsNewPlayer() ? PlatformUtil.GetVersionName() : "";
        PostRow("BaseData", "Appsflyer 用户数据", Settings.PackageId, PlatformUtil.GetNativeCountry(), PlatformUtil.GetLanguage(),
            record.media_source, campaign, cameByCampaign ? "1" : "0", $"{Data.PlayerData.InstallAppTime.Date:yyyy-MM-dd-HH}",
            record.af_channel, firstVersion);
    }
}
