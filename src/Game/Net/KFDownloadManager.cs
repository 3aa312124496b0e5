namespace Quillet.Game;

/// <summary>Notified once when a download or a group of downloads has ended.</summary>
public interface IDownloadListener
{
    void OnError(int transactionId, string errorMessage);
    void OnSuccess(int transactionId, byte[] bytes);
}

/// <param name="location">The name of the file in which the download is stored.</param>
public sealed record MultiDownloadMeta(string url, string location);

/// <summary>Downloads files, at most five at the same time. A group succeeds when all its downloads have, and fails as soon as one of them does.</summary>
public sealed class KFDownloadManager : MonoSingleton<KFDownloadManager>
{
    private readonly TaskPool<DownloadTask> m_DownloadTasks = new();
    private int lastTaskId, m_MultiTaskId;

    public void Execute(float seconds) => m_DownloadTasks.Update(seconds);

    /// <summary>Cancels all downloads without notifying their listeners.</summary>
    public void Shut() => m_DownloadTasks.ClearAllTask();

    public int GetBytes(IDownloadListener? listener, string url, int timeout, string location = "", bool storesFile = true) =>
        Add(listener, url, null, location, storesFile, timeout);
    public int PostBytes(IDownloadListener? listener, string url, IReadOnlyList<(string Name, string Value)> formFields, int timeout, bool storesFile = true) =>
        Add(listener, url, formFields, "", storesFile, timeout);

    public int GetBytes(IDownloadListener listener, IReadOnlyList<string> listUrl, int timeout, bool storesFile = true) =>
        AddGroup(listener, [.. listUrl.Select(static url => new MultiDownloadMeta(url, ""))], null, storesFile, timeout);
    public int GetBytes(IDownloadListener listener, IReadOnlyList<MultiDownloadMeta> metas, int timeout) =>
        AddGroup(listener, [.. metas.Select(static meta => meta with { location = "Buffer/" + meta.location })], null, isBuffer: true, timeout);
    public int PostBytes(IDownloadListener listener, IReadOnlyList<string> listUrl, IReadOnlyList<(string Name, string Value)> formFields,
        int timeout, bool storesFile = true) =>
        AddGroup(listener, [.. listUrl.Select(static url => new MultiDownloadMeta(url, ""))], formFields, storesFile, timeout);

    private int Add(IDownloadListener? listener, string url, IReadOnlyList<(string Name, string Value)>? form, string location, bool isBuffer, int timeout)
    {
        lastTaskId++;
        var task = new DownloadTask(lastTaskId, url, timeout)
        {
            FormFields = form, Location = location, IsBuffer = isBuffer,
            OnCompleted = (task, bytes, error) =>
            {
                m_DownloadTasks.RemoveTask(task);
                if (error is null) listener?.OnSuccess(task.TransactionId, bytes);
                else listener?.OnError(task.TransactionId, error);
            },
        };
        m_DownloadTasks.AddTask(task);
        return task.TransactionId;
    }

    private int AddGroup(IDownloadListener listener, IReadOnlyList<MultiDownloadMeta> metas,
        IReadOnlyList<(string Name, string Value)>? form, bool isBuffer, int timeout)
    {
        m_MultiTaskId++;
        var groupId = m_MultiTaskId;
        var openTasks = new List<DownloadTask>();
        foreach (var meta in metas)
        {
            lastTaskId++;
            openTasks.Add(new DownloadTask(lastTaskId, meta.url, timeout)
            {
                FormFields = form, Location = meta.location, IsBuffer = isBuffer, OnCompleted = OnTaskCompleted,
            });
        }
        foreach (var task in openTasks) m_DownloadTasks.AddTask(task);
        return groupId;

        void OnTaskCompleted(DownloadTask task, byte[] bytes, string? error)
        {
            if (!openTasks.Remove(task)) return;
            m_DownloadTasks.RemoveTask(task);
            if (error is null)
            {
                if (openTasks.Count == 0) listener.OnSuccess(groupId, bytes);
                return;
            }
            foreach (var other in openTasks) m_DownloadTasks.RemoveTask(other);
            openTasks.Clear();
            listener.OnError(groupId, error);
        }
    }
}
