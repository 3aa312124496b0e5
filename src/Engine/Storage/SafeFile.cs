using System.Buffers;
using System.Text;

namespace Quillet.Engine;

/// <summary>
/// Replaces whole files. Even if the process is killed, a file has either its old or its new content, never a part of it. Several writes to the same
/// file are carried out in the order in which they were requested.
/// </summary>
public static class SafeFile
{
    private static readonly SearchValues<char> InvalidFileNameChars = SearchValues.Create(
        [.. "/\\:*?\"<>|", .. Enumerable.Range(0, 32).Select(code => (char)code)]);

    /// <summary>The latest write of each file, by its full path, until it is finished.</summary>
    private static readonly Dictionary<string, Task> PendingWrites = [];

    public static void Write(string path, string text) => Write(path, Encoding.UTF8.GetBytes(text));
    public static void Write(string path, byte[] bytes) => Enqueue(path, bytes).GetAwaiter().GetResult();

    /// <summary>Writes in the background. An error is logged, not thrown.</summary>
    public static Task WriteAsync(string path, string text) => WriteAsync(path, Encoding.UTF8.GetBytes(text));

    public static Task WriteAsync(string path, byte[] bytes) =>
        Enqueue(path, bytes).ContinueWith(write => LogFailure(path, write), TaskScheduler.Default);

    /// <summary>Waits until all background writes are finished. Without this, the end of the program would interrupt them.</summary>
    public static void WaitForWrites()
    {
        Task[] writes;
        lock (PendingWrites) writes = [.. PendingWrites.Values];
        // WhenAny doesn't throw if a write has failed.
        foreach (var write in writes) Task.WhenAny(write).Wait();
    }

    /// <summary>
    /// Renames a folder with damaged files, to make room for a new one. The whole folder is renamed at once, so that its files stay together even if the
    /// process is killed.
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
    /// Whether a name from an untrusted source, such as a server, is a valid file name on every system. Such a name can be appended to a folder's path
    /// without leading out of that folder.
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
