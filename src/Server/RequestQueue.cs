using System.Net;
using System.Net.Sockets;
using System.Threading.RateLimiting;
using Quillet.Service;

namespace Quillet.Server;

/// <summary>
/// Limits how many requests are handled at the same time, in total and for each client address. A client that sends many requests only delays
/// its own.
/// </summary>
/// <param name="maxWaitingPerAddress">
/// How many requests from one address can wait. Further ones are rejected, because each waiting request needs memory.
/// </param>
internal sealed class RequestQueue(int maxWaitingPerAddress) : IDisposable
{
    /// <summary>How many requests are handled at the same time. Each of them blocks a thread, see <see cref="DocumentStore.ReserveThreads"/>.</summary>
    private const int MaxConcurrent = 60;

    private const int MaxConcurrentPerAddress = 2;

    private readonly SemaphoreSlim totalLimit = new(MaxConcurrent);
    private readonly PartitionedRateLimiter<IPAddress> addressLimit = PartitionedRateLimiter.Create<IPAddress, IPAddress>(address =>
        RateLimitPartition.GetConcurrencyLimiter(address, _ => new() { PermitLimit = MaxConcurrentPerAddress, QueueLimit = maxWaitingPerAddress }));

    /// <summary>Waits until the limits allow the request, and then handles it. Rejects it if too many from the same address are waiting.</summary>
    public async Task<ServiceResponse> Run(IPAddress address, Func<Task<ServiceResponse>> handle, CancellationToken cancellation)
    {
        using var permit = await addressLimit.AcquireAsync(address, permitCount: 1, cancellation);
        if (!permit.IsAcquired) return ServiceResponse.Text("Too much is asked from here", StatusCodes.Status429TooManyRequests);
        await totalLimit.WaitAsync(cancellation);
        try { return await handle(); }
        finally { totalLimit.Release(); }
    }

    /// <summary>
    /// Returns the address that identifies the client. For IPv6, only the first 64 bits count, because all devices in a household share them.
    /// </summary>
    public static IPAddress GetClientAddress(HttpContext context)
    {
        if (context.Connection.RemoteIpAddress is not { } address) return IPAddress.None;
        if (address.IsIPv4MappedToIPv6) return address.MapToIPv4();
        if (address.AddressFamily != AddressFamily.InterNetworkV6) return address;
        byte[] network = [.. address.GetAddressBytes().AsSpan(0, 8), .. new byte[8]];
        return new IPAddress(network);
    }

    public void Dispose()
    {
        addressLimit.Dispose();
        totalLimit.Dispose();
    }
}
