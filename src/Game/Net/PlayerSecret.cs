using Newtonsoft.Json;
using Quillet.Service;
using Quillet.Service.Endpoints;

namespace Quillet.Game;

/// <summary>
/// By its secret a service knows this game's player. The game gets one with its first question, and has one for each service
/// that it was played with.
/// <code>Secret.Send(headers => new Request(address) { Headers = headers }, answer => Show(answer.Text));</code>
/// </summary>
public static class PlayerSecret
{
    private const int LongestWait = 4;
    /// <summary>So many stores nobody puts behind one address.</summary>
    private const int MostAside = 20;

    private static readonly PerStage<List<Action<IReadOnlyList<(string, string)>>>> waiting = new(static () => []);
    /// <summary>Those that the service hasn't known since it knew one.</summary>
    private static readonly PerStage<HashSet<string>> refused = new(static () => []);

    /// <summary>Whether the service is being asked for one.</summary>
    public static bool IsBeingRequested => waiting.Value.Count > 0;

    /// <summary>Under which it is stored: the service's own address, since nobody else hears it.</summary>
    internal static string Key => PrefKeys.Secret + Address;

    private static string Address => Const.GetCloudUrl(PlayerEndpoints.SecretPath);
    private static string AsideKey => PrefKeys.OlderSecrets + Address;

    /// <summary>
    /// Asks as this player. A service that doesn't know the secret may have another store than it had: it is shown those that it gave
    /// before, and only if it knows none of them it gives a new one.
    /// </summary>
    /// <param name="ask">Makes the request with the headers that show who asks.</param>
    public static void SendAuthenticated(Func<IReadOnlyList<(string Name, string Value)>, Request> ask, Action<Request> answered) => SendAuthenticated(ask, answered, MostAside);

    /// <summary>Hands over the headers that show who asks: at once, or when the service has given a secret. There are none if it doesn't answer.</summary>
    public static void GetHeaders(Action<IReadOnlyList<(string Name, string Value)>> ask)
    {
        if (UPlayerPrefs.GetString(Key) is { Length: > 0 } secret)
        {
            ask(CreateHeaders(secret));
            return;
        }
        waiting.Value.Add(ask);
        if (waiting.Value.Count == 1) RequestNew(Keep);
    }

    /// <summary>Asks for one that this game doesn't keep.</summary>
    /// <param name="given">Gets none if there was no answer.</param>
    public static void RequestNew(Action<string?> given) =>
        Stage.Web.Send(new Request(Address) { Body = "{}", TimeOut = LongestWait }, answer => given(answer.Succeeded ? Read(answer.Text) : null));

    /// <summary>The service doesn't know it just now. One that it gave before takes its place, or else the next question brings a new one.</summary>
    public static void SwitchToOlder()
    {
        if (UPlayerPrefs.GetString(Key) is not { Length: > 0 } current) return;
        refused.Value.Add(current);
        var others = UPlayerPrefs.GetString(AsideKey).Split(' ', StringSplitOptions.RemoveEmptyEntries);
        var next = others.FirstOrDefault(static one => !refused.Value.Contains(one));
        UPlayerPrefs.SetString(AsideKey, string.Join(' ', others.Where(one => one != next).Append(current).TakeLast(MostAside)));
        if (next is null) UPlayerPrefs.DeleteKey(Key);
        else UPlayerPrefs.SetString(Key, next);
    }

    internal static IReadOnlyList<(string, string)> CreateHeaders(string secret) => [("Authorization", ServiceRequest.BearerPrefix + secret)];

    private static void SendAuthenticated(Func<IReadOnlyList<(string, string)>, Request> ask, Action<Request> answered, int triesLeft) =>
        GetHeaders(shown => Stage.Web.Send(Make(ask, shown), answer =>
        {
            var isUnknown = answer is { Status: 401, Text: Players.UnknownSecret };
            if (isUnknown && triesLeft > 0)
            {
                // Another question may have found the right one already.
                if (shown.SequenceEqual(CreateHeaders(UPlayerPrefs.GetString(Key)))) SwitchToOlder();
                SendAuthenticated(ask, answered, triesLeft - 1);
                return;
            }
            if (answer.Succeeded) refused.Value.Clear();
            if (answer is { Status: 401, Text: Players.SignedOut }) EventDispatcher.TriggerEvent(GlobalEvents.SignedOutElsewhere);
            answered(answer);
        }));

    /// <summary>Nobody but the service itself hears the secret. That one is asked by https, or at the address that somebody named for this game.</summary>
    private static Request Make(Func<IReadOnlyList<(string, string)>, Request> ask, IReadOnlyList<(string, string)> headers) =>
        ask(headers) is var request && request.Address.StartsWith(Const.GetCloudUrl("/"), StringComparison.Ordinal) ? request : ask([]);

    private static void Keep(string? secret)
    {
        if (secret is not null) UPlayerPrefs.SetString(Key, secret);
        refused.Value.Clear();
        var asked = waiting.Value.ToArray();
        waiting.Value.Clear();
        foreach (var ask in asked) ask(secret is null ? [] : CreateHeaders(secret));
    }

    /// <summary>None if it can't be one.</summary>
    private static string? Read(string answer)
    {
        try { return JsonConvert.DeserializeObject<SecretResponse>(answer)?.Secret is { Length: >= 32 and <= 100 } secret && secret.All(IsPlain) ? secret : null; }
        catch (JsonException) { return null; }

        static bool IsPlain(char letter) => char.IsAsciiLetterOrDigit(letter) || letter is '-' or '_';
    }
}
