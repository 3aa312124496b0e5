using System.Diagnostics;
using Raylib_cs;

namespace Quillet.Bench;

/// <summary>From the command to the first drawn frame, beside a program that only opens a window.</summary>
internal static class FirstFrame
{
    private const int Rounds = 9;

    public static void Measure()
    {
        var data = Directory.CreateTempSubdirectory("quillet-bench-").FullName;
        var empty = Median(Environment.ProcessPath!, "empty-window");
        var game = Median(Path.Combine(AppContext.BaseDirectory, "Quillet.Desktop"), $"--data {data} --robot idle:0");
        Directory.Delete(data, recursive: true);
        Console.WriteLine($"first frame        {game:0} ms, an empty window {empty:0} ms, ratio {game / empty:0.00}");
    }

    public static void ShowEmptyWindow()
    {
        Raylib.SetTraceLogLevel(TraceLogLevel.Error);
        Raylib.InitWindow(720, 1280, "Empty");
        Raylib.BeginDrawing();
        Raylib.ClearBackground(Raylib_cs.Color.Black);
        Raylib.EndDrawing();
        Console.WriteLine("first frame");
        Raylib.CloseWindow();
    }

    private static double Median(string program, string arguments)
    {
        var times = new List<double>();
        for (var i = 0; i < Rounds; i++)
        {
            var watch = Stopwatch.StartNew();
            using var process = Process.Start(new ProcessStartInfo(program, arguments) { RedirectStandardOutput = true })!;
            if (process.StandardOutput.ReadLine() is null) throw new InvalidOperationException($"{program} drew no frame");
            times.Add(watch.Elapsed.TotalMilliseconds);
            process.WaitForExit();
        }
        times.Sort();
        return times[Rounds / 2];
    }
}
