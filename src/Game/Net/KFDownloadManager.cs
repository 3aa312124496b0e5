namespace Quillet.Game;

/// <summary>The downloads under way.</summary>
public sealed class KFDownloadManager : MonoSingleton<KFDownloadManager>
{
    private readonly TaskPool<ITask> m_DownloadTasks = new();

    public void Execute(float seconds) => m_DownloadTasks.Update(seconds);
    public void Shut() => m_DownloadTasks.ClearAllTask();
}
