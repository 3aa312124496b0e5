using System.ComponentModel.DataAnnotations;
using System.Globalization;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Quillet.Service.Endpoints;

/// <summary>Sends the configuration of the gardens, a game mode. Groups of players can get different ones, to compare the results.</summary>
internal static class GardenEndpoints
{
    /// <summary>Identifies the gardens' configuration in a request. All configurations have the same address.</summary>
    public const string Version = "10005";

    /// <summary>Each copy of the game draws a random number from 1 to this maximum. The number decides which group the player belongs to.</summary>
    private const int MaxPlayerNumber = 100;

    private const int GardenCount = 30, BoxesPerGarden = 3, MaxPrice = 1_000_000;
    private const string SourceFile = "gardens.json", ShippedFile = "../config/butterflyconfig.json";

    /// <summary>
    /// Writes only the values that are changed for a group of players. The others are left out, because null would delete the value that ships with
    /// the game.
    /// </summary>
    private static readonly JsonSerializer ChangesSerializer = JsonSerializer.Create(new() { DefaultValueHandling = DefaultValueHandling.Ignore });

    public static Func<ServiceRequest, ServiceResponse> CreateHandler(GameService service)
    {
        var getResponses = service.Content.CacheUntilChanged(() => CreateResponses(service), SourceFile, ShippedFile);
        return request =>
        {
            var isNumber = int.TryParse(request.GetFormField("groupid"), CultureInfo.InvariantCulture, out var number);
            var playerNumber = isNumber ? Math.Min(number, MaxPlayerNumber) : MaxPlayerNumber;
            return getResponses().Find(group => playerNumber <= group.UpTo).Response;
        };
    }

    /// <summary>Creates the configuration that each group of players gets, in the order of the groups.</summary>
    private static List<(int UpTo, ServiceResponse Response)> CreateResponses(GameService service)
    {
        var plan = service.Content.Read<Plan>(SourceFile);
        return plan.Groups.ConvertAll(group => (group.UpTo, CreateResponse(service, group)));
    }

    private static ServiceResponse CreateResponse(GameService service, Group group)
    {
        var configuration = service.Content.Read(ShippedFile, JObject.Parse);
        JsonChanges.Merge(configuration, JObject.FromObject(group.Changes, ChangesSerializer));
        return DataResponse.FromConfiguration(configuration, group.Name);
    }

    // These records are read from "gardens.json". Their parameters are named like the keys in that file.

    private sealed record Plan([property: Required, MinLength(1)] List<Group> Groups) : IValidatableObject
    {
        public IEnumerable<ValidationResult> Validate(ValidationContext context)
        {
            if (Groups[^1].UpTo != MaxPlayerNumber || Groups.Zip(Groups.Skip(1)).Any(static pair => pair.First.UpTo >= pair.Second.UpTo))
                yield return new($"Each group has to reach further than the one before, and the last one up to {MaxPlayerNumber}.", [nameof(Groups)]);
            if (Groups.DistinctBy(static group => group.Name).Count() < Groups.Count) yield return new("Two groups have the same name.", [nameof(Groups)]);
        }
    }

    /// <param name="UpTo">The highest number that belongs to this group. The lowest is one more than the highest of the previous group.</param>
    private sealed record Group([property: Required] string Name, [property: Range(1, MaxPlayerNumber)] int UpTo, [property: Required] Changes Changes);

    /// <summary>
    /// The values that a group of players gets instead of the shipped ones. The levels of a garden, and when it opens, can't be changed, because
    /// players could lose a garden that they have begun.
    /// </summary>
    private sealed record Changes([property: Range(1, MaxPrice)] int? LifeCoin, [property: Range(1, MaxPrice)] int? MoveCoin, List<Garden>? Gift);

    private sealed record Garden(
        [property: Range(1, GardenCount)] int subworld,
        [property: Required, Length(BoxesPerGarden, BoxesPerGarden, ErrorMessage = "A garden has three boxes.")] List<ButterFlyGiftItem> GiftItems);
}
