using System.Net;
using System.Text;
using Newtonsoft.Json;
using Quillet.Service;

namespace Quillet.Bench;

/// <summary>Sends requests of players to a service that runs in this process.</summary>
internal static class PlayerRequests
{
    /// <summary>Sends a request and returns the text of the response.</summary>
    /// <param name="secret">Identifies the player.</param>
    public static string Send(GameService service, string secret, ServiceRequest request)
    {
        var response = service.Handle(request with { Authorization = ServiceRequest.BearerPrefix + secret }).Result;
        var text = Encoding.UTF8.GetString(response.Bytes);
        return response.Status == 200 ? text : throw new InvalidOperationException($"{request.Path}: {text}");
    }

    /// <summary>Creates a request that uploads an object as JSON, in a field of a form.</summary>
    public static ServiceRequest CreateUpload(string path, string field, object value) =>
        new("POST", path, "", $"{field}={WebUtility.UrlEncode(JsonConvert.SerializeObject(value))}");

    /// <summary>Creates a request that adds points to the player's score in the weekly ranking.</summary>
    public static ServiceRequest CreateScoreUpload(int lastScore, int points) =>
        CreateUpload(RankingPaths.Upload, "row", new ScoreUpload { tempName = "ID12345678", lastScore = $"{lastScore}", score = $"{points}" });
}
