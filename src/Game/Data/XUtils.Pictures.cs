namespace Quillet.Game;

public static partial class XUtils
{
    /// <summary>Where a download from the address is kept; none when the address doesn't end in a file name.</summary>
    public static string? GetLocalPath(string url)
    {
        if (!Uri.TryCreate(url, UriKind.Absolute, out var address)) return null;
        var name = Uri.UnescapeDataString(address.Segments.LastOrDefault(""));
        return SafeFile.IsSafeFileName(name) ? UPlayerPrefs.savepath + name : null;
    }

    public static bool IsCacheExists(string url) => File.Exists(GetLocalPath(url));

    /// <summary>
    /// Brings a picture from the web, or the copy that an earlier download left: in any case when there is no answer, and
    /// at once with <paramref name="useCached"/>.
    /// </summary>
    public static IEnumerator<Wait> LoadPicture(string url, Action<Picture>? callback, bool useCached) =>
        LoadPicture(url, GetLocalPath(url), callback, useCached);

    /// <param name="path">Where it is kept; with none, it can't be brought.</param>
    public static IEnumerator<Wait> LoadPicture(string url, string? path, Action<Picture>? callback, bool useCached)
    {
        if (path is null || (useCached && LoadFromLocal(callback, path))) yield break;
        // A good old picture isn't given up for an answer that is none.
        var fresh = path + ".new";
        var request = Stage.Web.Send(new Request(url) { SaveTo = fresh });
        yield return Wait.Until(() => request.IsDone);
        if (request.Succeeded && Pictures.IsPicture(fresh)) File.Move(fresh, path, overwrite: true);
        else if (File.Exists(fresh)) File.Delete(fresh);
        LoadFromLocal(callback, path);
    }

    /// <summary>What can't be shown is deleted, so that it is fetched again.</summary>
    public static bool LoadFromLocal(Action<Picture>? callback, string? localPath)
    {
        if (!File.Exists(localPath)) return false;
        if (!Pictures.IsPicture(localPath))
        {
            File.Delete(localPath);
            return false;
        }
        callback?.Invoke(Pictures.FromFile(localPath));
        return true;
    }
}
