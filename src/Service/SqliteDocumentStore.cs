using Microsoft.Data.Sqlite;
using SQLitePCL;

namespace Quillet.Service;

/// <summary>Stores documents in an SQLite file, for a single server.</summary>
public sealed class SqliteDocumentStore : DocumentStore
{
    private readonly Lock connectionLock = new();
    private readonly SqliteConnection connection;
    private readonly FileStream? lockFile;

    /// <param name="file">The path of the database. Null to keep the documents in memory only.</param>
    /// <param name="isExclusive">Whether to lock the file, so that other programs can't even read it.</param>
    /// <exception cref="IOException">Another server uses the file, or the folder isn't writable.</exception>
    /// <exception cref="InvalidDataException">The file is damaged. It isn't changed.</exception>
    public SqliteDocumentStore(string? file, bool isExclusive = false)
    {
        // The lock file ensures that only one server uses the database, because requests are only synchronised within one process.
        if (file is not null) lockFile = OpenLockFile(file);
        connection = new(new SqliteConnectionStringBuilder { DataSource = file ?? ":memory:", Pooling = false }.ToString());
        try { Open(isExclusive); }
        catch (SqliteException error)
        {
            CloseWithoutWriting();
            if (IsDamage(error)) throw new InvalidDataException($"{file} is damaged ({error.Message}). Put a good copy in its place.", error);
            throw new SqliteException($"{file} can't be opened: {error.Message}", error.SqliteErrorCode, error.SqliteExtendedErrorCode);
        }
    }

    /// <summary>Also returns false if the database file was deleted: SQLite keeps working without an error, but everything would be lost.</summary>
    public override bool CanReadAndWrite() => (connection.DataSource is ":memory:" || File.Exists(connection.DataSource)) && base.CanReadAndWrite();

    public override void DeleteSecurely(string key)
    {
        Delete(key);
        // The write-ahead log can still contain the deleted document, so empty the log.
        RunInSession(static session => session.Execute("PRAGMA wal_checkpoint(TRUNCATE)"), inTransaction: false);
    }

    public override void Dispose()
    {
        lock (connectionLock) connection.Dispose();
        lockFile?.Dispose();
    }

    protected override T RunInSession<T>(Func<DocumentSession, T> work, bool inTransaction)
    {
        lock (connectionLock)
        {
            try
            {
                if (!inTransaction) return work(new(connection, transaction: null));
                using var transaction = connection.BeginTransaction();
                var result = work(new(connection, transaction));
                transaction.Commit();
                return result;
            }
            catch (SqliteException error) when (error.SqliteErrorCode == raw.SQLITE_FULL) { throw new StorageFullException(error); }
        }
    }

    private static FileStream OpenLockFile(string file)
    {
        try { return new(file + ".lock", FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None); }
        catch (IOException error)
        {
            throw new IOException($"The folder {Path.GetDirectoryName(file)} can't be used: {error.Message.TrimEnd('.')}. "
                + "Where another server uses it, give this one a folder of its own with --data, "
                + "or let both share a database (docs/serving.md).", error);
        }
    }

    private void Open(bool isExclusive)
    {
        connection.Open();
        var session = new DocumentSession(connection, transaction: null);
        // Exclusive mode needs no shared memory file. Such a file can't be created on a full disk and on some network drives.
        if (isExclusive) session.Execute("PRAGMA locking_mode = EXCLUSIVE");
        session.Execute("PRAGMA journal_mode = WAL");
        session.Execute("PRAGMA synchronous = NORMAL");
        // Make SQLite overwrite deleted documents with zeros.
        session.Execute("PRAGMA secure_delete = ON");
        session.Execute("CREATE TABLE IF NOT EXISTS document (key TEXT PRIMARY KEY, text TEXT NOT NULL) STRICT, WITHOUT ROWID");
        // Check the file, because a damaged database can open without an error. For example, the file may have been copied during a write.
        var checkResult = session.ExecuteScalar("PRAGMA quick_check(1)");
        if (checkResult != "ok") throw new SqliteException(checkResult, raw.SQLITE_CORRUPT);
    }

    /// <summary>Closes the database without a checkpoint. A checkpoint would write to the file, which may be damaged.</summary>
    private void CloseWithoutWriting()
    {
        if (connection.Handle is not null) raw.sqlite3_db_config(connection.Handle, raw.SQLITE_DBCONFIG_NO_CKPT_ON_CLOSE, 1, out _);
        Dispose();
    }

    private static bool IsDamage(SqliteException error) =>
        error.SqliteErrorCode is raw.SQLITE_CORRUPT or raw.SQLITE_NOTADB || error.SqliteExtendedErrorCode == raw.SQLITE_IOERR_SHORT_READ;
}
