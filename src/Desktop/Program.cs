using Quillet.Desktop.Robots;

namespace Quillet.Desktop;

internal static class Program
{
    /// <summary>The size of the last window. If the game restarts for another player or day, the new window gets the same size.</summary>
    private static Vec2? lastWindowSize;

    private static int Main(string[] args)
    {
        Stage.UseInvariantCulture();
        if (!Options.TryParse(args, out var options, out var optionError))
        {
            StartupMessage.ShowError(optionError);
            return 2;
        }
        if (options.WantsHelp)
        {
            StartupMessage.Print(Options.Help);
            return 0;
        }

        Log.Written += WriteToConsole;
        TaskScheduler.UnobservedTaskException += static (_, unobserved) => Log.Error("A background task failed", unobserved.Exception);
        try { return Run(options); }
        catch (Exception error) when (error is StoreException or SettingsException)
        {
            StartupMessage.ShowError(error.Message);
            return error is StoreInUseException ? 1 : 2;
        }
    }

    /// <summary>Runs the game, and starts it again for another player or for a robot's next day. Returns the exit code.</summary>
    private static int Run(Options options)
    {
        var robot = CreateRobot(options);
        var startTime = options.Now;
        while (true)
        {
            var exitCode = Play(options, robot, startTime);
            if (exitCode != 0) return exitCode;
            // If the game has closed because another player takes over, start it again at once, with that player's folder.
            if (PlayerFolder.ShouldRestart) continue;
            if (robot is not { PlaysNextDay: true }) return 0;
            startTime = (startTime ?? DateTimeOffset.Now).AddDays(1);
        }
    }

    private static Robot? CreateRobot(Options options)
    {
        if (options.ExampleName is { } example) return new ShowRobot(example, options.ScreenshotFolder is null);
        return options.RobotName is { } name ? RobotFactory.Create(name) : null;
    }

    /// <summary>Runs the game in a window until it closes, and returns the exit code.</summary>
    private static int Play(Options options, Robot? robot, DateTimeOffset? startTime)
    {
        Stage.Open(new StageOptions
        {
            DataFolder = PlayerFolder.GetCurrent(robot?.GetDataFolder(options.DataFolder) ?? options.DataFolder),
            Seed = options.Seed,
            Now = startTime,
            IsDeterministic = options.RobotName is not null || options.ExampleName is not null,
        });
        try
        {
            // Patches fix errors without a new version of the game. Loading the patching library takes time, so begin before the window opens.
            IFixMgr.Prepare();
            VirtualScreen.StartIfNeeded();
            // The window opens where it was when the player last closed it. Robots and the option --size don't use the stored position.
            var windowFile = options.Size is null && robot is null ? Path.Combine(options.DataFolder, "window.txt") : null;
            using var window = new Window("Quillet", lastWindowSize ?? options.Size, windowFile) { Speed = options.Speed };
            Window.SetIcon(Path.Combine(Stage.Bundles.Root, "title", "icon.png"));
            Stage.Store.WaitUntilOpen();
            IFixMgr.UseFixCode();
            robot?.AttachTo(window, options.ScreenshotFolder);
            // An example (option --show) is shown alone, without the game.
            if (options.ExampleName is null) StartGame(options, robot);
            window.Run();
            lastWindowSize = Window.Size;
            // Close the stage before `using` closes the window, because releasing the stage's textures needs the window.
            Stage.Close();
            return robot?.Finish() ?? 0;
        }
        catch
        {
            Stage.Close();
            throw;
        }
    }

    private static void StartGame(Options options, Robot? robot)
    {
        if (options.Campaign is { } campaign) AppsFlyer.TestCampaign = campaign;
        if (options.PlaysOffline)
        {
            Stage.Web.IsOffline = true;
            PlatformUtil.ForceOffline = true;
        }
        var serviceUrl = options.PlaysOffline ? null : options.ServiceUrl ?? robot?.OpenService();
        Boot.Start(options.Level, serviceUrl, options.Props);
    }

    private static void WriteToConsole(LogLevel level, string text, Exception? error)
    {
        if (level < (Options.IsDeveloperBuild ? LogLevel.Info : LogLevel.Warning)) return;
        try { Console.Error.WriteLine(error is null ? text : $"{text}\n{error}"); }
        // Writing fails if the output is redirected to a file and the disk is full.
        catch (IOException) { }
    }
}
