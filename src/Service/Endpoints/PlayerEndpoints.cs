namespace Quillet.Service.Endpoints;

/// <summary>Gives each computer its secret, and stores when players first and last started the game.</summary>
public static class PlayerEndpoints
{
    public const string SecretPath = "/api/player/secret";

    internal static void AddTo(GameService service)
    {
        service.AddEndpoint("POST", SecretPath, _ => service.Players.RegisterComputer());
        service.AddEndpointWithTestPath("PUT", "/quilletRegister", request => RecordVisit(service, request));
    }

    /// <summary>
    /// Called when the game's process starts, and not again while it runs. Many players never close the game, so this doesn't tell who plays today.
    /// </summary>
    private static RepLoginPacket RecordVisit(GameService service, ServiceRequest request)
    {
        ServiceRequest.ValidateId(request.ReadBody<ReqLoginData>().DeviceId);
        var isKnown = false;
        service.Documents.Update<Visits>($"player/{service.Players.GetPlayerId(request)}", visits =>
        {
            isKnown = visits is not null;
            return new(visits?.First ?? service.Now, service.Now);
        });
        return new() { code = isKnown ? RepLoginPacket.KnownPlayer : RepLoginPacket.NewPlayer };
    }

    /// <summary>When a player first and last started the game. Stored as JSON, so the keys in the JSON can't change.</summary>
    private sealed record Visits(DateTimeOffset First, DateTimeOffset Last);
}
