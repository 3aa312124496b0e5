using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Quillet.Service;

namespace Quillet.Game;

/// <summary>
/// Rows for the studio's own tables, which the game's service takes. Each is sent once, at once: what doesn't arrive is lost,
/// but for a line in the log.
/// </summary>
public static partial class BQAnalyReport
{
    /// <summary>Seconds until a post without an answer has failed.</summary>
    public const int TimeOut = 30;

    private const string Tables = "/orca/quillet/bq", OwnPath = "/words/insertbq/", PoolLevel = "UserPoolLevel";

    // ---- what a player gains and spends ----

    public static void Output(int lives, int rebirths, int hint1, int hint2, int hint3, int coins, string source, string item, string money,
        string payType, int isInGame)
    {
        if (AppFacade.Instance is not { GetDataManager: not null, GetSceneLoadManager: not null }) ReportDataManager.AnlyTag("Output_return");
        else
        {
            Insert("getreward_new", "产出表", "uer reward", static good => GameAnalytics.fabricLogEvent(good ? "Output_successful" : "Output_failed"),
                lives, rebirths, hint1, hint2, hint3, coins, source, item, money, payType);
        }
    }

    /// <param name="checkOutSchedule">How much of the level was found, in percent.</param>
    /// <param name="discountNum">What was paid of the full price, in percent.</param>
    public static void HintConsumeNew(int checkOutSchedule, int spendCoin, string hintType, int butterflySchedule, int discountNum) =>
        Insert("HintConsumeNew", "HintConsumeNew", "HintConsumeNew", null, checkOutSchedule, spendCoin, hintType, butterflySchedule, discountNum);

    public static void CoinConsumeNew(int coins, string name)
    {
        if (Data is null) ReportDataManager.AnlyTag("CoinConsumeNew_return");
        else Insert("CoinConsumeNew", "金币消耗表", "CoinConsumeNew", null, name);
    }

    /// <summary>A level has ended, however that was.</summary>
    public static void LevelPass(int result, int seconds, int bonusWords, int shopOpened, int slides, int videos, int moves, int butterflies) =>
        Insert("LevelPass", "LevelPass", "LevelPass", null, result, seconds, bonusWords, slides, moves, butterflies);

    // ---- single features ----

    /// <summary>How far players go with the offer of bees.</summary>
    public static void RewardADFunnel(string actiontiming) => PostCommTable("RewardADFunnel", Row("RewardADFunnel", actiontiming)(), "小蜜蜂激励表");
    public static void NotificationPop(int code) =>
        PostCommTable("notificationPop", Row("notificationPop", code, LocalNotification.GetNotificationState() == 1 ? 1 : 0)(), "推送打开优化");
    /// <summary>What has counted for a holiday's tasks.</summary>
    public static void HolidayPostInfoToBQ(int levels, int stars, int hints2, int hints3, int cents) =>
        PostCommTable("2ndquests", Row("2ndquests", levels, stars, hints2, hints3, cents)(), "推送打开优化");
    /// <summary>What a player who isn't happy tells us.</summary>
    public static void Comment(int stars, string comment) => PostCommTable("Comment", Row("Comment", stars, comment)(), "Comment");
    /// <summary>A word that a player misses.</summary>
    public static void InsertBonusWord(string word) =>
        Post(OwnPath + "mainBase", Row("BonusWord", word), "BonusWord", "bigquery BonusWord result ", "bigquery BonusWord error ");

    /// <summary>What doesn't arrive is kept and sent again.</summary>
    public static void WeekRankEnd()
    {
        var rank = Data.WeekendRankData;
        SendWeekRankEnd(Row("tournamentEnd", WeekendRankManager.DeviceId, AppFacade.Instance.GetWeekendRankManager.GetLocalRankIndex(), rank.Star.Value,
            rank.RankId.Value, rank.RoomId.Value, Settings.PackageId, rank.RankType.Value)());
    }

    public static void SendWeekRankEnd(JObject record) => PostCommTable("tournamentEnd", record, "锦标赛记录表", good =>
    {
        var kept = Data.WeekendRankData.WeekRankEndBqRecord;
        if (!good) kept.Value = record;
        else if (kept.Value == record) kept.Value = null;
    });

