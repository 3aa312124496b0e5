using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Quillet.Service;

namespace Quillet.Game;

/// <summary>
/// Sends rows for the studio's own tables to the game's service. Except for <see cref="WeekRankEnd"/>, rows that can't be sent are only logged,
/// and not sent again. The Chinese texts are descriptions of the tables, and only appear in the log.
/// </summary>
public static partial class BQAnalyReport
{
    public const int TimeoutSeconds = 30;

    /// <summary>The path for most tables. The row itself contains the table's name.</summary>
    private const string SharedPath = "/orca/quillet/bq";

    /// <summary>The path for tables with an endpoint of their own, whose name follows.</summary>
    private const string OwnTablePath = "/words/insertbq/";

    /// <summary>The key of the player's level at the first call of <see cref="UserPool"/>.</summary>
    private const string FirstLevelKey = "UserPoolLevel";

    // ---- gains and expenses ----

    /// <summary>Reports what the player has received.</summary>
    /// <param name="item">The bought product. Empty if the player hasn't bought anything.</param>
    /// <param name="money">The price of the product.</param>
    /// <param name="isInGame">Not reported.</param>
    public static void Output(int lives, int rebirths, int hint1, int hint2, int hint3, int coins, string source, string item, string money,
        string payType, int isInGame)
    {
        if (AppFacade.Instance is not { GetDataManager: not null, GetSceneLoadManager: not null })
        {
            ReportDataManager.AnlyTag("Output_return");
            return;
        }
        PostToOwnTable("getreward_new", "产出表", "uer reward",
            static succeeded => GameAnalytics.fabricLogEvent(succeeded ? "Output_successful" : "Output_failed"),
            lives, rebirths, hint1, hint2, hint3, coins, source, item, money, payType);
    }

    /// <param name="percentSolved">How much of the level the player has solved, in percent.</param>
    /// <param name="percentOfPrice">The price paid, in percent of the full price.</param>
    public static void HintConsumeNew(int percentSolved, int price, string hintType, int butterflyProgress, int percentOfPrice) =>
        PostToOwnTable("HintConsumeNew", "HintConsumeNew", "HintConsumeNew", onCompleted: null,
            percentSolved, price, hintType, butterflyProgress, percentOfPrice);

    /// <summary>Reports that the player has spent coins.</summary>
    /// <param name="coins">Not reported; the row contains the remaining coins.</param>
    /// <param name="name">What the player has bought.</param>
    public static void CoinConsumeNew(int coins, string name)
    {
        if (Data is null) ReportDataManager.AnlyTag("CoinConsumeNew_return");
        else PostToOwnTable("CoinConsumeNew", "金币消耗表", "CoinConsumeNew", onCompleted: null, name);
    }

    /// <summary>Called when a level has ended, whatever the result. The table has no columns for visits to the shop and videos.</summary>
    public static void LevelPass(int result, int seconds, int bonusWords, int shopOpened, int slides, int videos, int moves, int butterflies) =>
        PostToOwnTable("LevelPass", "LevelPass", "LevelPass", onCompleted: null, result, seconds, bonusWords, slides, moves, butterflies);

    // ---- single features ----

    /// <summary>Reports a step towards the bees that players get for watching a video.</summary>
    public static void RewardADFunnel(string step) => PostCommTable("RewardADFunnel", CreateRow("RewardADFunnel", step), "小蜜蜂激励表");

    public static void NotificationPop(int code) =>
        PostCommTable("notificationPop", CreateRow("notificationPop", code, LocalNotification.GetNotificationState() == 1 ? 1 : 0), "推送打开优化");

    /// <summary>Reports the player's progress in the tasks of a holiday.</summary>
    public static void HolidayPostInfoToBQ(int levels, int stars, int hints2, int hints3, int cents) =>
        PostCommTable("2ndquests", CreateRow("2ndquests", levels, stars, hints2, hints3, cents), "推送打开优化");

    /// <summary>Sends the comment that a player has written with a bad rating.</summary>
    public static void Comment(int stars, string comment) => PostCommTable("Comment", CreateRow("Comment", stars, comment), "Comment");

    /// <summary>Sends a word that a player wants to be accepted as a bonus word.</summary>
    public static void InsertBonusWord(string word) =>
        Post(OwnTablePath + "mainBase", CreateRow("BonusWord", word), "BonusWord", "bigquery BonusWord result ", "bigquery BonusWord error ");

    /// <summary>Reports the result of a tournament. If that fails, the row is stored to be sent again later.</summary>
    public static void WeekRankEnd()
    {
        var rank = Data.WeekendRankData;
        SendWeekRankEnd(CreateRow("tournamentEnd", WeekendRankManager.DeviceId, AppFacade.Instance.GetWeekendRankManager.GetLocalRankIndex(),
            rank.Star.Value, rank.RankId.Value, rank.RoomId.Value, Settings.PackageId, rank.RankType.Value));
    }

