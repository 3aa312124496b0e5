using Newtonsoft.Json.Linq;

namespace Quillet.Service.Endpoints;

/// <summary>
/// Sends the activities of this week and the next, and the tasks of holidays. With next week's activities, a game that is still running on Monday
/// can start them without another request.
/// </summary>
internal static class ActivityEndpoints
{
    /// <summary>The format of dates, with "Z" for UTC, so that a week begins at the same moment everywhere.</summary>
    private const string DateFormat = "yyyy-MM-dd HH:mm:ss'Z'";

    /// <summary>
    /// The names of all groups of players. They are sent with every activity, because every activity is open to all players. A game only receives the
    /// kinds of activities that it supports.
    /// </summary>
    private const string AllTags = "user_free,campaign,highiap,superhighiap,lowcampaign,pay_low,pay_mid,pay_high";

    /// <summary>Sent as the second reward if a task has only one reward.</summary>
    private const string NoReward = "-1,0";

    /// <summary>Sent as the id of the previous task if no other task has to be completed first.</summary>
    private const int NoTask = -1;

    private const int TaskIdsPerHoliday = 100;

    public static void AddTo(GameService service)
    {
        var getPlan = service.Content.CacheUntilChanged(() => ActivityPlan.Read(service), ActivityPlan.FileName);
        service.AddEndpoint("GET", "/api/glyphFair/getActivityInit", request =>
        {
            var supportedKinds = request.GetQueryValue("kinds").Split(',');
            var activities = CreateActivities(getPlan(), service.Now.UtcDateTime, supportedKinds);
            return DataResponse.From(new { activitys = new JObject(activities) });
        });
        service.AddEndpoint("POST", "/api/glyphFair/taskInit", _ => DataResponse.From(CreateHolidays(getPlan(), service.Now.UtcDateTime)));
    }

    /// <summary>Creates the activities of this week and the next. Leaves out the kinds that the game doesn't support.</summary>
    private static IEnumerable<JProperty> CreateActivities(ActivityPlan plan, DateTime now, string[] supportedKinds)
    {
        var monday = Segments.GetMonday(now);
        var activities = plan.GetActivities(monday).Concat(plan.GetActivities(monday.AddDays(7)));
        foreach (var (kind, start, end) in activities)
            if (supportedKinds.Contains(kind)) yield return CreateActivity(plan.Activities[kind], kind, start, end);
    }

    private static JProperty CreateActivity(JObject settings, string kind, DateTime start, DateTime end)
    {
        var activity = new JObject(settings);
        activity["activityType"] = kind;
        activity["startTime"] = start.ToString(DateFormat);
        activity["endTime"] = end.ToString(DateFormat);
        activity["EndVersionCode"] = int.MaxValue;
        activity["Tags"] = AllTags;
        return new($"{kind}-{start:yyyyMMdd}", activity);
    }

    /// <summary>Creates a list with this week's holiday. The list is empty in a week without a holiday.</summary>
    private static object[] CreateHolidays(ActivityPlan plan, DateTime now)
    {
        var monday = Segments.GetMonday(now);
        var found = plan.FindHoliday(monday);
        if (found is null) return [];
        var (holiday, id) = found.Value;
        return [CreateHoliday(holiday, id, timeLeft: monday.AddDays(7) - now)];
    }

    /// <param name="id">The holiday's id. It is new each year, because games remember forever which tasks the player has completed.</param>
    private static object CreateHoliday(Holiday holiday, int id, TimeSpan timeLeft) => new
    {
        Id = id, holiday.Name, countDown = (int)Math.Ceiling(timeLeft.TotalSeconds),
        taskItem = holiday.Tasks.Select((task, i) => CreateTask(task, id, i + 1)).ToArray(),
    };

    /// <summary>Creates a task in the format that the game reads. The property names are JSON keys, so spelling mistakes must stay.</summary>
    private static object CreateTask(HolidayTask task, int holidayId, int number)
    {
        var rewards = task.Reward.Split('|').Append(NoReward).Select(ParseReward).ToArray();
        return new
        {
            Id = GetTaskId(holidayId, number),
            task.Icon,
            task.Description,
            Condition = task.QuestType,
            Parameter = task.RequiredCount,
            Schedule = number,
            Team = holidayId,
            Reward1 = rewards[0].Kind,
            RewardQuanitity1 = rewards[0].Amount,
            Reward2 = rewards[1].Kind,
            RewardQuanitity2 = rewards[1].Amount,
            PreviousID = task.PreviousTask > 0 ? GetTaskId(holidayId, task.PreviousTask) : NoTask,
        };
    }

    /// <param name="text">The kind of reward and its amount, such as "0,50".</param>
    private static (string Kind, int Amount) ParseReward(string text)
    {
        var parts = text.Split(',');
        return (parts[0], int.Parse(parts[1]));
    }

    private static int GetTaskId(int holidayId, int number) => holidayId * TaskIdsPerHoliday + number;
}
