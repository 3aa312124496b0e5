namespace Quillet.Game;

/// <summary>Receives the result of a download, or of a group of downloads. Only one of the methods is called, and only once.</summary>
public interface IDownloadListener
{
    void OnError(int transactionId, string errorMessage);
    void OnSuccess(int transactionId, byte[] bytes);
}

/// <summary>A file of a group of downloads.</summary>
/// <param name="Location">The name of the file in which the download is stored.</param>
public sealed record MultiDownloadMeta(string Url, string Location);

/// <summary>Downloads files, at most five at the same time. A group succeeds when all its downloads have, and fails as soon as one of them does.</summary>
public sealed class KFDownloadManager : MonoSingleton<KFDownloadManager>
{
    private readonly TaskPool<DownloadTask> tasks = new();
    private int lastTaskId, lastGroupId;

    public void Execute(float seconds) => tasks.Update(seconds);

    /// <summary>Cancels all downloads without notifying their listeners.</summary>
    public void Shut() => tasks.ClearAllTask();

    // These methods return the id that the listener receives. It belongs to the download, or to the whole group.

    public int GetBytes(IDownloadListener? listener, string url, int timeoutSeconds, string location = "", bool storesFile = true) =>
        Add(listener, url, formFields: null, location, storesFile, timeoutSeconds);

    public int PostBytes(
        IDownloadListener? listener, string url, IReadOnlyList<(string Name, string Value)> formFields, int timeoutSeconds, bool storesFile = true) =>
        Add(listener, url, formFields, "", storesFile, timeoutSeconds);

    public int GetBytes(IDownloadListener listener, IReadOnlyList<string> urls, int timeoutSeconds, bool storesFile = true) =>
        AddGroup(listener, [.. urls.Select(static url => new MultiDownloadMeta(url, ""))], storesFile, timeoutSeconds);

    /// <summary>Downloads files into the folder "Buffer".</summary>
    public int GetBytes(IDownloadListener listener, IReadOnlyList<MultiDownloadMeta> files, int timeoutSeconds) =>
        AddGroup(listener, [.. files.Select(static file => file with { Location = "Buffer/" + file.Location })], storesFile: true, timeoutSeconds);

    private int Add(
        IDownloadListener? listener, string url, IReadOnlyList<(string Name, string Value)>? formFields, string location, bool storesFile, int timeoutSeconds)
    {
        lastTaskId++;
        var task = new DownloadTask(lastTaskId, url, timeoutSeconds)
        {
            FormFields = formFields, Location = location, IsBuffer = storesFile,
            OnCompleted = (task, bytes, error) =>
            {
                tasks.RemoveTask(task);
                if (error is null) listener?.OnSuccess(task.TransactionId, bytes);
                else listener?.OnError(task.TransactionId, error);
            },
        };
        tasks.AddTask(task);
        return task.TransactionId;
    }

    private int AddGroup(IDownloadListener listener, IReadOnlyList<MultiDownloadMeta> files, bool storesFile, int timeoutSeconds)
    {
        lastGroupId++;
        var groupId = lastGroupId;
        var openTasks = new List<DownloadTask>();
        foreach (var file in files)
        {
            lastTaskId++;
            openTasks.Add(new DownloadTask(lastTaskId, file.Url, timeoutSeconds)
            {
                Location = file.Location, IsBuffer = storesFile, OnCompleted = OnTaskCompleted,
            });
        }
        foreach (var task in openTasks) tasks.AddTask(task);
        return groupId;

        void OnTaskCompleted(DownloadTask task, byte[] bytes, string? error)
        {
            if (!openTasks.Remove(task)) return;
            tasks.RemoveTask(task);
            if (error is null)
            {
                if (openTasks.Count == 0) listener.OnSuccess(groupId, bytes);
                return;
            }
            foreach (var other in openTasks) tasks.RemoveTask(other);
            openTasks.Clear();
            listener.OnError(groupId, error);
        }
    }
}
