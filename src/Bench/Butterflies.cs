using System.Diagnostics;

namespace Quillet.Bench;

/// <summary>Measures a frame with ten flying butterflies, without drawing, in a level of the gardens and in one of the Halloween nights.</summary>
internal static class Butterflies
{
    private const int Frames = 600;

    public static void Measure()
    {
        // The first runs include the time to compile the code, so they don't count.
        MeasureInNewGame("b2-4");
        MeasureInNewGame("h2-4");
        Print("gardens", MeasureInNewGame("b2-4"));
        Print("nights", MeasureInNewGame("h2-4"));
    }

    private static void Print(string place, (double Time, double Bytes) frame) =>
        Console.WriteLine($"ten butterflies    {frame.Time:0.000} ms a frame in the {place} besides drawing, {frame.Bytes:0.0} bytes");

    private static (double Time, double Bytes) MeasureInNewGame(string level)
    {
        var frame = (0.0, 0.0);
        HeadlessGame.RunNewGame(() => frame = MeasureFrame(level));
        return frame;
    }

    private static (double Time, double Bytes) MeasureFrame(string level)
    {
        TestLevel.Open(level);
        while (Stage.Scenes.Active != PlayMode.Current.Scene || PlayMode.Current is not ButterflyMode) HeadlessGame.PlayFrame();
        // Waits until the level's own butterflies have landed.
        for (var i = 0; i < Frames; i++) HeadlessGame.PlayFrame();
        for (var i = 0; i < 10; i++)
        {
            var butterfly = ButterFly.Create();
            butterfly.SitOn(LevelMaster.Instance.PriorUIGroup, 90);
            // Slow enough to fly until the end of the measurement.
            butterfly.FlyTo((i * 60 - 300, 400), Frames * HeadlessGame.FrameDuration * 3, 60);
        }
        for (var i = 0; i < Frames; i++) HeadlessGame.PlayFrame();
        var bytes = GC.GetAllocatedBytesForCurrentThread();
        var start = Stopwatch.GetTimestamp();
        for (var i = 0; i < Frames; i++) HeadlessGame.PlayFrame();
        var time = Stopwatch.GetElapsedTime(start).TotalMilliseconds / Frames;
        return (time, (GC.GetAllocatedBytesForCurrentThread() - bytes) / (double)Frames);
    }
}
