using System.Diagnostics;
using Quillet.Game.SideGames;
using Raylib_cs;

namespace Quillet.Bench;

/// <summary>
/// What a frame takes of the processor where there is no graphics card, in a large window: the screens that draw most, beside a page with nothing
/// but a landscape.
/// </summary>
internal static class Software
{
    private const int Arrival = 300, Frames = 60;

    private static bool Covered => PageManager.Instance?.Current is { isFullPage: false };

    /// <summary>In a process of its own, which is told to draw so whatever the computer has.</summary>
    public static void Measure()
    {
        // The one before has gone with its window.
        VirtualScreen.StartIfNeeded();
        using var process = Process.Start(new ProcessStartInfo(Environment.ProcessPath!, "software-frames")
        {
            Environment = { ["LIBGL_ALWAYS_SOFTWARE"] = "1" },
        })!;
        process.WaitForExit();
        if (process.ExitCode != 0) throw new InvalidOperationException("Nothing was drawn in software");
    }

    public static void Draw()
    {
        var data = Directory.CreateTempSubdirectory("quillet-bench-").FullName;
        Stage.Open(new StageOptions { DataFolder = data, Seed = 1, IsDeterministic = true });
        VirtualScreen.StartIfNeeded();
        using (new Window("Quillet", (1920, 1080)))
        {
            Raylib.SetTargetFPS(0);
            Stage.Web.Offline = true;
            UPlayerPrefs.SetBool(PrefKeys.PrivacyPolicyShown, true);
            Boot.Start();
            while (Stage.Scenes.Active != SceneNames.Play) Frame(draws: false);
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
        Rest();
        open();
        Rest();
        for (var i = 0; i < Frames; i++) Frame();
        var times = new double[Frames];
        for (var i = 0; i < Frames; i++)
        {
            var before = Environment.CpuUsage.TotalTime;
            Frame();
            times[i] = (Environment.CpuUsage.TotalTime - before).TotalMilliseconds;
        }
        Console.WriteLine($"without a card: {screen,-12} {times.Median(),5:0} ms of the processor a frame");
    }

    /// <summary>Until all has come in, and nothing lies over it any more.</summary>
    private static void Rest()
    {
        do
        {
            DialogController.instance?.CloseCurrentDialog();
            if (Covered) PageManager.Instance!.CloseCurrentPage();
            for (var i = 0; i < Arrival; i++) Frame(draws: false);
        }
        while (DialogController.instance?.current is not null || Covered);
        while (PageManager.Instance?.Guide is { } guide) guide.DestroyNow();
    }

    private static void Frame(bool draws = true)
    {
        Stage.Update(HeadlessGame.FrameTime);
        if (draws)
        {
            Raylib.BeginDrawing();
            Renderer.Draw();
            Raylib.EndDrawing();
        }
        Stage.EndFrame();
    }
}
