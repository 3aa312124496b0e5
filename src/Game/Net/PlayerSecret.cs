using Newtonsoft.Json;
using Quillet.Service;
using Quillet.Service.Endpoints;

namespace Quillet.Game;

/// <summary>
/// Authenticates the player at the service with a secret. The game requests the secret from the service once, and then sends it with each request:
/// <code>PlayerSecret.SendAuthenticated(headers => new Request(address) { Headers = headers }, response => Show(response.Text));</code>
/// </summary>
public static class PlayerSecret
{
    private const int RequestTimeoutSeconds = 4;

    /// <summary>How many old secrets are kept for each service. The game gets a new secret whenever the service has lost its data.</summary>
    private const int MaxOlderSecrets = 20;

    /// <summary>The callbacks of requests that can't be sent before the service has sent a new secret.</summary>
    private static readonly PerStage<List<Action<IReadOnlyList<(string, string)>>>> WaitingCallbacks = new(static () => []);

    /// <summary>The secrets that the service has rejected. Cleared as soon as it accepts one.</summary>
    private static readonly PerStage<HashSet<string>> RejectedSecrets = new(static () => []);

    /// <summary>Whether the game has requested a new secret and is waiting for the response.</summary>
    public static bool IsBeingRequested => WaitingCallbacks.Value.Count > 0;

    /// <summary>The key under which the secret is stored. It contains the service's address, because each service has its own secret.</summary>
    internal static string PrefKey => PrefKeys.Secret + Address;

    private static string Address => Const.GetCloudUrl(PlayerEndpoints.SecretPath);
    private static string OlderSecretsKey => PrefKeys.OlderSecrets + Address;

    /// <summary>
    /// Sends a request with the player's secret. If the service doesn't know the secret, the request is repeated with older ones, and finally with a new
    /// one. An older secret can be right if the service has restored a backup.
    /// </summary>
    /// <param name="createRequest">Creates the request with the given headers. Can be called several times.</param>
    public static void SendAuthenticated(Func<IReadOnlyList<(string Name, string Value)>, Request> createRequest, Action<Request> onCompleted) =>
        SendAuthenticated(createRequest, onCompleted, retriesLeft: MaxOlderSecrets);

    /// <summary>
    /// Passes the headers that authenticate the player to the callback. If there is no secret yet, a new one is requested first. The headers are empty if
    /// the service doesn't respond.
    /// </summary>
    public static void GetHeaders(Action<IReadOnlyList<(string Name, string Value)>> callback)
    {
        if (UPlayerPrefs.GetString(PrefKey) is { Length: > 0 } secret)
        {
            callback(CreateHeaders(secret));
            return;
        }
        WaitingCallbacks.Value.Add(callback);
        if (WaitingCallbacks.Value.Count == 1) RequestNew(OnNewSecret);
    }

    /// <summary>Requests a new secret from the service, but doesn't store it.</summary>
    /// <param name="onCompleted">Called with the secret, or with null if the request failed.</param>
    public static void RequestNew(Action<string?> onCompleted) =>
        Stage.Web.Send(new Request(Address) { Body = "{}", TimeoutSeconds = RequestTimeoutSeconds },
            response => onCompleted(response.Succeeded ? ReadSecret(response.Text) : null));

    /// <summary>
    /// Called if the service doesn't know the current secret. Replaces it by an older one that hasn't been rejected. If there is none, the next request
    /// gets a new secret. The current secret is kept among the older ones.
    /// </summary>
    public static void SwitchToOlder()
    {
        if (UPlayerPrefs.GetString(PrefKey) is not { Length: > 0 } current) return;
        RejectedSecrets.Value.Add(current);
        var olderSecrets = UPlayerPrefs.GetString(OlderSecretsKey).Split(' ', StringSplitOptions.RemoveEmptyEntries);
        var next = olderSecrets.FirstOrDefault(static secret => !RejectedSecrets.Value.Contains(secret));
        var keptSecrets = olderSecrets.Where(secret => secret != next).Append(current).TakeLast(MaxOlderSecrets);
        UPlayerPrefs.SetString(OlderSecretsKey, string.Join(' ', keptSecrets));
        if (next is null) UPlayerPrefs.DeleteKey(PrefKey);
        else UPlayerPrefs.SetString(PrefKey, next);
    }

    internal static IReadOnlyList<(string, string)> CreateHeaders(string secret) => [("Authorization", ServiceRequest.BearerPrefix + secret)];

    private static void SendAuthenticated(Func<IReadOnlyList<(string, string)>, Request> createRequest, Action<Request> onCompleted, int retriesLeft)
    {
        GetHeaders(headers => Stage.Web.Send(CreateSafeRequest(createRequest, headers), response => OnResponse(headers, response)));

        void OnResponse(IReadOnlyList<(string, string)> headers, Request response)
        {
            var isSecretUnknown = response is { Status: 401, Text: Players.UnknownSecret };
            if (isSecretUnknown && retriesLeft > 0)
            {
                // Only replace the secret if this request has used the current one. Another request may already have replaced it.
                var isStillCurrent = headers.SequenceEqual(CreateHeaders(UPlayerPrefs.GetString(PrefKey)));
                if (isStillCurrent) SwitchToOlder();
                SendAuthenticated(createRequest, onCompleted, retriesLeft - 1);
                return;
            }
            if (response.Succeeded) RejectedSecrets.Value.Clear();
            if (response is { Status: 401, Text: Players.SignedOut }) EventDispatcher.TriggerEvent(GlobalEvents.SignedOutElsewhere);
            onCompleted(response);
        }
    }

    /// <summary>
    /// Creates a request. If it goes to another address than the service's, the headers are left out, because no other server may receive the secret. A
    /// server's address uses HTTPS, unless the game was started with a different address.
    /// </summary>
    private static Request CreateSafeRequest(Func<IReadOnlyList<(string, string)>, Request> createRequest, IReadOnlyList<(string, string)> headers)
    {
        var request = createRequest(headers);
        return request.Address.StartsWith(Const.GetCloudUrl("/"), StringComparison.Ordinal) ? request : createRequest([]);
    }

    /// <summary>Stores a new secret, and then sends the requests that have waited for it.</summary>
    private static void OnNewSecret(string? secret)
    {
        if (secret is not null) UPlayerPrefs.SetString(PrefKey, secret);
        RejectedSecrets.Value.Clear();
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
