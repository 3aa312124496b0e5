namespace Quillet.Game;

/// <summary>
/// The bridge to other threads: blocking work goes to at most eight workers, its results come back to the main
/// thread in the next frame. Workers touch neither nodes nor the event bus.
/// </summary>
public sealed class Loom : Component
{
    private const int maxThreads = 8;
    private static readonly TimeSpan LongestFarewell = TimeSpan.FromSeconds(2);

    private static readonly PerStage<Loom> _current = new(static () => Stage.Persistent.Add(new Node("Loom")).Add<Loom>());
    private static int numThreads;

    private readonly Queue<Action> frameQueue = new();

    public static Loom Current => _current.Value;

    /// <summary>Whether a worker is still at it.</summary>
    public static bool IsBusy => Volatile.Read(ref numThreads) > 0;

    public static void Initialize() => _ = Current;

    /// <summary>Starts the work on a worker. While all of them are busy the main thread waits.</summary>
    public static void RunAsync(Action work)
    {
        Initialize();
        while (Volatile.Read(ref numThreads) >= maxThreads) Thread.Sleep(1);
        Interlocked.Increment(ref numThreads);
        ThreadPool.QueueUserWorkItem(static work => Work(work), work, preferLocal: false);
    }

    /// <summary>Calls on the main thread, in the next frame or after the delay. Without one, any thread may ask for it.</summary>
    public static void QueueOnMainThread(Action action, float delay = 0)
    {
        if (delay == 0) Stage.Post(action);
        else Current.After(delay, action);
    }

    /// <summary>Calls in a frame of its own, after those that were added before.</summary>
    public static void AddFrameQueue(Action action) => Current.frameQueue.Enqueue(action);

    /// <summary>Calls at once.</summary>
    public static Task<bool> RunUITask(Action action)
    {
        action();
        return Task.FromResult(true);
    }

    /// <summary>Ends on the main thread with the routine; it is cancelled when the routine fails or is stopped.</summary>
    public static Task<bool> RunUITask(IEnumerator<Wait> routine)
    {
        var ended = new TaskCompletionSource<bool>();
        Current.StartCoroutine(Finish(routine, ended));
        return ended.Task;
    }

    protected override void OnUpdate()
    {
        if (frameQueue.TryDequeue(out var action)) action();
    }

    /// <summary>A file that is being saved must not be cut off by the end of the process.</summary>
    protected override void OnQuit() => WaitForWorkers();

    /// <summary>What was handed back last may have started more, whose results must not reach the next stage.</summary>
    protected override void OnDestroy() => WaitForWorkers();

    private static void WaitForWorkers()
    {
        if (!SpinWait.SpinUntil(static () => !IsBusy, LongestFarewell))
            Log.Warn("The game ends while a worker is still busy");
    }

    private static IEnumerator<Wait> Finish(IEnumerator<Wait> routine, TaskCompletionSource<bool> ended)
    {
        try
        {
            yield return Wait.For(routine);
            ended.SetResult(true);
        }
        finally { ended.TrySetCanceled(); }
    }

    private static void Work(Action work)
    {
        try { work(); }
        catch (Exception error) { Log.Error($"A worker failed: {error.Message}", error); }
        finally { Interlocked.Decrement(ref numThreads); }
    }
}
