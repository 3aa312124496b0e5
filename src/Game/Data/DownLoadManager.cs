namespace Quillet.Game;

/// <summary>One-shot requests. The answers come on the main thread, never from inside the call.</summary>
public sealed class DownLoadManager : Component
{
    private const string NoCallback = "no request callback method.";

    public void PostForm(string url, IReadOnlyList<(string Name, string Value)> formData,
        Action<string, IReadOnlyDictionary<string, string>>? stringCallback, Action<string>? errorCallback = null) =>
        Send(new Request(url) { Form = formData }, stringCallback, errorCallback);

    /// <summary>Also reads a file, when the address is a plain path.</summary>
    public void GetString(string url, Action<string, IReadOnlyDictionary<string, string>>? stringCallback, Action<string>? errorCallback = null) =>
        Send(new Request(url) { IsLocal = !url.Contains("://") }, stringCallback, errorCallback);

    public void GetStringWithTimeOut(string url, Action<string, IReadOnlyDictionary<string, string>>? stringCallback,
        Action<string>? errorCallback, float timeout) =>
        Send(new Request(url) { TimeOut = (int)timeout }, stringCallback, errorCallback);

    private static void Send(Request request, Action<string, IReadOnlyDictionary<string, string>>? stringCallback, Action<string>? errorCallback) =>
        Stage.Web.Send(request, answer =>
        {
            if (!answer.Succeeded) errorCallback?.Invoke(answer.Error!);
            else if (stringCallback is null) KeelLog.Log.Info(NoCallback);
            else stringCallback(answer.Text, answer.ResponseHeaders);
        });
}
