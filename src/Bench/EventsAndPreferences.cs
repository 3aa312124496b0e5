using System.Diagnostics;

namespace Quillet.Bench;

/// <summary>Measures raising events, and reading and writing preferences. The game does both very often.</summary>
internal static class EventsAndPreferences
{
    private const int CallCount = 1_000_000, ListenerCount = 10;

    public static void Measure()
    {
        using var dataFolder = new TemporaryFolder();
        Stage.Open(new StageOptions { DataFolder = dataFolder.Path, IsHeadless = true });
        var received = 0;
        for (var i = 0; i < ListenerCount; i++) EventDispatcher.AddEventListener<int>("Bench", new Listener(() => received++).OnEvent);
        MeasureCalls("event, 10 heard", static i => EventDispatcher.TriggerEvent("Bench", i));
        MeasureCalls("preference set", static i => UPlayerPrefs.SetInt("bench", i));
        Stage.Close();
    }

    private static void MeasureCalls(string name, Action<int> call)
    {
        // Call the code many times before the measurement, so that the runtime compiles it with all optimisations.
        for (var i = 0; i < CallCount; i++) call(i);
        var bytesBefore = GC.GetAllocatedBytesForCurrentThread();
        var start = Stopwatch.GetTimestamp();
        for (var i = 0; i < CallCount; i++) call(i);
        var nanoseconds = Stopwatch.GetElapsedTime(start).TotalNanoseconds / CallCount;
        var bytes = (GC.GetAllocatedBytesForCurrentThread() - bytesBefore) / (double)CallCount;
        Measurement.Print(name, $"{nanoseconds:0} ns, {bytes:0} bytes");
    }

    private sealed class Listener(Action call)
    {
        public void OnEvent(int value) => call();
    }
}
