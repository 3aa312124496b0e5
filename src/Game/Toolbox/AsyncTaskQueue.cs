namespace Quillet.Game;

public enum AsyncTaskState { none, start, waiting, done, fail }

/// <summary>One step of an ordered queue. Its body must report, now or later, that it is done or has failed.</summary>
public sealed class AsyncTask(int order, Action<AsyncTask>? body)
{
    public AsyncTaskQueue? parentQueue { get; internal set; }
    public int order { get; } = order;
    public AsyncTaskState State { get; internal set; }

    internal bool IsOver => State is AsyncTaskState.done or AsyncTaskState.fail;

    internal void Run()
    {
        State = AsyncTaskState.start;
        body?.Invoke(this);
    }
}

/// <summary>
/// Slots for what different features want to show at the same moment: each waits until those before it are over.
/// The queue is never reset, so a slot that is over stays so for the rest of the run.
/// </summary>
public sealed class AsyncTaskQueue(string name, int count)
{
    private readonly AsyncTask?[] tasks = new AsyncTask?[count];

    public string name { get; } = name;

    /// <summary>Takes the place of what was in the task's slot.</summary>
    public bool AddAsyncTask(AsyncTask? task)
    {
        if (task is null || !Holds(task.order)) return false;
        task.parentQueue = this;
        tasks[task.order] = task;
        if (tasks.Take(task.order).All(static earlier => earlier is { IsOver: true })) task.Run();
        else task.State = AsyncTaskState.waiting;
        return true;
    }

    /// <summary>Ends a slot, also one that no task was ever added to, and starts the next one if it waits.</summary>
    public void OnTaskFinished(int index, AsyncTaskState state)
    {
        if (!Holds(index)) return;
        (tasks[index] ??= new AsyncTask(index, null)).State = state;
        if (GetAsyncTask(index + 1) is { State: AsyncTaskState.waiting } next) next.Run();
    }

    public AsyncTask? GetAsyncTask(int index) => Holds(index) ? tasks[index] : null;

    /// <summary>Starts the first task that waits, if all before it are over.</summary>
    public void Check()
    {
        if (Array.Find(tasks, static task => task is not { IsOver: true }) is { State: AsyncTaskState.waiting } next) next.Run();
    }

    private bool Holds(int index) => index >= 0 && index < tasks.Length;
}
