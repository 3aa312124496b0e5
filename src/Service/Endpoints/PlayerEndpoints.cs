namespace Quillet.Service.Endpoints;

/// <summary>Registers players, and stores when they played first and last.</summary>
public static class PlayerEndpoints
{
    public const string SecretPath = "/api/player/secret";

    internal static void AddTo(GameService service)
    {
        service.AddEndpoint("POST", SecretPath, _ => ServiceResponse.Json(service.Players.RegisterComputer()));
        // Test builds use their own address, but get the same response.
        foreach (var suffix in new[] { "", "Test" })
        {
            service.AddEndpoint("PUT", "/quilletRegister" + suffix, call =>
            {
                ServiceRequest.ValidateId(call.ReadBody<ReqLoginData>().DeviceId);
                var code = RepLoginPacket.NewPlayer;
                service.Documents.Update<Visits>($"player/{service.Players.GetPlayerId(call)}", visits =>
                {
                    if (visits is not null) code = RepLoginPacket.KnownPlayer;
                    return new(visits?.First ?? service.Now, service.Now);
                });
                return ServiceResponse.Json(new RepLoginPacket { code = code });
            });
        }
    }

    /// <summary>A document in the store. Its JSON has the names of the parameters, so they can't change.</summary>
    private sealed record Visits(DateTimeOffset First, DateTimeOffset Last);
}
