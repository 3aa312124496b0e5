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
        var emptyWindow = new double[RoundCount];
        var firstFrame = new double[RoundCount];
        var title = new double[RoundCount];
        var letters = new double[RoundCount];
        // Start the programs in turn, so that other load on the computer affects all of them equally.
        for (var i = 0; i < RoundCount; i++)
        {
            emptyWindow[i] = TimeFirstLine(Environment.ProcessPath!, "empty-window");
            firstFrame[i] = TimeFirstLine(program, "--data", emptyFolder.Path, "--robot", "idle:0");
            title[i] = TimeFirstLine(program, "--data", returningPlayer.Path, "--robot", "start");
            letters[i] = TimeFirstLine(program, "--data", newPlayer.Path, "--robot", "start");
        }
        var gameTime = firstFrame.Median();
        var emptyTime = emptyWindow.Median();
        Console.WriteLine($"first frame        {gameTime:0} ms, an empty window {emptyTime:0} ms, ratio {gameTime / emptyTime:0.00}");
        Console.WriteLine($"title to click     {title.Median():0} ms, {title.Median() - emptyTime:0} more than the empty window");
        Console.WriteLine($"first letters      {letters.Median():0} ms for a new player, without the time on the privacy page");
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
        using var process = Process.Start(new ProcessStartInfo(program, arguments) { RedirectStandardOutput = true, RedirectStandardError = true })!;
        if (process.StandardOutput.ReadLine() is null)
            throw new InvalidOperationException($"{program} drew no frame: {process.StandardError.ReadToEnd()}");
        var time = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
        process.WaitForExit();
        return time;
    }
}
