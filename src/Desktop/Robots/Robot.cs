using System.Diagnostics;
using System.Globalization;

namespace Quillet.Desktop.Robots;

/// <summary>
/// Base class of the robots, which test the game by playing it. A robot controls a simulated pointer and keyboard. It stops at the first error in the
/// log, or when the game ignores all input for too long.
/// </summary>
internal abstract class Robot
{
    /// <summary>The highest speed at which robots can play. At a higher speed, a single frame would take longer than some of their pauses.</summary>
    public const float MaxSpeed = 20;

    /// <summary>If the game ignores all input for this many seconds, the robot stops with an error.</summary>
    private const double MaxLockDuration = 60;

    /// <summary>The longest time that a single frame can add to <see cref="TimeoutClock"/>, in seconds.</summary>
    private const double MaxFrameDuration = 0.1;

    /// <summary>How much time passes in a frame if the game runs without a window. In seconds.</summary>
    private const float HeadlessFrameDuration = 1 / 60f;

    /// <summary>If a robot clicks on the same node more often than this in a row, it is caught in an endless loop.</summary>
    private const int MaxRepeatedClicks = 200;

    /// <summary>The node that was clicked last, and how often it was clicked in a row. Static, so that clicks of helper robots count too.</summary>
    private static (Node? Node, int Count) repeatedClicks;

    private IInputSimulator input = null!;

    /// <summary>The robot that uses this one as a helper to play a part of its script. Null if this robot plays on its own.</summary>
    private Robot? helpedRobot;

    private string? screenshotFolder;
    private string? error;
    private SoundLog? soundLog;

    /// <summary>How long the game has been ignoring all input, in seconds.</summary>
    private double lockDuration;

    private int screenshotCount;
    private long lastFrameStart = Stopwatch.GetTimestamp();

    /// <summary>
    /// The time by which timeouts are measured, in seconds. This is real time, because the service and the disk don't speed up with the game. Very
    /// long frames only count in part, because a swipe takes a fixed number of frames, however long they are.
    /// </summary>
    protected static double TimeoutClock { get; private set; }

    /// <summary>Whether the program should start the game again when it has closed, with the clock set to the next day.</summary>
    public virtual bool PlaysNextDay => false;

    /// <summary>Returns the folder for the player's data. Robots that play on several computers use one folder for each.</summary>
    /// <param name="folder">The folder from the command line.</param>
    public virtual string GetDataFolder(string folder) => folder;

    /// <summary>Starts a service for this robot and returns its address. Null if the robot doesn't need one. Called when the stage is open.</summary>
    public virtual string? OpenService() => null;

    /// <summary>Whether the game only draws the frames of which the robot takes screenshots. This makes long tests faster.</summary>
    protected virtual bool SkipsDrawing => false;

    /// <summary>Whether another robot uses this one to play a part of its script. If so, this robot must not add coins or items.</summary>
    protected bool IsHelper => helpedRobot is not null;

    /// <summary>Lets the robot play in a window until its script ends.</summary>
    public void AttachTo(Window window, string? screenshotFolder)
    {
        this.screenshotFolder = screenshotFolder;
        if (screenshotFolder is not null) soundLog = new(Path.Combine(screenshotFolder, "sounds.txt"));
        window.DrawsEveryFrame = !SkipsDrawing;
        window.FrameStarting += OnFrameStarting;
        AttachTo(new WindowInputSimulator(window));
    }

    /// <summary>Lets the robot play without a window, as fast as possible. Returns the error that stopped the robot, or null.</summary>
    /// <param name="shouldPause">Called before each frame. If it returns true, the method returns, and the next call resumes the script.</param>
    public string? PlayHeadless(Func<bool>? shouldPause = null)
    {
        AttachTo(new HeadlessInputSimulator());
        while (!Stage.IsQuitting && shouldPause?.Invoke() != true)
        {
            // The service doesn't speed up with the game. Slow down to normal speed while a request is pending, so that it doesn't time out.
            SpinWait.SpinUntil(static () => !Stage.Web.HasPendingRequests, TimeSpan.FromSeconds(HeadlessFrameDuration));
            OnFrameStarting();
            Stage.Update(HeadlessFrameDuration);
            Stage.EndFrame();
        }
        Detach();
        return error;
    }

    /// <summary>Ends the recording of errors, prints the error that stopped the robot, and returns the exit code of the program.</summary>
    public int Finish()
    {
        soundLog?.Dispose();
        Detach();
        if (error is null) return 0;
        Console.Error.WriteLine($"The robot stopped: {error}");
        return 1;
    }

