using System.Data.Common;

namespace Quillet.Service;

/// <summary>
/// Reads and writes documents on one database connection. The SQL works in SQLite and PostgreSQL. In a PostgreSQL transaction, writes are
/// collected and sent with the next read or the commit, to save round trips.
/// </summary>
/// <param name="lockStatement">
/// SQL that locks the key "@key" until the transaction ends. Empty if the caller already has exclusive access, as with SQLite.
/// </param>
public sealed class DocumentSession(DbConnection connection, DbTransaction? transaction, string lockStatement = "") : DocumentStore
{
    /// <summary>The SQL statements that haven't been sent yet. Null if every statement is sent at once.</summary>
    private readonly DbBatch? batch = transaction is not null && lockStatement != "" ? connection.CreateBatch() : null;

    private readonly HashSet<string> lockedKeys = [];

    /// <summary>The number of lock statements in the batch. Each of them returns a result set that has to be skipped.</summary>
    private int locksInBatch;

    public override void Dispose() => batch?.Dispose();

    /// <summary>Sends the remaining writes together with the commit. This saves a round trip, during which other transactions would have to wait.</summary>
    public void Commit()
    {
        AddToBatch("COMMIT");
        batch!.ExecuteNonQuery();
    }

    protected override T RunInSession<T>(Func<DocumentSession, T> work, bool inTransaction) => work(this);

    internal string? Find(string key)
    {
        LockInTransaction(key);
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
            AddToBatch(sql, parameters);
            return 0;
        }
        using var command = CreateCommand(sql, parameters);
        return command.ExecuteNonQuery();
    }

    private int Write(string key, string sql, params ReadOnlySpan<(string Name, string Value)> parameters)
    {
        LockInTransaction(key);
        // A write outside a transaction also needs the lock, so that it waits for transactions that use the same key.
        return Execute(batch is null ? lockStatement + sql : sql, parameters);
    }

    private void LockInTransaction(string key)
    {
        if (batch is null || !lockedKeys.Add(key)) return;
        AddToBatch(lockStatement, ("@key", key));
        locksInBatch++;
    }

    private T Read<T>(string sql, Func<DbDataReader, T> readResult, params ReadOnlySpan<(string Name, string Value)> parameters)
    {
        if (batch is null)
        {
            using var command = CreateCommand(sql, parameters);
            using var reader = command.ExecuteReader();
            return readResult(reader);
        }
        AddToBatch(sql, parameters);
        T result;
        using (var reader = batch.ExecuteReader())
        {
            for (; locksInBatch > 0; locksInBatch--) reader.NextResult();
            result = readResult(reader);
        }
        batch.BatchCommands.Clear();
        return result;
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

    private void AddToBatch(string sql, params ReadOnlySpan<(string Name, string Value)> parameters)
    {
        var command = batch!.CreateBatchCommand();
        command.CommandText = sql;
        AddParameters(command.Parameters, command.CreateParameter, parameters);
        batch.BatchCommands.Add(command);
    }

    private DbCommand CreateCommand(string sql, params ReadOnlySpan<(string Name, string Value)> parameters)
    {
        var command = connection.CreateCommand();
        command.CommandText = sql;
        command.Transaction = transaction;
        AddParameters(command.Parameters, command.CreateParameter, parameters);
        return command;
    }

    private static void AddParameters(
        DbParameterCollection target, Func<DbParameter> createParameter, ReadOnlySpan<(string Name, string Value)> parameters)
    {
        foreach (var (name, value) in parameters)
        {
            var parameter = createParameter();
            parameter.ParameterName = name;
            parameter.Value = value;
            target.Add(parameter);
        }
    }
}
