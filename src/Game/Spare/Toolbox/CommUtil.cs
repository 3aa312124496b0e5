namespace Quillet.Game;

/// <summary>
/// Helpers of the puzzle games. This file contains cached downloads; other parts contain dates, numbers and shapes. See also <see cref="CommonMethod"/>.
/// </summary>
public static partial class CommUtil
{
    private static readonly PerStage<Dictionary<string, Picture>> cachedTexrure = new(static () => []);

    /// <summary>Loads a picture from the cache folder, or downloads it to that folder first. The callback gets null if that fails.</summary>
    /// <param name="usethread">Whether a cached picture is read on another thread.</param>
    public static void LoadTexture2D(string serverPath, string dirName, string fileName, Action<Picture?> callback, bool usethread = false)
    {
        if (!FileUtils.CheckFileExists(dirName, fileName)) Download(serverPath + fileName, dirName, fileName, callback);
        else if (!usethread) LoadCachedTexture(dirName, fileName, callback);
        else Loom.RunAsync(() =>
        {
            var picture = FileUtils.LoadTexture(dirName, fileName);
            Loom.QueueOnMainThread(() => callback(picture));
        });
    }

    /// <summary>Loads a picture from the cache folder. Each picture is read only once, and then stays in memory.</summary>
    public static void LoadCachedTexture(string dir, string name, Action<Picture?>? callback)
    {
        if (!cachedTexrure.Value.TryGetValue(dir + name, out var picture))
        {
            picture = FileUtils.LoadTexture(dir, name);
            if (picture is not null) cachedTexrure.Value[dir + name] = picture;
        }
        callback?.Invoke(picture);
    }

    // Sprites and textures are the same in this engine.
    public static void LoadCachedSprite(string dir, string name, Action<Picture?>? callback) => LoadCachedTexture(dir, name, callback);

    public static bool HasCacheText(string fileName) => FileUtils.CheckFileExists(FileUtils.TextPathName, fileName);

    public static string? LoadCacheCard(string fileName)
    {
        if (!HasCacheText(fileName)) return null;
        try { return FileUtils.LoadCacheText(fileName); }
        catch (IOException)
        {
            FileUtils.DeleteFile(FileUtils.TextPathName, fileName);
            return null;
        }
    }

    public static void SaveCacheText(string fileName, byte[] text)
    {
        try { FileUtils.CreateFile(FileUtils.TextPathName, fileName, text); }
        catch (IOException error) { KeelLog.Log.Info($"{fileName} can't be cached: {error.Message}"); }
    }

    private static void Download(string url, string dirName, string fileName, Action<Picture?> callback) => Stage.Web.Send(new Request(url), response =>
    {
        if (!response.Succeeded) KeelLog.Log.Info("Url错误" + url);
        else
        {
            try { FileUtils.CreateFile(dirName, fileName, response.Bytes); }
            catch (IOException error) { Log.Error("保存失败" + error.Message); }
        }
        callback(response.Succeeded ? FileUtils.LoadTexture(dirName, fileName) : null);
    });
}
