/*
 * Answers each time request with the service's own clock, as whole Unix seconds in a string.
 */
namespace Quillet.Service.Endpoints;

internal static class TimeEndpoints
{
    public static void AddTo(GameService service) =>
        service.AddEndpoint("GET", "/api/glyphFair/checkCurTime", _ => DataResponse.From(new ServerTime($"{service.Now.ToUnixTimeSeconds()}")));
}
