using Newtonsoft.Json;
using Quillet.Service;

namespace Quillet.Game;

using Headers = IReadOnlyList<(string Name, string Value)>;

/// <summary>
/// Authenticates the player at the service with a secret. The game requests the secret from the service once, and then sends it with each request:
/// <code>PlayerSecret.SendAuthenticated(headers => new Request(address) { Headers = headers }, response => Show(response.Text));</code>
/// </summary>
public static class PlayerSecret
{
    private const int RequestTimeoutSeconds = 4;

    /// <summary>The callbacks of requests that can't be sent before the service has sent a new secret.</summary>
    private static readonly PerStage<List<Action<Headers>>> WaitingCallbacks = new(static () => []);

    /// <summary>Whether the game has requested a new secret and is waiting for the response.</summary>
    public static bool IsBeingRequested => WaitingCallbacks.Value.Count > 0;

    /// <summary>
    /// Sends a request with the player's secret. If the service doesn't know the secret, the request is repeated with older ones, and finally with a new
    /// one.
    /// </summary>
    /// <param name="createRequest">Creates the request with the given headers. Can be called several times.</param>
    public static void SendAuthenticated(Func<Headers, Request> createRequest, Action<Request> onCompleted) =>
        SendAuthenticated(createRequest, onCompleted, retriesLeft: SecretStore.MaxOlderSecrets);

    private static void SendAuthenticated(Func<Headers, Request> createRequest, Action<Request> onCompleted, int retriesLeft)
    {
        GetHeaders(headers => Stage.Web.Send(CreateSafeRequest(createRequest, headers), response => OnResponse(headers, response)));

        void OnResponse(Headers headers, Request response)
        {
            var isSecretUnknown = response is { Status: 401, Text: Players.UnknownSecret };
            if (isSecretUnknown && retriesLeft > 0)
            {
                // Only replace the secret if this request has used the current one. Another request may already have replaced it.
                var isStillCurrent = headers.SequenceEqual(CreateHeaders(SecretStore.Current));
                if (isStillCurrent) SecretStore.SwitchToOlder();
                SendAuthenticated(createRequest, onCompleted, retriesLeft - 1);
                return;
            }
            if (response.Succeeded) SecretStore.ForgetRejected();
            if (response is { Status: 401, Text: Players.SignedOut }) EventDispatcher.TriggerEvent(GlobalEvents.SignedOutElsewhere);
            onCompleted(response);
        }
    }

    /// <summary>
    /// Creates a request. If it goes to another address than the service's, the headers are left out, because no other server may receive the secret. A
    /// server's address uses HTTPS, unless the game was started with a different address.
    /// </summary>
    private static Request CreateSafeRequest(Func<Headers, Request> createRequest, Headers headers)
    {
        var request = createRequest(headers);
        return request.Address.StartsWith(Const.GetCloudUrl("/"), StringComparison.Ordinal) ? request : createRequest([]);
    }

    /// <summary>
    /// Passes the headers that authenticate the player to the callback. If there is no secret yet, a new one is requested first. The headers are empty if
    /// the service doesn't respond.
    /// </summary>
    public static void GetHeaders(Action<Headers> callback)
    {
        if (SecretStore.Current is { Length: > 0 } secret)
        {
            callback(CreateHeaders(secret));
            return;
        }
        WaitingCallbacks.Value.Add(callback);
        if (WaitingCallbacks.Value.Count == 1) RequestNew(OnNewSecret);
    }

    internal static Headers CreateHeaders(string secret) => [("Authorization", ServiceRequest.BearerPrefix + secret)];

    /// <summary>Requests a new secret from the service, but doesn't store it.</summary>
    /// <param name="onCompleted">Called with the secret, or with null if the request failed.</param>
    public static void RequestNew(Action<string?> onCompleted)
    {
        var request = new Request(SecretStore.Address) { Body = "{}", TimeoutSeconds = RequestTimeoutSeconds };
        Stage.Web.Send(request, response => onCompleted(response.Succeeded ? ReadSecret(response.Text) : null));
    }

    /// <summary>Stores a new secret, and then sends the requests that have waited for it.</summary>
    private static void OnNewSecret(string? secret)
    {
        if (secret is not null) SecretStore.Current = secret;
        SecretStore.ForgetRejected();
        var callbacks = WaitingCallbacks.Value.ToArray();
        WaitingCallbacks.Value.Clear();
        foreach (var callback in callbacks) callback(secret is null ? [] : CreateHeaders(secret));
    }

    /// <summary>Returns the secret from the service's response; null if the response is invalid.</summary>
    private static string? ReadSecret(string response)
    {
        try
        {
            var secret = JsonConvert.DeserializeObject<SecretResponse>(response)?.Secret;
            return secret is { Length: >= 32 and <= 100 } && secret.All(IsAllowed) ? secret : null;
        }
        catch (JsonException) { return null; }

        static bool IsAllowed(char letter) => char.IsAsciiLetterOrDigit(letter) || letter is '-' or '_';
    }
}