    /// <summary>The script of the robot. When it ends, the game is closed.</summary>
    protected abstract IEnumerator<Wait> Play();

    protected static void Print(string line) => Console.WriteLine(line);

    /// <summary>
    /// Prepares another robot, so that this one can use it to play a part of the script. The other robot uses the same input, and takes no
    /// screenshots.
    /// </summary>
    protected T AsHelper<T>(T other) where T : Robot
    {
        other.input = input;
        other.helpedRobot = this;
        return other;
    }

    /// <summary>Called for each error in the log. Stops the robot, unless a derived class collects the errors instead.</summary>
    protected virtual void HandleFault(string fault) => Fail(fault);

    /// <summary>Called when <see cref="Expect"/> has waited too long. Stops the robot, unless a derived class continues in another way.</summary>
    protected virtual void HandleTimeout(string why) => Fail(why);

    /// <summary>Stops the robot and closes the game with an error. Later errors are ignored.</summary>
    protected void Fail(string why)
    {
        helpedRobot?.Fail(why);
        error ??= why;
        Stage.Quit();
    }

    // ---- input and screenshots ----

    /// <summary>Waits until the game accepts a press on the node, and taps the middle of the node.</summary>
    /// <param name="pause">How long to wait after the tap, in seconds.</param>
    protected IEnumerator<Wait> Tap(Node node, float pause = 0) => Tap(GetScreenPosition(node), pause);

    protected IEnumerator<Wait> Tap(Vec2 position, float pause = 0)
    {
        while (!CanPress(position)) yield return Wait.Frame;
        yield return Wait.For(TapImmediately(position));
        if (pause > 0) yield return Wait.Seconds(pause);
    }

    /// <summary>
    /// Whether the game accepts a press at this position. Shortly after a click, it ignores a second one there, to prevent unwanted double clicks.
    /// </summary>
    private static bool CanPress(Vec2 position) => Picking.FindFrontMost(position) is not Game.DoubleClickGuard && !Stage.Input.ShouldIgnorePress(position);

    /// <summary>Taps without waiting until the game accepts input, like a player who clicks very fast.</summary>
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

    /// <summary>Presses the pointer at the first point, moves it along the path, and releases it at the end.</summary>
    /// <param name="screenshotName">If set, takes a screenshot of each frame with this name.</param>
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

    /// <param name="pause">How long to wait after the key press, in seconds.</param>
    protected IEnumerator<Wait> Press(Key key, float pause = 0)
    {
        repeatedClicks = default;
        input.SimulateKey(key, true);
        yield return Wait.Frame;
        input.SimulateKey(key, false);
        yield return Wait.Frame;
        if (pause > 0) yield return Wait.Seconds(pause);
    }

    /// <summary>Returns the centre of a node in screen coordinates, in pixels.</summary>
    protected static Vec2 GetScreenPosition(Node node) => Picking.LocalToScreen(node, node.Rect.Center);

    /// <summary>Takes a screenshot. Does nothing if the program was started without a folder for screenshots.</summary>
    /// <param name="delay">How long to wait before the screenshot, in seconds. Waits even if none is taken.</param>
    protected IEnumerator<Wait> TakeScreenshot(string name, float delay = 0)
    {
        if (delay > 0) yield return Wait.Seconds(delay);
        if (screenshotFolder is null) yield break;
        screenshotCount++;
        input.TakeScreenshot(Path.Combine(screenshotFolder, string.Create(CultureInfo.InvariantCulture, $"{screenshotCount:000}-{name}.png")));
        yield return Wait.Frame;
    }

    /// <summary>Takes a series of screenshots of an animation.</summary>
    /// <param name="pause">The time between two screenshots, in seconds.</param>
    protected IEnumerator<Wait> Film(string name, int frames = 10, float pause = 0.07f)
    {
        for (var frame = 0; frame < frames; frame++) yield return Wait.For(TakeScreenshot(name, delay: pause));
    }

    /// <summary>Waits until a condition is met. Calls <see cref="HandleTimeout"/> if that takes too long.</summary>
    /// <param name="what">What the robot is waiting for. Used in the error message.</param>
    protected IEnumerator<Wait> Expect(string what, Func<bool> condition, float seconds = 30)
    {
        var deadline = TimeoutClock + seconds;
        while (!condition())
        {
            if (TimeoutClock > deadline)
            {
                yield return Wait.For(TakeScreenshot("stuck"));
                HandleTimeout($"{what} did not come within {seconds} seconds");
                // Wait forever, because the robot has failed and the game is closing.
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
