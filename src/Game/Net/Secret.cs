using Newtonsoft.Json;
using Quillet.Service;
using Quillet.Service.Endpoints;

namespace Quillet.Game;

/// <summary>
/// By its secret a service knows this game's player. The game gets one with its first question, and has one for each service
/// that it was played with.
/// <code>Secret.Send(headers => new Request(address) { Headers = headers }, answer => Show(answer.Text));</code>
/// </summary>
public static class Secret
{
    private const int LongestWait = 4;

    private static readonly PerStage<List<Action<IReadOnlyList<(string, string)>>>> waiting = new(static () => []);

    /// <summary>Whether the service is being asked for one.</summary>
    public static bool IsAsked => waiting.Value.Count > 0;

    private static string Address => Const.Cloud(PlayerEndpoints.Secret);
    private static string Key => PrefKeys.Secret + Address;

    /// <summary>Asks as this player. A service that has lost its store doesn't know the secret: it gives another one, and is asked once more.</summary>
    /// <param name="ask">Makes the request with the headers that show who asks.</param>
    public static void Send(Func<IReadOnlyList<(string Name, string Value)>, Request> ask, Action<Request> answered) => Show(shown => Stage.Web.Send(Make(ask, shown), answer =>
    {
        if (answer is not { Status: 401, Text: Players.UnknownSecret })
        {
            if (answer is { Status: 401, Text: Players.SignedOut }) EventDispatcher.TriggerEvent(GlobalEvents.SignedOutElsewhere);
            answered(answer);
            return;
        }
        // Another question may have brought the new one already.
        if (shown.SequenceEqual(Headers(UPlayerPrefs.GetString(Key)))) Forget();
        Show(headers => Stage.Web.Send(Make(ask, headers), answered));
    }));

    /// <summary>Hands over the headers that show who asks: at once, or when the service has given a secret. There are none if it doesn't answer.</summary>
    public static void Show(Action<IReadOnlyList<(string Name, string Value)>> ask)
    {
        if (UPlayerPrefs.GetString(Key) is { Length: > 0 } secret)
        {
            ask(Headers(secret));
            return;
        }
        waiting.Value.Add(ask);
        if (waiting.Value.Count == 1) Stage.Web.Send(new Request(Address) { Body = "{}", TimeOut = LongestWait }, Keep);
    }

    /// <summary>The service doesn't know it any more, and gives another one with the next question.</summary>
    public static void Forget() => UPlayerPrefs.DeleteKey(Key);

    /// <summary>Nobody but the service itself hears the secret. That one is asked by https, or at the address that somebody named for this game.</summary>
    private static Request Make(Func<IReadOnlyList<(string, string)>, Request> ask, IReadOnlyList<(string, string)> headers) =>
        ask(headers) is var request && request.Address.StartsWith(Const.Cloud("/"), StringComparison.Ordinal) ? request : ask([]);

    private static void Keep(Request answer)
    {
        var secret = answer.Succeeded ? Read(answer.Text) : null;
        if (secret is not null) UPlayerPrefs.SetString(Key, secret);
        var asked = waiting.Value.ToArray();
        waiting.Value.Clear();
        foreach (var ask in asked) ask(secret is null ? [] : Headers(secret));
    }

    /// <summary>None if it can't be one.</summary>
    private static string? Read(string answer)
    {
        try { return JsonConvert.DeserializeObject<Welcome>(answer)?.Secret is { Length: >= 32 and <= 100 } secret && secret.All(IsPlain) ? secret : null; }
        catch (JsonException) { return null; }

        static bool IsPlain(char letter) => char.IsAsciiLetterOrDigit(letter) || letter is '-' or '_';
    }

    private static IReadOnlyList<(string, string)> Headers(string secret) => [("Authorization", Call.Bearer + secret)];
}
