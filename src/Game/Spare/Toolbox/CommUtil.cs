namespace Quillet.Game;

/// <summary>
/// Helpers of the puzzle games. This file contains cached downloads; other parts contain dates, numbers and shapes. See also <see cref="CommonMethod"/>.
/// </summary>
public static partial class CommUtil
{
    /// <summary>The pictures that have been read from the cache folder, by their folder and name.</summary>
    private static readonly PerStage<Dictionary<string, Picture>> LoadedPictures = new(static () => []);

    /// <summary>Loads a picture from the cache folder, or downloads it to that folder first. The callback gets null if that fails.</summary>
    /// <param name="baseUrl">The address of the picture without its file name.</param>
    /// <param name="readsOnOtherThread">Whether a cached picture is read on another thread.</param>
    public static void LoadPicture(string baseUrl, string folder, string fileName, Action<Picture?> onCompleted, bool readsOnOtherThread = false)
    {
        if (!FileUtils.CheckFileExists(folder, fileName)) DownloadPicture(baseUrl + fileName, folder, fileName, onCompleted);
        else if (!readsOnOtherThread) onCompleted(LoadCachedPicture(folder, fileName));
        else Loom.RunAsync(() =>
        {
            var picture = FileUtils.LoadTexture(folder, fileName);
            Loom.QueueOnMainThread(() => onCompleted(picture));
        });
    }

    /// <summary>
    /// Loads a picture from the cache folder. Each picture is read only once, and then stays in memory. Returns null if there is no such picture.
    /// </summary>
    public static Picture? LoadCachedPicture(string folder, string fileName)
    {
        if (LoadedPictures.Value.TryGetValue(folder + fileName, out var loadedPicture)) return loadedPicture;
        var picture = FileUtils.LoadTexture(folder, fileName);
        if (picture is not null) LoadedPictures.Value[folder + fileName] = picture;
        return picture;
    }

    public static bool IsTextCached(string fileName) => FileUtils.CheckFileExists(FileUtils.TextPathName, fileName);

    /// <summary>Returns a cached text, or null if there is none. If the file can't be read, deletes it.</summary>
    public static string? LoadCachedText(string fileName)
    {
        if (!IsTextCached(fileName)) return null;
        try { return FileUtils.LoadCacheText(fileName); }
        catch (IOException)
        {
            FileUtils.DeleteFile(FileUtils.TextPathName, fileName);
            return null;
        }
    }

    public static void CacheText(string fileName, byte[] text)
    {
        try { FileUtils.CreateFile(FileUtils.TextPathName, fileName, text); }
        catch (IOException error) { KeelLog.Log.Info($"{fileName} can't be cached: {error.Message}"); }
    }

    private static void DownloadPicture(string url, string folder, string fileName, Action<Picture?> onCompleted) =>
        Stage.Web.Send(new Request(url), response =>
        {
            if (!response.Succeeded)
            {
                // "Error at the address"
                KeelLog.Log.Info("Url错误" + url);
                onCompleted(null);
                return;
            }
            try { FileUtils.CreateFile(folder, fileName, response.Bytes); }
            // "Saving has failed"
            catch (IOException error) { Log.Error("保存失败" + error.Message); }
            onCompleted(FileUtils.LoadTexture(folder, fileName));
        });
}
