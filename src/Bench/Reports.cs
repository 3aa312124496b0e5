using System.Diagnostics;

namespace Quillet.Bench;

/// <summary>What a report costs whoever makes it.</summary>
internal static class Reports
{
    private const int Times = 5000;

    /// <summary>In a game that runs.</summary>
    public static void Measure()
    {
        Say("an event", ReportDataManager.SubWorldWinDialogShow);
        Say("a row", static () => BQAnalyReport.HintConsumeNew(30, 50, "hint1", -1, 100));
    }

    private static void Say(string name, Action report)
    {
        var times = new double[Times];
        for (var i = -Times; i < Times; i++)
        {
            var start = Stopwatch.GetTimestamp();
            report();
            if (i >= 0) times[i] = Stopwatch.GetElapsedTime(start).TotalMicroseconds;
        }
        Console.WriteLine($"{name + " reported",-18} {times.Median():0.0} µs");
    }
}
