namespace Quillet.Game;

/// <summary>Fetches one address, and keeps what it brings as a file unless told otherwise. A file that is there already is enough.</summary>
public sealed class DownloadTask(int transactionId, string url, int timeOut) : ITask
{
    private Request? request;

    public int TransactionId => transactionId;
    /// <summary>Sent with the request, which makes it a POST.</summary>
    public IReadOnlyList<(string Name, string Value)>? FormFields { get; init; }
    /// <summary>The file's name, also with folders before it; else the address gives it.</summary>
    public string Location { get; init; } = "";
    public bool IsBuffer { get; init; } = true;

    /// <summary>Called once, with the bytes or with what went wrong.</summary>
    public required Action<DownloadTask, byte[], string?> OnCompleted { get; init; }

    public void Start()
    {
        string? path = null;
        if (IsBuffer)
        {
            path = GetFilePath(Location);
            if (path is null)
            {
                OnCompleted(this, [], $"{url} has no file name");
                return;
            }
            if (File.Exists(path))
            {
                Read(path);
                return;
            }
        }
        if (timeOut <= 0)
        {
            OnCompleted(this, [], "time out");
            return;
        }
        request = Stage.Web.Send(new Request(url) { Form = FormFields, TimeOut = timeOut, SaveTo = path }, OnAnswer);
    }

    public void Stop() => request?.Abort();
    public void Update(float elapseSeconds) { }

    /// <summary>In the folder of downloads, wherever the name wants to lead.</summary>
    public string? GetFilePath(string fileName)
    {
        if (fileName == "") return XUtils.GetLocalPath(url);
        var parts = fileName.Trim('/').Split('/');
        return parts.All(SafeFile.IsSafeFileName) ? UPlayerPrefs.savepath + string.Join('/', parts) : null;
    }

    private void Read(string path)
    {
        var (bytes, error) = (Array.Empty<byte>(), default(string));
        try { bytes = File.ReadAllBytes(path); }
        catch (Exception fault) when (fault is IOException or UnauthorizedAccessException) { error = fault.Message; }
        OnCompleted(this, bytes, error);
    }

    private void OnAnswer(Request answer)
    {
        request = null;
        if (answer.Succeeded && answer.Bytes.Length > 0) OnCompleted(this, answer.Bytes, null);
        else OnCompleted(this, [], answer.Error ?? "The Bytes Length is 0 !!!");
    }
}
