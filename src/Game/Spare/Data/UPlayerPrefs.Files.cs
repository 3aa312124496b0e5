namespace Quillet.Game;

// This part reads and writes downloaded files.
public static partial class UPlayerPrefs
{
    /// <summary>Writes a file in the background. If the same file is written several times, the last text remains.</summary>
    public static void SaveFileInBackground(string text, string fileName)
    {
        if (FindPath(fileName) is { } path) SafeFile.WriteAsync(path, text);
    }

    /// <summary>Writes a file in the background. If the same file is written several times, the last content remains.</summary>
    public static void SaveFileInBackground(byte[] bytes, string fileName)
    {
        if (FindPath(fileName) is { } path) SafeFile.WriteAsync(path, bytes);
    }

    public static bool HasFile(string fileName) => File.Exists(FindPath(fileName));

    public static string LoadFile(string fileName) => File.ReadAllText(FindPath(fileName) ?? throw new FileNotFoundException(null, fileName));

    /// <summary>
    /// Returns the path of a file in <see cref="DownloadFolder"/>. File names can come from other players, so a name that leads to another folder is refused
    /// and null is returned.
    /// </summary>
    private static string? FindPath(string fileName)
    {
        if (SafeFile.IsSafeFileName(fileName)) return DownloadFolder + fileName;
        KeelLog.Log.Warning($"'{fileName}' isn't a valid file name and is ignored");
        return null;
    }
}
