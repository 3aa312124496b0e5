using System.Diagnostics;

namespace Quillet.Desktop.Robots;

/// <summary>
/// Base class of the robots, which test the game by playing it. A robot controls a simulated pointer and keyboard. It stops at the first error in the
/// log, or when the game ignores all input for too long.
/// </summary>
internal abstract partial class Robot
{
    /// <summary>The highest speed at which robots can play. At a higher speed, a single frame would take longer than some of their pauses.</summary>
    public const float MaxSpeed = 20;

    /// <summary>If the game ignores all input for this many seconds, the robot stops with an error.</summary>
    private const double MaxLockDuration = 60;

    /// <summary>The longest time that a single frame can add to <see cref="TimeoutClock"/>, in seconds.</summary>
    private const double MaxFrameDuration = 0.1;

    /// <summary>How much time passes in a frame if the game runs without a window. In seconds.</summary>
    private const float HeadlessFrameDuration = 1 / 60f;

    private IInputSimulator input = null!;

    /// <summary>The robot that uses this one as a helper to play a part of its script. Null if this robot plays on its own.</summary>
    private Robot? helpedRobot;

    private string? screenshotFolder;
    private string? error;
    private SoundLog? soundLog;

    /// <summary>How long the game has been ignoring all input, in seconds.</summary>
    private double lockDuration;

    private bool hasScriptEnded;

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

    /// <summary>A step that ends at once.</summary>
    protected static IEnumerator<Wait> DoNothing()
    {
        yield break;
    }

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

    /// <summary>
    /// Called if the game has closed before the script has ended, for example because a button restarts it for another player. By default, this is no error.
    /// </summary>
    protected virtual void HandleEarlyQuit() { }

    /// <summary>Stops the robot and closes the game with an error. Later errors are ignored.</summary>
    protected void Fail(string why)
    {
        helpedRobot?.Fail(why);
        error ??= why;
        Stage.Quit();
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

    private void Detach()
    {
        Log.Written -= OnLogWritten;
        if (Stage.IsQuitting && !hasScriptEnded && error is null) HandleEarlyQuit();
    }

    private IEnumerator<Wait> RunScript()
    {
        hasScriptEnded = false;
        yield return Wait.For(Play());
        hasScriptEnded = true;
        Stage.Quit();
    }

    private void OnLogWritten(LogLevel level, string text, Exception? error)
    {
        if (level == LogLevel.Error) HandleFault(text);
    }
}
