using System.Data.Common;

namespace Quillet.Service;

/// <summary>
/// Collects the writes of a PostgreSQL transaction and sends them with the next read or the commit, to save round trips. Keys are locked before they are
/// used, so that other transactions have to wait.
/// </summary>
/// <param name="lockStatement">SQL that locks the key "@key" until the transaction ends.</param>
internal sealed class DocumentBatch(DbConnection connection, string lockStatement) : IDisposable
{
    private readonly DbBatch batch = connection.CreateBatch();
    private readonly HashSet<string> lockedKeys = [];

    /// <summary>The number of lock statements in the batch. Each of them returns a result set that has to be skipped.</summary>
    private int locksInBatch;

    public void Dispose() => batch.Dispose();

    /// <summary>Locks a key until the transaction ends.</summary>
    public void Lock(string key)
    {
        if (!lockedKeys.Add(key)) return;
        Add(lockStatement, ("@key", key));
        locksInBatch++;
    }

    /// <summary>Adds a statement, which is sent later.</summary>
    public void Add(string sql, params ReadOnlySpan<(string Name, string Value)> parameters)
    {
        var command = batch.CreateBatchCommand();
        command.CommandText = sql;
        command.Parameters.Add(parameters, command.CreateParameter);
        batch.BatchCommands.Add(command);
    }

    /// <summary>Sends all statements together with a query, and reads the result of the query.</summary>
    public T Read<T>(string sql, Func<DbDataReader, T> readResult, params ReadOnlySpan<(string Name, string Value)> parameters)
    {
        Add(sql, parameters);
        T result;
        using (var reader = batch.ExecuteReader())
        {
            for (; locksInBatch > 0; locksInBatch--) reader.NextResult();
            result = readResult(reader);
        }
        batch.BatchCommands.Clear();
        return result;
    }

    /// <summary>Sends the remaining statements together with the commit. This saves a round trip, during which other transactions would have to wait.</summary>
    public void Commit()
    {
        Add("COMMIT");
        batch.ExecuteNonQuery();
    }
}
