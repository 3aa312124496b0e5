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

    /// <summary>The duration of a frame without a window, in seconds.</summary>
    private const float HeadlessFrameDuration = 1 / 60f;

    /// <summary>A robot that clicks more often on the same node, and on nothing else, is caught in a loop.</summary>
    private const int MaxRepeatedClicks = 200;

    /// <summary>The node that was clicked last, and the number of clicks on it in a row. Static, to include the clicks of helpers.</summary>
    private static (Node? Node, int Count) repeatedClicks;

    private IInputSimulator input = null!;

    /// <summary>The robot for which this one plays a part of the script.</summary>
    private Robot? helpedRobot;

    private string? screenshotFolder;
    private string? error;
    private SoundLog? soundLog;

    /// <summary>For how many seconds the input has been locked without a break.</summary>
    private double lockDuration;

    private int screenshotCount;
    private long lastFrameStart = Stopwatch.GetTimestamp();

    /// <summary>
    /// The seconds by which timeouts are measured. They are real seconds, because the service and the disk don't speed up with the game.
    /// A long frame counts for a tenth of a second at most, because a swipe takes a fixed number of frames.
    /// </summary>
    protected static double TimeoutClock { get; private set; }

    /// <summary>Whether the game should start again, on the next day, once it has closed.</summary>
    public virtual bool PlaysNextDay => false;

    /// <summary>Returns the data folder for the next start. Robots that play for several computers have one for each.</summary>
    /// <param name="folder">The folder from the command line.</param>
    public virtual string GetDataFolder(string folder) => folder;

    /// <summary>Starts the robot's own service, if it has one, and returns the address. Called when the stage is open.</summary>
    public virtual string? OpenService() => null;

    /// <summary>Whether only screenshots are drawn, which makes long scripts faster.</summary>
    protected virtual bool SkipsDrawing => false;

    /// <summary>Whether this robot plays for another one. It may then use the player's props, but not add any.</summary>
    protected bool IsHelper => helpedRobot is not null;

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
            // Requests don't speed up with the game. While any are pending, a frame takes as long as in a window, so that they don't time out.
            SpinWait.SpinUntil(static () => !Stage.Web.HasPendingRequests, TimeSpan.FromSeconds(HeadlessFrameDuration));
            OnFrameStarting();
            Stage.Update(HeadlessFrameDuration);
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

    /// <summary>The script. The game closes when it ends.</summary>
    protected abstract IEnumerator<Wait> Play();

    protected static void Print(string line) => Console.WriteLine(line);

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

    /// <summary>Ends the script and the game with an error. Only the first error is reported.</summary>
    protected void Fail(string why)
    {
        helpedRobot?.Fail(why);
        error ??= why;
        Stage.Quit();
    }

    // ---- input and screenshots ----

    /// <summary>Taps the middle of a node, as soon as the game accepts it.</summary>
    /// <param name="pause">The seconds to wait afterwards.</param>
    protected IEnumerator<Wait> Tap(Node node, float pause = 0) => Tap(GetScreenPosition(node), pause);

    protected IEnumerator<Wait> Tap(Vec2 position, float pause = 0)
    {
        while (!CanPress(position)) yield return Wait.Frame;
        yield return Wait.For(TapImmediately(position));
        if (pause > 0) yield return Wait.Seconds(pause);
    }

    /// <summary>Whether the game would accept a press there. Otherwise it would take the press for the second half of a double click.</summary>
    private static bool CanPress(Vec2 position) => Picking.FindFrontMost(position) is not Game.DoubleClickGuard && !Stage.Input.ShouldIgnorePress(position);

    /// <summary>Taps without waiting until the game accepts it, like a player who clicks fast.</summary>
    protected IEnumerator<Wait> TapImmediately(Vec2 position)
    {
        var node = Picking.FindFrontMost(position);
        repeatedClicks = (node, node == repeatedClicks.Node ? repeatedClicks.Count + 1 : 1);
        if (repeatedClicks.Count > MaxRepeatedClicks) Fail($"{MaxRepeatedClicks} clicks on {node?.Path} led nowhere");
        input.SimulatePointer(position);
        yield return Wait.Frame;
        input.SimulateButton(true);
        yield return Wait.Frame;
        input.SimulateButton(false);
        yield return Wait.Frame;
    }

    /// <summary>Presses at the first point, drags through the others and releases at the last.</summary>
    /// <param name="screenshotName">The name for screenshots of each frame; null takes none.</param>
    protected IEnumerator<Wait> Swipe(IReadOnlyList<Vec2> path, int framesBetween = 4, string? screenshotName = null)
    {
        while (!CanPress(path[0])) yield return Wait.Frame;
        repeatedClicks = default;
        input.SimulatePointer(path[0]);
        yield return Wait.Frame;
        input.SimulateButton(true);
        yield return Wait.Frame;
        for (var i = 1; i < path.Count; i++)
        {
            for (var step = 1; step <= framesBetween; step++)
            {
                input.SimulatePointer(Vec2.Lerp(path[i - 1], path[i], step / (float)framesBetween));
                yield return screenshotName is null ? Wait.Frame : Wait.For(TakeScreenshot(screenshotName));
            }
        }
        input.SimulateButton(false);
        yield return Wait.Frame;
    }

    /// <param name="pause">The seconds to wait afterwards.</param>
    protected IEnumerator<Wait> Press(Key key, float pause = 0)
    {
        repeatedClicks = default;
        input.SimulateKey(key, true);
        yield return Wait.Frame;
        input.SimulateKey(key, false);
        yield return Wait.Frame;
        if (pause > 0) yield return Wait.Seconds(pause);
    }

    /// <summary>Returns the centre of a node, in pixels of the screen.</summary>
    protected static Vec2 GetScreenPosition(Node node) => Picking.LocalToScreen(node, node.Rect.Center);

    /// <summary>Saves a screenshot, if the program was started with a folder for them.</summary>
    /// <param name="delay">The seconds to wait before, with or without a folder.</param>
    protected IEnumerator<Wait> TakeScreenshot(string name, float delay = 0)
    {
        if (delay > 0) yield return Wait.Seconds(delay);
        if (screenshotFolder is null) yield break;
        screenshotCount++;
        input.TakeScreenshot(Path.Combine(screenshotFolder, string.Create(CultureInfo.InvariantCulture, $"{screenshotCount:000}-{name}.png")));
        yield return Wait.Frame;
    }

    /// <summary>Takes a series of screenshots, to show an animation.</summary>
    /// <param name="pause">The seconds between two screenshots.</param>
    protected IEnumerator<Wait> Film(string name, int frames = 10, float pause = 0.07f)
    {
        for (var frame = 0; frame < frames; frame++) yield return Wait.For(TakeScreenshot(name, delay: pause));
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
        var seconds = Math.Min(Stopwatch.GetElapsedTime(lastFrameStart).TotalSeconds, MaxFrameDuration);
        lastFrameStart = Stopwatch.GetTimestamp();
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
