using System.Diagnostics;

namespace Quillet.Bench;

/// <summary>Ten butterflies in the air, without their drawing.</summary>
internal static class Butterflies
{
    private const float FrameTime = 1 / 60f;
    private const int Frames = 600;

    public static void Measure()
    {
        var data = Directory.CreateTempSubdirectory("quillet-bench-").FullName;
        Stage.Open(new StageOptions { Data = data, Headless = true, Seed = 1 });
        var sky = Stage.World.Add(new Canvas("Sky"));
        for (var i = 0; i < 10; i++)
        {
            var one = ButterFly.Make();
            one.Sit(sky, 90);
            // As long as it is watched.
            one.FlyTo((i * 60 - 300, 400), Frames * FrameTime * 3, 60);
        }
        for (var i = 0; i < Frames; i++) Step();
        var bytes = GC.GetAllocatedBytesForCurrentThread();
        var start = Stopwatch.GetTimestamp();
        for (var i = 0; i < Frames; i++) Step();
        var time = Stopwatch.GetElapsedTime(start).TotalMilliseconds / Frames;
        Console.WriteLine($"ten butterflies    {time:0.000} ms a frame besides drawing, {(GC.GetAllocatedBytesForCurrentThread() - bytes) / (double)Frames:0.0} bytes");
        Stage.Close();
        Directory.Delete(data, recursive: true);
    }

    private static void Step()
    {
        Stage.Step(FrameTime);
        Stage.EndFrame();
    }
}
