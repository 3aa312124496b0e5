using System.ComponentModel.DataAnnotations;
using System.Globalization;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Quillet.Service.Endpoints;

/// <summary>Sends the configuration of the gardens. It can differ between groups of players, to compare them.</summary>
internal static class GardenEndpoints
{
    /// <summary>What games send to get the configuration of the gardens. All configurations have the same address.</summary>
    public const string Version = "10005";

    /// <summary>Each game draws a random number from 1 to this maximum. The number decides to which group the player belongs.</summary>
    private const int MaxGroupNumber = 100;

    private const int GardenCount = 30, BoxesPerGarden = 3, MaxPrice = 1_000_000;
    private const string SourceFile = "gardens.json", ShippedFile = "../config/butterflyconfig.json";

    /// <summary>Leaves out values that a group doesn't change. They would otherwise replace the shipped values by null.</summary>
    private static readonly JsonSerializer ChangesSerializer = JsonSerializer.Create(new() { DefaultValueHandling = DefaultValueHandling.Ignore });

    public static Func<ServiceRequest, ServiceResponse> CreateHandler(GameService service)
    {
        var getGroups = service.CacheUntilChanged(
            () => service.Read<Plan>(SourceFile).Groups.ConvertAll(group => (group.UpTo, Response: CreateResponse(service, group))), SourceFile, ShippedFile);
        return request =>
        {
            var isNumber = int.TryParse(request.GetFormField("groupid"), CultureInfo.InvariantCulture, out var number);
            var groupNumber = isNumber ? Math.Min(number, MaxGroupNumber) : MaxGroupNumber;
            return getGroups().Find(group => groupNumber <= group.UpTo).Response;
        };
    }

    private static ServiceResponse CreateResponse(GameService service, Group group)
    {
        var configuration = service.Read(ShippedFile, JObject.Parse);
        Segments.Merge(configuration, JObject.FromObject(group.Changes, ChangesSerializer));
        return DataResponse.FromConfiguration(configuration, group.Name);
    }

    // The names of the properties are keys in the file.

    private sealed record Plan([property: Required, MinLength(1)] List<Group> Groups) : IValidatableObject
    {
        public IEnumerable<ValidationResult> Validate(ValidationContext context)
        {
            if (Groups[^1].UpTo != MaxGroupNumber || Groups.Zip(Groups.Skip(1)).Any(static pair => pair.First.UpTo >= pair.Second.UpTo))
                yield return new($"Each group has to reach further than the one before, and the last one up to {MaxGroupNumber}.", [nameof(Groups)]);
            if (Groups.DistinctBy(static group => group.Name).Count() < Groups.Count) yield return new("Two groups have the same name.", [nameof(Groups)]);
        }
    }

    /// <param name="UpTo">The highest number that belongs to this group. The lowest one follows the previous group.</param>
    private sealed record Group([property: Required] string Name, [property: Range(1, MaxGroupNumber)] int UpTo, [property: Required] Changes Changes);

    /// <summary>
    /// Changes to the shipped configuration, with the same names. They can't change when gardens open and how many levels a garden has, because a
    /// player could then lose a garden halfway through.
    /// </summary>
    private sealed record Changes([property: Range(1, MaxPrice)] int? LifeCoin, [property: Range(1, MaxPrice)] int? MoveCoin, List<Garden>? Gift);

    private sealed record Garden(
        [property: Range(1, GardenCount)] int subworld,
        [property: Required, Length(BoxesPerGarden, BoxesPerGarden, ErrorMessage = "A garden has three boxes.")] List<ButterFlyGiftItem> GiftItems);
}
