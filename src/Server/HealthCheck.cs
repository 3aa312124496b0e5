using System.Diagnostics;
using Quillet.Service;

namespace Quillet.Server;

/// <summary>Whether documents can be read and written. However often somebody asks, it is tried once in some seconds.</summary>
internal sealed class HealthCheck(DocumentStore documents)
{
    private static readonly TimeSpan fresh = TimeSpan.FromSeconds(5), longestWait = TimeSpan.FromSeconds(3);

    private readonly Lock door = new();
    private Task<bool> trial = Task.FromResult(true);
    private long tried = long.MinValue;

    public async Task<bool> IsHealthy()
    {
        Task<bool> latest;
        lock (door)
        {
            if (trial.IsCompleted && (tried == long.MinValue || Stopwatch.GetElapsedTime(tried) > fresh))
                (trial, tried) = (Task.Run(documents.CanReadAndWrite), Stopwatch.GetTimestamp());
            latest = trial;
        }
        try { return await latest.WaitAsync(longestWait); }
        catch (TimeoutException) { return false; }
    }
}
