using Quillet.Desktop.Robots;

namespace Quillet.Desktop;

internal static class Program
{
    /// <summary>Of the window before, which opens again for another player.</summary>
    private static Vec2? lastSize;

    private static int Main(string[] args)
    {
        Stage.UseInvariantCulture();
        if (!Options.TryRead(args, out var options, out var fault))
        {
            StartupMessage.ShowError(fault);
            return 2;
        }
        if (options.WantsHelp)
        {
            StartupMessage.Print(Options.Help);
            return 0;
        }

        Log.Written += Tell;
        TaskScheduler.UnobservedTaskException += static (_, fault) => Log.Error("Something in the background failed", fault.Exception);
        try
        {
            var robot = options.ExampleName is { } example ? new ShowRobot(example, options.ScreenshotFolder is null)
                : options.RobotName is { } name ? Robot.Create(name) : null;
            var now = options.Now;
            while (true)
            {
                var code = Play(options, robot, now);
                // Somebody else plays on.
                if (code == 0 && PlayerFolder.ShouldRestart) continue;
                if (code != 0 || robot is not { PlaysNextDay: true }) return code;
                now = (now ?? DateTimeOffset.Now).AddDays(1);
            }
        }
        catch (Exception error) when (error is StoreException or SettingsException)
        {
            StartupMessage.ShowError(error.Message);
            return error is StoreInUseException ? 1 : 2;
        }
    }

    private static int Play(Options options, Robot? robot, DateTimeOffset? now)
    {
        Stage.Open(new StageOptions
        {
            DataFolder = PlayerFolder.GetCurrent(robot is null ? options.DataFolder : robot.GetDataFolder(options.DataFolder)),
            Seed = options.Seed,
            Now = now,
            IsDeterministic = options.RobotName is not null || options.ExampleName is not null,
        });
        try
        {
            IFixMgr.Prepare();
            VirtualScreen.StartIfNeeded();
            // Whoever asks for a size gets it each time, and so does a robot.
            var home = options.Size is null && robot is null ? Path.Combine(options.DataFolder, "window.txt") : null;
            using var window = new Window("Quillet", lastSize ?? options.Size, home) { Speed = options.Speed };
            Window.SetIcon(Path.Combine(Stage.Bundles.Root, "title", "icon.png"));
            Stage.Store.WaitUntilOpen();
            IFixMgr.UseFixCode();
            robot?.AttachTo(window, options.ScreenshotFolder);
            if (options.ExampleName is null)
            {
                if (options.Campaign is { } campaign) AppsFlyer.TestCampaign = campaign;
                if (options.ServiceUrl == "off") PlatformUtil.ForceOffline = Stage.Web.Offline = true;
                Boot.Start(options.Level, options.ServiceUrl == "off" ? null : options.ServiceUrl ?? robot?.OpenService(), options.Props);
            }
            window.Run();
            lastSize = Window.Size;
            // While the window still stands, since closing gives its pictures back.
            Stage.Close();
            return robot?.Finish() ?? 0;
        }
        catch
        {
            Stage.Close();
            throw;
        }
    }

    private static void Tell(LogLevel level, string text, Exception? error)
    {
        if (level < (Options.IsDeveloperBuild ? LogLevel.Info : LogLevel.Warning)) return;
        try { Console.Error.WriteLine(error is null ? text : $"{text}\n{error}"); }
        // It may go to a file on a full disk.
        catch (IOException) { }
    }
}
