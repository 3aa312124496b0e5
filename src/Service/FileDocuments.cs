using Microsoft.Data.Sqlite;

namespace Quillet.Service;

/// <summary>Documents in a file of their own, for one server.</summary>
public sealed class FileDocuments : Documents
{
    private readonly Lock door = new();
    private readonly SqliteConnection connection;
    private readonly FileStream? owner;

    /// <param name="file">None for documents that go with the process.</param>
    /// <exception cref="IOException">Another server uses it.</exception>
    public FileDocuments(string? file)
    {
        // Two servers on one file would each believe to be alone.
        if (file is not null) owner = new(file + ".lock", FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None);
        connection = new(new SqliteConnectionStringBuilder { DataSource = file ?? ":memory:", Pooling = false }.ToString());
        connection.Open();
        var session = new Session(connection, null);
        session.Run("PRAGMA journal_mode = WAL");
        session.Run("PRAGMA synchronous = NORMAL");
        // What is deleted leaves nothing behind.
        session.Run("PRAGMA secure_delete = ON");
        session.Run("CREATE TABLE IF NOT EXISTS document (key TEXT PRIMARY KEY, text TEXT NOT NULL) STRICT, WITHOUT ROWID");
    }

    public override void Forget(string key)
    {
        Delete(key);
        Use(static session => session.Run("PRAGMA wal_checkpoint(TRUNCATE)"), alone: false);
    }

    public override void Dispose()
    {
        lock (door) connection.Dispose();
        owner?.Dispose();
    }

    protected override T Use<T>(Func<Session, T> work, bool alone)
    {
        lock (door)
        {
            if (!alone) return work(new(connection, null));
            using var transaction = connection.BeginTransaction();
            var result = work(new(connection, transaction));
            transaction.Commit();
            return result;
        }
    }
}
