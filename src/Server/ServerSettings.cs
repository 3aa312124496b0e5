using System.Net;
using System.Threading.RateLimiting;
using Microsoft.AspNetCore.HttpOverrides;
using Microsoft.AspNetCore.RateLimiting;
using Newtonsoft.Json;
using Npgsql;
using Quillet.Service.Endpoints;

namespace Quillet.Server;

/// <summary>The operator's settings. The names of the properties are keys in the file, which should be private: it can have the database password.</summary>
public sealed class ServerSettings
{
    /// <summary>
    /// How many new players an address can register per minute, once it has used up <see cref="CallsAtOnce"/>. Each player can store data,
    /// so without this limit a single client could fill the disk.
    /// </summary>
    private const int NewPlayersPerMinute = 6;

    /// <summary>"Host=…;Username=…;Password=…;Database=…". If null, documents are stored in a file.</summary>
    public string? Database { get; set; }

    /// <summary>A folder with files that all games can download, such as patches.</summary>
    public string? Files { get; set; }

    /// <summary>The addresses of proxies in front of this server. The forwarded headers of other clients are ignored.</summary>
    public string[] TrustedProxies { get; set; } = [];

    /// <summary>The maximum size of all files with rows that games have reported.</summary>
    public int MegabytesForRows { get; set; } = 3000;

    // Limits for each address. The defaults are high enough for a whole school behind one address.

    /// <summary>How many requests an address can send at once, after it has sent none for a while.</summary>
    public int CallsAtOnce { get; set; } = 3000;

    /// <summary>How many requests per second an address can send in the long run.</summary>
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
            if (settings.TrustedProxies.FirstOrDefault(static proxy => !IPAddress.TryParse(proxy, out _)) is { } invalid)
                throw new FormatException($"\"{invalid}\" isn't the address of a proxy");
            if (settings.Database is { } database && new NpgsqlConnectionStringBuilder(database).Host is null or "")
                throw new FormatException("\"Database\" names no host");
            if (settings.Files == "") throw new FormatException("\"Files\" names no folder");
            if (Math.Min(settings.CallsAtOnce, settings.CallsASecond) < 1)
                throw new FormatException("\"CallsAtOnce\" and \"CallsASecond\" have to be at least 1");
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
            CreateLimiter(static _ => true, CallsASecond, TimeSpan.FromSeconds(1)),
            CreateLimiter(static path => path == PlayerEndpoints.SecretPath, NewPlayersPerMinute, TimeSpan.FromMinutes(1)));
    }

    public ForwardedHeadersOptions CreateForwardedHeadersOptions()
    {
        var options = new ForwardedHeadersOptions { ForwardedHeaders = TrustedProxies.Length > 0 ? ForwardedHeaders.All : ForwardedHeaders.None };
        foreach (var proxy in TrustedProxies) options.KnownProxies.Add(IPAddress.Parse(proxy));
        return options;
    }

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
