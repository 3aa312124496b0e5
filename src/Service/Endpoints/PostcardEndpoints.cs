using System.ComponentModel.DataAnnotations;
using Newtonsoft.Json.Linq;

namespace Quillet.Service.Endpoints;

/// <summary>The journey from postcard to postcard. It runs for some days each month; who asks after the last one hears of the next.</summary>
internal static class PostcardEndpoints
{
    /// <summary>Other configurations are asked for at the same address, with other numbers.</summary>
    public const string Version = "13001";

    private const int ShortestMonth = 28;
    private const string Source = "postcards.json", Shipped = "../config/postcardconfig.json";

    /// <summary>What answers who asks with that number.</summary>
    public static Func<ServiceResponse> CreateHandler(GameService service) => service.CacheUntilChanged(() =>
    {
        var (plan, data) = (service.Read<Plan>(Source), service.Read(Shipped, JObject.Parse));
        if (plan.Changes is { } changes) Segments.Merge(data, changes);
        var (start, end) = Run(service.Now.UtcDateTime, plan.From, plan.Days);
        (data["Open"], data["StartTime"], data["EndTime"]) = (true, Stamp(start), Stamp(end));
        return DataResponse.FromConfiguration(data);
    }, Source, Shipped);

    /// <summary>When the one runs that is told of now.</summary>
    public static (DateTime Start, DateTime End) GetJourneyPeriod(GameService service)
    {
        var plan = service.Read<Plan>(Source);
        return Run(service.Now.UtcDateTime, plan.From, plan.Days);
    }

    private static (DateTime Start, DateTime End) Run(DateTime now, int from, int days)
    {
        var start = new DateTime(now.Year, now.Month, from, 0, 0, 0, DateTimeKind.Utc);
        if (now >= start.AddDays(days)) start = start.AddMonths(1);
        return (start, start.AddDays(days));
    }

    private sealed record Plan([property: Range(1, ShortestMonth)] int From, [property: Range(1, ShortestMonth)] int Days, JObject? Changes)
        : IValidatableObject
    {
        public IEnumerable<ValidationResult> Validate(ValidationContext all) =>
            From + Days > ShortestMonth + 1 ? [new("The journey has to end within its month.", [nameof(Days)])] : [];
    }

    private static long Stamp(DateTime time) => new DateTimeOffset(time).ToUnixTimeSeconds();
}
