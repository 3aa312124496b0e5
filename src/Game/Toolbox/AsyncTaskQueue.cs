namespace Quillet.Game;

public enum AsyncTaskState { None, Running, Waiting, Done, Failed }

/// <summary>
/// A task in an <see cref="AsyncTaskQueue"/>. Its body must call <see cref="AsyncTaskManager.OnAsyncTaskDone"/> or
/// <see cref="AsyncTaskManager.OnAsyncTaskFail"/> when it has ended.
/// </summary>
public sealed class AsyncTask(int order, Action<AsyncTask>? body)
{
    public AsyncTaskQueue? ParentQueue { get; internal set; }
    public int Order { get; } = order;
    public AsyncTaskState State { get; internal set; }

    internal bool IsOver => State is AsyncTaskState.Done or AsyncTaskState.Failed;

    internal void Run()
    {
        State = AsyncTaskState.Running;
        body?.Invoke(this);
    }
}

/// <summary>
/// Runs the tasks of different features in a fixed order. Each task has a slot, and waits until the tasks in all earlier slots have ended. A slot
/// counts as ended until a new task is put into it.
/// </summary>
public sealed class AsyncTaskQueue(string name, int count)
{
    private readonly AsyncTask?[] tasks = new AsyncTask?[count];

    public string Name { get; } = name;

    /// <summary>Puts a task into its slot, and replaces the previous one. Runs the task at once if all earlier slots have ended.</summary>
    public bool AddAsyncTask(AsyncTask? task)
    {
        if (task is null || !HasSlot(task.Order)) return false;
        task.ParentQueue = this;
        tasks[task.Order] = task;
        if (tasks.Take(task.Order).All(static earlier => earlier is { IsOver: true })) task.Run();
        else task.State = AsyncTaskState.Waiting;
        return true;
    }

    /// <summary>Marks a slot as ended, even if it contains no task. Then runs the task in the next slot if there is one.</summary>
    public void OnTaskFinished(int index, AsyncTaskState state)
    {
        if (!HasSlot(index)) return;
        (tasks[index] ??= new AsyncTask(index, null)).State = state;
        if (FindTask(index + 1) is { State: AsyncTaskState.Waiting } next) next.Run();
    }

    public AsyncTask? FindTask(int index) => HasSlot(index) ? tasks[index] : null;

    /// <summary>Runs the first task that is waiting, if all slots before it have ended.</summary>
    public void Check()
    {
        if (Array.Find(tasks, static task => task is not { IsOver: true }) is { State: AsyncTaskState.Waiting } next) next.Run();
    }

    private bool HasSlot(int index) => index >= 0 && index < tasks.Length;
}
