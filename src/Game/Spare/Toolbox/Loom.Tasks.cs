namespace Quillet.Game;

// Runs queued actions one by one, and runs actions and coroutines as tasks.
public sealed partial class Loom
{
    private readonly Queue<Action> frameQueue = new();

    /// <summary>Creates the component, unless it exists already.</summary>
    public static void Initialize() => _ = Current;

    /// <summary>Adds an action to a queue. The queue calls one action per frame.</summary>
    public static void EnqueueForFrame(Action action) => Current.frameQueue.Enqueue(action);

    /// <summary>Calls an action on the current thread, and returns a task that is already completed.</summary>
    public static Task<bool> RunAsTask(Action action)
    {
        action();
        return Task.FromResult(true);
    }

    /// <summary>
    /// Runs a coroutine, and returns a task that ends together with it. If the coroutine fails or is stopped, the task is cancelled.
    /// </summary>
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

    private static IEnumerator<Wait> Run(IEnumerator<Wait> routine, TaskCompletionSource<bool> completion)
    {
        try
        {
            yield return Wait.For(routine);
            completion.SetResult(true);
        }
        // If the task already has a result, cancelling it has no effect.
        finally { completion.TrySetCanceled(); }
    }
}
