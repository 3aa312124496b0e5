using System.ComponentModel.DataAnnotations;
using System.Globalization;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Quillet.Service.Endpoints;

/// <summary>The gardens of butterflies, for each group of players.</summary>
internal static class GardenEndpoints
{
    /// <summary>Other configurations are asked for at the same address, with other numbers.</summary>
    public const string Version = "10005";

    /// <summary>Each game has drawn a number up to that.</summary>
    private const int Numbers = 100;
    private const int Gardens = 30, Boxes = 3, Most = 1_000_000;
    private const string Source = "gardens.json", Shipped = "../config/butterflyconfig.json";

    private static readonly JsonSerializer changed = JsonSerializer.Create(new() { DefaultValueHandling = DefaultValueHandling.Ignore });

    /// <summary>What answers who asks with that number.</summary>
    public static Func<ServiceRequest, ServiceResponse> CreateHandler(GameService service)
    {
        var groups = service.CacheUntilChanged(() => service.Read<Plan>(Source).Groups.ConvertAll(group => (group.UpTo, Answer: Make(service, group))), Source, Shipped);
        return call =>
        {
            var drawn = int.TryParse(call.GetFormField("groupid"), CultureInfo.InvariantCulture, out var number) ? Math.Min(number, Numbers) : Numbers;
            return groups().Find(group => drawn <= group.UpTo).Answer;
        };
    }

    private static ServiceResponse Make(GameService service, Group group)
    {
        var data = service.Read(Shipped, JObject.Parse);
        Segments.Merge(data, JObject.FromObject(group.Changes, changed));
        return DataResponse.FromConfiguration(data, group.Name);
    }

    private sealed record Plan([property: Required, MinLength(1)] List<Group> Groups) : IValidatableObject
    {
        public IEnumerable<ValidationResult> Validate(ValidationContext all)
        {
            if (Groups[^1].UpTo != Numbers || Groups.Zip(Groups.Skip(1)).Any(static pair => pair.First.UpTo >= pair.Second.UpTo))
                yield return new($"Each group has to reach further than the one before, and the last one up to {Numbers}.", [nameof(Groups)]);
            if (Groups.DistinctBy(static group => group.Name).Count() < Groups.Count) yield return new("Two groups have the same name.", [nameof(Groups)]);
        }
    }

    private sealed record Group([property: Required] string Name, [property: Range(1, Numbers)] int UpTo, [property: Required] Changes Changes);

    /// <summary>
    /// Under the names of the game's own file. When gardens open, and how many levels they have, can't be changed: nobody is to lose one in the middle.
    /// </summary>
    private sealed record Changes([property: Range(1, Most)] int? LifeCoin, [property: Range(1, Most)] int? MoveCoin, List<Garden>? Gift);

    private sealed record Garden(
        [property: Range(1, Gardens)] int subworld,
        [property: Required, Length(Boxes, Boxes, ErrorMessage = "A garden has three boxes.")] List<ButterFlyGiftItem> GiftItems);
}
