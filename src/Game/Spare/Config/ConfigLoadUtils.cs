namespace Quillet.Game;

/// <summary>Downloads a text for an object. The callback is only called if the object still exists.</summary>
public sealed class ConfigLoadUtils(EngineObject? owner)
{
    private EngineObject? currentOwner = owner;
    private Action<bool, string>? callback;

    /// <param name="callback">Called with whether the download has succeeded, and the text.</param>
    public void Download(string url, Action<bool, string> callback, EngineObject? newOwner)
    {
        currentOwner = newOwner;
        this.callback = callback;
        AppFacade.Instance.GetDownloadManager.GetString(url, OnText, OnError);
    }

    /// <param name="callback">Called with whether the download has succeeded, and the text.</param>
    /// <param name="timeout">In seconds.</param>
    public void DownloadWithTimeout(string url, Action<bool, string> callback, float timeout)
    {
        this.callback = callback;
        AppFacade.Instance.GetDownloadManager.GetStringWithTimeOut(url, OnText, OnError, timeout);
    }

    public void RemoveCallback() => callback = null;

    private void OnText(string text, IReadOnlyDictionary<string, string> headers) => InvokeCallback(true, text);
    private void OnError(string error) => InvokeCallback(false, "");

    private void InvokeCallback(bool success, string text)
    {
        if (currentOwner.Exists()) callback?.Invoke(success, text);
    }
}
