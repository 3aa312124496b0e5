using System.Diagnostics;

namespace Quillet.Game;

/// <summary>A stopwatch that writes its times to the log.</summary>
public static class NETSubTimeUtils
{
    private static readonly Stopwatch Watch = new();

    public static void StopWatchStart() => Watch.Restart();

    /// <summary>Logs the time since the start. Writing to the log doesn't count.</summary>
    public static void StopWatchRecord(string recordStr)
    {
        Watch.Stop();
        Log.Info($"StopWatch:{recordStr}:{Watch.ElapsedMilliseconds}");
        Watch.Start();
    }

    public static void StopWatchStop()
    {
        Watch.Stop();
        Log.Info($"StopWatch:STOP:{Watch.ElapsedMilliseconds}");
    }
}
