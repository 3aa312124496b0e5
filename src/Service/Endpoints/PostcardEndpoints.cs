using System.ComponentModel.DataAnnotations;
using Newtonsoft.Json.Linq;

namespace Quillet.Service.Endpoints;

/// <summary>Sends the configuration of the postcards, a game mode that is open for some days each month.</summary>
internal static class PostcardEndpoints
{
    /// <summary>Identifies the postcards' configuration in a request. All configurations have the same address.</summary>
    public const string Version = "13001";

    private const int DaysInShortestMonth = 28;
    private const string SourceFile = "postcards.json", ShippedFile = "../config/postcardconfig.json";

    public static Func<ServiceResponse> CreateHandler(GameService service) => service.Content.CacheUntilChanged(() =>
    {
        var plan = service.Content.Read<Plan>(SourceFile);
        var configuration = service.Content.Read(ShippedFile, JObject.Parse);
        if (plan.Changes is { } changes) JsonChanges.Merge(configuration, changes);
        var (start, end) = plan.GetPeriod(service.Now.UtcDateTime);
        configuration["Open"] = true;
        configuration["StartTime"] = ToUnixTime(start);
        configuration["EndTime"] = ToUnixTime(end);
        return DataResponse.FromConfiguration(configuration);
    }, SourceFile, ShippedFile);

    /// <summary>Returns when the postcards can be played: this month or, if this month's period is over, next month.</summary>
    public static (DateTime Start, DateTime End) GetJourneyPeriod(GameService service) =>
        service.Content.Read<Plan>(SourceFile).GetPeriod(service.Now.UtcDateTime);

    private static long ToUnixTime(DateTime time) => new DateTimeOffset(time).ToUnixTimeSeconds();

    /// <summary>The settings in "postcards.json". The parameters are named like the keys in that file.</summary>
    /// <param name="From">The day of the month on which the postcards open.</param>
    /// <param name="Days">For how many days the postcards are open.</param>
    /// <param name="Changes">Changes to the configuration that ships with the game.</param>
    private sealed record Plan([property: Range(1, DaysInShortestMonth)] int From, [property: Range(1, DaysInShortestMonth)] int Days, JObject? Changes)
        : IValidatableObject
    {
        public IEnumerable<ValidationResult> Validate(ValidationContext context) =>
            From + Days > DaysInShortestMonth + 1 ? [new("The journey has to end within its month.", [nameof(Days)])] : [];

        public (DateTime Start, DateTime End) GetPeriod(DateTime now)
        {
            var start = new DateTime(now.Year, now.Month, From, 0, 0, 0, DateTimeKind.Utc);
            if (now >= start.AddDays(Days)) start = start.AddMonths(1);
            return (start, start.AddDays(Days));
        }
    }
}
