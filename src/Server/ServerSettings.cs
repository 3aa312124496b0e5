using System.Net;
using System.Threading.RateLimiting;
using Microsoft.AspNetCore.HttpOverrides;
using Microsoft.AspNetCore.RateLimiting;
using Newtonsoft.Json;
using Npgsql;
using Quillet.Service.Endpoints;

namespace Quillet.Server;

/// <summary>
/// The server's settings. The names of the properties are the keys in the JSON file. Keep that file private, because it can contain the password of the
/// database.
/// </summary>
public sealed class ServerSettings
{
    /// <summary>
    /// How many new players can be registered from one address per minute. After a pause, <see cref="CallsAtOnce"/> can be registered at once.
    /// Without a limit, a single client could fill the disk.
    /// </summary>
    private const int NewPlayersPerMinute = 6;

    /// <summary>The PostgreSQL database to use: "Host=…;Username=…;Password=…;Database=…". If null, data is stored in a local file.</summary>
    public string? Database { get; set; }

    /// <summary>The folder with files that games can download, such as patches.</summary>
    public string? Files { get; set; }

    /// <summary>The addresses of the proxies in front of this server. Forwarded headers are only accepted from these.</summary>
    public string[] TrustedProxies { get; set; } = [];

    /// <summary>The maximum total size of the telemetry files, in megabytes.</summary>
    public int MegabytesForRows { get; set; } = 3000;

    // The limits for each client address. The defaults are high enough for a whole school that shares one address.

    /// <summary>How many requests an address can send at once after a pause, and how many it can have open, including downloads.</summary>
    public int CallsAtOnce { get; set; } = 3000;

    /// <summary>How many requests per second an address can send permanently.</summary>
    public int CallsASecond { get; set; } = 300;

    /// <exception cref="InvalidDataException">The file can't be read or has an invalid value.</exception>
    public static ServerSettings Read(string file)
    {
        try
        {
            var strictSettings = new JsonSerializerSettings
            {
                MissingMemberHandling = MissingMemberHandling.Error, NullValueHandling = NullValueHandling.Ignore,
            };
            var settings = JsonConvert.DeserializeObject<ServerSettings>(File.ReadAllText(file), strictSettings) ?? throw new FormatException("it is empty");
            settings.Validate();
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
            CreateConcurrencyLimiter(),
            CreateLimiter(static _ => true, CallsASecond, TimeSpan.FromSeconds(1)),
            CreateLimiter(static path => path == PlayerEndpoints.SecretPath, NewPlayersPerMinute, TimeSpan.FromMinutes(1)));
    }

    public ForwardedHeadersOptions CreateForwardedHeadersOptions()
    {
        var options = new ForwardedHeadersOptions { ForwardedHeaders = TrustedProxies.Length > 0 ? ForwardedHeaders.All : ForwardedHeaders.None };
        foreach (var proxy in TrustedProxies) options.KnownProxies.Add(IPAddress.Parse(proxy));
        return options;
    }

    /// <exception cref="FormatException">A setting has an invalid value.</exception>
    private void Validate()
    {
        var invalidProxy = TrustedProxies.FirstOrDefault(static proxy => !IPAddress.TryParse(proxy, out _));
        if (invalidProxy is not null) throw new FormatException($"\"{invalidProxy}\" isn't the address of a proxy");
        if (Database is not null && string.IsNullOrEmpty(new NpgsqlConnectionStringBuilder(Database).Host))
            throw new FormatException("\"Database\" names no host");
        if (Files == "") throw new FormatException("\"Files\" names no folder");
        if (CallsAtOnce < 1 || CallsASecond < 1) throw new FormatException("\"CallsAtOnce\" and \"CallsASecond\" have to be at least 1");
    }

    /// <summary>Limits how many requests an address can have open. A client can send them slowly, and each needs memory until it is complete.</summary>
    private PartitionedRateLimiter<HttpContext> CreateConcurrencyLimiter() => PartitionedRateLimiter.Create<HttpContext, IPAddress>(context =>
        RateLimitPartition.GetConcurrencyLimiter(RequestQueue.GetClientAddress(context), _ => new() { PermitLimit = CallsAtOnce, QueueLimit = 0 }));

    private PartitionedRateLimiter<HttpContext> CreateLimiter(Func<PathString, bool> isLimited, int callsPerPeriod, TimeSpan period)
    {
        var options = new TokenBucketRateLimiterOptions
        {
            TokenLimit = CallsAtOnce, TokensPerPeriod = callsPerPeriod, ReplenishmentPeriod = period, QueueLimit = 0,
        };
        return PartitionedRateLimiter.Create<HttpContext, IPAddress>(context => isLimited(context.Request.Path)
            ? RateLimitPartition.GetTokenBucketLimiter(RequestQueue.GetClientAddress(context), _ => options)
            : RateLimitPartition.GetNoLimiter(IPAddress.None));
    }
}
