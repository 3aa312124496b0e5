using Newtonsoft.Json.Linq;

namespace Quillet.Service.Endpoints;

/// <summary>The activities on the map. Each runs from Monday to Sunday; every week is a run of its own.</summary>
internal static class ActivityEndpoints
{
    private const string Date = "yyyy-MM-dd HH:mm:ss";

    /// <summary>Whatever its segment and version, a game gets those that it has a panel for.</summary>
    private const string Everybody = "user_free,campaign,highiap,superhighiap,lowcampaign,pay_low,pay_mid,pay_high";

    public static void AddTo(GameService service) => service.Add("GET", "/api/glyphFair/getActivityInit", call =>
    {
        var planned = JObject.Parse(File.ReadAllText(service.Content("activities.json")));
        var monday = Segments.Monday(service.Now.DateTime);
        var activitys = new JObject();
        foreach (var kind in call.Value("kinds").Split(',').Distinct())
        {
            if (planned[kind] is not JObject activity) continue;
            activity["activityType"] = kind;
            activity["startTime"] = monday.ToString(Date);
            activity["endTime"] = monday.AddDays(7).AddSeconds(-1).ToString(Date);
            activity["EndVersionCode"] = int.MaxValue;
            activity["Tags"] = Everybody;
            activitys[$"{kind}-{monday:yyyyMMdd}"] = activity;
        }
        return Answer.Json(new { code = 200, data = new { activitys } });
    });
}
