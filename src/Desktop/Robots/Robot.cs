using System.Diagnostics;
using System.Globalization;

namespace Quillet.Desktop.Robots;

/// <summary>
/// A script that plays the game with a simulated pointer and keyboard. It prints its steps, takes screenshots, and fails at the first
/// error in the log, or when the input stays locked.
/// </summary>
internal abstract class Robot
{
    /// <summary>The highest speed of the game at which robots work. Beyond it, a frame takes longer than some of their pauses.</summary>
    public const float MaxSpeed = 20;

    /// <summary>In seconds.</summary>
    private const double MaxLockDuration = 60, MaxFrameDuration = 0.1;

    /// <summary>A robot that clicks more often on the same node, and on nothing else, is caught in a loop.</summary>
    private const int MaxRepeatedClicks = 200;

    private static readonly Dictionary<string, Func<string, Robot>> Factories = new()
    {
        ["3d"] = static argument => new BowlRobot(argument),
        ["activities"] = static _ => new ActivitiesRobot(),
        ["ads"] = static _ => new AdsRobot(),
        ["buy"] = static _ => new BuyRobot(),
        ["calendar"] = static argument => new CalendarRobot(argument),
        ["cloud"] = static argument => new CloudRobot(argument),
        ["blocks"] = static argument => new BlocksRobot(argument),
        ["butterfly"] = static argument => new ButterflyRobot(argument),
        ["dialogs"] = static _ => new DialogsRobot(),
        ["crawl"] = static argument => new CrawlRobot(argument),
        ["daily"] = static _ => new DailyRobot(),
        ["flip"] = static argument => new FlipRobot(argument),
        ["fortnight"] = static _ => new FortnightRobot(),
        ["friends"] = static _ => new FriendsRobot(),
        ["endless"] = static argument => new EndlessRobot(argument),
        ["gifts"] = static argument => new GiftsRobot(argument),
        ["halloween"] = static argument => new HalloweenRobot(argument),
        ["idle"] = static argument => new IdleRobot(argument),
        ["hints"] = static _ => new HintsRobot(),
        ["inbox"] = static _ => new InboxRobot(),
        ["jar"] = static _ => new JarRobot(),
        ["journey"] = static argument => new JourneyRobot(argument),
        ["lists"] = static _ => new ListsRobot(),
        ["landscapes"] = static _ => new LandscapesRobot(),
        ["majiang"] = static argument => new PairsRobot(argument),
        ["map"] = static argument => new MapRobot(argument),
        ["mail"] = static _ => new MailRobot(),
        ["meet"] = static argument => new MeetRobot(argument),
        ["month"] = static argument => new MonthRobot(argument),
        ["new-player"] = static argument => new NewPlayerRobot(argument),
        ["offers"] = static _ => new OffersRobot(),
        ["online"] = static _ => new OnlineRobot(),
        ["pages"] = static _ => new PagesRobot(),
        ["poster"] = static _ => new PosterRobot(),
        ["postcards"] = static argument => new PostcardsRobot(argument),
        ["quests"] = static _ => new QuestsRobot(),
        ["ranking"] = static _ => new RankingRobot(),
        ["rival"] = static argument => new RivalRobot(argument),
        ["shop"] = static _ => new ShopRobot(),
        ["random"] = static argument => new RandomRobot(argument),
        ["solve"] = static argument => new SolveRobot(argument),
        ["start"] = static _ => new StartRobot(),
        ["tiles"] = static argument => new TilesRobot(argument),
        ["title"] = static _ => new TitleRobot(),
        ["tools"] = static _ => new ToolsRobot(),
        ["tournament"] = static _ => new TournamentRobot(),
        ["visit"] = static argument => new VisitRobot(argument),
        ["win"] = static _ => new WinRobot(),
        ["year"] = static argument => new YearRobot(argument),
    };

    private IInputSimulator input = null!;

    /// <summary>The robot for which this one plays a part of the script.</summary>
    private Robot? helpedRobot;

    private string? screenshotFolder;
    private string? error;
    private SoundLog? soundLog;

    /// <summary>For how many seconds the input has been locked without a break.</summary>
    private double lockDuration;

    private int screenshotCount;

    /// <summary>The node that was clicked last, and the number of clicks on it in a row. Static, to include the clicks of helpers.</summary>
    private static (Node? Node, int Count) repeatedClicks;

    private long frameStart = Stopwatch.GetTimestamp();

    /// <summary>
    /// The seconds by which timeouts are measured. They are real seconds, because the service and the disk don't speed up with the game.
    /// A long frame counts for a tenth of a second at most, because a swipe takes a fixed number of frames.
    /// </summary>
    protected static double TimeoutClock { get; private set; }

    /// <summary>Whether the game should start again, on the next day, once it has closed.</summary>
    public virtual bool PlaysNextDay => false;

    /// <summary>Returns the data folder for the next start. Robots that play for several computers have one for each.</summary>
    /// <param name="data">The folder from the command line.</param>
    public virtual string GetDataFolder(string data) => data;

