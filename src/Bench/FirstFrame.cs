using System.Diagnostics;
using Raylib_cs;

namespace Quillet.Bench;

/// <summary>
/// From the command to the first drawn frame, to a title that can be clicked and, for a new player, to letters that can be swiped,
/// beside a program that only opens a window.
/// </summary>
internal static class FirstFrame
{
    private const int Rounds = 7;

    public static void Measure()
    {
        var data = Directory.CreateTempSubdirectory("quillet-bench-").FullName;
        var program = Path.Combine(AppContext.BaseDirectory, "Quillet.Desktop");
        var (empty, game, title, letters) = (new double[Rounds], new double[Rounds], new double[Rounds], new double[Rounds]);
        var (returning, beginning) = (PlayerWith(levels: 1), PlayerWith(levels: 0));
        // In turn, so that both meet the same computer, however busy it is.
        for (var i = 0; i < Rounds; i++)
        {
            empty[i] = Time(Environment.ProcessPath!, "empty-window");
            game[i] = Time(program, "--data", data, "--robot", "idle:0");
            title[i] = Time(program, "--data", returning, "--robot", "start");
            letters[i] = Time(program, "--data", beginning, "--robot", "start");
        }
        Directory.Delete(data, recursive: true);
        Directory.Delete(returning, recursive: true);
        Directory.Delete(beginning, recursive: true);
        var (own, other) = (game.Median(), empty.Median());
        Console.WriteLine($"first frame        {own:0} ms, an empty window {other:0} ms, ratio {own / other:0.00}");
        Console.WriteLine($"title to click     {title.Median():0} ms, {title.Median() - other:0} more than the empty window");
        Console.WriteLine($"first letters      {letters.Median():0} ms for a new player, without the time on the privacy page");
    }

    /// <summary>Who has won a level, and accepted the privacy page, comes to the title; who has won none, into the first.</summary>
    private static string PlayerWith(int levels)
    {
        var folder = Directory.CreateTempSubdirectory("quillet-bench-").FullName;
        using var store = new Store(folder);
        store.SetInt(CPlayerPrefs.GetKZRKey(PrefKeys.Unlocked_Level), levels);
        store.SetInt(PrefKeys.PrivacyPolicyShown, 1);
        return folder;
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

    private static double Time(string program, params string[] arguments)
    {
        // The one before has gone with its window.
        VirtualScreen.StartIfNeeded();
        var start = Stopwatch.GetTimestamp();
        using var process = Process.Start(new ProcessStartInfo(program, arguments) { RedirectStandardOutput = true, RedirectStandardError = true })!;
        if (process.StandardOutput.ReadLine() is null)
            throw new InvalidOperationException($"{program} drew no frame: {process.StandardError.ReadToEnd()}");
        var time = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
        process.WaitForExit();
        return time;
    }
}
