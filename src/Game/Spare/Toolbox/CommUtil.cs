namespace Quillet.Game;

/// <summary>What the side games share besides <see cref="CommonMethod"/>: downloads that are kept here, dates, numbers and shapes in the other files.</summary>
public static partial class CommUtil
{
    private static readonly PerStage<Dictionary<string, Picture>> cachedTexrure = new(static () => []);

    /// <summary>Brings the kept picture, or else that of the web, which is kept from then on. None if there is neither.</summary>
    /// <param name="usethread">Whether a kept one is read by a worker.</param>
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

    /// <summary>Reads each picture once.</summary>
    public static void LoadCachedTexture(string dir, string name, Action<Picture?>? callback)
    {
        if (!cachedTexrure.Value.TryGetValue(dir + name, out var picture) && (picture = FileUtils.LoadTexture(dir, name)) is not null)
            cachedTexrure.Value[dir + name] = picture;
        callback?.Invoke(picture);
    }

    // A picture can be shown anywhere as it is.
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
        catch (IOException error) { KeelLog.Log.Info($"{fileName} isn't kept: {error.Message}"); }
    }

    private static void Download(string url, string dirName, string fileName, Action<Picture?> callback) => Stage.Web.Send(new Request(url), answer =>
    {
        if (!answer.Succeeded) KeelLog.Log.Info("Url错误" + url);
        else
        {
            try { FileUtils.CreateFile(dirName, fileName, answer.Bytes); }
            catch (IOException error) { Log.Error("保存失败" + error.Message); }
        }
        callback(answer.Succeeded ? FileUtils.LoadTexture(dirName, fileName) : null);
    });
}
