using System.Collections.Concurrent;

namespace Quillet.Game;

/// <summary>
/// The side games' downloads on this computer. Whether a file is there is asked of the disk once; any thread may ask. Names come
/// from outside, so that only plain ones are taken.
/// </summary>
public static class FileUtils
{
    private static readonly PerStage<ConcurrentDictionary<string, bool>> ExistFlagCache = new(static () => new());

    public static string AssetCachesDir => Path.Combine(Stage.DataFolder, "Download");
    public static string VideoPathName => Path.Combine(AssetCachesDir, "Video");
    public static string ImagePathName => Path.Combine(AssetCachesDir, "Image");
    public static string TittleImagePath => Path.Combine(AssetCachesDir, "TittleImage");
    public static string TextPathName => Path.Combine(AssetCachesDir, "Config");

    public static bool CheckFileExists(string folder, string name) => Find(folder, name) is { } path && ExistFlagCache.Value.GetOrAdd(path, File.Exists);

    public static void DeleteFile(string folder, string name)
    {
        if (Find(folder, name) is not { } path || !Directory.Exists(folder)) return;
        File.Delete(path);
        ExistFlagCache.Value[path] = false;
    }

    /// <summary>In place of an older one.</summary>
    public static void CreateFile(string folder, string name, byte[] bytes)
    {
        if (Find(folder, name) is not { } path) return;
        SafeFile.Write(path, bytes);
        ExistFlagCache.Value[path] = true;
    }

    public static string LoadCacheText(string name) => File.ReadAllText(Find(TextPathName, name) ?? throw new FileNotFoundException(null, name));

    /// <summary>One that can't be shown is deleted, so that it is fetched again.</summary>
    public static Picture? LoadTexture(string folder, string name)
    {
        if (!CheckFileExists(folder, name)) return null;
        var path = Find(folder, name)!;
        if (Pictures.IsPicture(path)) return Pictures.FromFile(path);
        Log.Warn("删除文件" + name);
        DeleteFile(folder, name);
        return null;
    }

    private static string? Find(string folder, string name)
    {
        if (SafeFile.IsSafeFileName(name)) return Path.Combine(folder, name);
        KeelLog.Log.Warning($"'{name}' is no file name");
        return null;
    }
}
