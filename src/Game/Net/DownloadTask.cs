namespace Quillet.Game;

/// <summary>Downloads a file and stores it. If the file already exists from an earlier download, no request is sent.</summary>
public sealed class DownloadTask(int transactionId, string url, int timeoutSeconds) : ITask
{
    private Request? request;

    public int TransactionId => transactionId;

    /// <summary>The fields of a form to send. If null, the request is a GET; otherwise it is a POST.</summary>
    public IReadOnlyList<(string Name, string Value)>? FormFields { get; init; }

    /// <summary>The name under which the download is stored. It can include subfolders. If empty, the name is taken from the address.</summary>
    public string Location { get; init; } = "";

    /// <summary>Whether to store the download as a file.</summary>
    public bool IsBuffer { get; init; } = true;

    /// <summary>Called once, when the download has ended. Receives the downloaded bytes, or an error message.</summary>
    public required Action<DownloadTask, byte[], string?> OnCompleted { get; init; }

    public void Start()
    {
        var path = IsBuffer ? FindFilePath(Location) : null;
        if (IsBuffer && path is null) OnCompleted(this, [], $"{url} has no file name");
        else if (File.Exists(path)) ReadFile(path);
        else if (timeoutSeconds <= 0) OnCompleted(this, [], "time out");
        else request = Stage.Web.Send(new Request(url) { Form = FormFields, TimeoutSeconds = timeoutSeconds, SaveTo = path }, OnResponse);
    }

    public void Stop() => request?.Abort();
    public void Update(float deltaTime) { }

    /// <summary>Returns the path at which to store the download; null if the name is invalid or leads out of the folder for downloads.</summary>
    private string? FindFilePath(string fileName)
    {
        if (fileName == "") return XUtils.GetLocalPath(url);
        var parts = fileName.Trim('/').Split('/');
        return parts.All(SafeFile.IsSafeFileName) ? UPlayerPrefs.DownloadFolder + string.Join('/', parts) : null;
    }

    private void ReadFile(string path)
    {
        byte[] bytes = [];
        string? errorMessage = null;
        try { bytes = File.ReadAllBytes(path); }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException) { errorMessage = error.Message; }
        OnCompleted(this, bytes, errorMessage);
    }

    private void OnResponse(Request response)
    {
        request = null;
        if (response.Succeeded && response.Bytes.Length > 0) OnCompleted(this, response.Bytes, null);
        else OnCompleted(this, [], response.Error ?? "The Bytes Length is 0 !!!");
    }
}
