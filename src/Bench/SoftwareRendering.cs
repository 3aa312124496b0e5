using System.Diagnostics;
using Quillet.Game.SideGames;
using Raylib_cs;

namespace Quillet.Bench;

/// <summary>
/// Measures how much processor time a frame needs in a large window on a computer without a graphics card. It measures the screens that draw most,
/// and a landscape alone for comparison.
/// </summary>
internal static class SoftwareRendering
{
    private const int FrameCount = 60;

    /// <summary>After this many frames, the animations with which a screen opens have ended.</summary>
    private const int OpeningFrames = 300;

    private static bool IsPageCovered => PageManager.Instance?.Current is { isFullPage: false };

    private static bool IsDialogOpen => DialogController.Instance?.Current is not null;

    /// <summary>
    /// Starts <see cref="MeasureInThisProcess"/> in a new process. An environment variable makes that process draw without the graphics card.
    /// </summary>
    public static void Measure()
    {
        // Start a new virtual screen if needed. The previous one has ended together with its window.
        VirtualScreen.StartIfNeeded();
        using var process = Process.Start(new ProcessStartInfo(Environment.ProcessPath!, "software-frames")
        {
            Environment = { ["LIBGL_ALWAYS_SOFTWARE"] = "1" },
        })!;
        process.WaitForExit();
        if (process.ExitCode != 0) throw new InvalidOperationException("Software rendering failed in the new process");
    }

    public static void MeasureInThisProcess()
    {
        using var dataFolder = new TemporaryFolder();
        Stage.Open(new StageOptions { DataFolder = dataFolder.Path, Seed = 1, IsDeterministic = true });
        VirtualScreen.StartIfNeeded();
        using var window = new Window("Quillet", (1920, 1080));
        Raylib.SetTargetFPS(0);
        Stage.Web.IsOffline = true;
        UPlayerPrefs.SetBool(PrefKeys.PrivacyPolicyShown, true);
        Boot.Start();
        while (Stage.Scenes.Active != SceneNames.Play) PlayFrame(isDrawn: false);
        ExperiencedPlayer.SkipGuides();

        MeasureScreen("a level", static () => TestLevel.Open("80"));
        MeasureScreen("the title", static () => Stage.Scenes.Load(SceneNames.Login));
        MeasureScreen("the map", static () => Stage.Scenes.Load(SceneNames.Map));
        string[] puzzleLevels = ["tiles-60", "majiang-30", "blocks-30", "3d-20"];
        foreach (var level in puzzleLevels) MeasureScreen(level, () => TestLevel.Open(level));
        MeasureScreen("a landscape", OpenLandscape);
        Stage.Close();
    }

    private static void OpenLandscape()
    {
        Stage.Scenes.Register("Land", static () => new Canvas { Children = [Landscape.CreatePanel("1_1")] });
        Stage.Scenes.Load("Land");
    }

    private static void MeasureScreen(string screen, Action open)
    {
        AppFacade.Instance.AdditionalGameManager.CurrentRun?.Leave();
        WaitUntilUncovered();
        open();
        WaitUntilUncovered();
        for (var i = 0; i < FrameCount; i++) PlayFrame();
        var times = new double[FrameCount];
        for (var i = 0; i < FrameCount; i++)
        {
            var timeBefore = Environment.CpuUsage.TotalTime;
            PlayFrame();
            times[i] = (Environment.CpuUsage.TotalTime - timeBefore).TotalMilliseconds;
        }
        Console.WriteLine($"without a card: {screen,-12} {times.Median(),5:0} ms of the processor a frame");
    }

    /// <summary>Waits until the animations of a screen have ended, and closes all dialogs that open over it.</summary>
    private static void WaitUntilUncovered()
    {
        do
        {
            DialogController.Instance?.CloseCurrentDialog();
            if (IsPageCovered) PageManager.Instance!.CloseCurrentPage();
            for (var i = 0; i < OpeningFrames; i++) PlayFrame(isDrawn: false);
        }
        while (IsDialogOpen || IsPageCovered);
        while (PageManager.Instance?.Guide is { } guide) guide.DestroyNow();
    }

    private static void PlayFrame(bool isDrawn = true)
    {
        Stage.Update(HeadlessGame.FrameDuration);
        if (isDrawn)
        {
            Raylib.BeginDrawing();
            Renderer.Draw();
            Raylib.EndDrawing();
        }
        Stage.EndFrame();
    }
}
