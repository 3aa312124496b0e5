namespace Quillet.Game;

/// <summary>
/// Runs blocking work on up to eight worker threads, and passes results back to the main thread. Workers must not use nodes or the event bus.
/// </summary>
public sealed class Loom : Component
{
    private const int MaxWorkers = 8;

    /// <summary>How long the game waits for workers when it is closed.</summary>
    private static readonly TimeSpan QuitTimeout = TimeSpan.FromSeconds(2);

    private static readonly PerStage<Loom> CurrentPerStage = new(static () => Stage.Persistent.Add(new Node("Loom")).Add<Loom>());
    private static int workerCount;

    private readonly Queue<Action> frameQueue = new();

    public static Loom Current => CurrentPerStage.Value;

    /// <summary>Whether a worker is still running.</summary>
    public static bool IsBusy => Volatile.Read(ref workerCount) > 0;

    public static void Initialize() => _ = Current;

    /// <summary>Starts an action on a worker thread. If all workers are busy, this blocks until one is free.</summary>
    public static void RunAsync(Action work)
    {
        Initialize();
        while (Volatile.Read(ref workerCount) >= MaxWorkers) Thread.Sleep(1);
        Interlocked.Increment(ref workerCount);
        ThreadPool.QueueUserWorkItem(static work => RunOnWorker(work), work, preferLocal: false);
    }

    /// <summary>
    /// Calls an action on the main thread. Without a delay, this method may be called from any thread; with a delay, only from the main thread.
    /// </summary>
    /// <param name="delay">In seconds. 0 for the next frame.</param>
    public static void QueueOnMainThread(Action action, float delay = 0)
    {
        if (delay == 0) Stage.Post(action);
        else Current.After(delay, action);
    }

    /// <summary>Adds an action to a queue. One action of the queue is called per frame.</summary>
    public static void EnqueueForFrame(Action action) => Current.frameQueue.Enqueue(action);

    /// <summary>Calls an action at once, and returns a completed task.</summary>
    public static Task<bool> RunAsTask(Action action)
    {
        action();
        return Task.FromResult(true);
    }

    /// <summary>Runs a coroutine and returns a task that completes with it. The task is cancelled if the coroutine fails or is stopped.</summary>
    public static Task<bool> RunAsTask(IEnumerator<Wait> routine)
    {
        var completion = new TaskCompletionSource<bool>();
        Current.StartCoroutine(Run(routine, completion));
        return completion.Task;
    }

    protected override void OnUpdate()
    {
        if (frameQueue.TryDequeue(out var action)) action();
    }

    /// <summary>Waits for the workers. One of them may be saving a file, which the end of the process would interrupt.</summary>
    protected override void OnQuit() => WaitForWorkers();

    /// <summary>Waits again, since the results of earlier work may have started more. No result may reach the next stage.</summary>
    protected override void OnDestroy() => WaitForWorkers();

    private static void WaitForWorkers()
    {
        if (!SpinWait.SpinUntil(static () => !IsBusy, QuitTimeout))
            Log.Warn($"The game is closed while a worker thread is still busy after {QuitTimeout.TotalSeconds} seconds");
    }

    private static IEnumerator<Wait> Run(IEnumerator<Wait> routine, TaskCompletionSource<bool> completion)
    {
        try
        {
            yield return Wait.For(routine);
            completion.SetResult(true);
        }
        // Has no effect if the result has been set.
        finally { completion.TrySetCanceled(); }
    }

    private static void RunOnWorker(Action work)
    {
        try { work(); }
        catch (Exception error) { Log.Error($"Work in the background failed: {error.Message}", error); }
        finally { Interlocked.Decrement(ref workerCount); }
    }
}
