namespace Quillet.Game;

public interface ITask
{
    void Start();
    void Stop();
    void Update(float deltaTime);
}

/// <summary>
/// Runs several tasks at the same time, but at most <see cref="MaxTasks"/>. Further tasks wait until one has ended. Starts at most one task per
/// frame.
/// </summary>
public sealed class TaskPool<T> where T : class, ITask
{
    private readonly List<T> runningTasks = [];
    private readonly List<T> waitingTasks = [];

    public int MaxTasks { get; set; } = 5;

    public void AddTask(T task) => waitingTasks.Add(task);

    public void Update(float deltaTime)
    {
        if (waitingTasks.Count > 0 && runningTasks.Count < MaxTasks)
        {
            var next = waitingTasks[0];
            waitingTasks.RemoveAt(0);
            runningTasks.Add(next);
            next.Start();
        }
        for (var i = 0; i < runningTasks.Count; i++)
        {
            var task = runningTasks[i];
            task.Update(deltaTime);
            // The update may have removed the task from the list. Stop then, because the indices have changed, and continue in the next frame.
            var wasRemoved = i >= runningTasks.Count || runningTasks[i] != task;
            if (wasRemoved) return;
        }
    }

    public void RemoveTask(T task)
    {
        if (runningTasks.Remove(task)) task.Stop();
        else waitingTasks.Remove(task);
    }

    public void ClearAllTask()
    {
        foreach (var task in runningTasks) task.Stop();
        runningTasks.Clear();
        waitingTasks.Clear();
    }
}
