namespace Quillet.Game;

public static partial class XUtils
{
    /// <summary>Returns the path of the cached file for a web address; null if the address doesn't end in a file name.</summary>
    public static string? GetLocalPath(string url)
    {
        if (!Uri.TryCreate(url, UriKind.Absolute, out var address)) return null;
        var name = Uri.UnescapeDataString(address.Segments.LastOrDefault(""));
        return SafeFile.IsSafeFileName(name) ? UPlayerPrefs.DownloadFolder + name : null;
    }

    /// <summary>
    /// Downloads a picture and passes it to the callback. If the download fails, uses the copy from an earlier download. If there is none, the callback isn't
    /// called.
    /// </summary>
    /// <param name="useCached">Whether a copy from an earlier download is used without downloading the picture again.</param>
    public static IEnumerator<Wait> LoadPicture(string url, Action<Picture>? onLoaded, bool useCached)
    {
        if (GetLocalPath(url) is not { } path) yield break;
        if (useCached && TryLoadCachedPicture(onLoaded, path)) yield break;
        // Downloads to a temporary file first. It only replaces the cached copy if it really is a picture.
        var temporaryPath = path + ".new";
        var request = Stage.Web.Send(new Request(url) { SaveTo = temporaryPath });
        yield return Wait.Until(() => request.IsDone);
        if (request.Succeeded && Pictures.IsPicture(temporaryPath)) File.Move(temporaryPath, path, overwrite: true);
        else if (File.Exists(temporaryPath)) File.Delete(temporaryPath);
        TryLoadCachedPicture(onLoaded, path);
    }

    /// <summary>Passes a cached picture to the callback. Returns false if there is none. A damaged file is deleted, so that it is downloaded again.</summary>
    private static bool TryLoadCachedPicture(Action<Picture>? onLoaded, string? path)
    {
        if (!File.Exists(path)) return false;
        if (!Pictures.IsPicture(path))
        {
            File.Delete(path);
            return false;
        }
        onLoaded?.Invoke(Pictures.FromFile(path));
        return true;
    }
}
