using System.ComponentModel.DataAnnotations;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Quillet.Service.Endpoints;

/// <summary>
/// Determines which activities and which holiday a week has. Both are computed from the date, so the plan never runs out.
/// The properties are read from the file.
/// </summary>
internal sealed record ActivityPlan : IValidatableObject
{
    public const string FileName = "activities.json";

    /// <summary>The kind of the activity that counts what the player spends in the shop.</summary>
    private const string CoinActivity = "Coin";

    /// <summary>In days after Monday: the coin activity starts on Saturday.</summary>
    private const int CoinStartDay = 5;

    private static readonly DateTime FirstMonday = new(1, 1, 1, 0, 0, 0, DateTimeKind.Utc);

    /// <summary>The kinds of activities that alternate from week to week.</summary>
    [JsonProperty("Turns"), MinLength(1)]
    public string[] AlternatingKinds { get; init; } = [];

    /// <summary>The number of weeks from one coin activity to the next.</summary>
    [JsonProperty("CoinEvery"), Range(1, 53)]
    public int WeeksPerCoinActivity { get; init; }

    /// <summary>The settings of each kind of activity, as they are sent to the game.</summary>
    public Dictionary<string, JObject> Activities { get; init; } = [];

    public Holiday[] Holidays { get; init; } = [];

    public static ActivityPlan Read(GameService service) => service.Read<ActivityPlan>(FileName);

    public IEnumerable<ValidationResult> Validate(ValidationContext context) =>
        AlternatingKinds.Append(CoinActivity).Except(Activities.Keys)
            .Select(static kind => new ValidationResult($"There is no activity \"{kind}\".", [nameof(Activities)]));

    /// <summary>Returns the activities of the week that begins on the given Monday. A holiday replaces the alternating one.</summary>
    public IEnumerable<(string Kind, DateTime Start, DateTime End)> GetActivities(DateTime monday)
    {
        var weekNumber = (monday - FirstMonday).Days / 7;
        var nextMonday = monday.AddDays(7);
        if (FindHoliday(monday) is null) yield return (AlternatingKinds[weekNumber % AlternatingKinds.Length], monday, nextMonday);
        if (weekNumber % WeeksPerCoinActivity == 0) yield return (CoinActivity, monday.AddDays(CoinStartDay), nextMonday);
    }

    /// <summary>Returns the holiday in the week that begins on the given Monday, with an id that differs from year to year; null if there is none.</summary>
    public (Holiday Holiday, int Id)? FindHoliday(DateTime monday)
    {
        // The last week of December can contain a holiday of the next year.
        int[] years = [monday.Year, monday.AddDays(6).Year];
        for (var i = 0; i < Holidays.Length; i++)
        {
            foreach (var year in years)
                if (Segments.GetMonday(Holidays[i].GetDate(year)) == monday) return (Holidays[i], year * 100 + i + 1);
        }
        return null;
    }
}

/// <summary>A holiday and the tasks that players get in its week. The names of the parameters are keys in the file.</summary>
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

    /// <summary>Returns the Sunday after the first full moon of spring, by Oudin's algorithm for the Gregorian calendar.</summary>
    private static DateTime GetEasterSunday(int year)
    {
        var yearInMoonCycle = year % 19;
        var century = year / 100;
        // In days after 21 March. The calendar sets some of the latest full moons one day earlier than calculated.
        var calculatedMoon = (century - century / 4 - (8 * century + 13) / 25 + 19 * yearInMoonCycle + 15) % 30;
        var fullMoon = calculatedMoon - calculatedMoon / 28 * (1 - 29 / (calculatedMoon + 1) * ((21 - yearInMoonCycle) / 11));
        // Of the full moon, from 0 for Sunday
        var weekday = (year + year / 4 + fullMoon + 2 - century + century / 4) % 7;
        return new DateTime(year, 3, 28).AddDays(fullMoon - weekday);
    }
}

/// <summary>A task of a holiday, as read from the file.</summary>
/// <param name="QuestType">What the task counts: the number of a quest type of the game, such as 1 for levels won. The file lists them.</param>
/// <param name="RequiredCount">How many of them the player needs.</param>
/// <param name="Reward">The number of the prize and how many of it, such as "0,50". A second prize follows after "|".</param>
/// <param name="PreviousTask">Which task the player has to claim first, counted from 1; 0 for none.</param>
internal sealed record HolidayTask(
    string Icon,
    string Description,
    [property: JsonProperty("What")] int QuestType,
    [property: JsonProperty("Aim"), Range(0.01, 1_000_000)] float RequiredCount,
    [property: Required]
    [property: RegularExpression(@" *\d{1,9}, *\d{1,9} *(\| *\d{1,9}, *\d{1,9} *)*", ErrorMessage = "The field {0} must be like 0,50 or 0,50|4,1.")]
    string Reward,
    [property: JsonProperty("After")] int PreviousTask = 0);
