namespace Quillet.Game;

/// <summary>Told once how a download, or a whole group of them, ended.</summary>
public interface IDownloadListener
{
    void OnError(int transactionId, string errorMessage);
    void OnSuccess(int transactionId, byte[] bytes);
}

/// <summary>An address, and the file that it is kept as.</summary>
public sealed record MultiDownloadMeta(string url, string location);

/// <summary>Downloads files, five at a time at most. A group succeeds when all of it has, and fails with the first that does.</summary>
public sealed class KFDownloadManager : MonoSingleton<KFDownloadManager>
{
    private readonly TaskPool<DownloadTask> m_DownloadTasks = new();
    private int lastTask, m_MultiTaskId;

    public void Execute(float seconds) => m_DownloadTasks.Update(seconds);
    /// <summary>Ends all of them without a word.</summary>
    public void Shut() => m_DownloadTasks.ClearAllTask();

    public int GetBytes(IDownloadListener? listener, string url, int timeout, string location = "", bool isBuffer = true) =>
        Add(listener, url, null, location, isBuffer, timeout);
    public int PostBytes(IDownloadListener? listener, string url, IReadOnlyList<(string Name, string Value)> formFields, int timeout, bool isBuffer = true) =>
        Add(listener, url, formFields, "", isBuffer, timeout);

    public int GetBytes(IDownloadListener listener, IReadOnlyList<string> listUrl, int timeout, bool isBuffer = true) =>
        AddGroup(listener, [.. listUrl.Select(static url => new MultiDownloadMeta(url, ""))], null, isBuffer, timeout);
    public int GetBytes(IDownloadListener listener, IReadOnlyList<MultiDownloadMeta> metas, int timeout) =>
        AddGroup(listener, [.. metas.Select(static meta => meta with { location = "Buffer/" + meta.location })], null, isBuffer: true, timeout);
    public int PostBytes(IDownloadListener listener, IReadOnlyList<string> listUrl, IReadOnlyList<(string Name, string Value)> formFields,
        int timeout, bool isBuffer = true) =>
        AddGroup(listener, [.. listUrl.Select(static url => new MultiDownloadMeta(url, ""))], formFields, isBuffer, timeout);

    private int Add(IDownloadListener? listener, string url, IReadOnlyList<(string Name, string Value)>? form, string location, bool isBuffer, int timeout)
    {
        var task = new DownloadTask(++lastTask, url, timeout)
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
        var id = ++m_MultiTaskId;
        var left = new List<DownloadTask>();
        foreach (var meta in metas)
            left.Add(new DownloadTask(++lastTask, meta.url, timeout) { FormFields = form, Location = meta.location, IsBuffer = isBuffer, OnCompleted = OnEnded });
        foreach (var task in left) m_DownloadTasks.AddTask(task);
        return id;

        void OnEnded(DownloadTask task, byte[] bytes, string? error)
        {
            if (!left.Remove(task)) return;
            m_DownloadTasks.RemoveTask(task);
            if (error is null)
            {
                if (left.Count == 0) listener.OnSuccess(id, bytes);
                return;
            }
            foreach (var other in left) m_DownloadTasks.RemoveTask(other);
            left.Clear();
            listener.OnError(id, error);
        }
    }
}
