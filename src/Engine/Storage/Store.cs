using Microsoft.Data.Sqlite;
using SQLitePCL;

namespace Quillet.Engine;

/// <summary>
/// Whole numbers and texts under text keys. All of them are kept in memory. What a frame changes is written as one
/// transaction off the main thread, and no frame ends before the transaction of the one before it is committed:
/// a killed process loses its last frame at most.
/// </summary>
public sealed class Store : IDisposable
{
    // Emptying the write-ahead log takes longer than a frame. As a rule a call of Save does that before it gets so long.
    private const string Setup = """
        PRAGMA journal_mode = WAL;
        PRAGMA synchronous = NORMAL;
        PRAGMA secure_delete = ON;
        PRAGMA wal_autocheckpoint = 4000;
        """;

    private const string Make = """
        CREATE TABLE IF NOT EXISTS entry (key TEXT PRIMARY KEY, value ANY NOT NULL) STRICT, WITHOUT ROWID;
        """;

    private const int Version = 1;
    /// <summary>How long another program may keep the game waiting, in seconds.</summary>
    private const int Patience = 2;

    private readonly string home;
    private readonly FileStream claim;
    private readonly Task<Dictionary<string, Value>> opening;
    private readonly Action write;
    private SqliteConnection? connection;
    private Task writing = Task.CompletedTask;
    // What this frame changed, and what is being written. No value: the key was deleted.
    private Dictionary<string, Value?> changes = [];
    private Dictionary<string, Value?> sent = [];
    private bool synced, saves;

    /// <summary>Reads on in the background; the first question waits for that.</summary>
    /// <exception cref="StoreException">The folder refuses, or another game has its store open.</exception>
    public Store(string folder)
    {
        Folder = folder;
        claim = Claim(folder);
        home = Path.Combine(folder, "store");
        write = () => Try(Write);
        opening = Task.Run(Open);
    }

    public string Folder { get; }

    /// <summary>Why the last attempt to write failed; null while all is well. What couldn't be written is tried again.</summary>
    public Exception? WriteError { get; private set; }

    /// <summary>The folder in which data lie that were damaged at this start; null as a rule.</summary>
    public string? DamagedFolder { get; private set; }

    /// <summary>Whether all of it is deleted at the end, so that the next start finds nothing.</summary>
    public bool DeletesAllOnClose { get; set; }

    public IReadOnlyCollection<string> Keys => Values.Keys;

    private string MainFile => Path.Combine(home, "values.db");

    private Dictionary<string, Value> Values => opening.GetAwaiter().GetResult();

    /// <exception cref="StoreException">It can't be opened.</exception>
    public void WaitUntilOpen() => opening.GetAwaiter().GetResult();

    public bool Has(string key) => Values.ContainsKey(key);

    /// <summary>The fallback also stands for a key that holds a text.</summary>
    public int GetInt(string key, int fallback = 0) =>
        Values.TryGetValue(key, out var value) && value.Text is null ? value.Number : fallback;

    /// <summary>The fallback also stands for a key that holds a number.</summary>
    public string GetText(string key, string fallback = "") =>
        Values.TryGetValue(key, out var value) && value.Text is { } text ? text : fallback;

    public void SetInt(string key, int number) => Set(key, new Value(number, null));
    public void SetText(string key, string text) => Set(key, new Value(0, text ?? ""));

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
    /// Lets the end of this frame <see cref="Save"/>. Whoever asks within a frame may have changed half of what belongs together, and a
    /// killed process must not keep that half.
    /// </summary>
    public void SaveAtFrameEnd() => saves = true;

    /// <summary>Hands over what this frame changed, once the frame before is safe.</summary>
    public void EndFrame()
    {
        if (saves)
        {
            saves = false;
            Save();
            return;
        }
        writing.Wait();
        if (sent.Count > 0) TakeBack();
        if (changes.Count == 0) return;
        (sent, changes) = (changes, sent);
        writing = Task.Run(write);
    }

    /// <summary>
    /// Blocks until the disk itself has everything, so that not even a power cut can take it. That costs some
    /// milliseconds, and a killed process doesn't need it.
    /// </summary>
    /// <returns>Whether that worked.</returns>
    public bool Save()
    {
        WaitUntilOpen();
        EndFrame();
        writing.Wait();
        if (sent.Count > 0) return false;
        return synced || (synced = Try(() => Run("PRAGMA wal_checkpoint(TRUNCATE)")));
    }

    public void Dispose()
    {
        Task.WhenAny(opening).Wait();
        if (opening.IsCompletedSuccessfully)
        {
            if (DeletesAllOnClose) DeleteAll();
            Save();
        }
        connection?.Dispose();
        claim.Dispose();
    }

    private void Set(string key, Value value)
    {
        if (Values.TryGetValue(key, out var old) && old == value) return;
        Values[key] = value;
        changes[key] = value;
    }

    /// <summary>What couldn't be written goes along with this frame, unless it has changed again.</summary>
    private void TakeBack()
    {
        foreach (var (key, value) in sent) changes.TryAdd(key, value);
        sent.Clear();
    }

    private void Write()
    {
        using var transaction = connection!.BeginTransaction();
        using var put = Command("INSERT OR REPLACE INTO entry VALUES ($key, $value)");
        using var remove = Command("DELETE FROM entry WHERE key = $key");
        foreach (var (key, value) in sent)
        {
            var command = value is null ? remove : put;
            command.Parameters.Clear();
            command.Parameters.AddWithValue("$key", key);
            if (value is { } kept) command.Parameters.AddWithValue("$value", (object?)kept.Text ?? kept.Number);
            command.ExecuteNonQuery();
        }
        transaction.Commit();
        synced = false;
        sent.Clear();
    }

