using System.Globalization;
using System.Security.Cryptography;

namespace Quillet.Service;

/// <summary>Where a player's totals are handed over to another edition of the game.</summary>
public static class TransferPaths
{
    /// <summary>Whether that is offered to who asks.</summary>
    public const string State = "/tsPop";
    public const string Upload = "/tsUpClam";
}

/// <param name="ChangeCode">By which the other edition finds the totals.</param>
public sealed record TransferCode(int code, string ChangeCode);

/// <summary>
/// Keeps the totals of those to whom a transfer is offered, under a code. "transfer.json" names them by their player's or device's id:
/// <code>{ "3f09c1a2b4d5e6f7": { "ConfigId": 1, "PopUp": 1 } }</code>
/// </summary>
internal sealed class TransferEndpoints
{
    private const string Source = "transfer.json", Letters = "ABCDEFGHJKLMNPQRSTUVWXYZ23456789", Tag = "PlayerTag";
    private const int Length = 12, Good = 200, Refused = 403, LongestTag = 40;

    private static readonly string[] numbers = ["Coin", "Hint1", "Hint2", "Hint3", "Word", "SubWord", "Level", "Score", "Pay", "Star"];

    private readonly GameService service;
    private readonly Func<Dictionary<string, Offer>> offers;

    private TransferEndpoints(GameService service)
    {
        this.service = service;
        offers = service.CacheUntilChanged(() => service.Read<Dictionary<string, Offer>>(Source), Source);
    }

    public static void AddTo(GameService service)
    {
        var transfers = new TransferEndpoints(service);
        foreach (var build in new[] { "", "Test" }) service.Add("POST", TransferPaths.State + build, call => ServiceResponse.Json(transfers.State(call)));
        service.Add("POST", TransferPaths.Upload, call => ServiceResponse.Json(transfers.Upload(call)));
    }

    private object State(ServiceRequest call)
    {
        var (player, device) = (service.Players.GetPlayerId(call), ServiceRequest.ValidateId(call.GetFormField("DeviceId")));
        // Whoever only knows the id of another's device isn't meant.
        var offer = offers().GetValueOrDefault(player) ?? (service.Players.TryClaimDevice(call, device) ? offers().GetValueOrDefault(device) : null) ?? new(0, 0);
        if (offer is { ConfigId: > 0 } or { PopUp: > 0 })
            service.Documents.Change<Transfer>(Key(player), static known => known ?? new(RandomNumberGenerator.GetString(Letters, Length), []));
        return new { code = Good, offer.ConfigId, offer.PopUp };
    }

    /// <summary>The form names nobody, so it is about who asks. It must have been offered to them.</summary>
    private TransferCode Upload(ServiceRequest call)
    {
        var key = Key(service.Players.GetPlayerId(call));
        var totals = numbers.ToDictionary(static name => name, name => Number(call.GetFormField(name)));
        totals[Tag] = call.GetFormField(Tag) is { Length: <= LongestTag } tag ? tag : throw new BadRequestException("This is no segment");
        return service.Documents.RunInTransaction(documents =>
        {
            if (documents.Get<Transfer>(key) is not { } known) return new TransferCode(Refused, "");
            documents.Set(key, known with { Totals = totals });
            documents.Set($"transfercode/{known.Code}", new Owner(key));
            return new TransferCode(Good, known.Code);
        });
    }

    private static string Number(string text) =>
        int.TryParse(text, NumberStyles.None, CultureInfo.InvariantCulture, out _) ? text : throw new BadRequestException("This is no number");

    private static string Key(string player) => $"transfer/{player}";

    private sealed record Offer(int ConfigId, int PopUp);
    private sealed record Transfer(string Code, Dictionary<string, string> Totals);
    private sealed record Owner(string Key);
}
