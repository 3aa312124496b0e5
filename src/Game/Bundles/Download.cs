namespace Quillet.Game;

/// <summary>A download, or a group of downloads. A coroutine can wait for its end and then read the result.</summary>
public sealed class Download : IDownloadListener, IWaitable
{
    public bool IsDone { get; private set; }

    /// <summary>The error message; null if the download hasn't failed.</summary>
    public string? Error { get; private set; }

    public byte[] Bytes { get; private set; } = [];

    void IDownloadListener.OnSuccess(int transactionId, byte[] bytes)
    {
        IsDone = true;
        Bytes = bytes;
    }

    void IDownloadListener.OnError(int transactionId, string errorMessage)
    {
        IsDone = true;
        Error = errorMessage;
    }

    /// <summary>Parses the downloaded JSON. Returns null if the download has failed or the JSON is invalid.</summary>
    public T? ParseJson<T>() where T : class
    {
        try { return StoredJson.Deserialize<T>(System.Text.Encoding.UTF8.GetString(Bytes)); }
        catch (Newtonsoft.Json.JsonException) { return null; }
    }
}
