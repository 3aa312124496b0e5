using Newtonsoft.Json.Linq;

namespace Quillet.Game;

/// <summary>
/// Sends HTTP requests and calls back with the response. Callbacks run on the main thread. They run after the method has returned, except for cached
/// files, which may be passed to the callback at once.
/// </summary>
public sealed class DownLoadManager : Component
{
    private const int StatusOk = 200;

    protected override void OnStart() => TarnAnalyticsN.SendUserRegist();

    /// <param name="isAuthenticated">Whether the request is authenticated as this player; see <see cref="PlayerSecret"/>.</param>
    public void PostForm(string url, IReadOnlyList<(string Name, string Value)> formData,
        Action<string, IReadOnlyDictionary<string, string>>? stringCallback, Action<string>? errorCallback = null, int timeoutSeconds = 0, bool isAuthenticated = false)
    {
        if (isAuthenticated) PlayerSecret.SendAuthenticated(CreateRequest, response => InvokeCallback(response, stringCallback, errorCallback));
        else Send(CreateRequest([]), stringCallback, errorCallback);

        Request CreateRequest(IReadOnlyList<(string, string)> headers) => new(url) { Form = formData, Headers = headers, TimeoutSeconds = timeoutSeconds };
    }

    /// <param name="url">A web address, or the path of a file on this computer.</param>
    public void GetString(string url, Action<string, IReadOnlyDictionary<string, string>>? stringCallback, Action<string>? errorCallback = null) =>
        Send(new Request(url) { IsLocal = !url.Contains("://") }, stringCallback, errorCallback);

    public void GetStringWithTimeOut(string url, Action<string, IReadOnlyDictionary<string, string>>? stringCallback,
        Action<string>? errorCallback, float timeout) =>
        Send(new Request(url) { TimeoutSeconds = (int)timeout }, stringCallback, errorCallback);

    /// <summary>Downloads a file and stores it in the cache.</summary>
    /// <param name="useCached">Whether a file from the cache is used without downloading it again.</param>
    public void GetBytes(string url, Action<byte[]>? bytesCallback, bool useCached, Action<string>? errorCallback = null)
    {
        var path = GetLocalPath(url);
        if (useCached && LoadFromLocal(bytesCallback, path)) return;
        Stage.Web.Send(new Request(url), response =>
        {
            if (!response.Succeeded)
            {
                errorCallback?.Invoke(response.Error!);
                return;
            }
            bytesCallback?.Invoke(response.Bytes);
            if (path is not null && response.Bytes.Length > 0) SafeFile.WriteAsync(path, response.Bytes);
        });
    }

    /// <summary>Downloads a picture and stores it in the cache. The caller has to run the result as a coroutine.</summary>
    public IEnumerator<Wait> GetTexture(string url, Action<Picture>? textureCallback, bool useCached) => XUtils.LoadPicture(url, textureCallback, useCached);

    /// <summary>Downloads a friend's picture. There is no callback if that fails.</summary>
    public void GetFriendPhoto(string url, Action<byte[]>? callback) => Stage.Web.Send(new Request(url), response =>
    {
        if (response.Succeeded) callback?.Invoke(response.Bytes);
    });

    /// <summary>Sends a signed event to the statistics server. The callback receives whether the server has accepted it.</summary>
    public void WebRequestPostString(string url, string str, Action<bool>? callback)
    {
        const string version = "1.0.5";
        var app = Settings.AppId;
        var time = $"{XUtils.GetTimeStamp()}";
        var headers = new[]
        {
            ("time", time), ("ver", version), ("sign", XUtils.GetMD5(app + version + Settings.StatisticsSecret + time)),
            ("appid", app), ("User-Agent", "Android"),
        };
        Stage.Web.Send(new Request(url) { Body = str, ContentType = "application/x-www-form-urlencoded", Headers = headers }, response =>
        {
            if (!response.Succeeded) KeelLog.Log.Info($"{url}: {response.Error}");
            callback?.Invoke(response.Succeeded);
        });
    }

    /// <summary>
    /// Requests a configuration that contains its version. If the version hasn't changed, or if the response is missing or unreadable, the cached file
    /// of the caller's version is used.
    /// </summary>
    /// <param name="key">Passed to the callbacks, to tell requests apart.</param>
    /// <param name="fileId">The version that the caller received last.</param>
    public void WebRequestGetString(string key, string url, IReadOnlyList<(string Name, string Value)> form, string fileId,
        Action<string, string>? stringCallback, Action<string, string>? errorCallback = null)
    {
        Stage.Web.Send(new Request(url) { Form = form }, response =>
        {
            if (!response.Succeeded || response.Status != StatusOk || ReadVersion(response.Text) is not { } version)
            {
                if (!TryLoadCached(key, url, fileId, stringCallback)) errorCallback?.Invoke(key, response.Error ?? "");
                return;
            }
            if (version == fileId && TryLoadCached(key, url, fileId, stringCallback)) return;
            if (GetLocalPath(url + version + key) is { } path) SafeFile.WriteAsync(path, response.Text);
            stringCallback?.Invoke(key, response.Text);
        });
    }

    /// <summary>Passes the cached configuration of a version to the callback. Returns false if there is none, or if it is damaged.</summary>
    public bool TryLoadCached(string key, string url, string fileId, Action<string, string>? stringCallback)
    {
        var text = "";
        if (!LoadFromLocal(bytes => text = System.Text.Encoding.UTF8.GetString(bytes), GetLocalPath(url + fileId + key))) return false;
        if (ReadVersion(text) is null) return false;
        stringCallback?.Invoke(key, text);
        return true;
    }

    /// <summary>Returns the path of the cached file for a web address; null if the address doesn't end in a file name.</summary>
    public string? GetLocalPath(string url) => XUtils.GetLocalPath(url);

    /// <summary>Passes a file's content to the callback. Returns false if it doesn't exist or can't be read.</summary>
    public bool LoadFromLocal(Action<byte[]>? callback, string? localPath)
    {
        if (!File.Exists(localPath)) return false;
        try
        {
            var bytes = File.ReadAllBytes(localPath);
            callback?.Invoke(bytes);
            return true;
        }
        catch (IOException error)
        {
            KeelLog.Log.Exception(error);
            return false;
        }
    }

    /// <summary>Deletes the cached file for a web address. Returns false if there is none.</summary>
    public bool DelLocalFile(string url)
    {
        if (GetLocalPath(url) is not { } path || !File.Exists(path)) return false;
        File.Delete(path);
        return true;
    }

    /// <summary>Returns the version in a configuration, which may be empty; null if the text isn't valid JSON.</summary>
    private static string? ReadVersion(string text)
    {
        try { return JObject.Parse(text)["gid"]?.ToString() ?? ""; }
        catch (Newtonsoft.Json.JsonException) { return null; }
    }

    private static void Send(Request request, Action<string, IReadOnlyDictionary<string, string>>? stringCallback, Action<string>? errorCallback) =>
        Stage.Web.Send(request, response => InvokeCallback(response, stringCallback, errorCallback));

    private static void InvokeCallback(
        Request response, Action<string, IReadOnlyDictionary<string, string>>? stringCallback, Action<string>? errorCallback)
    {
        if (!response.Succeeded) errorCallback?.Invoke(response.Error!);
        else if (stringCallback is null) KeelLog.Log.Info("Nothing handles the response to a request");
        else stringCallback(response.Text, response.ResponseHeaders);
    }
}
