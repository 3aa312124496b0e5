namespace Quillet.Service.Endpoints;

/// <summary>Players say that they are there.</summary>
public static class PlayerEndpoints
{
    public const string SecretPath = "/api/player/secret";

    internal static void AddTo(GameService service)
    {
        service.Add("POST", SecretPath, _ => ServiceResponse.Json(service.Players.RegisterComputer()));
        // Test builds have addresses of their own, and the same answers.
        foreach (var build in new[] { "", "Test" })
        {
            service.Add("PUT", "/quilletRegister" + build, call =>
            {
                ServiceRequest.ValidateId(call.ReadBody<ReqLoginData>().DeviceId);
                var code = RepLoginPacket.New;
                service.Documents.Change<Player>($"player/{service.Players.GetPlayerId(call)}", before =>
                {
                    if (before is not null) code = RepLoginPacket.Known;
                    return new(before?.First ?? service.Now, service.Now);
                });
                return ServiceResponse.Json(new RepLoginPacket { code = code });
            });
        }
    }

    private sealed record Player(DateTimeOffset First, DateTimeOffset Last);
}
