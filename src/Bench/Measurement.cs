using System.Diagnostics;

namespace Quillet.Bench;

/// <summary>Measures the duration and the allocated memory of code.</summary>
internal static class Measurement
{
    /// <summary>Returns the duration of one call, in milliseconds.</summary>
    public static double GetDuration(Action action)
    {
        var start = Stopwatch.GetTimestamp();
        action();
        return Stopwatch.GetElapsedTime(start).TotalMilliseconds;
    }

    /// <summary>Returns the averages of many calls: the milliseconds, and the bytes that the current thread has allocated.</summary>
    public static (double Milliseconds, double Bytes) GetAverages(int callCount, Action action)
    {
        var bytesBefore = GC.GetAllocatedBytesForCurrentThread();
        var start = Stopwatch.GetTimestamp();
        for (var i = 0; i < callCount; i++) action();
        var duration = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
        return (duration / callCount, (GC.GetAllocatedBytesForCurrentThread() - bytesBefore) / (double)callCount);
    }
}
