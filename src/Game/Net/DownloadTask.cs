namespace Quillet.Game;

/// <summary>Downloads one address. By default the result is stored as a file, and a file from an earlier download is used instead of a request.</summary>
public sealed class DownloadTask(int transactionId, string url, int timeoutSeconds) : ITask
{
    private Request? request;

    public int TransactionId => transactionId;

    /// <summary>If set, the request is a POST with this form.</summary>
    public IReadOnlyList<(string Name, string Value)>? FormFields { get; init; }

    /// <summary>The name of the file, with its subfolders if there are any. If empty, the name is taken from the address.</summary>
    public string Location { get; init; } = "";

    /// <summary>Whether to store the result as a file.</summary>
    public bool IsBuffer { get; init; } = true;

    /// <summary>Called once when the download has ended, with its bytes or with an error message.</summary>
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

    /// <summary>Returns a path in the folder for downloads, or null if the name is invalid. Names can't lead out of the folder.</summary>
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
