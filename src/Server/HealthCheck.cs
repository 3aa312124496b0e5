using System.Diagnostics;
using Quillet.Service;

namespace Quillet.Server;

/// <summary>Checks whether the store can be read and written. The result is cached for some seconds, because any client can request it.</summary>
internal sealed class HealthCheck(DocumentStore documents)
{
    private static readonly TimeSpan CacheDuration = TimeSpan.FromSeconds(5), MaxWait = TimeSpan.FromSeconds(3);

    private readonly Lock checkLock = new();
    private Task<bool> latestCheck = Task.FromResult(true);
    private long? latestCheckStart;

    public async Task<bool> IsHealthy()
    {
        Task<bool> check;
        lock (checkLock)
        {
            var isOutdated = latestCheckStart is not { } start || Stopwatch.GetElapsedTime(start) > CacheDuration;
            if (latestCheck.IsCompleted && isOutdated)
            {
                latestCheck = Task.Run(documents.CanReadAndWrite);
                latestCheckStart = Stopwatch.GetTimestamp();
            }
            check = latestCheck;
        }
        try { return await check.WaitAsync(MaxWait); }
        catch (TimeoutException) { return false; }
    }
}
