using System.Net;

namespace Quillet.Server;

/// <summary>
/// Logs when requests come through a proxy that isn't in the settings. All players then share the request limits of one address. The service also
/// can't see that the games use HTTPS. It therefore sends them addresses without HTTPS, from which the games don't get the operator's prices.
/// </summary>
internal sealed class UntrustedProxyDetector(Action<string> log)
{
    /// <summary>The maximum number of proxies to log. It is limited because any client can pretend to be a proxy.</summary>
    private const int MaxLoggedProxies = 10;

    private readonly HashSet<IPAddress> loggedProxies = [];

    /// <summary>Logs the sender if the request still has a proxy's header. For trusted proxies, this header has already been removed.</summary>
    public void Check(HttpContext context)
    {
        if (!context.Request.Headers.ContainsKey("X-Forwarded-Proto")) return;
        var proxy = RequestQueue.GetClientAddress(context);
        lock (loggedProxies)
            if (loggedProxies.Count >= MaxLoggedProxies || !loggedProxies.Add(proxy)) return;
        log($"A proxy at {proxy} isn't named in \"TrustedProxies\" of the settings: "
            + "players who come through it see the prices that ship with the game, and not yours, "
            + "and share the request limits of one address, so that soon hardly any new players get in (docs/serving.md)");
    }
}
