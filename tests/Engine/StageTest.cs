using System.Globalization;
using System.Runtime.CompilerServices;

[assembly: CollectionBehavior(DisableTestParallelization = true)]

namespace Quillet.Tests;

/// <summary>Base class of tests that run the engine. Each test has no window, an empty data folder, and a clock that only advances with its frames.</summary>
public abstract class StageTest : IDisposable
{
    protected const float FrameTime = 1 / 60f;

    private readonly List<string> errors = [];

    /// <summary>Tests don't depend on the culture of the computer.</summary>
    static StageTest()
    {
        CultureInfo.CurrentCulture = CultureInfo.InvariantCulture;
        Stage.UseInvariantCulture();
    }

    protected StageTest()
    {
        Log.Written += OnLog;
        OpenStage();
    }

    /// <summary>The errors logged so far. The test fails at its end if there are any, so a test that expects errors has to clear them.</summary>
    protected IList<string> Errors => errors;

    protected string DataFolder { get; } = Directory.CreateTempSubdirectory("quillet-test-").FullName;

    protected virtual StageOptions Options => new()
    {
        DataFolder = DataFolder,
        IsHeadless = true,
        Seed = 1,
        Now = new DateTimeOffset(2026, 3, 4, 12, 0, 0, TimeSpan.Zero),
    };

    /// <summary>Opens the stage with the options. The player's time zone is UTC.</summary>
    protected void OpenStage()
    {
        Stage.Open(Options);
        Stage.Clock.TimeZone = TimeZoneInfo.Utc;
    }

    /// <summary>Closes the game normally and starts it again with the same data. The clock starts at the date in <see cref="Options"/> again.</summary>
    protected void Restart()
    {
        Stage.Close();
        OpenStage();
    }

    /// <summary>Runs one frame.</summary>
    protected static void PlayFrame(float seconds = FrameTime)
    {
        // Frames without a window are so fast that hundreds could pass before a response arrives.
        if (Stage.Web.HasPendingRequests || Loom.IsBusy) Thread.Sleep(1);
        Stage.Update(seconds);
        Stage.EndFrame();
    }

    /// <summary>Runs frames until this time has passed in the game.</summary>
    protected static void PlayFor(float seconds)
    {
        for (var left = seconds; left > 1e-4f; left -= FrameTime) PlayFrame(Math.Min(left, FrameTime));
    }

    /// <summary>
    /// Runs frames until a condition is true, for things that take real time, such as responses and worker threads. Fails after a minute.
    /// </summary>
    /// <param name="frame">The length of the frames in seconds. With 0, no time passes in the game.</param>
    /// <param name="description">Names the condition if it fails. By default, this is its code.</param>
    protected static void PlayUntil(
        Func<bool> condition, float frame = FrameTime, [CallerArgumentExpression(nameof(condition))] string description = "")
    {
        var isMet = SpinWait.SpinUntil(() =>
        {
            PlayFrame(frame);
            return condition();
        }, 60_000);
        if (isMet) return;
        var dialog = DialogController.Instance?.Current?.GetType().Name ?? "none";
        Assert.Fail($"Still not true after a minute: {description}\nScene: {Stage.Scenes.Active}, open dialog: {dialog}");
    }

    // ---- pointer input ----

    /// <summary>Returns the centre of a node in pixels.</summary>
    protected static Vec2 GetScreenPosition(Node node) => Stage.UiCamera.ToScreen(node.ToWorld(node.Rect.Center));

    protected static void Press(Vec2 screenPosition)
    {
        Stage.Input.Press(screenPosition);
        PlayFrame();
    }

    protected static void Move(Vec2 screenPosition)
    {
        Stage.Input.Move(screenPosition);
        PlayFrame();
    }

    protected static void Release()
    {
        Stage.Input.Release(Stage.Input.PointerPosition);
        PlayFrame();
    }

    protected static void Tap(Node node) => Tap(GetScreenPosition(node));

    protected static void Tap(Vec2 screenPosition)
    {
        Press(screenPosition);
        Release();
    }

    protected static void Drag(Vec2 from, Vec2 to, int frames = 10, float rest = 0)
    {
        Press(from);
        for (var i = 1; i <= frames; i++) Move(Vec2.Lerp(from, to, i / (float)frames));
        PlayFor(rest);
        Release();
    }

    public virtual void Dispose()
    {
        Stage.Close();
        Log.Written -= OnLog;
        Directory.Delete(DataFolder, recursive: true);
        Assert.True(errors.Count == 0, string.Join("\n", errors));
        GC.SuppressFinalize(this);
    }

    private void OnLog(LogLevel level, string text, Exception? error)
    {
        if (level != LogLevel.Error) return;
        lock (errors) errors.Add(error is null ? text : text + "\n" + error);
    }
}
