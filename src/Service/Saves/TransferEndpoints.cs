using System.Globalization;

namespace Quillet.Service;

/// <summary>
/// Stores the coins, hints and progress of players who may continue in another edition of the game. "transfer.json" lists these players by the id of
/// the player or device:
/// <code>{ "3f09c1a2b4d5e6f7": { "ConfigId": 1, "PopUp": 1 } }</code>
/// </summary>
internal sealed class TransferEndpoints
{
    private const string SourceFile = "transfer.json";
    private const int StatusNotOffered = 403, MaxSegmentLength = 40;

    // The form fields with the player's coins, hints and progress, and with their segment. They are stored under the same names.
    private const string SegmentField = "PlayerTag";
    private static readonly string[] NumberFields = ["Coin", "Hint1", "Hint2", "Hint3", "Word", "SubWord", "Level", "Score", "Pay", "Star"];

    private readonly GameService service;
    private readonly Func<Dictionary<string, Offer>> getOffers;

    private TransferEndpoints(GameService service)
    {
        this.service = service;
        getOffers = service.Content.CacheUntilChanged(() => service.Content.Read<Dictionary<string, Offer>>(SourceFile), SourceFile);
    }

    public static void AddTo(GameService service)
    {
        var endpoints = new TransferEndpoints(service);
        service.AddEndpointWithTestPath("POST", TransferPaths.State, endpoints.MakeOffer);
        service.AddEndpoint("POST", TransferPaths.Upload, endpoints.Upload);
    }

    /// <summary>Returns whether the player may continue in another edition. If so, also creates the code that the player will enter there.</summary>
    private object MakeOffer(ServiceRequest request)
    {
        var playerId = service.Players.GetPlayerId(request);
        var offer = FindOffer(request, playerId) ?? new Offer(ConfigId: 0, PopUp: 0);
        var mayContinue = offer.ConfigId > 0 || offer.PopUp > 0;
        if (mayContinue) service.Documents.Update<Transfer>(TransferKey(playerId), static stored => stored ?? new(ReadableCode.Create(), []));
        return new { code = DataResponse.StatusOk, offer.ConfigId, offer.PopUp };
    }

    private Offer? FindOffer(ServiceRequest request, string playerId)
    {
        var deviceId = ServiceRequest.ValidateId(request.GetFormField("DeviceId"));
        var offer = getOffers().GetValueOrDefault(playerId);
        if (offer is not null) return offer;
        // A client can send any device id, so check that the device belongs to the player.
        var isOwnDevice = service.Players.TryClaimDevice(request, deviceId);
        return isOwnDevice ? getOffers().GetValueOrDefault(deviceId) : null;
    }

    /// <summary>
    /// Stores the player's coins, hints and progress, and returns the code for them. Only players who may continue in another edition get a code.
    /// </summary>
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
            return new TransferCode(DataResponse.StatusOk, transfer.Code);
        });
    }

    private static string ValidateNumber(string text) =>
        int.TryParse(text, NumberStyles.None, CultureInfo.InvariantCulture, out _) ? text : throw new BadRequestException("A total isn't a valid number");

    private static string TransferKey(string playerId) => $"transfer/{playerId}";

    /// <summary>An entry in "transfer.json". The parameters are named like the keys in that file.</summary>
    /// <param name="ConfigId">The player's group. If it is above 0, the game uploads the player's coins, hints and progress regularly.</param>
    /// <param name="PopUp">1 if the player is offered the other edition, 2 if they can't close the offer.</param>
    private sealed record Offer(int ConfigId, int PopUp);

    // These records are stored as JSON, so the names of their parameters can't change.

    private sealed record Transfer(string Code, Dictionary<string, string> Totals);

    /// <param name="Key">The key under which the <see cref="Transfer"/> is stored.</param>
    private sealed record TransferReference(string Key);
}
