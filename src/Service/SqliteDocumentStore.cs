using Microsoft.Data.Sqlite;
using SQLitePCL;

namespace Quillet.Service;

/// <summary>Documents in a file of their own, for one server.</summary>
public sealed class SqliteDocumentStore : DocumentStore
{
    private readonly Lock door = new();
    private readonly SqliteConnection connection;
    private readonly FileStream? owner;

    /// <param name="file">None for documents that go with the process.</param>
    /// <param name="isAlone">Nobody else sees the file while it is open.</param>
    /// <exception cref="IOException">Another server uses it, or nobody can write there.</exception>
    /// <exception cref="InvalidDataException">It is damaged. It stays as it is.</exception>
    public SqliteDocumentStore(string? file, bool isAlone = false)
    {
        // Two servers on one file would each believe to be alone.
        if (file is not null) owner = Claim(file);
        connection = new(new SqliteConnectionStringBuilder { DataSource = file ?? ":memory:", Pooling = false }.ToString());
        try { Open(isAlone); }
        catch (SqliteException error)
        {
            if (connection.Handle is not null) raw.sqlite3_db_config(connection.Handle, raw.SQLITE_DBCONFIG_NO_CKPT_ON_CLOSE, 1, out _);
            Dispose();
            if (IsDamage(error)) throw new InvalidDataException($"{file} is damaged ({error.Message}). Put a good copy in its place.", error);
            throw new SqliteException($"{file} can't be opened: {error.Message}", error.SqliteErrorCode, error.SqliteExtendedErrorCode);
        }
    }

    /// <summary>Deleted under the server it would take what players do, and nobody would find it after the next start.</summary>
    public override bool CanReadAndWrite() => (connection.DataSource is ":memory:" || File.Exists(connection.DataSource)) && base.CanReadAndWrite();

    public override void DeleteSecurely(string key)
    {
        Delete(key);
        RunInSession(static session => session.Run("PRAGMA wal_checkpoint(TRUNCATE)"), alone: false);
    }

    public override void Dispose()
    {
        lock (door) connection.Dispose();
        owner?.Dispose();
    }

    protected override T RunInSession<T>(Func<DocumentSession, T> work, bool alone)
    {
        lock (door)
        {
            try
            {
                if (!alone) return work(new(connection, null));
                using var transaction = connection.BeginTransaction();
                var result = work(new(connection, transaction));
                transaction.Commit();
                return result;
            }
            catch (SqliteException error) when (error.SqliteErrorCode == raw.SQLITE_FULL) { throw new StorageFullException(error); }
        }
    }

    private static FileStream Claim(string file)
    {
        try { return new(file + ".lock", FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None); }
        catch (IOException error)
        {
            throw new IOException($"The folder {Path.GetDirectoryName(file)} can't be used: {error.Message.TrimEnd('.')}. "
                + "Where another server uses it, give this one a folder of its own with --data, "
                + "or let both share a database (docs/serving.md).", error);
        }
    }

    private void Open(bool isAlone)
    {
        connection.Open();
        var session = new DocumentSession(connection, null);
        // Programs share a file through memory of its own, which a full disk and some network drives refuse.
        if (isAlone) session.Run("PRAGMA locking_mode = EXCLUSIVE");
        session.Run("PRAGMA journal_mode = WAL");
        session.Run("PRAGMA synchronous = NORMAL");
        // What is deleted leaves nothing behind.
        session.Run("PRAGMA secure_delete = ON");
        session.Run("CREATE TABLE IF NOT EXISTS document (key TEXT PRIMARY KEY, text TEXT NOT NULL) STRICT, WITHOUT ROWID");
        // One that was copied while somebody wrote can be half old and half new, and answer for a while all the same.
        if (session.ExecuteScalar("PRAGMA quick_check(1)") is var fault and not "ok") throw new SqliteException(fault, raw.SQLITE_CORRUPT);
    }

    private static bool IsDamage(SqliteException error) =>
        error.SqliteErrorCode is raw.SQLITE_CORRUPT or raw.SQLITE_NOTADB || error.SqliteExtendedErrorCode == raw.SQLITE_IOERR_SHORT_READ;
}
