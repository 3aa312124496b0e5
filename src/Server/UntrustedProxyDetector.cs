using System.Net;

namespace Quillet.Server;

/// <summary>
/// Logs when requests come through a proxy that isn't in the settings. The service then can't see that the games use TLS, so it sends them
/// addresses without it, and there they don't get the operator's prices. All players also share the request limits of a single address.
/// </summary>
internal sealed class UntrustedProxyDetector(Action<string> log)
{
    /// <summary>Any client can send the headers of a proxy, so the number of lines in the log is limited.</summary>
    private const int MaxLoggedProxies = 10;

    private readonly HashSet<IPAddress> loggedProxies = [];

    /// <summary>Checks a request whose forwarded headers were processed. That removes the headers of trusted proxies; others are still there.</summary>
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
