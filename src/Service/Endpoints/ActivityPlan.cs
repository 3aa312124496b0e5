using System.ComponentModel.DataAnnotations;
using Newtonsoft.Json.Linq;

namespace Quillet.Service.Endpoints;

/// <summary>What is on in which week. It follows from the date alone, so that no week is forgotten.</summary>
internal sealed record ActivityPlan : IValidatableObject
{
    public const string Source = "activities.json", Coin = nameof(Coin);

    /// <summary>On Saturday.</summary>
    private const int CoinBegins = 5;

    private static readonly DateTime FirstMonday = new(1, 1, 1, 0, 0, 0, DateTimeKind.Utc);

    [MinLength(1)] public string[] Turns { get; init; } = [];
    [Range(1, 53)] public int CoinEvery { get; init; }
    public Dictionary<string, JObject> Activities { get; init; } = [];
    public Holiday[] Holidays { get; init; } = [];

    public static ActivityPlan Read(GameService service) => service.Read<ActivityPlan>(Source);

    public IEnumerable<ValidationResult> Validate(ValidationContext all) =>
        Turns.Append(Coin).Except(Activities.Keys).Select(static kind => new ValidationResult($"There is no activity \"{kind}\".", [nameof(Activities)]));

    /// <summary>The activities that begin in a week, by what they count, each with its first and its last moment.</summary>
    public IEnumerable<(string Kind, DateTime Start, DateTime End)> In(DateTime monday)
    {
        var (week, end) = ((monday - FirstMonday).Days / 7, monday.AddDays(7));
        if (HolidayIn(monday) is null) yield return (Turns[week % Turns.Length], monday, end);
        if (week % CoinEvery == 0) yield return (Coin, monday.AddDays(CoinBegins), end);
    }

    /// <summary>None in most weeks.</summary>
    public (Holiday Holiday, int Id)? HolidayIn(DateTime monday)
    {
        for (var i = 0; i < Holidays.Length; i++)
        {
            // A week can lie in two years.
            foreach (var year in new[] { monday.Year, monday.AddDays(6).Year })
                if (Segments.Monday(Holidays[i].In(year)) == monday) return (Holidays[i], year * 100 + i + 1);
        }
        return null;
    }
}

/// <summary>A holiday, and what players have to do in its week.</summary>
/// <param name="Day">Month and day, or Easter.</param>
internal sealed record Holiday(string Name, [property: Day("Easter")] string Day, [property: Required] HolidayTask[] Tasks) : IValidatableObject
{
    public IEnumerable<ValidationResult> Validate(ValidationContext all) =>
        Tasks.Index().Where(task => task.Item.After < 0 || task.Item.After > Tasks.Length || task.Item.After == task.Index + 1)
            .Select(static task => new ValidationResult($"Task {task.Index + 1} would never come \"After\" {task.Item.After}.", [nameof(Tasks)]));

    public DateTime In(int year) => Day == "Easter" ? Easter(year) : DateTime.ParseExact($"{year}-{Day}", "yyyy-MM-dd", null);

    /// <summary>By the rule of the Gregorian calendar: the Sunday after the first full moon of spring.</summary>
    private static DateTime Easter(int year)
    {
        var (golden, century) = (year % 19, year / 100);
        var epact = (century - century / 4 - (8 * century + 13) / 25 + 19 * golden + 15) % 30;
        var moon = epact - epact / 28 * (1 - 29 / (epact + 1) * ((21 - golden) / 11));
        var weekday = (year + year / 4 + moon + 2 - century + century / 4) % 7;
        return new DateTime(year, 3, 28).AddDays(moon - weekday);
    }
}

/// <param name="Reward">"number,count", or two of them with "|" between.</param>
/// <param name="After">The number of the task that has to be claimed before, from 1 on; 0 for none.</param>
internal sealed record HolidayTask(
    string Icon, string Description, int What, [property: Range(0.01, 1_000_000)] float Aim,
    [property: Required]
    [property: RegularExpression(@" *\d{1,9}, *\d{1,9} *(\| *\d{1,9}, *\d{1,9} *)*", ErrorMessage = "The field {0} must be like 0,50 or 0,50|4,1.")]
    string Reward,
    int After = 0);
