using System.Net;

namespace Quillet.Server;

/// <summary>
/// Tells of a proxy that the settings don't name. Games behind it would be sent to addresses without TLS, where they don't get the prices
/// of this service, and all would count as one that asks a lot.
/// </summary>
internal sealed class UntrustedProxyDetector(Action<string> log)
{
    /// <summary>Anybody can look like a proxy.</summary>
    private const int Most = 10;

    private readonly HashSet<IPAddress> known = [];

    /// <summary>What a proxy says about who asks is taken away where it is believed.</summary>
    public void Check(HttpContext context)
    {
        if (!context.Request.Headers.ContainsKey("X-Forwarded-Proto")) return;
        var proxy = RequestQueue.GetClientAddress(context);
        lock (known)
            if (known.Count >= Most || !known.Add(proxy)) return;
        log($"A proxy at {proxy} isn't named in \"TrustedProxies\" of the settings: "
            + "players who come through it see the prices that ship with the game, and not yours, "
            + "and count as one address that asks a lot: soon hardly any new ones get in (docs/serving.md)");
    }
}
