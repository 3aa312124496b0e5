using Microsoft.Data.Sqlite;

namespace Quillet.Engine;

/// <summary>
/// The player's data: integers and texts by key. All values are kept in memory and in a database. The changes of each frame are written in the background
/// as one transaction, and the next frame can't end before that is done. So a killed game loses one frame at most.
/// </summary>
public sealed class Store : IDisposable
{
    private readonly StoreDatabase database;
    private readonly Task<Dictionary<string, StoreValue>> openTask;

    /// <summary>
    /// Writes the changes in the background. It is kept in a field, because a new delegate in each frame would need memory each time.
    /// </summary>
    private readonly Action tryWriteChanges;

    private Task writeTask = Task.CompletedTask;

    /// <summary>The values that have changed since the last <see cref="EndFrame"/>. Null stands for a deleted key.</summary>
    private Dictionary<string, StoreValue?> changes = [];

    /// <summary>The changes that are being written in the background. If writing fails, they stay here until the next attempt.</summary>
    private Dictionary<string, StoreValue?> writtenChanges = [];

    /// <summary>Whether the database's log was merged since the last transaction.</summary>
    private bool isLogMerged;

    private bool shouldSaveAtFrameEnd;

    /// <summary>Starts to load the player's data in the background. The first access to a value waits until the data is loaded.</summary>
    /// <exception cref="StoreException">The folder isn't accessible, or another process uses it.</exception>
    public Store(string folder)
    {
        Folder = folder;
        database = new StoreDatabase(folder);
        tryWriteChanges = () => TryWrite(WriteChanges);
        openTask = Task.Run(database.Open);
    }

    public string Folder { get; }

    /// <summary>Why the last attempt to write has failed; null if it succeeded. The next frame tries again to write these changes.</summary>
    public Exception? WriteError { get; private set; }

    /// <summary>The folder to which damaged data was moved at this start of the game; null if the data wasn't damaged.</summary>
    public string? DamagedFolder => database.DamagedFolder;

    /// <summary>Whether <see cref="Dispose"/> deletes all data of the player, so that the game starts from the beginning the next time.</summary>
    public bool DeletesAllOnClose { get; set; }

    public IReadOnlyCollection<string> Keys => Values.Keys;

    private Dictionary<string, StoreValue> Values => openTask.GetAwaiter().GetResult();

    /// <exception cref="StoreException">The data can't be opened.</exception>
    public void WaitUntilOpen() => openTask.GetAwaiter().GetResult();

    public bool Has(string key) => Values.ContainsKey(key);

    /// <summary>Returns the number that is stored for a key. Returns the fallback if there is none, or if the value is a text.</summary>
    public int GetInt(string key, int fallback = 0) =>
        Values.TryGetValue(key, out var value) && value.Text is null ? value.Number : fallback;

    /// <summary>Returns the text that is stored for a key. Returns the fallback if there is none, or if the value is a number.</summary>
    public string GetText(string key, string fallback = "") =>
        Values.TryGetValue(key, out var value) && value.Text is { } text ? text : fallback;

    public void SetInt(string key, int number) => Set(key, StoreValue.FromNumber(number));
    public void SetText(string key, string text) => Set(key, StoreValue.FromText(text ?? ""));

    public void Delete(string key)
    {
        if (Values.Remove(key)) changes[key] = null;
    }

    public void DeleteAll()
    {
        foreach (var key in Values.Keys) changes[key] = null;
        Values.Clear();
    }

    /// <summary>
    /// Calls <see cref="Save"/> at the end of this frame. Earlier in the frame, only some of several related values may have changed, and that state
    /// must not be saved.
    /// </summary>
    public void SaveAtFrameEnd() => shouldSaveAtFrameEnd = true;

    /// <summary>
    /// Starts to write the changes of this frame in the background. Before that, waits until the changes of the last frame are written.
    /// </summary>
    public void EndFrame()
    {
        if (shouldSaveAtFrameEnd)
        {
            shouldSaveAtFrameEnd = false;
            Save();
            return;
        }
        writeTask.Wait();
        if (writtenChanges.Count > 0) RetryFailedChanges();
        if (changes.Count == 0) return;
        (writtenChanges, changes) = (changes, writtenChanges);
        writeTask = Task.Run(tryWriteChanges);
    }

    /// <summary>
    /// Writes all changes to the disk and waits for that, so that not even a power failure can undo them. This takes some milliseconds. If only the
    /// game is killed while the computer keeps running, changes survive even without this method.
    /// </summary>
    /// <returns>Whether everything was written.</returns>
    public bool Save()
    {
        WaitUntilOpen();
        EndFrame();
        writeTask.Wait();
        if (writtenChanges.Count > 0) return false;
        if (!isLogMerged) isLogMerged = TryWrite(database.MergeLog);
        return isLogMerged;
    }

    public void Dispose()
    {
        // WhenAny is used because, unlike Wait alone, it doesn't throw if the database couldn't be opened.
        Task.WhenAny(openTask).Wait();
        if (openTask.IsCompletedSuccessfully)
        {
            if (DeletesAllOnClose) DeleteAll();
            Save();
        }
        database.Dispose();
    }

    private void Set(string key, StoreValue value)
    {
        if (Values.TryGetValue(key, out var oldValue) && oldValue == value) return;
        Values[key] = value;
        changes[key] = value;
    }

    /// <summary>Adds the changes that couldn't be written to those of this frame. If a key has changed again, the newer value stays.</summary>
    private void RetryFailedChanges()
    {
        foreach (var (key, value) in writtenChanges) changes.TryAdd(key, value);
        writtenChanges.Clear();
    }

    private void WriteChanges()
    {
        database.Write(writtenChanges);
        isLogMerged = false;
        writtenChanges.Clear();
    }

    /// <summary>
    /// Writes to the database, returns whether that succeeded, and updates <see cref="WriteError"/>. Only the first of several errors is logged.
    /// </summary>
    private bool TryWrite(Action write)
    {
        try
        {
            write();
            if (WriteError is not null) Log.Info("The player's data can be written again");
            WriteError = null;
            return true;
        }
        catch (SqliteException error)
        {
            if (WriteError is null) Log.Error($"The player's data in {database.Folder} can't be written: {error.Message}");
            WriteError = error;
            return false;
        }
    }
}
