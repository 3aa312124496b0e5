using Newtonsoft.Json;

namespace Quillet.Game;

/// <summary>
/// Sends requests to the service and parses the JSON responses. The callbacks run on the main thread. The player is authenticated by their secret:
/// <code>ServiceClient.Send&lt;EmptyResponse&gt;(FriendPaths.RemoveFriend, new RemoveFriendRequest(id), response => Show(response is not null));</code>
/// Older endpoints need forms or other HTTP methods. For these, the caller creates the request:
/// <code>ServiceClient.Send&lt;DataResponse&lt;ReportWordData&gt;>(new Request(address), response => Use(response.data), error => { });</code>
/// </summary>
public static class ServiceClient
{
    private const int TimeoutSeconds = 5;

    /// <summary>Sends a POST request with a JSON body. The player's secret authenticates it.</summary>
    /// <param name="path">The path of an endpoint, or a full address.</param>
    /// <param name="onCompleted">Called with the response, or with null if the request failed.</param>
    public static void Send<T>(string path, object body, Action<T?> onCompleted) where T : class
    {
        var address = path.Contains("://") ? path : Const.GetCloudUrl(path);
        var json = JsonConvert.SerializeObject(body);
        Send<T>(headers => new Request(address) { Body = json, Headers = headers, TimeoutSeconds = TimeoutSeconds }, onCompleted, _ => onCompleted(null));
    }

    /// <summary>Sends a request without the player's secret.</summary>
    /// <param name="onError">Called with an error message if the request failed or the response is invalid.</param>
    public static void Send<T>(Request request, Action<T> onSuccess, Action<string> onError) where T : class =>
        Stage.Web.Send(request, response => HandleResponse(response, onSuccess, onError));

    /// <summary>Sends a request that the player's secret authenticates.</summary>
    /// <param name="createRequest">Creates the request with the given headers. Called again if the service doesn't accept the secret.</param>
    public static void Send<T>(Func<IReadOnlyList<(string Name, string Value)>, Request> createRequest, Action<T> onSuccess, Action<string> onError)
        where T : class =>
        PlayerSecret.SendAuthenticated(createRequest, response => HandleResponse(response, onSuccess, onError));

    private static void HandleResponse<T>(Request response, Action<T> onSuccess, Action<string> onError) where T : class
    {
        if (!response.Succeeded) onError(response.Error!);
        else if (TryDeserialize<T>(response.Text) is { } value) onSuccess(value);
        else
        {
            KeelLog.Log.Info($"The response of {response.Address.Split('?')[0]} can't be read");
            onError("The response can't be read");
        }
    }

    private static T? TryDeserialize<T>(string text) where T : class
    {
        try { return JsonConvert.DeserializeObject<T>(text); }
        catch (JsonException) { return null; }
    }
}