    // ---- the player ----

    /// <summary>Once for each installation.</summary>
    public static void PostUserInitialValue() =>
        Post(OwnPath + "InitialValue", Row("InitialValue"), "PostUserInitialValue", "InitialValue List:", "InitialValue List:");

    /// <summary>Who the player is to friends, once for each account. Here nobody is asked for more than a name.</summary>
    public static void PostFbBaseData(string id, string name)
    {
        if (id == "" || id == Data.PlayerData.FaqReportFbbaseDataFBId) return;
        Data.PlayerData.FaqReportFbbaseDataFBId = id;
        Post(OwnPath + "FbBaseData", Row("FbBaseData", id, name), "FBBaseData", "bigquery FBbaseData result ", "bigquery FBbaseData error ");
    }

    /// <summary>At each start, and after a longer pause.</summary>
    public static void PostUserActiveNEW()
    {
        PostCommTable("UserActiveNEW", Row("UserActiveNEW")(), "用户活跃UserActiveNEW");
        PlayerTagChange();
    }

    /// <summary>To which groups the player belongs, whenever any of them has changed.</summary>
    public static void PlayerTagChange()
    {
        const string last = "NeedReportTagChange";
        var row = Row("UserTagChange")();
        if (UPlayerPrefs.GetString(last) == row.ToString()) return;
        UPlayerPrefs.SetString(last, row.ToString());
        Post(OwnPath + "UserTagChange", () => row, "用户标签转换表", "", "",
            static answer => GameAnalytics.fabricLogEvent(answer is null ? "PlayerTagChange_failed" : "PlayerTagChange_successful"));
    }

    /// <summary>The player came by a reminder.</summary>
    public static void postNotifationBQ(int remindtype) =>
        PostCommTable("remind_success", Row("remind_success", remindtype, (int)Data.PlayerData.LoginDistanceInTwoLogin)(), "打开推送记录表");

    /// <summary>The studio's other game was shown or touched.</summary>
    /// <param name="clickType">0 shown, 1 touched, 2 found on this computer.</param>
    /// <param name="displayType">1 at the title, 2 after a win, 3 its film.</param>
    /// <param name="resourcesid">The number of the picture.</param>
    public static void InternalPush(int clickType, int displayType, int resourcesid) =>
        Post(OwnPath + "mainBase", Row("InternalPush", clickType, displayType, resourcesid), "内推表", "", "", static answer =>
            GameAnalytics.fabricLogEvent(answer is null ? "InternalPush_failed" : "InternalPush_successful"));

    /// <summary>A record of the player's progress goes to the service.</summary>
    /// <param name="action">"normal_sync", or which one the player has chosen to keep: "use_cloud", "use_local".</param>
    public static void DataSyncRecord(SyncData record, string action)
    {
        if (Data is null) return;
        var row = Row("DataSyncRecord", record.DeviceId, record.FbUserId, record.UnLockedWorld, record.UnlockedSubWorld, record.UnlockedLevel,
            Json(record.ButterflySubworldUnlockLevel), Json(record.ButterflyClaimedBox),
            record.DailySignClaimCount, record.LastDailySignClaimDate, record.MultiHintUnlock ? 1 : 0,
            record.UserScore, record.DailyChallengeStars, record.PlayerTag, Json(record.PurchaseRecord),
            record.Coin, record.Hint1, record.Hint2, record.Hint3,
            record.DynamicLevelEnableGroup, record.EconomicConfigData, record.ShopRandId, action);
        PostCommTable("DataSyncRecord", row(), "同步记录表");

        static string Json(object? map) => map is null ? "" : JsonConvert.SerializeObject(map);
    }

    public static void UpLoadTableLogin() => PostCommTable("TransferLogin", Row("TransferLogin")(), "推送打开优化");
    /// <param name="type">The button: 1 uploads, 2 copies, 3 closes.</param>
    public static void UpLoadTableShow(int type) => PostCommTable("TransferShow", Row("TransferShow", $"{type}")(), "推送打开优化");

