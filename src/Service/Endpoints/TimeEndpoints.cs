namespace Quillet.Service.Endpoints;

internal static class TimeEndpoints
{
    public static void AddTo(GameService service) =>
        service.Add("GET", "/api/glyphFair/checkCurTime", _ => Reply.Of(new ServerTime($"{service.Now.ToUnixTimeSeconds()}")));
}
