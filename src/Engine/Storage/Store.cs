using Microsoft.Data.Sqlite;
using SQLitePCL;

namespace Quillet.Engine;

/// <summary>
/// The player's data: integers and texts by key, in an SQLite database. All values are also kept in memory. The changes of each frame are written in
/// the background as one transaction, and the next frame can't end before that is done. So a killed game loses one frame at most.
/// </summary>
public sealed class Store : IDisposable
{
    // Merging the write-ahead log into the database takes longer than a frame. So SQLite only does it after 4000 pages, and Save usually does it
    // earlier.
    private const string ConnectionSetupSql = """
        PRAGMA journal_mode = WAL;
        PRAGMA synchronous = NORMAL;
        PRAGMA secure_delete = ON;
        PRAGMA wal_autocheckpoint = 4000;
        """;

    private const string CreateTableSql = """
        CREATE TABLE IF NOT EXISTS entry (key TEXT PRIMARY KEY, value ANY NOT NULL) STRICT, WITHOUT ROWID;
        """;

    private const int SchemaVersion = 1;

    /// <summary>How many seconds to wait if another program has locked the database.</summary>
    private const int BusyTimeout = 2;

    private readonly string databaseFolder;

    /// <summary>
    /// Kept open, so that no other process can use the same data. The file is empty until the database was created. If the database is missing later,
    /// the file shows whether the player is new or the data was lost.
    /// </summary>
    private readonly FileStream lockFile;

    private readonly Task<Dictionary<string, Value>> openTask;

    /// <summary>
    /// Writes the changes in the background. It is kept in a field, because a new delegate in each frame would need memory each time.
    /// </summary>
    private readonly Action tryWriteChanges;

    private SqliteConnection? connection;
    private Task writeTask = Task.CompletedTask;

    /// <summary>The values that have changed since the last <see cref="EndFrame"/>. Null stands for a deleted key.</summary>
    private Dictionary<string, Value?> changes = [];

    /// <summary>The changes that are being written in the background. If writing fails, they stay here until the next attempt.</summary>
    private Dictionary<string, Value?> writtenChanges = [];

    /// <summary>Whether the write-ahead log was merged into the database since the last transaction.</summary>
    private bool hasCheckpoint;

    private bool shouldSaveAtFrameEnd;

    /// <summary>Starts to load the player's data in the background. The first access to a value waits until the data is loaded.</summary>
    /// <exception cref="StoreException">The folder isn't accessible, or another process uses it.</exception>
    public Store(string folder)
    {
        Folder = folder;
        lockFile = LockFolder(folder);
        databaseFolder = Path.Combine(folder, "store");
        tryWriteChanges = () => TryWrite(WriteChanges);
        openTask = Task.Run(Open);
    }

    public string Folder { get; }

    /// <summary>Why the last attempt to write has failed; null if it succeeded. The next frame tries again to write these changes.</summary>
    public Exception? WriteError { get; private set; }

    /// <summary>The folder to which damaged data was moved at this start of the game; null if the data wasn't damaged.</summary>
    public string? DamagedFolder { get; private set; }

    /// <summary>Whether <see cref="Dispose"/> deletes all data of the player, so that the game starts from the beginning the next time.</summary>
    public bool DeletesAllOnClose { get; set; }

    public IReadOnlyCollection<string> Keys => Values.Keys;

    private string DatabaseFile => Path.Combine(databaseFolder, "values.db");

    private Dictionary<string, Value> Values => openTask.GetAwaiter().GetResult();

    /// <exception cref="StoreException">The data can't be opened.</exception>
    public void WaitUntilOpen() => openTask.GetAwaiter().GetResult();

    public bool Has(string key) => Values.ContainsKey(key);

    /// <summary>Returns the number that is stored for a key. Returns the fallback if there is none, or if the value is a text.</summary>
    public int GetInt(string key, int fallback = 0) =>
        Values.TryGetValue(key, out var value) && value.Text is null ? value.Number : fallback;

    /// <summary>Returns the text that is stored for a key. Returns the fallback if there is none, or if the value is a number.</summary>
    public string GetText(string key, string fallback = "") =>
        Values.TryGetValue(key, out var value) && value.Text is { } text ? text : fallback;

