using System.Diagnostics;
using Raylib_cs;

namespace Quillet.Bench;

/// <summary>
/// Measures the time from the start of the program to the first frame, to a title that accepts clicks, and for a new player to letters that
/// can be swiped. A program that only opens a window is the base line.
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
        // The programs take turns, so that other load on the computer affects all of them alike.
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
    /// Creates the data of a player who has accepted the privacy page, and returns the folder. With a won level the game starts at the title,
    /// otherwise in the first level.
    /// </summary>
    private static TemporaryFolder CreatePlayer(int wonLevels)
    {
        var folder = new TemporaryFolder();
        using var store = new Store(folder.Path);
        store.SetInt(CPlayerPrefs.GetKZRKey(PrefKeys.Unlocked_Level), wonLevels);
        store.SetInt(PrefKeys.PrivacyPolicyShown, 1);
        return folder;
    }

    /// <summary>Returns the milliseconds until the program prints its first line.</summary>
    private static double TimeFirstLine(string program, params string[] arguments)
    {
        // The previous virtual screen has ended with its window, so each window may need a new one.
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
