using Newtonsoft.Json;
using Quillet.Service;
using Quillet.Service.Endpoints;

namespace Quillet.Game;

/// <summary>
/// The secret that authenticates this game's player at the service. The game requests it from the service before its first authenticated
/// request, and stores a separate one for each service address.
/// <code>PlayerSecret.SendAuthenticated(headers => new Request(address) { Headers = headers }, response => Show(response.Text));</code>
/// </summary>
public static class PlayerSecret
{
    private const int RequestTimeoutSeconds = 4;

    /// <summary>How many earlier secrets are kept for each address. The game needs a new secret each time the service has lost its data.</summary>
    private const int MaxOlderSecrets = 20;

    /// <summary>Requests that wait for a new secret.</summary>
    private static readonly PerStage<List<Action<IReadOnlyList<(string, string)>>>> WaitingCallbacks = new(static () => []);

    /// <summary>The secrets that the service has rejected since it last accepted one.</summary>
    private static readonly PerStage<HashSet<string>> RejectedSecrets = new(static () => []);

    /// <summary>Whether the game is waiting for a new secret.</summary>
    public static bool IsBeingRequested => WaitingCallbacks.Value.Count > 0;

    /// <summary>The key of the stored secret. It contains the service's address, so that no other service gets the same secret.</summary>
    internal static string PrefKey => PrefKeys.Secret + Address;

    private static string Address => Const.GetCloudUrl(PlayerEndpoints.SecretPath);
    private static string OlderSecretsKey => PrefKeys.OlderSecrets + Address;

    /// <summary>
    /// Sends an authenticated request. If the service doesn't know the secret, its store may have been replaced by an earlier one. The request is
    /// then repeated with the older secrets from the same address, and only if all of them are unknown with a new one.
    /// </summary>
    /// <param name="createRequest">Creates the request with the headers for the authentication. Can be called several times.</param>
    public static void SendAuthenticated(Func<IReadOnlyList<(string Name, string Value)>, Request> createRequest, Action<Request> onCompleted) =>
        SendAuthenticated(createRequest, onCompleted, retriesLeft: MaxOlderSecrets);

    /// <summary>
    /// Passes the headers for the authentication to the callback: at once, or after the service has sent a secret. If it doesn't respond, the
    /// callback gets an empty list.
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

    /// <summary>Requests a new secret without storing it.</summary>
    /// <param name="onCompleted">Gets null if the request failed.</param>
    public static void RequestNew(Action<string?> onCompleted) =>
        Stage.Web.Send(new Request(Address) { Body = "{}", TimeoutSeconds = RequestTimeoutSeconds },
            response => onCompleted(response.Succeeded ? ReadSecret(response.Text) : null));

    /// <summary>
    /// Replaces the secret, because the service doesn't know it, by an older one that it hasn't rejected yet. If there is none, the secret is
    /// removed, and the next request gets a new one. The current secret is kept among the older ones.
    /// </summary>
    public static void SwitchToOlder()
    {
        if (UPlayerPrefs.GetString(PrefKey) is not { Length: > 0 } current) return;
        RejectedSecrets.Value.Add(current);
        var olderSecrets = UPlayerPrefs.GetString(OlderSecretsKey).Split(' ', StringSplitOptions.RemoveEmptyEntries);
        var next = olderSecrets.FirstOrDefault(static secret => !RejectedSecrets.Value.Contains(secret));
        UPlayerPrefs.SetString(OlderSecretsKey,
            string.Join(' ', olderSecrets.Where(secret => secret != next).Append(current).TakeLast(MaxOlderSecrets)));
        if (next is null) UPlayerPrefs.DeleteKey(PrefKey);
        else UPlayerPrefs.SetString(PrefKey, next);
    }

    internal static IReadOnlyList<(string, string)> CreateHeaders(string secret) => [("Authorization", ServiceRequest.BearerPrefix + secret)];

    private static void SendAuthenticated(
        Func<IReadOnlyList<(string, string)>, Request> createRequest, Action<Request> onCompleted, int retriesLeft) =>
        GetHeaders(headers => Stage.Web.Send(CreateSafeRequest(createRequest, headers), response =>
        {
            var isSecretUnknown = response is { Status: 401, Text: Players.UnknownSecret };
            if (isSecretUnknown && retriesLeft > 0)
            {
                // Another request may have replaced the secret since this one was sent.
                var isStillCurrent = headers.SequenceEqual(CreateHeaders(UPlayerPrefs.GetString(PrefKey)));
                if (isStillCurrent) SwitchToOlder();
                SendAuthenticated(createRequest, onCompleted, retriesLeft - 1);
                return;
            }
            if (response.Succeeded) RejectedSecrets.Value.Clear();
            if (response is { Status: 401, Text: Players.SignedOut }) EventDispatcher.TriggerEvent(GlobalEvents.SignedOutElsewhere);
            onCompleted(response);
        }));

    /// <summary>
    /// Creates the request without the headers if it goes to any other address than the service's, which must not get the secret. The service's
    /// address uses HTTPS, unless another one was given when the game was started.
    /// </summary>
    private static Request CreateSafeRequest(Func<IReadOnlyList<(string, string)>, Request> createRequest, IReadOnlyList<(string, string)> headers)
    {
        var request = createRequest(headers);
        return request.Address.StartsWith(Const.GetCloudUrl("/"), StringComparison.Ordinal) ? request : createRequest([]);
    }

    /// <summary>Stores the new secret and continues the requests that have waited for it.</summary>
    private static void OnNewSecret(string? secret)
    {
        if (secret is not null) UPlayerPrefs.SetString(PrefKey, secret);
        RejectedSecrets.Value.Clear();
        var callbacks = WaitingCallbacks.Value.ToArray();
        WaitingCallbacks.Value.Clear();
        foreach (var callback in callbacks) callback(secret is null ? [] : CreateHeaders(secret));
    }

    /// <summary>Returns null if the response has no valid secret.</summary>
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
