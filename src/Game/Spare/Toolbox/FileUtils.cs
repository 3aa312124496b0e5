using System.Collections.Concurrent;

namespace Quillet.Game;

/// <summary>
/// The downloaded files of the puzzle games. It can be used on any thread, and remembers which files exist. As file names come from the server, names
/// that could lead to other folders are rejected.
/// </summary>
public static class FileUtils
{
    private static readonly PerStage<ConcurrentDictionary<string, bool>> FileExistence = new(static () => new());

    public static string CacheFolder => Path.Combine(Stage.DataFolder, "Download");
    public static string VideoFolder => Path.Combine(CacheFolder, "Video");
    public static string ImageFolder => Path.Combine(CacheFolder, "Image");
    public static string TitleImageFolder => Path.Combine(CacheFolder, "TittleImage");
    public static string TextPathName => Path.Combine(CacheFolder, "Config");

    public static bool CheckFileExists(string folder, string name) => GetPath(folder, name) is { } path && FileExistence.Value.GetOrAdd(path, File.Exists);

    public static void DeleteFile(string folder, string name)
    {
        if (GetPath(folder, name) is not { } path || !Directory.Exists(folder)) return;
        File.Delete(path);
        FileExistence.Value[path] = false;
    }

    /// <summary>Creates or replaces a file.</summary>
    public static void CreateFile(string folder, string name, byte[] bytes)
    {
        if (GetPath(folder, name) is not { } path) return;
        SafeFile.Write(path, bytes);
        FileExistence.Value[path] = true;
    }

    public static string LoadCacheText(string name) => File.ReadAllText(GetPath(TextPathName, name) ?? throw new FileNotFoundException(null, name));

    /// <summary>Loads a picture. If the file is damaged, deletes it, so that it will be downloaded again, and returns null.</summary>
    public static Picture? LoadTexture(string folder, string name)
    {
        if (!CheckFileExists(folder, name)) return null;
        var path = GetPath(folder, name)!;
        if (Pictures.IsPicture(path)) return Pictures.FromFile(path);
        // "Deleting the file"
        Log.Warn("删除文件" + name);
        DeleteFile(folder, name);
        return null;
    }

    /// <summary>Returns null if the name isn't allowed.</summary>
    private static string? GetPath(string folder, string name)
    {
        if (SafeFile.IsSafeFileName(name)) return Path.Combine(folder, name);
        KeelLog.Log.Warning($"'{name}' isn't a valid file name, and is ignored");
        return null;
    }
}
