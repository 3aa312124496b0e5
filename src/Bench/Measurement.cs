using System.Diagnostics;

namespace Quillet.Bench;

/// <summary>Measures how long code takes and how much memory it allocates.</summary>
internal static class Measurement
{
    /// <summary>Calls an action once, and returns how long that took in milliseconds.</summary>
    public static double GetDuration(Action action)
    {
        var start = Stopwatch.GetTimestamp();
        action();
        return Stopwatch.GetElapsedTime(start).TotalMilliseconds;
    }

    /// <summary>
    /// Calls an action many times, and returns the average time and the average memory allocated per call. Memory that other threads allocate isn't
    /// counted.
    /// </summary>
    public static (double Milliseconds, double Bytes) GetAverages(int callCount, Action action)
    {
        var bytesBefore = GC.GetAllocatedBytesForCurrentThread();
        var start = Stopwatch.GetTimestamp();
        for (var i = 0; i < callCount; i++) action();
        var duration = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
        return (duration / callCount, (GC.GetAllocatedBytesForCurrentThread() - bytesBefore) / (double)callCount);
    }

    /// <summary>Prints a result, in a column of its own beside the name of what was measured.</summary>
    public static void Print(string name, string result) => Console.WriteLine($"{name,-18} {result}");
}
