using System.Diagnostics;

namespace Quillet.Bench;

/// <summary>What the game's code calls all the time.</summary>
internal static class EventsAndPreferences
{
    private const int Times = 1_000_000;

    public static void Measure()
    {
        var data = Directory.CreateTempSubdirectory("quillet-bench-").FullName;
        Stage.Open(new StageOptions { DataFolder = data, Headless = true });
        var heard = 0;
        for (var i = 0; i < 10; i++) EventDispatcher.AddEventListener<int>("Bench", new Listener(() => heard++).Hear);
        Say("event, 10 heard", i => EventDispatcher.TriggerEvent("Bench", i));
        Say("preference set", static i => UPlayerPrefs.SetInt("bench", i));
        Stage.Close();
        Directory.Delete(data, recursive: true);
    }

    private static void Say(string name, Action<int> call)
    {
        // Long enough for the compiler to have done its best.
        for (var i = 0; i < Times; i++) call(i);
        var bytes = GC.GetAllocatedBytesForCurrentThread();
        var start = Stopwatch.GetTimestamp();
        for (var i = 0; i < Times; i++) call(i);
        var nanoseconds = Stopwatch.GetElapsedTime(start).TotalNanoseconds / Times;
        Console.WriteLine($"{name,-18} {nanoseconds:0} ns, {(GC.GetAllocatedBytesForCurrentThread() - bytes) / (double)Times:0} bytes");
    }

    private sealed class Listener(Action call)
    {
        public void Hear(int value) => call();
    }
}
