using System.Diagnostics;

namespace Quillet.Bench;

/// <summary>Ten butterflies over a level of the gardens and over one of the nights, without drawing.</summary>
internal static class Butterflies
{
    private const int Frames = 600;

    public static void Measure()
    {
        // Whichever came first would pay for the code that is compiled meanwhile.
        FrameOver("b2-4");
        FrameOver("h2-4");
        Print("gardens", FrameOver("b2-4"));
        Print("nights", FrameOver("h2-4"));
    }

    private static void Print(string place, (double Time, double Bytes) frame) =>
        Console.WriteLine($"ten butterflies    {frame.Time:0.000} ms a frame in the {place} besides drawing, {frame.Bytes:0.0} bytes");

    private static (double Time, double Bytes) FrameOver(string level)
    {
        var frame = (0.0, 0.0);
        HeadlessGame.RunNewGame(() => frame = Watch(level));
        return frame;
    }

    private static (double Time, double Bytes) Watch(string level)
    {
        TestLevel.Open(level);
        while (Stage.Scenes.Active != PlayMode.Current.Scene || PlayMode.Current is not ButterflyMode) HeadlessGame.PlayFrame();
        // Until the level's own have settled.
        for (var i = 0; i < Frames; i++) HeadlessGame.PlayFrame();
        for (var i = 0; i < 10; i++)
        {
            var one = ButterFly.Create();
            one.SitOn(LevelMaster.instance.PriorUIGroup, 90);
            // As long as it is watched.
            one.FlyTo((i * 60 - 300, 400), Frames * HeadlessGame.FrameTime * 3, 60);
        }
        for (var i = 0; i < Frames; i++) HeadlessGame.PlayFrame();
        var bytes = GC.GetAllocatedBytesForCurrentThread();
        var start = Stopwatch.GetTimestamp();
        for (var i = 0; i < Frames; i++) HeadlessGame.PlayFrame();
        var time = Stopwatch.GetElapsedTime(start).TotalMilliseconds / Frames;
        return (time, (GC.GetAllocatedBytesForCurrentThread() - bytes) / (double)Frames);
    }
}
