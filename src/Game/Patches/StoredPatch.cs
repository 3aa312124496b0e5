namespace Quillet.Game;

/// <summary>
/// The file that stores the newest patch for this version of the game. While the game is starting with the patch, a second file marks it. The game
/// deletes the mark when it has started. If the mark is still there at the next start, the patch has prevented the game from starting, and
/// isn't applied again.
/// </summary>
public static class StoredPatch
{
    public static string Folder => Path.Combine(Stage.DataFolder, "IFix") + "/";

    public static bool Exists => File.Exists(FilePath);

    private static string FilePath => $"{Folder}{PlatformUtil.GetVersionName()}.bytes";
    private static string MarkPath => $"{Folder}{PlatformUtil.GetVersionName()}.tried";

    public static byte[] Read() => File.ReadAllBytes(FilePath);
    public static void Write(byte[] patch) => SafeFile.Write(FilePath, patch);
    public static void Delete() => File.Delete(FilePath);

    /// <summary>Marks the patch with which the game is starting.</summary>
    public static void Mark(string hash) => SafeFile.Write(MarkPath, hash);

    public static void RemoveMark() => File.Delete(MarkPath);

    /// <summary>Whether the patch with this hash is marked, because the game has failed to start with it.</summary>
    public static bool IsMarked(string hash) => File.Exists(MarkPath) && File.ReadAllText(MarkPath) == hash;
}
