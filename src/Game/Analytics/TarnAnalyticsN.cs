using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Quillet.Service;

namespace Quillet.Game;

/// <summary>The studio's own statistics: one record for each installation, and who saw or touched the picture of the other game.</summary>
public static class TarnAnalyticsN
{
    private const string m_LogTag = "TarnAnalytics", Registered = "regist_sendOK";
    private const string Source = "Dovara", Channel = "WordQuillet_iOS";

    /// <summary>At each start, until the service has taken it.</summary>
    public static void SendUserRegist()
    {
        if (UPlayerPrefs.GetInt(Registered) == 1) return;
        ReportDataManager.PortOK("regist_before");
        TrackEventWithParameters_new("regist", [], null, static taken =>
        {
            Tell("userregist", taken);
            if (taken) UPlayerPrefs.SetInt(Registered, 1);
        });
    }

    /// <param name="ad_campaign">Where in the game it was shown.</param>
    /// <param name="ad">Which picture.</param>
    public static void SendAdimpression(string ad_campaign, string ad)
    {
        ReportDataManager.PortOK("SendAdimpression_before");
        TrackEventWithParameters_new("adimpression", About(ad_campaign, ("ad", ad)), null, static taken => Tell("adimpression", taken));
    }

    /// <param name="impression_timestamp">When it was shown, in universal time; the smallest date if nobody knows.</param>
    public static void ClickAdimpression(string ad_campaign, string ad, DateTime impression_timestamp)
    {
        ReportDataManager.PortOK("adclick_before");
        var (level, skills) = (Data.LevelData, Data.SkillData);
        var player = new JObject
        {
            ["level"] = level.CurrentAbsLevel,
            ["leftcoin"] = Math.Max(Data.CurrencyData.CurrentBalance, 0),
            ["lefthint1"] = Math.Max(skills.NormalHintRemainCount, 0),
            ["lefthint2"] = Math.Max(skills.SpecificHintRemainCount, 0),
            ["lefthint3"] = Math.Max(skills.MultiHintRemainCount, 0),
        };
        var about = About(ad_campaign, ("impression_timestamp", LoginDataTimeToUnixSeconds(impression_timestamp)), ("ad", ad));
        TrackEventWithParameters_new("adclick", about, player, static taken => Tell("adclick", taken));
    }

    // Called where something happens that these statistics don't count.
    public static void SendAFjson(string json) { }
    public static void Getonlinetime(string online, long intime, long outtime) { }

    private static void TrackEventWithParameters_new(string eventName, JObject jsonvalue, JObject? param, Action<bool> callback)
    {
        var record = new JObject(jsonvalue) { ["action"] = eventName, ["device"] = Device() };
        if (param is not null) record["params"] = param;
        AppFacade.Instance.GetDownloadManager.WebRequestPostString(Const.StatisticsUrl, record.ToString(Formatting.None), callback);
        KeelLog.Log.InfoFormat("新BI系统{0}: {1}", m_LogTag, PersonalData.MaskForLog(record).ToString(Formatting.None));
    }

    private static JObject About(string campaign, params (string Name, JToken Value)[] more)
    {
        var about = new JObject { ["ad_app"] = Settings.SiblingId, ["ad_media_source"] = Source, ["ad_campaign"] = campaign, ["ad_channel"] = Channel };
        foreach (var (name, value) in more) about[name] = value;
        return about;
    }

    private static JObject Device() => new()
    {
        ["appname"] = "Quillet",
        ["appver"] = PlatformUtil.GetVersionName(),
        ["packagename"] = Settings.PackageId,
        ["userid"] = PlatformUtil.GetIDFA(),
        ["devicecountry"] = PlatformUtil.GetNativeCountry(),
        ["timestamp"] = DataTimeToUnix(),
        ["netstatus"] = PlatformUtil.GetNetReachAble() ? "WIFI" : "none",
        ["carriername"] = "",
        ["syslanguage"] = PlatformUtil.GetLanguage(),
        ["sysver"] = Environment.OSVersion.VersionString,
        ["devicemodel"] = "desktop",
    };

    private static int DataTimeToUnix() => (int)Stage.Clock.UtcNow.ToUnixTimeSeconds();

    private static int LoginDataTimeToUnixSeconds(DateTime time) => time == DateTime.MinValue ? 0 : (int)(time - DateTime.UnixEpoch).TotalSeconds;

    private static void Tell(string what, bool taken)
    {
        if (taken) ReportDataManager.PortOK(what);
        else ReportDataManager.PortError(what);
    }
}
