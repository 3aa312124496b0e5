/*
 * Wins levels in a real window and prints the longest frame that followed a click on "Next".
 * Measure sets up the stage and the window, then hands control to Run. From there the
 * FrameStarting handler times each frame from one start to the next, and the coroutine WinLevels
 * plays. The two share longestFrame: WinLevels clears it before a click and reads it 2.5 seconds
 * later.
 */
using System.Diagnostics;

namespace Quillet.Bench;

/// <summary>Measures the longest frame after a click on "Next" in the win dialog, until the next level has opened. Includes drawing.</summary>
internal static class NextLevel
{
    private const int WinCount = 6;

    /// <summary>The duration of the longest frame in milliseconds. Set to 0 to start a new measurement.</summary>
    private static double longestFrame;

    public static void Measure()
    {
        using var dataFolder = new TemporaryFolder();
        Stage.Open(new StageOptions { DataFolder = dataFolder.Path, Seed = 1 });
        UPlayerPrefs.SetBool(PrefKeys.PrivacyPolicyShown, true);
        VirtualScreen.StartIfNeeded();
        using var window = new Window("Quillet");
        var frameStart = Stopwatch.GetTimestamp();
        window.FrameStarting += () =>
        {
            if (Stage.Clock.Frame == 0) Stage.Persistent.StartCoroutine(WinLevels());
            longestFrame = Math.Max(longestFrame, Stopwatch.GetElapsedTime(frameStart).TotalMilliseconds);
            frameStart = Stopwatch.GetTimestamp();
        };
        Boot.Start();
        window.Run();
        Stage.Close();
    }

    private static IEnumerator<Wait> WinLevels()
    {
        yield return Wait.Until(static () => Stage.Scenes.Active == SceneNames.Play && LevelMaster.Instance is { gamePtr.wordList.Count: > 0 });
        yield return Wait.Seconds(2);
        var longestFrames = new List<double>();
        for (var i = 0; i < WinCount; i++)
        {
            LevelMaster.Instance.gamePtr.GameComplete();
            yield return Wait.Until(static () => Stage.World.FindDeep<NewWinDialog>() is { ContentCanvasGroup.Interactable: true });
            yield return Wait.Seconds(1.5f);
            // Discards the frames of the win and its dialog. The frame that handles the click
            // still counts, because the handler adds a frame's duration when the next one starts.
            longestFrame = 0;
            Stage.World.FindDeep<NewWinDialog>()!.NextClick();
            yield return Wait.Seconds(2.5f);
            longestFrames.Add(longestFrame);
        }
        Measurement.Print("win to next level", $"{longestFrames.Max():0} ms for the longest frame");
        Stage.Quit();
    }
}
