using System.ComponentModel.DataAnnotations;
using System.Globalization;

namespace Quillet.Service;

/// <summary>Redeems bonus codes, and stores the e-mail addresses of players who want to receive such codes.</summary>
internal sealed class CodeEndpoints
{
    private const string SourceFile = "codes.json";
    private const int MaxAddressLength = 254, StatusRejected = 400;

    private readonly GameService service;
    private readonly Func<Dictionary<string, Code>> getCodes;

    private CodeEndpoints(GameService service)
    {
        this.service = service;
        getCodes = service.Content.CacheUntilChanged(ReadCodes, SourceFile);
    }

    public static void AddTo(GameService service)
    {
        var endpoints = new CodeEndpoints(service);
        var players = service.Players;
        foreach (var path in new[] { CodePaths.SaveEmail, CodePaths.UpdateLogin })
            service.AddEndpoint("POST", path, request => endpoints.SaveAddress(players.GetPlayerId(request), request.ReadBody<SaveEmailRequest>()));
        service.AddEndpoint("POST", CodePaths.ForgetEmail, request => endpoints.DeleteAddress(players.GetPlayerId(request)));
        service.AddEndpoint("POST", CodePaths.CheckCode, request => endpoints.Redeem(players.GetPlayerId(request), request.ReadBody<CheckCodeRequest>()));
    }

    /// <summary>Reads all codes. Players can enter them in upper or lower case.</summary>
    private Dictionary<string, Code> ReadCodes() => new(service.Content.Read<Dictionary<string, Code>>(SourceFile), StringComparer.OrdinalIgnoreCase);

    private EmptyResponse SaveAddress(string playerId, SaveEmailRequest request)
    {
        if (request.email is not { Length: > 2 and <= MaxAddressLength } || !request.email.Contains('@'))
            throw new BadRequestException("The e-mail address is invalid");
        service.Documents.Set(EmailKey(playerId), new StoredEmail(request.email, ServiceRequest.ValidateId(request.deviceid), request.money, service.Now));
        return new();
    }

    private EmptyResponse DeleteAddress(string playerId)
    {
        service.Documents.DeleteSecurely(EmailKey(playerId));
        return new();
    }

    private CodeClaimGiftResponse Redeem(string playerId, CheckCodeRequest request)
    {
        var enteredCode = (request.bonuscode ?? "").Trim();
        if (!getCodes().TryGetValue(enteredCode, out var code)) return Reject("There is no such code.");
        if (service.Now < code.From) return Reject($"This code works from {code.From.ToString("MMMM d", CultureInfo.InvariantCulture)}.");
        if (service.Now >= code.Until) return Reject("This code has expired.");

        // The game sends a random id, the ticket, with each code. The ticket that redeems a code first is stored. If the same ticket arrives again,
        // the game is only repeating its request after a lost response.
        var name = enteredCode.ToUpperInvariant();
        var ticket = ServiceRequest.ValidateId(request.ticket);
        var usedCode = service.Documents.Update<UsedCode>($"code-used/{playerId}/{name}", stored => stored ?? new(ticket));
        return usedCode.Ticket == ticket ? new(DataResponse.StatusOk, data: new("coins", name, code.Coins)) : Reject("You've already used this code.");

        static CodeClaimGiftResponse Reject(string message) => new(StatusRejected, message);
    }

    private static string EmailKey(string playerId) => $"email/{playerId}";

    /// <summary>A bonus code from "codes.json". The parameters are named like the keys in that file.</summary>
    private sealed record Code([property: Range(1, 1_000_000)] int Coins, DateTimeOffset From, [property: Required] DateTimeOffset? Until) : IValidatableObject
    {
        public IEnumerable<ValidationResult> Validate(ValidationContext context) =>
            Until <= From ? [new("\"Until\" is no later than \"From\".", [nameof(Until)])] : [];
    }

    // These records are stored as JSON, so the names of their parameters can't change.

    /// <param name="Money">How much money the player had spent when the address was last sent.</param>
    /// <param name="Last">When the address was last sent.</param>
    private sealed record StoredEmail(string Email, string Device, float Money, DateTimeOffset Last);

    private sealed record UsedCode(string Ticket);
}
