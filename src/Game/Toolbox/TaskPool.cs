namespace Quillet.Game;

public interface ITask
{
    void Start();
    void Stop();
    void Update(float elapseSeconds);
}

/// <summary>Updates tasks, up to <see cref="MaxTasks"/> at the same time. Others wait. At most one task is started per frame.</summary>
public sealed class TaskPool<T> where T : class, ITask
{
    private readonly List<T> m_WorkingTasks = [];
    private readonly List<T> m_WaitTasks = [];

    public int MaxTasks { get; set; } = 5;

    public void AddTask(T task) => m_WaitTasks.Add(task);

    public void Update(float elapseSeconds)
    {
        if (m_WaitTasks.Count > 0 && m_WorkingTasks.Count < MaxTasks)
        {
            var next = m_WaitTasks[0];
            m_WaitTasks.RemoveAt(0);
            m_WorkingTasks.Add(next);
            next.Start();
        }
        for (var i = 0; i < m_WorkingTasks.Count; i++)
        {
            var task = m_WorkingTasks[i];
            task.Update(elapseSeconds);
            // If the update has removed the task, the indices have changed. The remaining tasks are updated in the next frame.
            var wasRemoved = i >= m_WorkingTasks.Count || m_WorkingTasks[i] != task;
            if (wasRemoved) return;
        }
    }

    public void RemoveTask(T task)
    {
        if (m_WorkingTasks.Remove(task)) task.Stop();
        else m_WaitTasks.Remove(task);
    }

    public void ClearAllTask()
    {
        foreach (var task in m_WorkingTasks) task.Stop();
        m_WorkingTasks.Clear();
        m_WaitTasks.Clear();
    }
}
