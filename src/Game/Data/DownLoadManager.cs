// Receives the text of a response and its headers.
using ResponseHandler = System.Action<string, System.Collections.Generic.IReadOnlyDictionary<string, string>>;

namespace Quillet.Game;

/// <summary>
/// Sends HTTP requests and passes each response to a callback on the main thread. For cached files, the callback may run before the method returns.
/// </summary>
public sealed partial class DownLoadManager : Component
{
    protected override void OnStart() => TarnAnalyticsN.SendUserRegist();

    /// <param name="isAuthenticated">Whether the request also proves which player sends it; see <see cref="PlayerSecret"/>.</param>
    public void PostForm(string url, IReadOnlyList<(string Name, string Value)> form, ResponseHandler? onSuccess, Action<string>? onError = null,
        int timeoutSeconds = 0, bool isAuthenticated = false)
    {
        if (isAuthenticated) PlayerSecret.SendAuthenticated(CreateRequest, response => InvokeCallback(response, onSuccess, onError));
        else Send(CreateRequest([]), onSuccess, onError);

        Request CreateRequest(IReadOnlyList<(string, string)> headers) => new(url) { Form = form, Headers = headers, TimeoutSeconds = timeoutSeconds };
    }

    /// <param name="url">A web address, or the path of a file on this computer.</param>
    public void GetString(string url, ResponseHandler? onSuccess, Action<string>? onError = null) =>
        Send(new Request(url) { IsLocal = !url.Contains("://") }, onSuccess, onError);

    public void GetStringWithTimeOut(string url, ResponseHandler? onSuccess, Action<string>? onError, float timeoutSeconds) =>
        Send(new Request(url) { TimeoutSeconds = (int)timeoutSeconds }, onSuccess, onError);

    /// <summary>Sends a signed event to the statistics server. The callback receives whether the server has accepted it.</summary>
    public void WebRequestPostString(string url, string body, Action<bool>? onCompleted)
    {
        const string version = "1.0.5";
        var appId = Settings.AppId;
        var time = $"{XUtils.GetTimeStamp()}";
        var signature = XUtils.GetMD5(appId + version + Settings.StatisticsSecret + time);
        var headers = new[] { ("time", time), ("ver", version), ("sign", signature), ("appid", appId), ("User-Agent", "Android") };
        Stage.Web.Send(new Request(url) { Body = body, ContentType = "application/x-www-form-urlencoded", Headers = headers }, response =>
        {
            if (!response.Succeeded) KeelLog.Log.Info($"{url}: {response.Error}");
            onCompleted?.Invoke(response.Succeeded);
        });
    }

    private static void Send(Request request, ResponseHandler? onSuccess, Action<string>? onError) =>
        Stage.Web.Send(request, response => InvokeCallback(response, onSuccess, onError));

    private static void InvokeCallback(Request response, ResponseHandler? onSuccess, Action<string>? onError)
    {
        if (!response.Succeeded) onError?.Invoke(response.Error!);
        else if (onSuccess is null) KeelLog.Log.Info("Nothing handles the response to a request");
        else onSuccess(response.Text, response.ResponseHeaders);
    }
}
