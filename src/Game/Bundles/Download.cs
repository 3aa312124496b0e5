namespace Quillet.Game;

/// <summary>A download, or a group of them, that a routine can wait for.</summary>
public sealed class Download : IDownloadListener, IWaitable
{
    public bool IsDone { get; private set; }
    /// <summary>What went wrong.</summary>
    public string? Error { get; private set; }
    public byte[] Bytes { get; private set; } = [];

    void IDownloadListener.OnSuccess(int transactionId, byte[] bytes) => (IsDone, Bytes) = (true, bytes);
    void IDownloadListener.OnError(int transactionId, string errorMessage) => (IsDone, Error) = (true, errorMessage);

    /// <summary>Null if nothing came that can be read.</summary>
    public T? Read<T>() where T : class
    {
        try { return StoredJson.Deserialize<T>(System.Text.Encoding.UTF8.GetString(Bytes)); }
        catch (Newtonsoft.Json.JsonException) { return null; }
    }
}
