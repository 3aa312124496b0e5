using System.Buffers;
using System.Text;

namespace Quillet.Engine;

/// <summary>
/// Writes whole files, so that each holds either its old content or its new one, never half of it. Of several writes of
/// one file the last one asked for wins.
/// </summary>
public static class SafeFile
{
    private static readonly SearchValues<char> Unfit = SearchValues.Create(
        [.. "/\\:*?\"<>|", .. Enumerable.Range(0, 32).Select(code => (char)code)]);

    // The last write of each file that isn't done yet.
    private static readonly Dictionary<string, Task> Writes = [];

    public static void Write(string path, string text) => Write(path, Encoding.UTF8.GetBytes(text));
    public static void Write(string path, byte[] bytes) => Queue(path, bytes).GetAwaiter().GetResult();

    /// <summary>Writes off this thread. A failure is logged.</summary>
    public static Task WriteAsync(string path, string text) => WriteAsync(path, Encoding.UTF8.GetBytes(text));
    public static Task WriteAsync(string path, byte[] bytes) => Queue(path, bytes).ContinueWith(write =>
    {
        if (write.Exception is { } error) Log.Error($"{path} can't be written: {error.InnerException!.Message}", error);
    }, TaskScheduler.Default);

    /// <summary>Waits for all that is still being written; the end of the program would cut it off.</summary>
    public static void WaitForWrites()
    {
        Task[] left;
        lock (Writes) left = [.. Writes.Values];
        foreach (var write in left) Task.WhenAny(write).Wait();
    }

    /// <summary>Gives a folder whose files are damaged another name. One renaming, so that they stay together whatever happens.</summary>
    /// <returns>Where it lies now.</returns>
    public static string SetAside(string folder)
    {
        var number = 1;
        while (Path.Exists($"{folder}-damaged-{number}")) number++;
        Directory.Move(folder, $"{folder}-damaged-{number}");
        return $"{folder}-damaged-{number}";
    }

    /// <summary>
    /// Whether a name that comes from outside names a file, on any system, in the folder that it is put behind, and
    /// can't lead anywhere else.
    /// </summary>
    public static bool IsSafeFileName(string? name) =>
        name is { Length: > 0 and <= 200 } && name[^1] is not ('.' or ' ') && !name.AsSpan().ContainsAny(Unfit);

    private static Task Queue(string path, byte[] bytes)
    {
        path = Path.GetFullPath(path);
        lock (Writes)
        {
            var before = Writes.GetValueOrDefault(path, Task.CompletedTask);
            var write = before.ContinueWith(_ => Replace(path, bytes), TaskScheduler.Default);
            Writes[path] = write;
            write.ContinueWith(_ => Forget(path, write), TaskScheduler.Default);
            return write;
        }
    }

    private static void Forget(string path, Task write)
    {
        lock (Writes)
            if (Writes.GetValueOrDefault(path) == write) Writes.Remove(path);
    }

    private static void Replace(string path, byte[] bytes)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        var part = path + ".part";
        try
        {
            using (var file = new FileStream(part, FileMode.Create, FileAccess.Write))
            {
                file.Write(bytes);
                file.Flush(flushToDisk: true);
            }
            File.Move(part, path, overwrite: true);
        }
        catch
        {
            File.Delete(part);
            throw;
        }
    }
}
