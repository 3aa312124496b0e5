using System.ComponentModel.DataAnnotations;
using Newtonsoft.Json.Linq;

namespace Quillet.Service.Endpoints;

/// <summary>Sends the configuration of the postcards. They can be played for some days each month.</summary>
internal static class PostcardEndpoints
{
    /// <summary>What games send to get the configuration of the postcards. All configurations have the same address.</summary>
    public const string Version = "13001";

    private const int DaysInShortestMonth = 28;
    private const string SourceFile = "postcards.json", ShippedFile = "../config/postcardconfig.json";

    public static Func<ServiceResponse> CreateHandler(GameService service) => service.CacheUntilChanged(() =>
    {
        var plan = service.Read<Plan>(SourceFile);
        var configuration = service.Read(ShippedFile, JObject.Parse);
        if (plan.Changes is { } changes) Segments.Merge(configuration, changes);
        var (start, end) = plan.GetPeriod(service.Now.UtcDateTime);
        configuration["Open"] = true;
        configuration["StartTime"] = ToUnixTime(start);
        configuration["EndTime"] = ToUnixTime(end);
        return DataResponse.FromConfiguration(configuration);
    }, SourceFile, ShippedFile);

    /// <summary>Returns when the postcards can be played: this month, or next month if this month's period is over.</summary>
    public static (DateTime Start, DateTime End) GetJourneyPeriod(GameService service) =>
        service.Read<Plan>(SourceFile).GetPeriod(service.Now.UtcDateTime);

    private static long ToUnixTime(DateTime time) => new DateTimeOffset(time).ToUnixTimeSeconds();

    /// <summary>The names of the parameters are keys in the file.</summary>
    /// <param name="From">The first day of the period in each month.</param>
    /// <param name="Days">The length of the period.</param>
    /// <param name="Changes">Changes to the shipped configuration.</param>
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
