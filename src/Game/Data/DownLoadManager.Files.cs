using System.Text;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Quillet.Game;

// This part downloads files and configurations, and caches them.
public sealed partial class DownLoadManager
{
    private const int StatusOk = 200;

    /// <summary>Downloads a file and stores it in the cache.</summary>
    /// <param name="useCached">Whether a cached file is used instead of downloading it again.</param>
    public void GetBytes(string url, Action<byte[]>? onSuccess, bool useCached, Action<string>? onError = null)
    {
        var path = GetLocalPath(url);
        if (useCached && LoadFromLocal(onSuccess, path)) return;
        Stage.Web.Send(new Request(url), response =>
        {
            if (!response.Succeeded)
            {
                onError?.Invoke(response.Error!);
                return;
            }
            onSuccess?.Invoke(response.Bytes);
            if (path is not null && response.Bytes.Length > 0) SafeFile.WriteAsync(path, response.Bytes);
        });
    }

    /// <summary>Returns the path of the cached file for a web address; null if the address doesn't end in a file name.</summary>
    public string? GetLocalPath(string url) => XUtils.GetLocalPath(url);

    /// <summary>Passes a file's content to the callback. Returns false if it doesn't exist or can't be read.</summary>
    public bool LoadFromLocal(Action<byte[]>? onSuccess, string? path)
    {
        if (!File.Exists(path)) return false;
        try
        {
            var bytes = File.ReadAllBytes(path);
            onSuccess?.Invoke(bytes);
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

    // ---- configurations with a version ----

    /// <summary>
    /// Requests a configuration that contains its version. If the version hasn't changed, or if the response is missing or invalid, uses the cached file
    /// of <paramref name="lastVersion"/>.
    /// </summary>
    /// <param name="key">Passed to the callbacks, to tell requests apart.</param>
    /// <param name="lastVersion">The version that the caller received last.</param>
    public void WebRequestGetString(string key, string url, IReadOnlyList<(string Name, string Value)> form, string lastVersion,
        Action<string, string>? onSuccess, Action<string, string>? onError = null)
    {
        Stage.Web.Send(new Request(url) { Form = form }, response =>
        {
            var isAnswered = response.Succeeded && response.Status == StatusOk;
            var version = isAnswered ? ReadVersion(response.Text) : null;
            var hasNewVersion = version is not null && version != lastVersion;
            if (!hasNewVersion && TryLoadCached(key, url, lastVersion, onSuccess)) return;
            if (version is null)
            {
                onError?.Invoke(key, response.Error ?? "");
                return;
            }
            if (GetLocalPath(url + version + key) is { } path) SafeFile.WriteAsync(path, response.Text);
            onSuccess?.Invoke(key, response.Text);
        });
    }

    /// <summary>Passes a cached configuration to the callback. Returns false if this version isn't cached or the file is damaged.</summary>
    public bool TryLoadCached(string key, string url, string version, Action<string, string>? onSuccess)
    {
        var text = "";
        var isCached = LoadFromLocal(bytes => text = Encoding.UTF8.GetString(bytes), GetLocalPath(url + version + key));
        if (!isCached || ReadVersion(text) is null) return false;
        onSuccess?.Invoke(key, text);
        return true;
    }

    /// <summary>Returns the version that a configuration contains, or "" if it has none. Returns null if the text isn't valid JSON.</summary>
    private static string? ReadVersion(string text)
    {
        try { return JObject.Parse(text)["gid"]?.ToString() ?? ""; }
        catch (JsonException) { return null; }
    }
}
