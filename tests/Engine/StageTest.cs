using System.Globalization;

[assembly: CollectionBehavior(DisableTestParallelization = true)]

namespace Quillet.Tests;

/// <summary>A test on a stage of its own: no window, a fresh data folder, a clock that only the test moves.</summary>
public abstract class StageTest : IDisposable
{
    protected const float FrameTime = 1 / 60f;

    private readonly List<string> errors = [];

    /// <summary>The player's country is none, wherever the tests run.</summary>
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

    /// <summary>The lines logged as errors so far; a test that expects some clears them.</summary>
    protected IList<string> Errors => errors;

    protected string DataFolder { get; } = Directory.CreateTempSubdirectory("quillet-test-").FullName;

    protected virtual StageOptions Options => new()
    {
        DataFolder = DataFolder,
        Headless = true,
        Seed = 1,
        Now = new DateTimeOffset(2026, 3, 4, 12, 0, 0, TimeSpan.Zero),
    };

    /// <summary>The time on the player's wall is universal time, until a test moves the player.</summary>
    protected void OpenStage()
    {
        Stage.Open(Options);
        Stage.Clock.Zone = TimeZoneInfo.Utc;
    }

    /// <summary>Ends the program in good order and starts it again on the same data.</summary>
    protected void Restart()
    {
        Stage.Close();
        OpenStage();
    }

    /// <summary>One frame.</summary>
    protected static void PlayFrame(float seconds = FrameTime)
    {
        // On a busy computer hundreds of frames would pass before an answer comes.
        if (Stage.Web.HasPendingRequests || Loom.IsBusy) Thread.Sleep(1);
        Stage.Update(seconds);
        Stage.EndFrame();
    }

    /// <summary>As many frames as fill that time.</summary>
    protected static void PlayFor(float seconds)
    {
        for (var left = seconds; left > 1e-4f; left -= FrameTime) PlayFrame(Math.Min(left, FrameTime));
    }

    /// <summary>Frames until something has come that takes its own time: an answer, a worker. On a busy computer that can be long.</summary>
    /// <param name="frame">In seconds; 0 where nothing else may come before.</param>
    protected static void PlayUntil(Func<bool> come, float frame = FrameTime) => Assert.True(SpinWait.SpinUntil(() =>
    {
        PlayFrame(frame);
        return come();
    }, 60_000));

    // ---- a hand ----

    /// <summary>Where a node is on the screen.</summary>
    protected static Vec2 GetScreenPosition(Node node) => Stage.UiCamera.ToScreen(node.ToWorld(node.Rect.Center));

    protected static void Press(Vec2 screen)
    {
        Stage.Input.Press(screen);
        PlayFrame();
    }

    protected static void Move(Vec2 screen)
    {
        Stage.Input.Move(screen);
        PlayFrame();
    }

    protected static void Release()
    {
        Stage.Input.Release(Stage.Input.PointerPosition);
        PlayFrame();
    }

    protected static void Tap(Node node) => Tap(GetScreenPosition(node));

    protected static void Tap(Vec2 screen)
    {
        Press(screen);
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
