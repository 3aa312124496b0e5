using System.Net;
using System.Threading.RateLimiting;
using Microsoft.AspNetCore.HttpOverrides;
using Microsoft.AspNetCore.RateLimiting;
using Newtonsoft.Json;
using Npgsql;
using Quillet.Service.Endpoints;

namespace Quillet.Server;

/// <summary>What an operator may set, in a file that nobody else reads: the password of the database stands there.</summary>
public sealed class ServerSettings
{
    /// <summary>
    /// A game asks for a secret once in its life. So many come anew from one address after a first rush:
    /// what each may keep would fill the disk.
    /// </summary>
    private const int NewPlayersAMinute = 6;

    /// <summary>"Host=…;Username=…;Password=…;Database=…"; without it the documents lie in a file.</summary>
    public string? Database { get; set; }
    /// <summary>A folder whose files all games may fetch, such as patches.</summary>
    public string? Files { get; set; }
    /// <summary>The addresses of proxies before this server. Only they are believed about who asks.</summary>
    public string[] TrustedProxies { get; set; } = [];
    /// <summary>What all rows that games report may take on the disk.</summary>
    public int MegabytesForRows { get; set; } = 3000;

    // Far more than a whole school asks, as they all come from one address.
    public int CallsAtOnce { get; set; } = 3000;
    public int CallsASecond { get; set; } = 300;

    /// <exception cref="InvalidDataException">Says what is wrong with the file.</exception>
    public static ServerSettings Read(string file)
    {
        try
        {
            var strict = new JsonSerializerSettings { MissingMemberHandling = MissingMemberHandling.Error, NullValueHandling = NullValueHandling.Ignore };
            var settings = JsonConvert.DeserializeObject<ServerSettings>(File.ReadAllText(file), strict) ?? throw new FormatException("it is empty");
            if (settings.TrustedProxies.FirstOrDefault(static proxy => !IPAddress.TryParse(proxy, out _)) is { } name)
                throw new FormatException($"\"{name}\" is no address of a proxy");
            if (settings.Database is { } database && new NpgsqlConnectionStringBuilder(database).Host is null or "")
                throw new FormatException("\"Database\" names no host");
            if (settings.Files == "") throw new FormatException("\"Files\" names no folder");
            if (Math.Min(settings.CallsAtOnce, settings.CallsASecond) < 1) throw new FormatException("nobody could ask anything");
            return settings;
        }
        catch (Exception error) when (error is JsonException or FormatException or ArgumentException or IOException or UnauthorizedAccessException)
        {
            throw new InvalidDataException($"The settings in {file} can't be used: {error.Message}", error);
        }
    }

    public void ConfigureRateLimiter(RateLimiterOptions limits)
    {
        limits.RejectionStatusCode = StatusCodes.Status429TooManyRequests;
        limits.GlobalLimiter = PartitionedRateLimiter.CreateChained(
            Limiter(static _ => true, CallsASecond, TimeSpan.FromSeconds(1)),
            Limiter(static asked => asked == PlayerEndpoints.SecretPath, NewPlayersAMinute, TimeSpan.FromMinutes(1)));
    }

    public ForwardedHeadersOptions CreateForwardedHeadersOptions()
    {
        var options = new ForwardedHeadersOptions { ForwardedHeaders = TrustedProxies.Length > 0 ? ForwardedHeaders.All : ForwardedHeaders.None };
        foreach (var proxy in TrustedProxies) options.KnownProxies.Add(IPAddress.Parse(proxy));
        return options;
    }

    private PartitionedRateLimiter<HttpContext> Limiter(Func<PathString, bool> counts, int more, TimeSpan each)
    {
        var calls = new TokenBucketRateLimiterOptions
        {
            TokenLimit = CallsAtOnce, TokensPerPeriod = more, ReplenishmentPeriod = each, QueueLimit = 0,
        };
        return PartitionedRateLimiter.Create<HttpContext, IPAddress>(context => counts(context.Request.Path)
            ? RateLimitPartition.GetTokenBucketLimiter(RequestQueue.GetClientAddress(context), _ => calls)
            : RateLimitPartition.GetNoLimiter(IPAddress.None));
    }
}
