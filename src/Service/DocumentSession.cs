using System.Data.Common;

namespace Quillet.Service;

/// <summary>
/// Reads and writes documents on one database connection. The SQL works in SQLite and PostgreSQL. In a PostgreSQL transaction, a
/// <see cref="DocumentBatch"/> sends the statements.
/// </summary>
/// <param name="lockStatement">
/// SQL that locks the key "@key" until the transaction ends. Empty if the caller already has exclusive access, as with SQLite.
/// </param>
public sealed class DocumentSession(DbConnection connection, DbTransaction? transaction, string lockStatement = "") : DocumentStore
{
    /// <summary>The statements that haven't been sent yet. Null if every statement is sent at once.</summary>
    private readonly DocumentBatch? batch = transaction is not null && lockStatement != "" ? new(connection, lockStatement) : null;

    public override void Dispose() => batch?.Dispose();

    /// <summary>Sends the remaining writes of a PostgreSQL transaction, and commits it.</summary>
    public void Commit() => batch!.Commit();

    protected override T RunInSession<T>(Func<DocumentSession, T> work, bool inTransaction) => work(this);

    internal string? Find(string key)
    {
        batch?.Lock(key);
        return Read("SELECT text FROM document WHERE key = @key", static reader => reader.Read() ? reader.GetString(0) : null, ("@key", key));
    }

    /// <summary>Returns the first documents whose keys start with the prefix. "\uffff" ends the range, because it sorts after all other characters.</summary>
    internal List<(string Key, string Text)> FindByPrefix(string prefix, int count) =>
        Read($"SELECT key, text FROM document WHERE key >= @start AND key < @end ORDER BY key LIMIT {count}", ReadDocuments,
            ("@start", prefix), ("@end", prefix + '\uffff'));

    internal int CountRange(string from, string before) =>
        Read("SELECT COUNT(*) FROM document WHERE key >= @from AND key < @before", ReadCount, ("@from", from), ("@before", before));

    internal int Put(string key, string text) =>
        Write(key, "INSERT INTO document (key, text) VALUES (@key, @text) ON CONFLICT (key) DO UPDATE SET text = excluded.text",
            ("@key", key), ("@text", text));

    internal int Remove(string key) => Write(key, "DELETE FROM document WHERE key = @key", ("@key", key));

    internal int RemoveRange(string from, string before) =>
        Execute("DELETE FROM document WHERE key >= @from AND key < @before", ("@from", from), ("@before", before));

    /// <summary>Runs a query and returns the first value of its result as text.</summary>
    internal string ExecuteScalar(string sql)
    {
        using var command = CreateCommand(sql);
        return $"{command.ExecuteScalar()}";
    }

    /// <summary>Runs a statement and returns the number of changed rows. Returns 0 if the statement is only added to the batch.</summary>
    internal int Execute(string sql, params ReadOnlySpan<(string Name, string Value)> parameters)
    {
        if (batch is not null)
        {
            batch.Add(sql, parameters);
            return 0;
        }
        using var command = CreateCommand(sql, parameters);
        return command.ExecuteNonQuery();
    }

    private int Write(string key, string sql, params ReadOnlySpan<(string Name, string Value)> parameters)
    {
        batch?.Lock(key);
        // A write outside a transaction also needs the lock, so that it waits for transactions that use the same key.
        return Execute(batch is null ? lockStatement + sql : sql, parameters);
    }

    private T Read<T>(string sql, Func<DbDataReader, T> readResult, params ReadOnlySpan<(string Name, string Value)> parameters)
    {
        if (batch is not null) return batch.Read(sql, readResult, parameters);
        using var command = CreateCommand(sql, parameters);
        using var reader = command.ExecuteReader();
        return readResult(reader);
    }

    private static List<(string Key, string Text)> ReadDocuments(DbDataReader reader)
    {
        var documents = new List<(string, string)>();
        while (reader.Read()) documents.Add((reader.GetString(0), reader.GetString(1)));
        return documents;
    }

    private static int ReadCount(DbDataReader reader)
    {
        reader.Read();
        return (int)reader.GetInt64(0);
    }

    private DbCommand CreateCommand(string sql, params ReadOnlySpan<(string Name, string Value)> parameters)
    {
        var command = connection.CreateCommand();
        command.CommandText = sql;
        command.Transaction = transaction;
        command.Parameters.Add(parameters, command.CreateParameter);
        return command;
    }
}
