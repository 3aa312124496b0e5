using Newtonsoft.Json.Linq;

namespace Quillet.Game;

/// <summary>
/// One-shot requests. The answers come on the main thread, never from inside the call; only what was downloaded before can be
/// handed over at once.
/// </summary>
public sealed class DownLoadManager : Component
{
    private const string NoCallback = "no request callback method.";
    private const int Good = 200;

    protected override void OnStart() => TarnAnalyticsN.SendUserRegist();

    /// <param name="shows">Whether the service has to know who asks.</param>
    public void PostForm(string url, IReadOnlyList<(string Name, string Value)> formData,
        Action<string, IReadOnlyDictionary<string, string>>? stringCallback, Action<string>? errorCallback = null, int timeOut = 0, bool shows = false)
    {
        if (shows) PlayerSecret.SendAuthenticated(Ask, answer => Tell(answer, stringCallback, errorCallback));
        else Send(Ask([]), stringCallback, errorCallback);

        Request Ask(IReadOnlyList<(string, string)> headers) => new(url) { Form = formData, Headers = headers, TimeOut = timeOut };
    }

    /// <summary>Also reads a file, when the address is a plain path.</summary>
    public void GetString(string url, Action<string, IReadOnlyDictionary<string, string>>? stringCallback, Action<string>? errorCallback = null) =>
        Send(new Request(url) { IsLocal = !url.Contains("://") }, stringCallback, errorCallback);

    public void GetStringWithTimeOut(string url, Action<string, IReadOnlyDictionary<string, string>>? stringCallback,
        Action<string>? errorCallback, float timeout) =>
        Send(new Request(url) { TimeOut = (int)timeout }, stringCallback, errorCallback);

    /// <summary>Downloads a file and keeps it. With <paramref name="useCached"/> the one that was kept is enough.</summary>
    public void GetBytes(string url, Action<byte[]>? bytesCallback, bool useCached, Action<string>? errorCallback = null)
    {
        var path = GetLocalPath(url);
        if (useCached && LoadFromLocal(bytesCallback, path)) return;
        Stage.Web.Send(new Request(url), answer =>
        {
            if (!answer.Succeeded)
            {
                errorCallback?.Invoke(answer.Error!);
                return;
            }
            bytesCallback?.Invoke(answer.Bytes);
            if (path is not null && answer.Bytes.Length > 0) SafeFile.WriteAsync(path, answer.Bytes);
        });
    }

    /// <summary>Downloads a picture and keeps it. The caller runs this, and can wait for its end.</summary>
    public IEnumerator<Wait> GetTexture(string url, Action<Picture>? textureCallback, bool useCached) => XUtils.LoadPicture(url, textureCallback, useCached);

    /// <summary>Calls back only when there is something to show.</summary>
    public void LoadFBPhotoAnsy(string url, Action<byte[]>? callback) => Stage.Web.Send(new Request(url), answer =>
    {
        if (answer.Succeeded) callback?.Invoke(answer.Bytes);
    });

    /// <summary>Sends an event to the statistics, signed. Only a server that took it counts as success.</summary>
    public void WebRequestPostString(string url, string str, Action<bool>? callback)
    {
        const string version = "1.0.5";
        var (app, time) = (Settings.AppId, $"{XUtils.GetTimeStamp()}");
        var headers = new[]
        {
            ("time", time), ("ver", version), ("sign", XUtils.GetMD5(app + version + Settings.StatisticsSecret + time)),
            ("appid", app), ("User-Agent", "Android"),
        };
        Stage.Web.Send(new Request(url) { Body = str, BodyType = "application/x-www-form-urlencoded", Headers = headers }, answer =>
        {
            if (!answer.Succeeded) KeelLog.Log.Info($"{url}: {answer.Error}");
            callback?.Invoke(answer.Succeeded);
        });
    }

    /// <summary>
    /// Asks for a configuration that has a version. What was kept of this version is as good as the answer, and stands in for one that
    /// doesn't come or can't be read.
    /// </summary>
    /// <param name="key">Handed back with the answer.</param>
    /// <param name="fileId">The version that the caller has.</param>
    public void WebRequestGetString(string key, string url, IReadOnlyList<(string Name, string Value)> form, string fileId,
        Action<string, string>? stringCallback, Action<string, string>? errorCallback = null)
    {
        Stage.Web.Send(new Request(url) { Form = form }, answer =>
        {
            if (!answer.Succeeded || answer.Status != Good || VersionOf(answer.Text) is not { } version)
            {
                if (!LoadCached(key, url, fileId, stringCallback)) errorCallback?.Invoke(key, answer.Error ?? "");
                return;
            }
            if (version == fileId && LoadCached(key, url, fileId, stringCallback)) return;
            if (GetLocalPath(url + version + key) is { } path) SafeFile.WriteAsync(path, answer.Text);
            stringCallback?.Invoke(key, answer.Text);
        });
    }

    /// <summary>Hands over at once what was kept of that version. A damaged one counts as none.</summary>
    public bool LoadCached(string key, string url, string fileId, Action<string, string>? stringCallback)
    {
        var text = "";
        if (!LoadFromLocal(bytes => text = System.Text.Encoding.UTF8.GetString(bytes), GetLocalPath(url + fileId + key))) return false;
        if (VersionOf(text) is null) return false;
        stringCallback?.Invoke(key, text);
        return true;
    }

    /// <summary>Where a download from the address is kept; none when the address doesn't end in a file name.</summary>
    public string? GetLocalPath(string url) => XUtils.GetLocalPath(url);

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

    /// <summary>Whether there was one.</summary>
    public bool DelLocalFile(string url)
    {
        if (GetLocalPath(url) is not { } path || !File.Exists(path)) return false;
        File.Delete(path);
        return true;
    }

    /// <summary>Empty when the configuration has none; null when it is no configuration.</summary>
    private static string? VersionOf(string text)
    {
        try { return JObject.Parse(text)["gid"]?.ToString() ?? ""; }
        catch (Newtonsoft.Json.JsonException) { return null; }
    }

    private static void Send(Request request, Action<string, IReadOnlyDictionary<string, string>>? stringCallback, Action<string>? errorCallback) =>
        Stage.Web.Send(request, answer => Tell(answer, stringCallback, errorCallback));

    private static void Tell(Request answer, Action<string, IReadOnlyDictionary<string, string>>? stringCallback, Action<string>? errorCallback)
    {
        if (!answer.Succeeded) errorCallback?.Invoke(answer.Error!);
        else if (stringCallback is null) KeelLog.Log.Info(NoCallback);
        else stringCallback(answer.Text, answer.ResponseHeaders);
    }
}
