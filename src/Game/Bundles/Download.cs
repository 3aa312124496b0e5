namespace Quillet.Game;

/// <summary>The result of a download or a group of downloads. A coroutine can wait for it.</summary>
public sealed class Download : IDownloadListener, IWaitable
{
    public bool IsDone { get; private set; }

    /// <summary>Null if there was no error.</summary>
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

    /// <summary>Returns the downloaded JSON as an object, or null if it isn't valid or the download has failed.</summary>
    public T? ParseJson<T>() where T : class
    {
        try { return StoredJson.Deserialize<T>(System.Text.Encoding.UTF8.GetString(Bytes)); }
        catch (Newtonsoft.Json.JsonException) { return null; }
    }
}