    public void SetInt(string key, int number) => Set(key, Value.FromNumber(number));
    public void SetText(string key, string text) => Set(key, Value.FromText(text ?? ""));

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
        if (!hasCheckpoint) hasCheckpoint = TryWrite(() => Execute("PRAGMA wal_checkpoint(TRUNCATE)"));
        return hasCheckpoint;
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
        connection?.Dispose();
        lockFile.Dispose();
    }

    private void Set(string key, Value value)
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
        using var transaction = connection!.BeginTransaction();
        using var insert = CreateCommand("INSERT OR REPLACE INTO entry VALUES ($key, $value)");
        using var delete = CreateCommand("DELETE FROM entry WHERE key = $key");
        foreach (var (key, value) in writtenChanges)
        {
            var command = value is null ? delete : insert;
            command.Parameters.Clear();
            command.Parameters.AddWithValue("$key", key);
            if (value is { } newValue) command.Parameters.AddWithValue("$value", (object?)newValue.Text ?? newValue.Number);
            command.ExecuteNonQuery();
        }
        transaction.Commit();
        hasCheckpoint = false;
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
            if (WriteError is null) Log.Error($"The player's data in {databaseFolder} can't be written: {error.Message}");
            WriteError = error;
            return false;
        }
    }

    /// <summary>Opens a file that no other process can open at the same time. The system unlocks the file even if the game is killed.</summary>
    private static FileStream LockFolder(string folder)
    {
        // The error codes that mean that another process has locked the file.
        const int LockedOnWindows = unchecked((int)0x80070020);
        const int LockedOnLinux = 11;
        const int LockedOnMac = 35;
        try
        {
            Directory.CreateDirectory(folder);
            return new FileStream(Path.Combine(folder, "store.lock"), FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None, bufferSize: 0);
        }
        catch (IOException error) when (error.HResult is LockedOnWindows or LockedOnLinux or LockedOnMac)
        {
            throw new StoreInUseException($"The game is already running with the data in {folder}");
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            throw CreateAccessException(folder, error);
        }
    }

    private static StoreException CreateAccessException(string folder, Exception error) =>
        new($"The player's data can't be kept in {folder}: {error.Message}");

    private Dictionary<string, Value> Open()
    {
        try { return ReadValuesOrStartAnew(); }
        catch (SqliteException error) when (error.SqliteErrorCode is raw.SQLITE_BUSY or raw.SQLITE_LOCKED)
        {
            throw new StoreInUseException($"Another program holds the player's data in {databaseFolder}");
        }
        catch (Exception error) when (error is SqliteException or IOException or UnauthorizedAccessException)
        {
            // The disk may be full, or the files may belong to another user. The data isn't damaged, so it isn't moved.
            throw CreateAccessException(Folder, error);
        }
    }

    /// <summary>Reads the database. If it is damaged, moves it away and creates an empty one.</summary>
    private Dictionary<string, Value> ReadValuesOrStartAnew()
    {
        // If there was no database before, an error means that it can't be created. It doesn't mean that the data is damaged.
        var exists = GetFileLength(DatabaseFile) > 0;
        try { return ReadValues(); }
        catch (SqliteException error) when (exists && IsDamage(error))
        {
            SetAside(error.Message);
            return ReadValues();
        }
    }

    private static bool IsDamage(SqliteException error)
    {
        var endsWithinPage = error.SqliteExtendedErrorCode == raw.SQLITE_IOERR_SHORT_READ;
        return endsWithinPage || error.SqliteErrorCode is raw.SQLITE_CORRUPT or raw.SQLITE_NOTADB or raw.SQLITE_ERROR;
    }

    private Dictionary<string, Value> ReadValues()
    {
        var isEmpty = GetFileLength(DatabaseFile) == 0;
        // If the main file is empty, the write-ahead log may still contain data of the player. SQLite would delete it, so both are moved away.
        if (isEmpty && GetFileLength(DatabaseFile + "-wal") > 0) SetAside("its main file is empty");
        else if (isEmpty && lockFile.Length > 0) Log.Warn($"The player's data in {databaseFolder} is gone, and the game starts anew");

        Connect();
        using var readVersion = CreateCommand("PRAGMA user_version");
        var version = (long)readVersion.ExecuteScalar()!;
        if (version > SchemaVersion) throw new StoreException($"The player's data in {Folder} is that of a newer version of the game");
        Execute(ConnectionSetupSql);
        // Only a new database gets its table here. An existing one isn't changed, so that it can be read even if the disk is full.
        if (version < SchemaVersion) Execute($"{CreateTableSql} PRAGMA user_version = {SchemaVersion}");

        using var check = CreateCommand("PRAGMA quick_check(1)");
        if (check.ExecuteScalar() is not "ok") throw new SqliteException("the check of its pages failed", raw.SQLITE_CORRUPT);

        DeleteInvalidValues();
        var values = new Dictionary<string, Value>();
        using var select = CreateCommand("SELECT key, value FROM entry");
        using var row = select.ExecuteReader();
        while (row.Read())
            values[row.GetString(0)] = row.GetValue(1) is string text ? Value.FromText(text) : Value.FromNumber(row.GetInt32(1));
        MarkAsCreated();
        return values;
    }

    private void Connect()
    {
        Directory.CreateDirectory(databaseFolder);
        var options = new SqliteConnectionStringBuilder { DataSource = DatabaseFile, Pooling = false, DefaultTimeout = BusyTimeout };
        connection = new SqliteConnection(options.ToString());
        connection.Open();
        // When a connection closes, SQLite usually merges the write-ahead log into the database. This is switched off here, because damaged files
        // must be kept as they are.
        raw.sqlite3_db_config(connection.Handle, raw.SQLITE_DBCONFIG_NO_CKPT_ON_CLOSE, 1, out _);
        // This must be the first command. SQLite then needs no shared-memory file, which it couldn't create on a full disk.
        Execute("PRAGMA locking_mode = EXCLUSIVE");
    }

    /// <summary>Writes to <see cref="lockFile"/> that there is a database. If that fails, the next start tries it again.</summary>
    private void MarkAsCreated()
    {
        try
        {
            if (lockFile.Length == 0) lockFile.WriteByte(SchemaVersion);
        }
        catch (IOException error) { Log.Warn($"The player's data in {databaseFolder} can't be marked: {error.Message}"); }
    }

    /// <summary>Deletes values that the game can't have written, because they are neither a string nor an int.</summary>
    private void DeleteInvalidValues()
    {
        var invalid = $"FROM entry WHERE typeof(value) <> 'text' AND (typeof(value) <> 'integer' OR value NOT BETWEEN {int.MinValue} AND {int.MaxValue})";
        using var count = CreateCommand($"SELECT count(*) {invalid}");
        if (count.ExecuteScalar() is 0L) return;
        using var delete = CreateCommand($"DELETE {invalid}");
        Log.Warn($"{delete.ExecuteNonQuery()} of the player's values couldn't be read and were deleted");
    }

    /// <summary>Moves a damaged database to another folder, so that a new one can be created.</summary>
    private void SetAside(string damage)
    {
        connection?.Dispose();
        DamagedFolder = SafeFile.SetAside(databaseFolder);
        lockFile.SetLength(0);
        Log.Warn($"The player's data was damaged ({damage}); it is kept in {DamagedFolder}, and the game starts anew");
    }

    private static long GetFileLength(string file) => File.Exists(file) ? new FileInfo(file).Length : 0;

    private void Execute(string sql)
    {
        using var command = CreateCommand(sql);
        command.ExecuteNonQuery();
    }

    private SqliteCommand CreateCommand(string sql)
    {
        var command = connection!.CreateCommand();
        command.CommandText = sql;
        return command;
    }

    /// <param name="Text">Null if the value is an integer.</param>
    private readonly record struct Value(int Number, string? Text)
    {
        public static Value FromNumber(int number) => new(number, Text: null);
        public static Value FromText(string text) => new(Number: 0, text);
    }
}
