using Newtonsoft.Json.Linq;

namespace Quillet.Service.Endpoints;

/// <summary>
/// The activities on the map and the tasks of holidays. Next week's activities are told of already, so that who plays over the change
/// goes on with them.
/// </summary>
internal static class ActivityEndpoints
{
    /// <summary>With the offset, so that a week begins everywhere at once.</summary>
    private const string Date = "yyyy-MM-dd HH:mm:ss'Z'";

    /// <summary>Whatever its segment and version, a game gets those that it has a panel for.</summary>
    private const string Everybody = "user_free,campaign,highiap,superhighiap,lowcampaign,pay_low,pay_mid,pay_high";

    public static void AddTo(GameService service)
    {
        var plan = service.CacheUntilChanged(() => ActivityPlan.Read(service), ActivityPlan.FileName);
        service.Add("GET", "/api/glyphFair/getActivityInit", call =>
        {
            var monday = Segments.GetMonday(service.Now.UtcDateTime);
            var kinds = call.GetQueryValue("kinds").Split(',');
            var offered = plan().GetActivities(monday).Concat(plan().GetActivities(monday.AddDays(7))).Where(activity => kinds.Contains(activity.Kind));
            return DataResponse.From(new { activitys = new JObject(offered.Select(one => Activity(plan().Activities[one.Kind], one.Kind, one.Start, one.End))) });
        });
        service.Add("POST", "/api/glyphFair/taskInit", _ =>
        {
            var monday = Segments.GetMonday(service.Now.UtcDateTime);
            object[] tasks = plan().FindHoliday(monday) is var (holiday, id) ? [Tasks(holiday, id, monday.AddDays(7) - service.Now.UtcDateTime)] : [];
            return DataResponse.From(tasks);
        });
    }

    private static JProperty Activity(JObject planned, string kind, DateTime start, DateTime end)
    {
        var activity = new JObject(planned);
        activity["activityType"] = kind;
        activity["startTime"] = start.ToString(Date);
        activity["endTime"] = end.ToString(Date);
        activity["EndVersionCode"] = int.MaxValue;
        activity["Tags"] = Everybody;
        return new($"{kind}-{start:yyyyMMdd}", activity);
    }

    /// <summary>Each year's holiday and each of its tasks has a number of its own, since what was claimed once stays claimed.</summary>
    private static object Tasks(Holiday holiday, int id, TimeSpan left) => new
    {
        Id = id, holiday.Name, countDown = (int)Math.Ceiling(left.TotalSeconds),
        taskItem = holiday.Tasks.Select((task, i) => Task(task, id, i + 1)).ToArray(),
    };

    private static object Task(HolidayTask task, int team, int number)
    {
        var rewards = task.Reward.Split('|').Append("-1,0").Select(static reward => reward.Split(',')).ToArray();
        return new
        {
            Id = team * 100 + number,
            task.Icon,
            task.Description,
            Condition = task.What,
            Parameter = task.Aim,
            Schedule = number,
            Team = team,
            Reward1 = rewards[0][0],
            RewardQuanitity1 = int.Parse(rewards[0][1]),
            Reward2 = rewards[1][0],
            RewardQuanitity2 = int.Parse(rewards[1][1]),
            PreviousID = task.After > 0 ? team * 100 + task.After : -1,
        };
    }
}
