using System.Diagnostics;
using Raylib_cs;

namespace Quillet.Bench;

/// <summary>
/// Measures how long the game takes to start, until the first frame and until it accepts input. A program that only opens a window is measured for
/// comparison.
/// </summary>
internal static class FirstFrame
{
    private const int RoundCount = 7;

    public static void Measure()
    {
        using var emptyFolder = new TemporaryFolder();
        using var returningPlayer = CreatePlayer(wonLevels: 1);
        using var newPlayer = CreatePlayer(wonLevels: 0);
        var program = Path.Combine(AppContext.BaseDirectory, "Quillet.Desktop");
        var emptyWindowTimes = new double[RoundCount];
        var firstFrameTimes = new double[RoundCount];
        var titleTimes = new double[RoundCount];
        var firstLevelTimes = new double[RoundCount];
        // Start the programs in turn, so that other load on the computer affects all of them equally.
        for (var i = 0; i < RoundCount; i++)
        {
            emptyWindowTimes[i] = TimeFirstLine(Environment.ProcessPath!, "empty-window");
            firstFrameTimes[i] = TimeFirstLine(program, "--data", emptyFolder.Path, "--robot", "idle:0");
            titleTimes[i] = TimeFirstLine(program, "--data", returningPlayer.Path, "--robot", "start");
            firstLevelTimes[i] = TimeFirstLine(program, "--data", newPlayer.Path, "--robot", "start");
        }
        var emptyWindow = emptyWindowTimes.Median();
        var firstFrame = firstFrameTimes.Median();
        var title = titleTimes.Median();
        Measurement.Print("first frame", $"{firstFrame:0} ms, an empty window {emptyWindow:0} ms, ratio {firstFrame / emptyWindow:0.00}");
        Measurement.Print("title to click", $"{title:0} ms, {title - emptyWindow:0} more than the empty window");
        Measurement.Print("first letters", $"{firstLevelTimes.Median():0} ms for a new player, without the time on the privacy page");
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

    /// <summary>
    /// Creates the data of a player who has accepted the privacy policy, and returns its folder. Without a won level, the game starts in the first
    /// level instead of the title screen.
    /// </summary>
    private static TemporaryFolder CreatePlayer(int wonLevels)
    {
        var folder = new TemporaryFolder();
        using var store = new Store(folder.Path);
        store.SetInt(CPlayerPrefs.GetKZRKey(PrefKeys.Unlocked_Level), wonLevels);
        store.SetInt(PrefKeys.PrivacyPolicyShown, 1);
        return folder;
    }

    /// <summary>Starts a program, and returns the milliseconds until it prints its first line.</summary>
    private static double TimeFirstLine(string program, params string[] arguments)
    {
        // Start a new virtual screen if needed. The previous one has ended together with its window.
        VirtualScreen.StartIfNeeded();
        var start = Stopwatch.GetTimestamp();
        var startInfo = new ProcessStartInfo(program, arguments) { RedirectStandardOutput = true, RedirectStandardError = true };
        using var process = Process.Start(startInfo)!;
        if (process.StandardOutput.ReadLine() is null)
            throw new InvalidOperationException($"{program} drew no frame: {process.StandardError.ReadToEnd()}");
        var time = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
        process.WaitForExit();
        return time;
    }
}
