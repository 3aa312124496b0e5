using System.Globalization;
using System.Security.Cryptography;

namespace Quillet.Service;

/// <summary>The endpoints that let a player take their totals to another edition of the game.</summary>
public static class TransferPaths
{
    /// <summary>Returns whether the player may move to another edition.</summary>
    public const string State = "/tsPop";

    /// <summary>Stores the player's totals. The response has the code with which the player gets them in the other edition.</summary>
    public const string Upload = "/tsUpClam";
}

/// <param name="ChangeCode">The code for the player's totals, which the player enters in the other edition.</param>
public sealed record TransferCode(int code, string ChangeCode);

/// <summary>
/// Stores the totals of players who may move to another edition. "transfer.json" lists them by the id of the player or of the device:
/// <code>{ "3f09c1a2b4d5e6f7": { "ConfigId": 1, "PopUp": 1 } }</code>
/// </summary>
internal sealed class TransferEndpoints
{
    private const string SourceFile = "transfer.json", CodeLetters = "ABCDEFGHJKLMNPQRSTUVWXYZ23456789", SegmentField = "PlayerTag";
    private const int CodeLength = 12, StatusOk = 200, StatusNotOffered = 403, MaxSegmentLength = 40;

    private static readonly string[] NumberFields = ["Coin", "Hint1", "Hint2", "Hint3", "Word", "SubWord", "Level", "Score", "Pay", "Star"];

    private readonly GameService service;
    private readonly Func<Dictionary<string, Offer>> getOffers;

    private TransferEndpoints(GameService service)
    {
        this.service = service;
        getOffers = service.CacheUntilChanged(() => service.Read<Dictionary<string, Offer>>(SourceFile), SourceFile);
    }

    public static void AddTo(GameService service)
    {
        var endpoints = new TransferEndpoints(service);
        service.AddEndpointWithTestPath("POST", TransferPaths.State, endpoints.GetOffer);
        service.AddEndpoint("POST", TransferPaths.Upload, endpoints.Upload);
    }

    private object GetOffer(ServiceRequest request)
    {
        var playerId = service.Players.GetPlayerId(request);
        var deviceId = ServiceRequest.ValidateId(request.GetFormField("DeviceId"));
        var offer = getOffers().GetValueOrDefault(playerId);
        // Anybody can send any device id, so the device has to belong to the player.
        if (offer is null && service.Players.TryClaimDevice(request, deviceId)) offer = getOffers().GetValueOrDefault(deviceId);
        offer ??= new(ConfigId: 0, PopUp: 0);
        if (offer.ConfigId > 0 || offer.PopUp > 0)
            service.Documents.Update<Transfer>(TransferKey(playerId), static stored => stored ?? new(CreateCode(), []));
        return new { code = StatusOk, offer.ConfigId, offer.PopUp };
    }

    /// <summary>Stores the player's totals and returns the code for them. Players who were never offered the transfer have no code.</summary>
    private TransferCode Upload(ServiceRequest request)
    {
        var transferKey = TransferKey(service.Players.GetPlayerId(request));
        var totals = NumberFields.ToDictionary(static name => name, name => ValidateNumber(request.GetFormField(name)));
        var segment = request.GetFormField(SegmentField);
        if (segment.Length > MaxSegmentLength) throw new BadRequestException("The name of the segment is too long");
        totals[SegmentField] = segment;
        return service.Documents.RunInTransaction(documents =>
        {
            if (documents.Get<Transfer>(transferKey) is not { } transfer) return new TransferCode(StatusNotOffered, "");
            documents.Set(transferKey, transfer with { Totals = totals });
            documents.Set($"transfercode/{transfer.Code}", new TransferReference(transferKey));
            return new TransferCode(StatusOk, transfer.Code);
        });
    }

    private static string CreateCode() => RandomNumberGenerator.GetString(CodeLetters, CodeLength);

    private static string ValidateNumber(string text) =>
        int.TryParse(text, NumberStyles.None, CultureInfo.InvariantCulture, out _) ? text : throw new BadRequestException("A total isn't a valid number");

    private static string TransferKey(string playerId) => $"transfer/{playerId}";

    /// <summary>The names of the parameters are keys in the file.</summary>
    /// <param name="ConfigId">The player's group. If it is above 0, the game uploads the totals regularly.</param>
    /// <param name="PopUp">1 if the transfer is offered, 2 if the player can't close the offer.</param>
    private sealed record Offer(int ConfigId, int PopUp);

    // Documents in the store. Their JSON has the names of the parameters, so they can't change.

    private sealed record Transfer(string Code, Dictionary<string, string> Totals);

    /// <param name="Key">The key of the <see cref="Transfer"/>.</param>
    private sealed record TransferReference(string Key);
}
