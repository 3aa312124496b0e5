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

    public static ActivityPlan Read(GameService service) => service.Read<ActivityPlan>(FileName);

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
        for (var i = 0; i < Holidays.Length; i++)
        {
            foreach (var year in years)
                if (Segments.GetMonday(Holidays[i].GetDate(year)) == monday) return (Holidays[i], year * 100 + i + 1);
        }
        return null;
    }
}

/// <summary>A holiday, and the tasks for players in its week. The parameters are named like the keys in "activities.json".</summary>
/// <param name="Day">Month and day, such as "12-24", or "Easter".</param>
internal sealed record Holiday(string Name, [property: Day("Easter")] string Day, [property: Required] HolidayTask[] Tasks) : IValidatableObject
{
    public IEnumerable<ValidationResult> Validate(ValidationContext context)
    {
        for (var number = 1; number <= Tasks.Length; number++)
        {
            var previous = Tasks[number - 1].PreviousTask;
            if (previous < 0 || previous > Tasks.Length || previous == number)
                yield return new ValidationResult($"Task {number} would never come \"After\" {previous}.", [nameof(Tasks)]);
        }
    }

    public DateTime GetDate(int year) => Day == "Easter" ? GetEasterSunday(year) : DateTime.ParseExact($"{year}-{Day}", "yyyy-MM-dd", null);

    /// <summary>Returns the date of Easter Sunday, calculated with Oudin's algorithm.</summary>
    private static DateTime GetEasterSunday(int year)
    {
        var yearInMoonCycle = year % 19;
        var century = year / 100;
        // The first full moon of spring, in days after 21 March. The church calendar sets some of the latest full moons one day earlier.
        var calculatedMoon = (century - century / 4 - (8 * century + 13) / 25 + 19 * yearInMoonCycle + 15) % 30;
        var fullMoon = calculatedMoon - calculatedMoon / 28 * (1 - 29 / (calculatedMoon + 1) * ((21 - yearInMoonCycle) / 11));
        // The weekday of the full moon, from 0 for Sunday.
        var weekday = (year + year / 4 + fullMoon + 2 - century + century / 4) % 7;
        return new DateTime(year, 3, 28).AddDays(fullMoon - weekday);
    }
}

/// <summary>A task for players during a holiday.</summary>
/// <param name="QuestType">What the player has to do, as a number. For example, 1 means winning levels. "activities.json" lists the numbers.</param>
/// <param name="RequiredCount">How often the player has to do it.</param>
/// <param name="Reward">The kind of reward and its amount, such as "0,50". A second reward can follow after "|".</param>
/// <param name="PreviousTask">The number of the task that has to be completed first, counted from 1; 0 for none.</param>
internal sealed record HolidayTask(
    string Icon,
    string Description,
    [property: JsonProperty("What")] int QuestType,
    [property: JsonProperty("Aim"), Range(0.01, 1_000_000)] float RequiredCount,
    [property: Required]
    [property: RegularExpression(@" *\d{1,9}, *\d{1,9} *(\| *\d{1,9}, *\d{1,9} *)*", ErrorMessage = "The field {0} must be like 0,50 or 0,50|4,1.")]
    string Reward,
    [property: JsonProperty("After")] int PreviousTask = 0);