    private bool Try(Action work)
    {
        try
        {
            work();
            if (WriteError is not null) Log.Info("The player's data can be written again");
            WriteError = null;
            return true;
        }
        catch (SqliteException error)
        {
            if (WriteError is null) Log.Error($"The player's data in {home} can't be written: {error.Message}");
            WriteError = error;
            return false;
        }
    }

    // The system gives this lock back however the process ends.
    private static FileStream Claim(string folder)
    {
        const int sharingViolation = unchecked((int)0x80070020), lockedOnLinux = 11, lockedOnMac = 35;
        try
        {
            Directory.CreateDirectory(folder);
            return new FileStream(Path.Combine(folder, "store.lock"), FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None, bufferSize: 0);
        }
        catch (IOException error) when (error.HResult is sharingViolation or lockedOnLinux or lockedOnMac)
        {
            throw new StoreInUseException($"The game is already running with the data in {folder}");
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            throw Refused(folder, error);
        }
    }

    private static StoreException Refused(string folder, Exception error) => new($"The player's data can't be kept in {folder}: {error.Message}");

    private Dictionary<string, Value> Open()
    {
        try { return ReadOrSetAside(); }
        catch (SqliteException error) when (error.SqliteErrorCode is raw.SQLITE_BUSY or raw.SQLITE_LOCKED)
        {
            throw new StoreInUseException($"Another program holds the player's data in {home}");
        }
        catch (Exception error) when (error is SqliteException or IOException or UnauthorizedAccessException)
        {
            // Files of another user, a full disk: nothing is damaged, so all stays as it is.
            throw Refused(Folder, error);
        }
    }

    private Dictionary<string, Value> ReadOrSetAside()
    {
        // One that can't even be made is not damaged.
        var made = Length(MainFile) > 0;
        try { return Read(); }
        catch (SqliteException error) when (made && (error.SqliteErrorCode is raw.SQLITE_CORRUPT or raw.SQLITE_NOTADB or raw.SQLITE_ERROR || IsCutOff(error)))
        {
            SetAside(error.Message);
            return Read();
        }
    }

    /// <summary>The file ends in the middle of a page.</summary>
    private static bool IsCutOff(SqliteException error) => error.SqliteExtendedErrorCode == raw.SQLITE_IOERR_SHORT_READ;

    private Dictionary<string, Value> Read()
    {
        // The database would throw away a log that has lost its main file.
        if (Length(MainFile) == 0 && Length(MainFile + "-wal") > 0) SetAside("its main file is empty");
        else if (Length(MainFile) == 0 && claim.Length > 0) Log.Warn($"The player's data in {home} is gone, and the game starts anew");

        Directory.CreateDirectory(home);
        connection = new SqliteConnection(new SqliteConnectionStringBuilder { DataSource = MainFile, Pooling = false, DefaultTimeout = Patience }.ToString());
        connection.Open();
        // Closing a damaged store must leave its write-ahead log as it is.
        raw.sqlite3_db_config(connection.Handle, raw.SQLITE_DBCONFIG_NO_CKPT_ON_CLOSE, 1, out _);
        // First, since then it needs no file for sharing, which a full disk would refuse.
        Run("PRAGMA locking_mode = EXCLUSIVE");
        using var ask = Command("PRAGMA user_version");
        var version = (long)ask.ExecuteScalar()!;
        if (version > Version) throw new StoreException($"The player's data in {Folder} is that of a newer version of the game");
        Run(Setup);
        // One that is there can be read even where nothing can be written.
        if (version < Version) Run($"{Make} PRAGMA user_version = {Version}");

        using var check = Command("PRAGMA quick_check(1)");
        if (check.ExecuteScalar() is not "ok") throw new SqliteException("the check of its pages failed", raw.SQLITE_CORRUPT);

        DropUnreadable();
        var values = new Dictionary<string, Value>();
        using var all = Command("SELECT key, value FROM entry");
        using var row = all.ExecuteReader();
        while (row.Read())
            values[row.GetString(0)] = row.GetValue(1) is string text ? new Value(0, text) : new Value(row.GetInt32(1), null);
        // From now on a store that is empty was emptied. On a full disk the next start notes that.
        try
        {
            if (claim.Length == 0) claim.WriteByte(Version);
        }
        catch (IOException error) { Log.Warn($"The player's data in {home} can't be marked: {error.Message}"); }
        return values;
    }

    /// <summary>What the game can't have written counts as not there.</summary>
    private void DropUnreadable()
    {
        var unreadable = $"FROM entry WHERE typeof(value) <> 'text' AND (typeof(value) <> 'integer' OR value NOT BETWEEN {int.MinValue} AND {int.MaxValue})";
        using var count = Command($"SELECT count(*) {unreadable}");
        if (count.ExecuteScalar() is 0L) return;
        using var drop = Command($"DELETE {unreadable}");
        Log.Warn($"{drop.ExecuteNonQuery()} of the player's values couldn't be read, and start anew");
    }

    private void SetAside(string fault)
    {
        connection?.Dispose();
        DamagedFolder = SafeFile.SetAside(home);
        claim.SetLength(0);
        Log.Warn($"The player's data was damaged ({fault}); it is kept in {DamagedFolder}, and the game starts anew");
    }

    private static long Length(string file) => File.Exists(file) ? new FileInfo(file).Length : 0;

    private void Run(string sql)
    {
        using var command = Command(sql);
        command.ExecuteNonQuery();
    }

    private SqliteCommand Command(string sql)
    {
        var command = connection!.CreateCommand();
        command.CommandText = sql;
        return command;
    }

    /// <summary>A text, or else a number.</summary>
    private readonly record struct Value(int Number, string? Text);
}
