using System.Diagnostics;

namespace Quillet.Bench;

/// <summary>Measures how long the game has to wait when it reports an event for the statistics.</summary>
internal static class Reports
{
    private const int CallCount = 5000;

    /// <summary>Measures the reports. The game must be running.</summary>
    public static void Measure()
    {
        MeasureCalls("an event", ReportDataManager.SubWorldWinDialogShow);
        MeasureCalls("a row", static () => BQAnalyReport.HintConsumeNew(30, 50, "hint1", -1, 100));
    }

    private static void MeasureCalls(string name, Action report)
    {
        var times = new double[CallCount];
        // The calls with a negative index aren't measured. They only give the runtime time to compile the code.
        for (var i = -CallCount; i < CallCount; i++)
        {
            var start = Stopwatch.GetTimestamp();
            report();
            if (i >= 0) times[i] = Stopwatch.GetElapsedTime(start).TotalMicroseconds;
        }
        Measurement.Print(name + " reported", $"{times.Median():0.0} µs");
    }
}
