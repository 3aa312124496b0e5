using Microsoft.Data.Sqlite;
using SQLitePCL;

namespace Quillet.Engine;

/// <summary>The SQLite database in which a <see cref="Store"/> keeps its values. A damaged database is moved away and replaced by an empty one.</summary>
internal sealed class StoreDatabase : IDisposable
{
    public const int SchemaVersion = 1;

    // Merging the write-ahead log into the database takes longer than a frame. So SQLite only does it after 4000 pages, and Store.Save usually does it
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

    /// <summary>How many seconds to wait if another program has locked the database.</summary>
    private const int BusyTimeout = 2;

    private readonly string parentFolder;
    private readonly StoreLock storeLock;
    private SqliteConnection? connection;

    /// <exception cref="StoreException">The folder isn't accessible, or another process uses it.</exception>
    public StoreDatabase(string parentFolder)
    {
        this.parentFolder = parentFolder;
        storeLock = new StoreLock(parentFolder);
        Folder = Path.Combine(parentFolder, "store");
    }

    public string Folder { get; }

    /// <summary>The folder to which the damaged database was moved by <see cref="Open"/>; null if it wasn't damaged.</summary>
    public string? DamagedFolder { get; private set; }

    private string FilePath => Path.Combine(Folder, "values.db");

    /// <summary>Opens the database, or creates it if there is none. Returns all values.</summary>
    /// <exception cref="StoreException">The data can't be opened.</exception>
    public Dictionary<string, StoreValue> Open()
    {
        try { return ReadValuesOrStartAnew(); }
        catch (SqliteException error) when (error.SqliteErrorCode is raw.SQLITE_BUSY or raw.SQLITE_LOCKED)
        {
            throw new StoreInUseException($"Another program holds the player's data in {Folder}");
        }
        catch (Exception error) when (error is SqliteException or IOException or UnauthorizedAccessException)
        {
            // The disk may be full, or the files may belong to another user. The data isn't damaged, so it isn't moved.
            throw StoreException.FromAccessError(parentFolder, error);
        }
    }

    /// <summary>Writes all changes in one transaction. Null stands for a deleted key.</summary>
    public void Write(Dictionary<string, StoreValue?> changes)
    {
        using var transaction = connection!.BeginTransaction();
        using var insert = CreateCommand("INSERT OR REPLACE INTO entry VALUES ($key, $value)");
        using var delete = CreateCommand("DELETE FROM entry WHERE key = $key");
        foreach (var (key, value) in changes)
        {
            var command = value is null ? delete : insert;
            command.Parameters.Clear();
            command.Parameters.AddWithValue("$key", key);
            if (value is { } newValue) command.Parameters.AddWithValue("$value", (object?)newValue.Text ?? newValue.Number);
            command.ExecuteNonQuery();
        }
        transaction.Commit();
    }

    /// <summary>Merges the write-ahead log into the database, and waits until everything is on the disk.</summary>
    public void MergeLog() => Execute("PRAGMA wal_checkpoint(TRUNCATE)");

    public void Dispose()
    {
        connection?.Dispose();
        storeLock.Dispose();
    }

    /// <summary>Reads the database. If it is damaged, moves it away and creates an empty one.</summary>
    private Dictionary<string, StoreValue> ReadValuesOrStartAnew()
    {
        // If there was no database before, an error means that it can't be created. It doesn't mean that the data is damaged.
        var exists = GetFileLength(FilePath) > 0;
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

    private Dictionary<string, StoreValue> ReadValues()
    {
        var isEmpty = GetFileLength(FilePath) == 0;
        // If the main file is empty, the write-ahead log may still contain data of the player. SQLite would delete it, so both are moved away.
        if (isEmpty && GetFileLength(FilePath + "-wal") > 0) SetAside("its main file is empty");
        else if (isEmpty && storeLock.HasDatabase) Log.Warn($"The player's data in {Folder} is gone, and the game starts anew");

        Connect();
        PrepareTable();
        CheckPages();
        DeleteInvalidValues();
        var values = new Dictionary<string, StoreValue>();
        using var select = CreateCommand("SELECT key, value FROM entry");
        using var row = select.ExecuteReader();
        while (row.Read())
            values[row.GetString(0)] = row.GetValue(1) is string text ? StoreValue.FromText(text) : StoreValue.FromNumber(row.GetInt32(1));
        MarkAsCreated();
        return values;
    }

    private void Connect()
    {
        Directory.CreateDirectory(Folder);
        var options = new SqliteConnectionStringBuilder { DataSource = FilePath, Pooling = false, DefaultTimeout = BusyTimeout };
        connection = new SqliteConnection(options.ToString());
        connection.Open();
        // When a connection closes, SQLite usually merges the write-ahead log into the database. This is switched off here, because damaged files
        // must be kept as they are.
        raw.sqlite3_db_config(connection.Handle, raw.SQLITE_DBCONFIG_NO_CKPT_ON_CLOSE, 1, out _);
        // This must be the first command. SQLite then needs no shared-memory file, which it couldn't create on a full disk.
        Execute("PRAGMA locking_mode = EXCLUSIVE");
    }

    /// <summary>Checks the version of the database, and creates the table in a new one.</summary>
    private void PrepareTable()
    {
        using var readVersion = CreateCommand("PRAGMA user_version");
        var version = (long)readVersion.ExecuteScalar()!;
        if (version > SchemaVersion) throw new StoreException($"The player's data in {parentFolder} is that of a newer version of the game");
        Execute(ConnectionSetupSql);
        // Only a new database gets its table here. An existing one isn't changed, so that it can be read even if the disk is full.
        if (version < SchemaVersion) Execute($"{CreateTableSql} PRAGMA user_version = {SchemaVersion}");
    }

    private void CheckPages()
    {
        using var check = CreateCommand("PRAGMA quick_check(1)");
        if (check.ExecuteScalar() is not "ok") throw new SqliteException("the check of its pages failed", raw.SQLITE_CORRUPT);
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

    /// <summary>Remembers in the lock file that there is a database. If that fails, the next start tries it again.</summary>
    private void MarkAsCreated()
    {
        try { storeLock.MarkDatabaseCreated(); }
        catch (IOException error) { Log.Warn($"The player's data in {Folder} can't be marked: {error.Message}"); }
    }

    /// <summary>Moves a damaged database to another folder, so that a new one can be created.</summary>
    private void SetAside(string damage)
    {
        connection?.Dispose();
        DamagedFolder = SafeFile.SetAside(Folder);
        storeLock.MarkDatabaseMoved();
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
}

/// <param name="Text">Null if the value is an integer.</param>
internal readonly record struct StoreValue(int Number, string? Text)
{
    public static StoreValue FromNumber(int number) => new(number, Text: null);
    public static StoreValue FromText(string text) => new(Number: 0, text);
}
