using System.Net;
using System.Net.Sockets;
using System.Threading.RateLimiting;
using Quillet.Service;

namespace Quillet.Server;

/// <summary>Who is answered now. Whoever asks a lot waits for their own questions, and nobody else does.</summary>
/// <param name="mostWaiting">So many questions from one address wait at a time, since each takes room. The next ones are refused.</param>
internal sealed class RequestQueue(int mostWaiting) : IDisposable
{
    /// <summary>Fewer than there are threads.</summary>
    private const int Most = 60;
    private const int MostOfOne = 2;

    private readonly SemaphoreSlim all = new(Most);
    private readonly PartitionedRateLimiter<IPAddress> own = PartitionedRateLimiter.Create<IPAddress, IPAddress>(who =>
        RateLimitPartition.GetConcurrencyLimiter(who, _ => new() { PermitLimit = MostOfOne, QueueLimit = mostWaiting }));

    public async Task<ServiceResponse> Run(IPAddress who, Func<Task<ServiceResponse>> answer, CancellationToken aborted)
    {
        using var mine = await own.AcquireAsync(who, 1, aborted);
        if (!mine.IsAcquired) return ServiceResponse.Text("Too much is asked from here", StatusCodes.Status429TooManyRequests);
        await all.WaitAsync(aborted);
        try { return await answer(); }
        finally { all.Release(); }
    }

    /// <summary>From where somebody asks. A home has a whole network of the newer addresses, which counts as one.</summary>
    public static IPAddress GetClientAddress(HttpContext context)
    {
        if (context.Connection.RemoteIpAddress is not { } address) return IPAddress.None;
        if (address.IsIPv4MappedToIPv6) return address.MapToIPv4();
        return address.AddressFamily == AddressFamily.InterNetworkV6 ? new([.. address.GetAddressBytes().AsSpan(0, 8), .. new byte[8]]) : address;
    }

    public void Dispose()
    {
        own.Dispose();
        all.Dispose();
    }
}
