namespace Quillet.Game;

/// <summary>
/// Runs slow work on background threads, and returns to the main thread for the results. Background threads must not use nodes or raise events.
/// </summary>
public sealed partial class Loom : Component
{
    private const int MaxWorkers = 8;

    /// <summary>How long the game waits for background threads when it closes.</summary>
    private static readonly TimeSpan QuitTimeout = TimeSpan.FromSeconds(2);

    private static readonly PerStage<Loom> CurrentPerStage = new(static () => Stage.Persistent.Add(new Node("Loom")).Add<Loom>());
    private static int workerCount;

    public static Loom Current => CurrentPerStage.Value;

    /// <summary>Whether a background thread is still working.</summary>
    public static bool IsBusy => Volatile.Read(ref workerCount) > 0;

    /// <summary>Runs an action on a background thread. If all threads are busy, this method waits until one is free.</summary>
    public static void RunAsync(Action work)
    {
        // Create the component now. It waits for the background threads when the game closes.
        _ = Current;
        while (Volatile.Read(ref workerCount) >= MaxWorkers) Thread.Sleep(1);
        Interlocked.Increment(ref workerCount);
        ThreadPool.QueueUserWorkItem(static work => RunOnWorker(work), work, preferLocal: false);
    }

    /// <summary>
    /// Calls an action on the main thread. Without a delay, this method can be called from any thread; with a delay, only from the main thread.
    /// </summary>
    /// <param name="delay">How long to wait, in seconds. 0 calls the action in the next frame.</param>
    public static void QueueOnMainThread(Action action, float delay = 0)
    {
        if (delay == 0) Stage.Post(action);
        else Current.After(delay, action);
    }

    /// <summary>Waits for the background threads before the program ends, because one of them may still be saving a file.</summary>
    protected override void OnQuit() => WaitForWorkers();

    /// <summary>
    /// Waits for the background threads again, because the results of earlier work may have started new work. No thread may continue after the game
    /// has closed.
    /// </summary>
    protected override void OnDestroy() => WaitForWorkers();

    private static void WaitForWorkers()
    {
        if (!SpinWait.SpinUntil(static () => !IsBusy, QuitTimeout))
            Log.Warn($"The game is closed while a worker thread is still busy after {QuitTimeout.TotalSeconds} seconds");
    }

    private static void RunOnWorker(Action work)
    {
        try { work(); }
        catch (Exception error) { Log.Error($"Work in the background failed: {error.Message}", error); }
        finally { Interlocked.Decrement(ref workerCount); }
    }
}
