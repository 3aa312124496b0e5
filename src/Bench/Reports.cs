using System.Diagnostics;

namespace Quillet.Bench;

/// <summary>Measures how long the game is blocked by a call that reports an event or a row of telemetry.</summary>
internal static class Reports
{
    private const int CallCount = 5000;

    /// <summary>Must be called while the game runs.</summary>
    public static void Measure()
    {
        MeasureCalls("an event", ReportDataManager.SubWorldWinDialogShow);
        MeasureCalls("a row", static () => BQAnalyReport.HintConsumeNew(30, 50, "hint1", -1, 100));
    }

    private static void MeasureCalls(string name, Action report)
    {
        var times = new double[CallCount];
        // The calls before 0 only warm up.
        for (var i = -CallCount; i < CallCount; i++)
        {
            var start = Stopwatch.GetTimestamp();
            report();
            if (i >= 0) times[i] = Stopwatch.GetElapsedTime(start).TotalMicroseconds;
        }
        Console.WriteLine($"{name + " reported",-18} {times.Median():0.0} µs");
    }
}
