using System.Data.Common;

namespace Quillet.Service;

/// <summary>
/// Reads the service's own files, such as "codes.json". The operator can change them while the service runs. The new values are then used, and errors in
/// them are logged.
/// </summary>
/// <param name="folder">The path of the folder "content/service".</param>
/// <param name="getNow">Returns the current time. Some values depend on the day.</param>
/// <param name="log">Logs an error in a file. Called only once for the same error.</param>
public sealed class ContentFiles(string folder, Func<DateTimeOffset> getNow, Action<string> log)
{
    /// <summary>Each action updates a value that <see cref="CacheUntilChanged{T}"/> has cached.</summary>
    private readonly List<Action> refreshActions = [];

    /// <summary>The latest error in a file. Remembered so that the same error is logged only once. Null after the files could be read again.</summary>
    private string? lastLoggedError;

    /// <summary>Returns the path of a file. Never pass a name from a request, because it could lead to any file on the disk.</summary>
    public string GetPath(string name) => Path.Combine(folder, name);

    /// <summary>Reads a JSON file with <see cref="StrictJson"/>: unknown names, missing values and values out of range are errors.</summary>
    /// <exception cref="InvalidDataException">The file can't be read. The message has its path and the line.</exception>
    public T Read<T>(string name) where T : class => Read(name, StrictJson.Parse<T>);

    /// <summary>Reads a file with the given parser.</summary>
    /// <exception cref="InvalidDataException">The file can't be read. The message has its path.</exception>
    public T Read<T>(string name, Func<string, T?> parse) where T : class
    {
        try { return parse(File.ReadAllText(GetPath(name))) ?? throw new FormatException("it is empty"); }
        catch (Exception error) { throw new InvalidDataException($"{Path.GetFullPath(GetPath(name))} can't be read: {error.Message}", error); }
    }

    /// <summary>
    /// Returns a function that creates a value and caches it. The value is created again after a change to one of the files, and on each new day.
    /// If that fails, the error is logged and the previous value is kept.
    /// </summary>
    public Func<T> CacheUntilChanged<T>(Func<T> create, params string[] names)
    {
        CachedValue<T>? cached = null;
        refreshActions.Add(() => GetValue());
        return GetValue;

        T GetValue()
        {
            var sourceTimes = GetSourceTimes(names);
            if (cached is { } current && current.SourceTimes.AsSpan().SequenceEqual(sourceTimes)) return current.Value;
            try
            {
                cached = new(create(), sourceTimes);
                lastLoggedError = null;
            }
            catch (Exception error)
            {
                var contentError = error as InvalidDataException ?? CreateContentError(names, error);
                if (cached is null) throw contentError;
                LogOnce(contentError.Message);
                // If the store has failed, try again at the next call. If a file is invalid, wait until it changes.
                var isStoreError = error is DbException or StorageFullException;
                if (!isStoreError) cached = cached with { SourceTimes = sourceTimes };
            }
            return cached.Value;
        }
    }

    /// <summary>Reads all files that have changed. If called at the start, this finds errors before the first player connects.</summary>
    /// <exception cref="InvalidDataException">A file can't be read. The message has its path.</exception>
    public void ReadChangedFiles()
    {
        foreach (var refresh in refreshActions) refresh();
    }

    /// <summary>
    /// Returns when each file was last changed, followed by the current day. A missing file has the default time, so that deleting a file counts as a
    /// change, too.
    /// </summary>
    private DateTime[] GetSourceTimes(string[] names)
    {
        var fileTimes = names.Select(GetPath).Select(static path => File.Exists(path) ? File.GetLastWriteTimeUtc(path) : default);
        return [.. fileTimes, getNow().Date];
    }

    private InvalidDataException CreateContentError(string[] names, Exception error)
    {
        var paths = names.Select(name => Path.GetFullPath(GetPath(name)));
        return new($"{string.Join(" or ", paths)} can't be used: {error.Message}", error);
    }

    private void LogOnce(string message)
    {
        if (lastLoggedError == message) return;
        lastLoggedError = message;
        log(message);
    }

    /// <param name="SourceTimes">The times of the last changes to the value's source files, as returned by <see cref="GetSourceTimes"/>.</param>
    private sealed record CachedValue<T>(T Value, DateTime[] SourceTimes);
}
