namespace Quillet.Game;

using FormFields = IReadOnlyList<(string Name, string Value)>;

/// <summary>Receives the result of a download or of a group of downloads: either one success or one error.</summary>
public interface IDownloadListener
{
    void OnError(int transactionId, string errorMessage);

    /// <param name="bytes">The content of the file. For a group, this is the file that was completed last.</param>
    void OnSuccess(int transactionId, byte[] bytes);
}

/// <summary>A file to download as part of a group.</summary>
/// <param name="Location">The name under which the download is stored.</param>
public sealed record MultiDownloadMeta(string Url, string Location);

/// <summary>Downloads files, up to five at the same time. A group of downloads fails as soon as one of its files fails.</summary>
public sealed partial class KFDownloadManager : MonoSingleton<KFDownloadManager>
{
    private readonly TaskPool<DownloadTask> tasks = new();
    private int lastTaskId, lastGroupId;

    public void Execute(float seconds) => tasks.Update(seconds);

    /// <summary>Cancels all downloads without notifying their listeners.</summary>
    public void Shut() => tasks.ClearAllTask();

    // These methods start a download and return its id. The listener receives the same id with the result.

    public int GetBytes(IDownloadListener? listener, string url, int timeoutSeconds, string location = "", bool storesFile = true) =>
        Add(listener, url, formFields: null, location, storesFile, timeoutSeconds);

    public int PostBytes(IDownloadListener? listener, string url, FormFields formFields, int timeoutSeconds, bool storesFile = true) =>
        Add(listener, url, formFields, "", storesFile, timeoutSeconds);

    public int GetBytes(IDownloadListener listener, IReadOnlyList<string> urls, int timeoutSeconds, bool storesFile = true) =>
        AddGroup(listener, [.. urls.Select(static url => new MultiDownloadMeta(url, ""))], storesFile, timeoutSeconds);

    /// <summary>Downloads a group of files into the folder "Buffer". Returns the id of the group.</summary>
    public int GetBytes(IDownloadListener listener, IReadOnlyList<MultiDownloadMeta> files, int timeoutSeconds) =>
        AddGroup(listener, [.. files.Select(static file => file with { Location = "Buffer/" + file.Location })], storesFile: true, timeoutSeconds);

    private int Add(IDownloadListener? listener, string url, FormFields? formFields, string location, bool storesFile, int timeoutSeconds)
    {
        var task = CreateTask(url, formFields, location, storesFile, timeoutSeconds, OnTaskCompleted);
        tasks.AddTask(task);
        return task.TransactionId;

        void OnTaskCompleted(DownloadTask completedTask, byte[] bytes, string? error)
        {
            tasks.RemoveTask(completedTask);
            if (error is null) listener?.OnSuccess(completedTask.TransactionId, bytes);
            else listener?.OnError(completedTask.TransactionId, error);
        }
    }

    private int AddGroup(
        IDownloadListener listener, IReadOnlyList<MultiDownloadMeta> files, bool storesFile, int timeoutSeconds, FormFields? formFields = null)
    {
        lastGroupId++;
        var groupId = lastGroupId;
        var openTasks = new List<DownloadTask>();
        foreach (var file in files) openTasks.Add(CreateTask(file.Url, formFields, file.Location, storesFile, timeoutSeconds, OnTaskCompleted));
        foreach (var task in openTasks) tasks.AddTask(task);
        return groupId;

        void OnTaskCompleted(DownloadTask task, byte[] bytes, string? error)
        {
            if (!openTasks.Remove(task)) return;
            tasks.RemoveTask(task);
            if (error is not null)
            {
                foreach (var other in openTasks) tasks.RemoveTask(other);
                openTasks.Clear();
                listener.OnError(groupId, error);
            }
            else if (openTasks.Count == 0) listener.OnSuccess(groupId, bytes);
        }
    }

    private DownloadTask CreateTask(
        string url, FormFields? formFields, string location, bool storesFile, int timeoutSeconds, Action<DownloadTask, byte[], string?> onCompleted)
    {
        lastTaskId++;
        return new(lastTaskId, url, timeoutSeconds)
        {
            FormFields = formFields, Location = location, IsBuffer = storesFile, OnCompleted = onCompleted,
        };
    }
}
