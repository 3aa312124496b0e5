namespace Quillet.Service.Endpoints;

/// <summary>Players say that they are there.</summary>
public static class PlayerEndpoints
{
    public const string Secret = "/api/player/secret";

    private const int New = 201, Known = 200;

    internal static void AddTo(GameService service)
    {
        service.Add("POST", Secret, _ => Answer.Json(service.Players.Welcome()));
        // Test builds have addresses of their own, and the same answers.
        foreach (var build in new[] { "", "Test" })
        {
            service.Add("PUT", "/quilletRegister" + build, call =>
            {
                var id = service.Players.Device(call, call.Json<Login>().DeviceId);
                var code = New;
                service.Documents.Change<Player>($"player/{id}", before =>
                {
                    if (before is not null) code = Known;
                    return new(before?.First ?? service.Now, service.Now);
                });
                return Answer.Json(new { code, storeId = "" });
            });
        }
    }

    private sealed record Login(string? DeviceId);
    private sealed record Player(DateTimeOffset First, DateTimeOffset Last);
}
