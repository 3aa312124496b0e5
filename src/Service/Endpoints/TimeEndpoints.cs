namespace Quillet.Service.Endpoints;

internal static class TimeEndpoints
{
    public static void AddTo(GameService service) =>
        service.Add("GET", "/api/glyphFair/checkCurTime", _ => Answer.Json(new { data = new { time = $"{service.Now.ToUnixTimeSeconds()}" }, code = 200 }));
}