    /// <summary>Remembers how far the player was at first. Its row follows when it is known where they came from.</summary>
    public static void UserPool()
    {
        if (UPlayerPrefs.GetInt(PoolLevel, -1) < 0) UPlayerPrefs.SetInt(PoolLevel, Data.LevelData.CurrentAbsUnlockLevel);
    }

    /// <summary>Where the player came from, once for each installation.</summary>
    public static void PostUserPool(AFConversionEntity record)
    {
        if (Data.PlayerData.ReporteUserPool.Value) return;
        Data.PlayerData.ReporteUserPool.Value = true;
        var row = Row("UserPool", record.media_source, record.campaign_id, record.campaign,
            record.ad_id, record.adgroup_id, record.adset_id, record.site_id, record.install_time,
            PlatformUtil.GetNativeCountry(), Settings.PackageId, UPlayerPrefs.GetInt(PoolLevel, -1) < 2 ? "1" : "0");
        PostCommTable("UserPool", row(), "注册表");
    }

    /// <summary>The same for another table.</summary>
    public static void PostUserBaseData(AFConversionEntity record)
    {
        var row = Row("BaseData", Settings.PackageId, PlatformUtil.GetNativeCountry(), PlatformUtil.GetLanguage(),
            record.media_source, record.campaign_id is { Length: > 0 } id ? id : record.campaign,
            record.af_status?.Contains("Non") == true ? "1" : "0", $"{Data.PlayerData.InstallAppTime.Date:yyyy-MM-dd-HH}",
            record.af_channel, DataHepler.IsNewPlayer() ? PlatformUtil.GetVersionName() : "");
        PostCommTable("BaseData", row(), "Appsflyer 用户数据");
    }

    // ---- the way there ----

    /// <summary>For most tables. The service learns which one it is from the row itself.</summary>
    /// <param name="des">What the log calls it.</param>
    /// <param name="resultCallback">Told whether the service took it.</param>
    public static void PostCommTable(string table, JObject row, string des, Action<bool>? resultCallback = null) =>
        PostTable(table, row, des, PlatformUtil.GetAppIsRelease(false), resultCallback);

    private static void PostTable(string table, JObject row, string des, bool isRelease, Action<bool>? resultCallback)
    {
        if (row.Count == 0) return;
        row["table"] = table;
        row["is_test"] = isRelease ? "0" : "1";
        Post(Tables, () => row, des + table + ":", des + table + " result : ", des + table + " error : ",
            answer => resultCallback?.Invoke(answer?.Contains("ok") == true));
    }

    private static void Insert(string table, string log, string answers, Action<bool>? answered, params object?[] given) =>
        Post(OwnPath + table, Row(table, given), log, $"bigquery {answers} result ", $"bigquery {answers} error ",
            answer => answered?.Invoke(answer is not null));

    /// <summary>Its values are those of now; none for a table that isn't listed any more, which is then not sent.</summary>
    private static Func<JObject> Row(string table, params object?[] given)
    {
        if (!ReportDefinitions.Tables.TryGetValue(table, out var report)) return static () => [];
        var values = report.GetValues(given);
        return () => new(values.Select(static value => new JProperty(value.Key, value.Value)));
    }

    /// <summary>In the next frame, so that whoever reports doesn't wait for it.</summary>
    /// <param name="answered">Gets what the service said, or nothing when it can't be reached.</param>
    private static void Post(string path, Func<JObject> make, string log, string good, string bad, Action<string?>? answered = null) => Stage.Post(() =>
    {
        var row = make();
        if (row.Count == 0) return;
        if (KeelLog.Log.LogEnable()) LogInfo(log + PersonalData.MaskForLog(row));
        AppFacade.Instance.GetDownloadManager?.PostForm(Const.GetReportUrl(path), [("row", row.ToString())], (answer, _) =>
        {
            LogInfo(good + answer);
            answered?.Invoke(answer);
        }, error =>
        {
            // Also for players: somebody may have to find out why a table stays empty.
            Log.Info("BQ " + bad + error);
            answered?.Invoke(null);
        }, TimeOut);
    });

    private static void LogInfo(string text) => KeelLog.Log.Info("BQ " + text);
}
