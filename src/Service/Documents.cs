using Microsoft.Data.Sqlite;
using Newtonsoft.Json;

namespace Quillet.Service;

/// <summary>
/// All that the service keeps: JSON documents under text keys, such as "room/7/3". Nothing else knows how they are stored, so
/// that a database server can take the place of this file.
/// </summary>
public sealed class Documents : IDisposable
{
    private readonly Lock door = new();
    private readonly SqliteConnection connection;

    /// <param name="file">None for documents that go with the process.</param>
    public Documents(string? file)
    {
        connection = new(new SqliteConnectionStringBuilder { DataSource = file ?? ":memory:", Pooling = false }.ToString());
        connection.Open();
        Run("PRAGMA journal_mode = WAL");
        Run("PRAGMA synchronous = NORMAL");
        // What is deleted leaves nothing behind.
        Run("PRAGMA secure_delete = ON");
        Run("CREATE TABLE IF NOT EXISTS document (key TEXT PRIMARY KEY, text TEXT NOT NULL) STRICT, WITHOUT ROWID");
    }

    /// <summary>None if there is no such document.</summary>
    public T? Get<T>(string key) where T : class
    {
        lock (door) return Find<T>(key);
    }

    public void Set(string key, object value)
    {
        lock (door) Put(key, value);
    }

    public void Delete(string key)
    {
        lock (door) Run("DELETE FROM document WHERE key = $key", ("$key", key));
    }

    /// <summary>Deletes it so that the disk has nothing of it left when this returns.</summary>
    public void Forget(string key)
    {
        lock (door)
        {
            Run("DELETE FROM document WHERE key = $key", ("$key", key));
            Run("PRAGMA wal_checkpoint(TRUNCATE)");
        }
    }

    /// <summary>Those whose keys stand from the first on before the second.</summary>
    public void DeleteAll(string from, string before)
    {
        lock (door) Run("DELETE FROM document WHERE key >= $from AND key < $before", ("$from", from), ("$before", before));
    }

    /// <summary>How many keys stand from the first on before the second.</summary>
    public int Count(string from, string before)
    {
        lock (door)
        {
            using var command = Command("SELECT COUNT(*) FROM document WHERE key >= $from AND key < $before", ("$from", from), ("$before", before));
            return (int)(long)command.ExecuteScalar()!;
        }
    }

    /// <summary>Reads a document, or gets none, and keeps what it becomes. Nobody else comes in between.</summary>
    public T Change<T>(string key, Func<T?, T> change) where T : class
    {
        lock (door)
        {
            var changed = change(Find<T>(key));
            Put(key, changed);
            return changed;
        }
    }

    /// <summary>Several changes that are kept or lost together, with nobody else in between.</summary>
    /// <param name="changes">Made on the documents that it is handed, which belong to the transaction.</param>
    public T Together<T>(Func<Documents, T> changes)
    {
        lock (door)
        {
            using var transaction = connection.BeginTransaction();
            var result = changes(this);
            transaction.Commit();
            return result;
        }
    }

    /// <summary>The documents whose keys begin so, in the order of their keys.</summary>
    public List<(string Key, T Value)> All<T>(string start) where T : class => First<T>(start, int.MaxValue);

    /// <summary>No more than so many of them.</summary>
    public List<(string Key, T Value)> First<T>(string start, int count) where T : class
    {
        lock (door)
        {
            using var command = Command($"SELECT key, text FROM document WHERE key >= $start AND key < $end ORDER BY key LIMIT {count}", ("$start", start), ("$end", start + '\uffff'));
            using var rows = command.ExecuteReader();
            var found = new List<(string, T)>();
            while (rows.Read()) found.Add((rows.GetString(0), JsonConvert.DeserializeObject<T>(rows.GetString(1))!));
            return found;
        }
    }

    public void Dispose()
    {
        lock (door) connection.Dispose();
    }

    private T? Find<T>(string key) where T : class
    {
        using var command = Command("SELECT text FROM document WHERE key = $key", ("$key", key));
        return command.ExecuteScalar() is string text ? JsonConvert.DeserializeObject<T>(text) : null;
    }

    private void Put(string key, object value) =>
        Run("INSERT INTO document VALUES ($key, $text) ON CONFLICT (key) DO UPDATE SET text = $text", ("$key", key), ("$text", JsonConvert.SerializeObject(value)));

    private void Run(string sql, params ReadOnlySpan<(string Name, string Value)> values)
    {
        using var command = Command(sql, values);
        command.ExecuteNonQuery();
    }

    private SqliteCommand Command(string sql, params ReadOnlySpan<(string Name, string Value)> values)
    {
        var command = connection.CreateCommand();
        command.CommandText = sql;
        foreach (var (name, value) in values) command.Parameters.AddWithValue(name, value);
        return command;
    }
}
