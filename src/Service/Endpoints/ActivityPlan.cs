using System.ComponentModel.DataAnnotations;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Quillet.Service.Endpoints;

/// <summary>
/// Computes from the date which activities and which holiday a week has, so the plan never runs out. The properties are the settings in
/// "activities.json".
/// </summary>
internal sealed record ActivityPlan : IValidatableObject
{
    public const string FileName = "activities.json";

    /// <summary>The name of the activity that counts what the player spends in the shop.</summary>
    private const string CoinActivity = "Coin";

    /// <summary>The number of days from Monday to Saturday, when the coin activity starts.</summary>
    private const int CoinStartDay = 5;

    private static readonly DateTime FirstMonday = new(1, 1, 1, 0, 0, 0, DateTimeKind.Utc);

    /// <summary>The kinds of activities that alternate. Each week has the next kind in this list.</summary>
    [JsonProperty("Turns"), MinLength(1)]
    public string[] AlternatingKinds { get; init; } = [];

    /// <summary>The coin activity takes place once in this number of weeks.</summary>
    [JsonProperty("CoinEvery"), Range(1, 53)]
    public int WeeksPerCoinActivity { get; init; }

    /// <summary>The settings of each kind of activity, by its name. They are sent to the game unchanged.</summary>
    public Dictionary<string, JObject> Activities { get; init; } = [];

    public Holiday[] Holidays { get; init; } = [];

    public static ActivityPlan Read(GameService service) => service.Content.Read<ActivityPlan>(FileName);

    public IEnumerable<ValidationResult> Validate(ValidationContext context) =>
        AlternatingKinds.Append(CoinActivity).Except(Activities.Keys)
            .Select(static kind => new ValidationResult($"There is no activity \"{kind}\".", [nameof(Activities)]));

    /// <summary>Returns the activities of the week that begins on this Monday. In a week with a holiday, there is no alternating activity.</summary>
    public IEnumerable<(string Kind, DateTime Start, DateTime End)> GetActivities(DateTime monday)
    {
        var weekNumber = (monday - FirstMonday).Days / 7;
        var nextMonday = monday.AddDays(7);
        if (FindHoliday(monday) is null) yield return (AlternatingKinds[weekNumber % AlternatingKinds.Length], monday, nextMonday);
        if (weekNumber % WeeksPerCoinActivity == 0) yield return (CoinActivity, monday.AddDays(CoinStartDay), nextMonday);
    }

    /// <summary>Returns the holiday in the week that begins on this Monday, with an id that is new each year; null if there is no holiday.</summary>
    public (Holiday Holiday, int Id)? FindHoliday(DateTime monday)
    {
        // A week can begin in one year and end in the next, so check the holidays of both years.
        int[] years = [monday.Year, monday.AddDays(6).Year];
        foreach (var (index, holiday) in Holidays.Index())
        {
            foreach (var year in years)
                if (Segments.GetMonday(holiday.GetDate(year)) == monday) return (holiday, Id: year * 100 + index + 1);
        }
        return null;
    }
}