    /// <summary>Sends the result of a tournament. Also called with the stored row of an earlier attempt.</summary>
    public static void SendWeekRankEnd(JObject record) => PostCommTable("tournamentEnd", record, "锦标赛记录表", succeeded =>
    {
        var unsentRecord = Data.WeekendRankData.WeekRankEndBqRecord;
        if (!succeeded) unsentRecord.Value = record;
        else if (unsentRecord.Value == record) unsentRecord.Value = null;
    });

    // ---- the player ----

    /// <summary>Called once per installation.</summary>
    public static void PostUserInitialValue() =>
        Post(OwnTablePath + "InitialValue", CreateRow("InitialValue"), "PostUserInitialValue", "InitialValue List:", "InitialValue List:");

    /// <summary>Reports the player's id and name as friends see them, once per account. The table's other personal data are never collected.</summary>
    public static void PostFbBaseData(string id, string name)
    {
        if (id == "" || id == Data.PlayerData.FaqReportFbbaseDataFBId) return;
        Data.PlayerData.FaqReportFbbaseDataFBId = id;
        Post(OwnTablePath + "FbBaseData", CreateRow("FbBaseData", id, name), "FBBaseData", "bigquery FBbaseData result ", "bigquery FBbaseData error ");
    }

    /// <summary>Called at each start, and after a longer pause.</summary>
    public static void PostUserActiveNEW()
    {
        PostCommTable("UserActiveNEW", CreateRow("UserActiveNEW"), "用户活跃UserActiveNEW");
        PlayerTagChange();
    }

    /// <summary>Reports the groups to which the player belongs if any of them has changed since the last report.</summary>
    public static void PlayerTagChange()
    {
        const string lastRowKey = "NeedReportTagChange";
        var row = CreateRow("UserTagChange");
        if (UPlayerPrefs.GetString(lastRowKey) == row.ToString()) return;
        UPlayerPrefs.SetString(lastRowKey, row.ToString());
        Post(OwnTablePath + "UserTagChange", row, "用户标签转换表", "", "",
            static response => GameAnalytics.fabricLogEvent(response is null ? "PlayerTagChange_failed" : "PlayerTagChange_successful"));
    }

    /// <summary>Called when the player has opened the game with a reminder.</summary>
    public static void postNotifationBQ(int reminderType) =>
        PostCommTable("remind_success", CreateRow("remind_success", reminderType, (int)Data.PlayerData.LoginDistanceInTwoLogin), "打开推送记录表");

    /// <summary>Reports an event of the ads for the studio's other game.</summary>
    /// <param name="action">0 shown, 1 clicked, 2 the game was found on this computer.</param>
    /// <param name="place">1 on the title, 2 after a win, 3 as a video.</param>
    /// <param name="pictureNumber">The number of the ad's picture.</param>
    public static void InternalPush(int action, int place, int pictureNumber) =>
        Post(OwnTablePath + "mainBase", CreateRow("InternalPush", action, place, pictureNumber), "内推表", "", "", static response =>
            GameAnalytics.fabricLogEvent(response is null ? "InternalPush_failed" : "InternalPush_successful"));

    /// <summary>Called when the player's progress is synchronised with the service.</summary>
    /// <param name="action">"normal_sync", or the progress that the player has chosen to keep: "use_cloud" or "use_local".</param>
    public static void DataSyncRecord(SyncData record, string action)
    {
        if (Data is null) return;
        var row = CreateRow("DataSyncRecord", record.DeviceId, record.FbUserId, record.UnLockedWorld, record.UnlockedSubWorld, record.UnlockedLevel,
            ToJson(record.ButterflySubworldUnlockLevel), ToJson(record.ButterflyClaimedBox),
            record.DailySignClaimCount, record.LastDailySignClaimDate, record.MultiHintUnlock ? 1 : 0,
            record.UserScore, record.DailyChallengeStars, record.PlayerTag, ToJson(record.PurchaseRecord),
            record.Coin, record.Hint1, record.Hint2, record.Hint3,
            record.DynamicLevelEnableGroup, record.EconomicConfigData, record.ShopRandId, action);
        PostCommTable("DataSyncRecord", row, "同步记录表");

        static string ToJson(object? map) => map is null ? "" : JsonConvert.SerializeObject(map);
    }

    public static void UpLoadTableLogin() => PostCommTable("TransferLogin", CreateRow("TransferLogin"), "推送打开优化");

    /// <param name="button">The button that the player has clicked: 1 uploads, 2 copies, 3 closes.</param>
    public static void UpLoadTableShow(int button) => PostCommTable("TransferShow", CreateRow("TransferShow", $"{button}"), "推送打开优化");

    /// <summary>Stores the player's level at the first call. <see cref="PostUserPool"/> uses it to tell new players from others.</summary>
    public static void UserPool()
    {
        if (UPlayerPrefs.GetInt(FirstLevelKey, -1) < 0) UPlayerPrefs.SetInt(FirstLevelKey, Data.LevelData.CurrentAbsUnlockLevel);
    }

