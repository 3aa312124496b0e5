using System.Diagnostics;

namespace Quillet.Bench;

/// <summary>Measures events and preferences, which the game uses everywhere.</summary>
internal static class EventsAndPreferences
{
    private const int Calls = 1_000_000;

    public static void Measure()
    {
        var data = Directory.CreateTempSubdirectory("quillet-bench-").FullName;
        Stage.Open(new StageOptions { DataFolder = data, IsHeadless = true });
        var received = 0;
        for (var i = 0; i < 10; i++) EventDispatcher.AddEventListener<int>("Bench", new Listener(() => received++).OnEvent);
        MeasureCalls("event, 10 heard", i => EventDispatcher.TriggerEvent("Bench", i));
        MeasureCalls("preference set", static i => UPlayerPrefs.SetInt("bench", i));
        Stage.Close();
        Directory.Delete(data, recursive: true);
    }

    private static void MeasureCalls(string name, Action<int> call)
    {
        // Lets the runtime compile the code with all optimisations before the measurement.
        for (var i = 0; i < Calls; i++) call(i);
        var bytes = GC.GetAllocatedBytesForCurrentThread();
        var start = Stopwatch.GetTimestamp();
        for (var i = 0; i < Calls; i++) call(i);
        var nanoseconds = Stopwatch.GetElapsedTime(start).TotalNanoseconds / Calls;
        Console.WriteLine($"{name,-18} {nanoseconds:0} ns, {(GC.GetAllocatedBytesForCurrentThread() - bytes) / (double)Calls:0} bytes");
    }

    private sealed class Listener(Action call)
    {
        public void OnEvent(int value) => call();
    }
}