    /// <summary>Starts the robot's own service, if it has one, and returns the address. Called when the stage is open.</summary>
    public virtual string? OpenService() => null;

    /// <summary>Whether only screenshots are drawn, which makes long scripts faster.</summary>
    protected virtual bool SkipsDrawing => false;

    public static IEnumerable<string> Names => Factories.Keys;

    public static bool CanCreate(string name)
    {
        var parts = name.Split(':', 2);
        if (parts.Length == 1) return Factories.ContainsKey(name);
        // The argument is a number of levels, days or seconds, the level to start from, or a part of the script.
        return parts[0] switch
        {
            "journey" when parts[1] == JourneyRobot.GiftsOnly => true,
            "cloud" => parts[1] == CloudRobot.PrintWords || parts[1].StartsWith(CloudRobot.UseOther, StringComparison.Ordinal)
                || parts[1].StartsWith(CloudRobot.UseOwn, StringComparison.Ordinal),
            "month" when MonthRobot.OtherGames.Contains(parts[1]) => true,
            "3d" or "tiles" or "blocks" or "endless" or "flip" or "majiang" => int.TryParse(parts[1], out var played) && played >= 0,
            "postcards" => parts[1] == PostcardsRobot.LandsOnly || int.TryParse(parts[1], out var stops) && stops >= 0,
            "rival" or "solve" or "journey" or "map" or "butterfly" or "gifts" or "month" or "visit" => int.TryParse(parts[1], out var levels) && levels >= 0,
            "halloween" or "year" or "calendar" => int.TryParse(parts[1], out var nights) && nights >= 0,
            "idle" or "random" or "new-player" => float.TryParse(parts[1], out var seconds) && seconds is >= 0 and < 1e6f,
            "crawl" => CrawlRobot.HasRooms(parts[1]),
            // The code of a friend.
            "meet" => parts[1].All(char.IsAsciiLetterOrDigit),
            _ => false,
        };
    }

    /// <summary>Creates a robot by its name. An argument may follow after a colon: "solve:12" wins twelve levels.</summary>
    public static Robot Create(string name)
    {
        var parts = name.Split(':', 2);
        return Factories[parts[0]](parts.Length > 1 ? parts[1] : "");
    }

    /// <summary>Plays in this window until the script ends.</summary>
    public void AttachTo(Window window, string? screenshotFolder)
    {
        this.screenshotFolder = screenshotFolder;
        if (screenshotFolder is not null) soundLog = new(Path.Combine(screenshotFolder, "sounds.txt"));
        window.DrawsEveryFrame = !SkipsDrawing;
        window.FrameStarting += OnFrameStarting;
        AttachTo(new WindowInputSimulator(window));
    }

    /// <summary>Plays on a stage without a window, as fast as the computer can. Returns the error, or null.</summary>
    /// <param name="shouldPause">Called before each frame. If it returns true, the method returns, and the next call resumes the script.</param>
    public string? PlayHeadless(Func<bool>? shouldPause = null)
    {
        AttachTo(new HeadlessInputSimulator());
        while (!Stage.IsQuitting && shouldPause?.Invoke() != true)
        {
            OnFrameStarting();
            Stage.Update(1 / 60f);
            Stage.EndFrame();
        }
        Detach();
        return error;
    }

    /// <summary>Stops listening to the log, prints the error if there is one, and returns the program's exit code.</summary>
    public int Finish()
    {
        soundLog?.Dispose();
        Detach();
        if (error is null) return 0;
        Console.Error.WriteLine($"The robot stopped: {error}");
        return 1;
    }

    protected abstract IEnumerator<Wait> Play();

    protected static void Print(string line) => Console.WriteLine(line);

    /// <summary>Whether this robot plays for another one. It may then use the player's props, but not add any.</summary>
    protected bool IsHelper => helpedRobot is not null;

    /// <summary>Lets another robot play for this one, with the same input and without screenshots.</summary>
    protected T AsHelper<T>(T other) where T : Robot
    {
        other.input = input;
        other.helpedRobot = this;
        return other;
    }

    /// <summary>Called for each error in the log. It ends the script; robots that collect errors override it.</summary>
    protected virtual void HandleFault(string fault) => Fail(fault);

    /// <summary>Called when <see cref="Expect"/> has waited too long. It ends the script; robots that can continue elsewhere throw instead.</summary>
    protected virtual void HandleTimeout(string why) => Fail(why);

    protected void Fail(string why)
    {
        helpedRobot?.Fail(why);
        error ??= why;
        Stage.Quit();
    }

    // ---- input and screenshots ----

    protected IEnumerator<Wait> Tap(Node node) => Tap(GetScreenPosition(node));

    protected IEnumerator<Wait> Tap(Vec2 screen)
    {
        while (!CanPress(screen)) yield return Wait.Frame;
        yield return Wait.For(TapImmediately(screen));
    }

