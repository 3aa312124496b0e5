namespace Quillet.Game;

public interface ITask
{
    void Start();
    void Stop();
    void Update(float elapseSeconds);
}

/// <summary>Lets only so many tasks work at a time, and starts one a frame at most.</summary>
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
        // A task that leaves during its own update ends the walk; those behind it go on in the next frame.
        for (var i = 0; i < m_WorkingTasks.Count; i++)
        {
            var task = m_WorkingTasks[i];
            task.Update(elapseSeconds);
            if (i >= m_WorkingTasks.Count || m_WorkingTasks[i] != task) return;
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
