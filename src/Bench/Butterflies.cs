using System.Diagnostics;

namespace Quillet.Bench;

/// <summary>Ten butterflies over a level of the gardens and over one of the nights, without drawing.</summary>
internal static class Butterflies
{
    private const int Frames = 600;

    public static void Measure()
    {
        Measure("gardens", "b2-4");
        Measure("nights", "h2-4");
    }

    private static void Measure(string place, string level) => Headless.Play(() =>
    {
        TestLevel.Open(level);
        while (Stage.Scenes.Active != PlayMode.Current.Scene || PlayMode.Current is not ButterflyMode) Headless.Step();
        // Until the level's own have settled.
        for (var i = 0; i < Frames; i++) Headless.Step();
        for (var i = 0; i < 10; i++)
        {
            var one = ButterFly.Make();
            one.Sit(LevelMaster.instance.PriorUIGroup, 90);
            // As long as it is watched.
            one.FlyTo((i * 60 - 300, 400), Frames * Headless.FrameTime * 3, 60);
        }
        for (var i = 0; i < Frames; i++) Headless.Step();
        var bytes = GC.GetAllocatedBytesForCurrentThread();
        var start = Stopwatch.GetTimestamp();
        for (var i = 0; i < Frames; i++) Headless.Step();
        var time = Stopwatch.GetElapsedTime(start).TotalMilliseconds / Frames;
        Console.WriteLine($"ten butterflies    {time:0.000} ms a frame in the {place} besides drawing, {(GC.GetAllocatedBytesForCurrentThread() - bytes) / (double)Frames:0.0} bytes");
    });
}
