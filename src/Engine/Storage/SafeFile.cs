using System.Buffers;
using System.Text;

namespace Quillet.Engine;

/// <summary>
/// Writes files safely: even if the game is killed, a file has either its old or its new content, never a part of it. Writes to the same file are
/// carried out in order.
/// </summary>
public static class SafeFile
{
    private static readonly SearchValues<char> InvalidFileNameChars = SearchValues.Create(
        [.. "/\\:*?\"<>|", .. Enumerable.Range(0, 32).Select(code => (char)code)]);

    /// <summary>The latest write to each file that isn't finished yet, by the file's full path.</summary>
    private static readonly Dictionary<string, Task> PendingWrites = [];

    public static void Write(string path, string text) => Write(path, Encoding.UTF8.GetBytes(text));
    public static void Write(string path, byte[] bytes) => Enqueue(path, bytes).GetAwaiter().GetResult();

    /// <summary>Writes a file in the background. An error is logged and not thrown.</summary>
    public static Task WriteAsync(string path, string text) => WriteAsync(path, Encoding.UTF8.GetBytes(text));

    public static Task WriteAsync(string path, byte[] bytes) =>
        Enqueue(path, bytes).ContinueWith(write => LogFailure(path, write), TaskScheduler.Default);

    /// <summary>Waits until all background writes are finished. Without this, the end of the program would interrupt them.</summary>
    public static void WaitForWrites()
    {
        Task[] writes;
        lock (PendingWrites) writes = [.. PendingWrites.Values];
        // WhenAny is used because, unlike Wait alone, it doesn't throw if a write has failed.
        foreach (var write in writes) Task.WhenAny(write).Wait();
    }

    /// <summary>
    /// Renames a folder with damaged files, so that a new folder can take its place. The whole folder is renamed at once, so its files stay together
    /// even if the game is killed.
    /// </summary>
    /// <returns>The folder's new path.</returns>
    public static string SetAside(string folder)
    {
        var number = 1;
        while (Path.Exists($"{folder}-damaged-{number}")) number++;
        var newPath = $"{folder}-damaged-{number}";
        Directory.Move(folder, newPath);
        return newPath;
    }

    /// <summary>
    /// Whether a name from an untrusted source, such as a server, is a valid file name on every system. A name such as "../secret" isn't, because it
    /// leads to another folder.
    /// </summary>
    public static bool IsSafeFileName(string? name) =>
        name is { Length: > 0 and <= 200 } && name[^1] is not ('.' or ' ') && !name.AsSpan().ContainsAny(InvalidFileNameChars);

    private static Task Enqueue(string path, byte[] bytes)
    {
        path = Path.GetFullPath(path);
        lock (PendingWrites)
        {
            var previousWrite = PendingWrites.GetValueOrDefault(path, Task.CompletedTask);
            var write = previousWrite.ContinueWith(_ => Replace(path, bytes), TaskScheduler.Default);
            PendingWrites[path] = write;
            write.ContinueWith(_ => RemoveFinished(path, write), TaskScheduler.Default);
            return write;
        }
    }

    private static void LogFailure(string path, Task write)
    {
        if (write.Exception is { } error) Log.Error($"{path} can't be written: {error.InnerException!.Message}", error);
    }

    private static void RemoveFinished(string path, Task write)
    {
        lock (PendingWrites)
        {
            var isLatest = PendingWrites.GetValueOrDefault(path) == write;
            if (isLatest) PendingWrites.Remove(path);
        }
    }

    private static void Replace(string path, byte[] bytes)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        var temporaryPath = path + ".part";
        try
        {
            using (var file = new FileStream(temporaryPath, FileMode.Create, FileAccess.Write))
            {
                file.Write(bytes);
                file.Flush(flushToDisk: true);
            }
            File.Move(temporaryPath, path, overwrite: true);
        }
        catch
        {
            File.Delete(temporaryPath);
            throw;
        }
    }
}
