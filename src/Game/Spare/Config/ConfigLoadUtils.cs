namespace Quillet.Game;

/// <summary>Downloads a text for an object. The callback is only called if the object still exists.</summary>
public sealed class ConfigLoadUtils(EngineObject? owner)
{
    private EngineObject? obj = owner;
    private Action<bool, string>? callback;

    public void GetServerConfig(string URL, Action<bool, string> callback, EngineObject? obj)
    {
        this.obj = obj;
        this.callback = callback;
        AppFacade.Instance.GetDownloadManager.GetString(URL, OnText, OnError);
    }

    public void GetServerConfigWithTimeOut(string URL, Action<bool, string> callback, float timeOut)
    {
        this.callback = callback;
        AppFacade.Instance.GetDownloadManager.GetStringWithTimeOut(URL, OnText, OnError, timeOut);
    }

    public void RemoveCallBack() => callback = null;

    private void OnText(string text, IReadOnlyDictionary<string, string> headers) => InvokeCallback(true, text);
    private void OnError(string error) => InvokeCallback(false, "");

    private void InvokeCallback(bool success, string text)
    {
        if (obj.Exists()) callback?.Invoke(success, text);
    }
}