    /// <summary>Reports the attribution of the installation, once per installation.</summary>
    public static void PostUserPool(AFConversionEntity record)
    {
        if (Data.PlayerData.ReporteUserPool.Value) return;
        Data.PlayerData.ReporteUserPool.Value = true;
        var isNewPlayer = UPlayerPrefs.GetInt(FirstLevelKey, -1) < 2;
        var row = CreateRow("UserPool", record.media_source, record.campaign_id, record.campaign,
            record.ad_id, record.adgroup_id, record.adset_id, record.site_id, record.install_time,
            PlatformUtil.GetNativeCountry(), Settings.PackageId, isNewPlayer ? "1" : "0");
        PostCommTable("UserPool", row, "注册表");
    }

    /// <summary>Reports the attribution of the installation in the table "BaseData".</summary>
    public static void PostUserBaseData(AFConversionEntity record)
    {
        var campaign = record.campaign_id is { Length: > 0 } id ? id : record.campaign;
        // The status is "Organic" or "Non-organic".
        var cameByCampaign = record.af_status?.Contains("Non") == true;
        var firstVersion = DataHepler.IsNewPlayer() ? PlatformUtil.GetVersionName() : "";
        var row = CreateRow("BaseData", Settings.PackageId, PlatformUtil.GetNativeCountry(), PlatformUtil.GetLanguage(),
            record.media_source, campaign, cameByCampaign ? "1" : "0", $"{Data.PlayerData.InstallAppTime.Date:yyyy-MM-dd-HH}",
            record.af_channel, firstVersion);
        PostCommTable("BaseData", row, "Appsflyer 用户数据");
    }

    // ---- sending ----

    /// <summary>Sends a row to the endpoint that most tables share.</summary>
    /// <param name="description">The table's description in the log.</param>
    /// <param name="onCompleted">Called with whether the service has accepted the row.</param>
    public static void PostCommTable(string table, JObject row, string description, Action<bool>? onCompleted = null) =>
        PostTable(table, row, description, PlatformUtil.GetAppIsRelease(false), onCompleted);

    private static void PostTable(string table, JObject row, string description, bool isRelease, Action<bool>? onCompleted)
    {
        if (row.Count == 0) return;
        row["table"] = table;
        row["is_test"] = isRelease ? "0" : "1";
        var name = description + table;
        Post(SharedPath, row, $"{name}:", $"{name} result : ", $"{name} error : ",
            response => onCompleted?.Invoke(response?.Contains("ok") == true));
    }

    /// <summary>Sends a row to the table's own endpoint.</summary>
    /// <param name="onCompleted">Called with whether the service has responded.</param>
    /// <param name="arguments">The values for "{0}", "{1}" and so on in the table's definition.</param>
    private static void PostToOwnTable(string table, string rowLog, string responseLog, Action<bool>? onCompleted, params object?[] arguments) =>
        Post(OwnTablePath + table, CreateRow(table, arguments), rowLog, $"bigquery {responseLog} result ", $"bigquery {responseLog} error ",
            response => onCompleted?.Invoke(response is not null));

    /// <summary>Creates a row with the current values. It is empty if <see cref="ReportDefinitions.Tables"/> doesn't define the table.</summary>
    /// <param name="arguments">The values for "{0}", "{1}" and so on in the table's definition.</param>
    private static JObject CreateRow(string table, params object?[] arguments)
    {
        if (!ReportDefinitions.Tables.TryGetValue(table, out var definition)) return [];
        return new(definition.GetValues(arguments).Select(static value => new JProperty(value.Key, value.Value)));
    }

    /// <summary>Sends a row in the next frame, so that the caller doesn't have to wait. Empty rows aren't sent.</summary>
    /// <param name="rowLog">The text before the row in the log.</param>
    /// <param name="responseLog">The text before the response in the log.</param>
    /// <param name="errorLog">The text before an error in the log.</param>
    /// <param name="onResponse">Called with the response, or with null if the request has failed.</param>
    private static void Post(string path, JObject row, string rowLog, string responseLog, string errorLog, Action<string?>? onResponse = null)
    {
        Stage.Post(() =>
        {
            if (row.Count == 0) return;
            if (KeelLog.Log.LogEnable()) LogInfo(rowLog + PersonalData.MaskForLog(row));
            AppFacade.Instance.GetDownloadManager?.PostForm(Const.GetReportUrl(path), [("row", row.ToString())],
                (response, _) => OnSuccess(response), OnError, TimeoutSeconds);
        });

        void OnSuccess(string response)
        {
            LogInfo(responseLog + response);
            onResponse?.Invoke(response);
        }

        void OnError(string error)
        {
            // Release builds log this too, since it explains why a table stays empty.
            Log.Info("BQ " + errorLog + error);
            onResponse?.Invoke(null);
        }
    }

    private static void LogInfo(string text) => KeelLog.Log.Info("BQ " + text);
}