    /// <summary>Whether the game would accept a press there. Otherwise it would take the press for the second half of a double click.</summary>
    private static bool CanPress(Vec2 screen) => Picking.FindFrontMost(screen) is not Game.DoubleClickGuard && !Stage.Input.ShouldIgnorePress(screen);

    /// <summary>Taps without waiting until the game accepts it, like a player who clicks fast.</summary>
    protected IEnumerator<Wait> TapImmediately(Vec2 screen)
    {
        var node = Picking.FindFrontMost(screen);
        repeatedClicks = (node, node == repeatedClicks.Node ? repeatedClicks.Count + 1 : 1);
        if (repeatedClicks.Count > MaxRepeatedClicks) Fail($"{MaxRepeatedClicks} clicks on {node?.Path} led nowhere");
        input.SimulatePointer(screen);
        yield return Wait.Frame;
        input.SimulateButton(true);
        yield return Wait.Frame;
        input.SimulateButton(false);
        yield return Wait.Frame;
    }

    /// <summary>Presses at the first point, drags through the others and releases at the last.</summary>
    /// <param name="filmed">The name for screenshots of each frame; null takes none.</param>
    protected IEnumerator<Wait> Swipe(IReadOnlyList<Vec2> screen, int framesBetween = 4, string? filmed = null)
    {
        while (!CanPress(screen[0])) yield return Wait.Frame;
        repeatedClicks = default;
        input.SimulatePointer(screen[0]);
        yield return Wait.Frame;
        input.SimulateButton(true);
        yield return Wait.Frame;
        for (var i = 1; i < screen.Count; i++)
        {
            for (var step = 1; step <= framesBetween; step++)
            {
                input.SimulatePointer(Vec2.Lerp(screen[i - 1], screen[i], step / (float)framesBetween));
                yield return filmed is null ? Wait.Frame : Wait.For(TakeScreenshot(filmed));
            }
        }
        input.SimulateButton(false);
        yield return Wait.Frame;
    }

    protected IEnumerator<Wait> Press(Key key)
    {
        repeatedClicks = default;
        input.SimulateKey(key, true);
        yield return Wait.Frame;
        input.SimulateKey(key, false);
        yield return Wait.Frame;
    }

    /// <summary>Returns the centre of a node, in pixels of the screen.</summary>
    protected static Vec2 GetScreenPosition(Node node) => Picking.LocalToScreen(node, node.Rect.Center);

    /// <summary>Saves a screenshot, if the program was started with a folder for them.</summary>
    protected IEnumerator<Wait> TakeScreenshot(string name)
    {
        if (screenshotFolder is null) yield break;
        screenshotCount++;
        input.TakeScreenshot(Path.Combine(screenshotFolder, string.Create(CultureInfo.InvariantCulture, $"{screenshotCount:000}-{name}.png")));
        yield return Wait.Frame;
    }

    /// <summary>Takes a series of screenshots, to show an animation.</summary>
    /// <param name="pause">The seconds between two screenshots.</param>
    protected IEnumerator<Wait> Film(string name, int frames = 10, float pause = 0.07f)
    {
        for (var frame = 0; frame < frames; frame++)
        {
            yield return Wait.Seconds(pause);
            yield return Wait.For(TakeScreenshot(name));
        }
    }

    /// <summary>Waits until the condition is met, and calls <see cref="HandleTimeout"/> if that takes too long.</summary>
    /// <param name="what">What is awaited, for the error message.</param>
    protected IEnumerator<Wait> Expect(string what, Func<bool> condition, float seconds = 30)
    {
        var deadline = TimeoutClock + seconds;
        while (!condition())
        {
            if (TimeoutClock > deadline)
            {
                yield return Wait.For(TakeScreenshot("stuck"));
                HandleTimeout($"{what} did not come within {seconds} seconds");
                // The game closes now. Until then, the script must not continue.
                yield return Wait.Seconds(float.MaxValue);
            }
            yield return Wait.Frame;
        }
    }

    private void OnFrameStarting()
    {
        if (Stage.Clock.Frame == 0) Stage.Persistent.StartCoroutine(RunScript());
        soundLog?.Update();
        var seconds = Math.Min(Stopwatch.GetElapsedTime(frameStart).TotalSeconds, MaxFrameDuration);
        frameStart = Stopwatch.GetTimestamp();
        TimeoutClock += seconds;
        lockDuration = Stage.Input.IsLocked ? lockDuration + seconds : 0;
        if (lockDuration > MaxLockDuration) Fail($"the pointer stayed locked: {string.Join(", ", Stage.Input.LockReasons)}");
    }

    private void AttachTo(IInputSimulator input)
    {
        this.input = input;
        Log.Written += OnLogWritten;
    }

    private void Detach() => Log.Written -= OnLogWritten;

    private IEnumerator<Wait> RunScript()
    {
        yield return Wait.For(Play());
        Stage.Quit();
    }

    private void OnLogWritten(LogLevel level, string text, Exception? error)
    {
        if (level == LogLevel.Error) HandleFault(text);
    }
}
