namespace Quillet.Engine;

/// <summary>Reads the sound files that Raylib decodes.</summary>
internal static class SoundFile
{
    /// <summary>
    /// Reads a file into memory, because Raylib can't open every path on Windows. The garbage collector must not move the array, because Raylib reads
    /// from it as long as the track plays. Returns null if the file can't be read.
    /// </summary>
    public static byte[]? Read(string path)
    {
        try
        {
            using var file = File.OpenRead(path);
            var bytes = GC.AllocateUninitializedArray<byte>((int)file.Length, pinned: true);
            file.ReadExactly(bytes);
            return bytes;
        }
        catch (IOException error)
        {
            Log.Error($"The sound {path} can't be read: {error.Message}");
            return null;
        }
    }

    public static void LogInvalid(string path) => Log.Error($"{path} is not a valid OGG file");
}
