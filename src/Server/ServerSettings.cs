using System.Net;
using System.Threading.RateLimiting;
using Microsoft.AspNetCore.HttpOverrides;
using Microsoft.AspNetCore.RateLimiting;
using Microsoft.Extensions.Diagnostics.HealthChecks;
using Quillet.Service;

namespace Quillet.Server;

/// <summary>What an operator may set, in a file that nobody else reads: the password of the database stands there.</summary>
public sealed class ServerSettings
{
    /// <summary>"Host=…;Username=…;Password=…;Database=…"; without it the documents lie in a file.</summary>
    public string? Database { get; set; }
    /// <summary>A folder whose files all games may fetch: sets of bundles, and patches.</summary>
    public string? Files { get; set; }
    /// <summary>The addresses of proxies before this server. Only they are believed about who asks.</summary>
    public string[] TrustedProxies { get; set; } = [];

    // Far more than a whole school asks, as they all come from one address.
    public int CallsAtOnce { get; set; } = 3000;
    public int CallsASecond { get; set; } = 300;

    public void Limit(RateLimiterOptions limits)
    {
        limits.RejectionStatusCode = StatusCodes.Status429TooManyRequests;
        limits.GlobalLimiter = PartitionedRateLimiter.Create<HttpContext, IPAddress>(context => RateLimitPartition.GetTokenBucketLimiter(context.Connection.RemoteIpAddress ?? IPAddress.None, _ => new()
        {
            TokenLimit = CallsAtOnce, TokensPerPeriod = CallsASecond, ReplenishmentPeriod = TimeSpan.FromSeconds(1), QueueLimit = 0,
        }));
    }

    public ForwardedHeadersOptions Proxies()
    {
        var options = new ForwardedHeadersOptions { ForwardedHeaders = TrustedProxies.Length > 0 ? ForwardedHeaders.All : ForwardedHeaders.None };
        foreach (var proxy in TrustedProxies) options.KnownProxies.Add(IPAddress.Parse(proxy));
        return options;
    }
}

/// <summary>Whether the documents can be reached.</summary>
internal sealed class StoreCheck(Documents documents) : IHealthCheck
{
    public Task<HealthCheckResult> CheckHealthAsync(HealthCheckContext context, CancellationToken cancellationToken = default) =>
        Task.FromResult(documents.Answer() ? HealthCheckResult.Healthy() : HealthCheckResult.Unhealthy());
}
