using System.ComponentModel.DataAnnotations;
using Newtonsoft.Json;

namespace Quillet.Service.Endpoints;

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

    public DateTime GetDate(int year) => Day == "Easter" ? Easter.GetSunday(year) : DateTime.ParseExact($"{year}-{Day}", "yyyy-MM-dd", null);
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
