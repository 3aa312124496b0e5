using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Quillet.Service;

namespace Quillet.Game;

/// <summary>The studio's own statistics. They count installations, and how often players see and click ads for the studio's other game.</summary>
public static class TarnAnalyticsN
{
    private const string LogTag = "TarnAnalytics", IsRegisteredKey = "regist_sendOK";
    private const string Source = "Dovara", Channel = "WordQuillet_iOS";

    /// <summary>Reports that the game was installed. If the service doesn't accept the report, it is sent again at the next start.</summary>
    public static void SendUserRegist()
    {
        if (UPlayerPrefs.GetInt(IsRegisteredKey) == 1) return;
        ReportDataManager.PortOK("regist_before");
        SendEvent("regist", values: [], parameters: null, static isAccepted =>
        {
            ReportResult("userregist", isAccepted);
            if (isAccepted) UPlayerPrefs.SetInt(IsRegisteredKey, 1);
        });
    }

    /// <param name="place">The place in the game where the ad was shown.</param>
    /// <param name="ad">The id of the ad's picture.</param>
    public static void SendAdimpression(string place, string ad)
    {
        ReportDataManager.PortOK("SendAdimpression_before");
        var record = CreateAdRecord(place, ("ad", ad));
        SendEvent("adimpression", record, parameters: null, static isAccepted => ReportResult("adimpression", isAccepted));
    }

    /// <param name="impressionTime">When the ad was shown, in UTC. <see cref="DateTime.MinValue"/> if unknown.</param>
    public static void ClickAdimpression(string place, string ad, DateTime impressionTime)
    {
        ReportDataManager.PortOK("adclick_before");
        var skills = Data.SkillData;
        var player = new JObject
        {
            ["level"] = Data.LevelData.CurrentAbsLevel,
            ["leftcoin"] = Math.Max(Data.CurrencyData.CurrentBalance, 0),
            ["lefthint1"] = Math.Max(skills.NormalHintRemainCount, 0),
            ["lefthint2"] = Math.Max(skills.SpecificHintRemainCount, 0),
            ["lefthint3"] = Math.Max(skills.MultiHintRemainCount, 0),
        };
        var record = CreateAdRecord(place, ("impression_timestamp", ToUnixTime(impressionTime)), ("ad", ad));
        SendEvent("adclick", record, player, static isAccepted => ReportResult("adclick", isAccepted));
    }

    // The game calls these methods, but the statistics don't include these events.
    public static void SendAFjson(string json) { }
    public static void Getonlinetime(string online, long intime, long outtime) { }

    private static void SendEvent(string eventName, JObject values, JObject? parameters, Action<bool> onCompleted)
    {
        var record = new JObject(values) { ["action"] = eventName, ["device"] = CreateDeviceInfo() };
        if (parameters is not null) record["params"] = parameters;
        AppFacade.Instance.GetDownloadManager.WebRequestPostString(Const.StatisticsUrl, record.ToString(Formatting.None), onCompleted);
        // The Chinese text means "New statistics system".
        KeelLog.Log.InfoFormat("新BI系统{0}: {1}", LogTag, PersonalData.MaskForLog(record).ToString(Formatting.None));
    }

    private static JObject CreateAdRecord(string place, params (string Name, JToken Value)[] values)
    {
        var record = new JObject { ["ad_app"] = Settings.SiblingId, ["ad_media_source"] = Source, ["ad_campaign"] = place, ["ad_channel"] = Channel };
        foreach (var (name, value) in values) record[name] = value;
        return record;
    }

    private static JObject CreateDeviceInfo() => new()
    {
        ["appname"] = "Quillet",
        ["appver"] = PlatformUtil.GetVersionName(),
        ["packagename"] = Settings.PackageId,
        ["userid"] = PlatformUtil.GetIDFA(),
        ["devicecountry"] = PlatformUtil.GetNativeCountry(),
        ["timestamp"] = (int)Stage.Clock.UtcNow.ToUnixTimeSeconds(),
        ["netstatus"] = PlatformUtil.GetNetReachAble() ? "WIFI" : "none",
        ["carriername"] = "",
        ["syslanguage"] = PlatformUtil.GetLanguage(),
        ["sysver"] = Environment.OSVersion.VersionString,
        ["devicemodel"] = "desktop",
    };

    /// <summary>Returns the time in seconds since 1970, or 0 if the time is <see cref="DateTime.MinValue"/>.</summary>
    private static int ToUnixTime(DateTime time) => time == DateTime.MinValue ? 0 : (int)(time - DateTime.UnixEpoch).TotalSeconds;

    private static void ReportResult(string eventName, bool isAccepted)
    {
        if (isAccepted) ReportDataManager.PortOK(eventName);
        else ReportDataManager.PortError(eventName);
    }
}
