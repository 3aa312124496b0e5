using System.Diagnostics;
using Quillet.Game.SideGames;
using Raylib_cs;

namespace Quillet.Bench;

/// <summary>
/// Measures the processor time of a frame in a large window without a graphics card: for the screens that draw most, and for a landscape alone as
/// the base line.
/// </summary>
internal static class SoftwareRendering
{
    private const int WarmUpFrames = 300, Frames = 60;

    private static bool IsPageCovered => PageManager.Instance?.Current is { isFullPage: false };

    /// <summary>Starts <see cref="MeasureInThisProcess"/> in a new process, whose environment variable forces software rendering.</summary>
    public static void Measure()
    {
        // The previous virtual screen has exited with its window.
        VirtualScreen.StartIfNeeded();
        using var process = Process.Start(new ProcessStartInfo(Environment.ProcessPath!, "software-frames")
        {
            Environment = { ["LIBGL_ALWAYS_SOFTWARE"] = "1" },
        })!;
        process.WaitForExit();
        if (process.ExitCode != 0) throw new InvalidOperationException("Nothing was drawn in software");
    }

    public static void MeasureInThisProcess()
    {
        var data = Directory.CreateTempSubdirectory("quillet-bench-").FullName;
        Stage.Open(new StageOptions { DataFolder = data, Seed = 1, IsDeterministic = true });
        VirtualScreen.StartIfNeeded();
        using (new Window("Quillet", (1920, 1080)))
        {
            Raylib.SetTargetFPS(0);
            Stage.Web.IsOffline = true;
            UPlayerPrefs.SetBool(PrefKeys.PrivacyPolicyShown, true);
            Boot.Start();
            while (Stage.Scenes.Active != SceneNames.Play) PlayFrame(isDrawn: false);
            ExperiencedPlayer.SkipGuides();

            Report("a level", static () => TestLevel.Open("80"));
            Report("the title", static () => Stage.Scenes.Load(SceneNames.Login));
            Report("the map", static () => Stage.Scenes.Load(SceneNames.Map));
            foreach (var level in new[] { "tiles-60", "majiang-30", "blocks-30", "3d-20" }) Report(level, () => TestLevel.Open(level));
            Report("a landscape", static () =>
            {
                Stage.Scenes.Register("Land", static () => new Canvas { Children = [Landscape.CreatePanel("1_1")] });
                Stage.Scenes.Load("Land");
            });
            Stage.Close();
        }
        Directory.Delete(data, recursive: true);
    }

    private static void Report(string screen, Action open)
    {
        AppFacade.Instance.AdditionalGameManager.CurrentRun?.Leave();
        WaitUntilUncovered();
        open();
        WaitUntilUncovered();
        for (var i = 0; i < Frames; i++) PlayFrame();
        var times = new double[Frames];
        for (var i = 0; i < Frames; i++)
        {
            var before = Environment.CpuUsage.TotalTime;
            PlayFrame();
            times[i] = (Environment.CpuUsage.TotalTime - before).TotalMilliseconds;
        }
        Console.WriteLine($"without a card: {screen,-12} {times.Median(),5:0} ms of the processor a frame");
    }

    /// <summary>Waits until the screen's animations have ended, and closes everything that opens over it.</summary>
    private static void WaitUntilUncovered()
    {
        do
        {
            DialogController.Instance?.CloseCurrentDialog();
            if (IsPageCovered) PageManager.Instance!.CloseCurrentPage();
            for (var i = 0; i < WarmUpFrames; i++) PlayFrame(isDrawn: false);
        }
        while (DialogController.Instance?.Current is not null || IsPageCovered);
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
