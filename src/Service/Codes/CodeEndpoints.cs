using System.ComponentModel.DataAnnotations;
using System.Globalization;

namespace Quillet.Service;

/// <summary>Keeps the addresses to which bonus codes go, and knows what those of "codes.json" are worth.</summary>
internal sealed class CodeEndpoints
{
    private const string Source = "codes.json";
    private const int LongestAddress = 254, Good = 200, Refused = 400;

    private readonly GameService service;
    private readonly Func<Dictionary<string, Code>> codes;

    private CodeEndpoints(GameService service)
    {
        this.service = service;
        codes = service.CacheUntilChanged(() => new Dictionary<string, Code>(
            service.Read<Dictionary<string, Code>>(Source), StringComparer.OrdinalIgnoreCase), Source);
    }

    public static void AddTo(GameService service)
    {
        var endpoints = new CodeEndpoints(service);
        foreach (var path in new[] { CodePaths.SaveEmail, CodePaths.UpdateLogin })
            service.Add("POST", path, call => ServiceResponse.Json(endpoints.Keep(service.Players.GetPlayerId(call), call.ReadBody<SaveEmailRequest>())));
        service.Add("POST", CodePaths.ForgetEmail, call => ServiceResponse.Json(endpoints.Forget(service.Players.GetPlayerId(call))));
        service.Add("POST", CodePaths.CheckCode, call => ServiceResponse.Json(endpoints.Check(service.Players.GetPlayerId(call), call.ReadBody<CheckCodeRequest>())));
    }

    private EmptyResponse Keep(string player, SaveEmailRequest row)
    {
        if (row.email is not { Length: > 2 and <= LongestAddress } || !row.email.Contains('@')) throw new BadRequestException("This is no address");
        service.Documents.Set(EmailKey(player), new Address(row.email, ServiceRequest.ValidateId(row.deviceid), row.money, service.Now));
        return new();
    }

    private EmptyResponse Forget(string player)
    {
        service.Documents.DeleteSecurely(EmailKey(player));
        return new();
    }

    private CodeClaimGiftResponse Check(string player, CheckCodeRequest row)
    {
        if (!codes().TryGetValue((row.bonuscode ?? "").Trim(), out var code)) return new(Refused, "There is no such code.");
        if (service.Now < code.From) return new(Refused, $"This code works from {code.From.ToString("MMMM d", CultureInfo.InvariantCulture)}.");
        if (service.Now >= code.Until) return new(Refused, "This code has expired.");
        var (name, ticket) = (row.bonuscode!.Trim().ToUpperInvariant(), ServiceRequest.ValidateId(row.ticket));
        var used = service.Documents.Change<Used>($"code-used/{player}/{name}", before => before ?? new(ticket));
        return used.Ticket == ticket ? new(Good, data: new("coins", name, code.Coins)) : new(Refused, "You've already used this code.");
    }

    private static string EmailKey(string player) => $"email/{player}";

    private sealed record Code([property: Range(1, 1_000_000)] int Coins, DateTimeOffset From, [property: Required] DateTimeOffset? Until) : IValidatableObject
    {
        public IEnumerable<ValidationResult> Validate(ValidationContext all) =>
            Until <= From ? [new("\"Until\" is no later than \"From\".", [nameof(Until)])] : [];
    }

    private sealed record Address(string Email, string Device, float Money, DateTimeOffset Last);
    private sealed record Used(string Ticket);
}
