using System.Data.Common;

namespace Quillet.Service;

/// <summary>
/// The documents as they are seen on one connection, within its transaction if there is one. Both stores understand its few sentences.
/// What a transaction writes in a database goes there with its next question: each way there and back costs more than the work.
/// </summary>
/// <param name="hold">How to keep others away from the document "@key" until the transaction ends; nothing where nobody else can come.</param>
public sealed class DocumentSession(DbConnection connection, DbTransaction? transaction, string hold = "") : DocumentStore
{
    /// <summary>Whoever has no transaction, or the documents for themselves, needs none.</summary>
    private readonly DbBatch? unsent = transaction is not null && hold != "" ? connection.CreateBatch() : null;
    private readonly HashSet<string> held = [];
    /// <summary>How many of the unsent sentences have an answer that says nothing.</summary>
    private int holds;

    public override void Dispose() => unsent?.Dispose();

    /// <summary>Ends the transaction, together with what it wrote last: others wait for that.</summary>
    public void Commit()
    {
        Add("COMMIT");
        unsent!.ExecuteNonQuery();
    }

    protected override T RunInSession<T>(Func<DocumentSession, T> work, bool alone) => work(this);

    internal string? Find(string key)
    {
        Hold(key);
        return Read("SELECT text FROM document WHERE key = @key", static rows => rows.Read() ? rows.GetString(0) : null, ("@key", key));
    }

    internal List<(string Key, string Text)> FindByPrefix(string start, int count) =>
        Read($"SELECT key, text FROM document WHERE key >= @start AND key < @end ORDER BY key LIMIT {count}", static rows =>
        {
            var found = new List<(string, string)>();
            while (rows.Read()) found.Add((rows.GetString(0), rows.GetString(1)));
            return found;
        }, ("@start", start), ("@end", start + '\uffff'));

    internal int CountRange(string from, string before) => Read("SELECT COUNT(*) FROM document WHERE key >= @from AND key < @before", static rows =>
    {
        rows.Read();
        return (int)rows.GetInt64(0);
    }, ("@from", from), ("@before", before));

    internal int Put(string key, string text) =>
        Write(key, "INSERT INTO document (key, text) VALUES (@key, @text) ON CONFLICT (key) DO UPDATE SET text = excluded.text",
            ("@key", key), ("@text", text));

    internal int Remove(string key) => Write(key, "DELETE FROM document WHERE key = @key", ("@key", key));

    internal int RemoveRange(string from, string before) =>
        Run("DELETE FROM document WHERE key >= @from AND key < @before", ("@from", from), ("@before", before));

    /// <summary>The first value of the answer, as a text.</summary>
    internal string ExecuteScalar(string sql)
    {
        using var command = Command(sql);
        return $"{command.ExecuteScalar()}";
    }

    internal int Run(string sql, params ReadOnlySpan<(string Name, string Value)> values)
    {
        if (unsent is not null) return Add(sql, values);
        using var command = Command(sql, values);
        return command.ExecuteNonQuery();
    }

    private int Write(string key, string sql, params ReadOnlySpan<(string Name, string Value)> values)
    {
        Hold(key);
        return Run(unsent is null ? hold + sql : sql, values);
    }

    /// <summary>Who only reads or writes once needs nobody to wait.</summary>
    private void Hold(string key)
    {
        if (unsent is not null && held.Add(key)) holds += Add(hold, ("@key", key));
    }

    private T Read<T>(string sql, Func<DbDataReader, T> take, params ReadOnlySpan<(string Name, string Value)> values)
    {
        if (unsent is null)
        {
            using var command = Command(sql, values);
            using var rows = command.ExecuteReader();
            return take(rows);
        }
        Add(sql, values);
        T taken;
        using (var answers = unsent.ExecuteReader())
        {
            for (; holds > 0; holds--) answers.NextResult();
            taken = take(answers);
        }
        unsent.BatchCommands.Clear();
        return taken;
    }

    private int Add(string sql, params ReadOnlySpan<(string Name, string Value)> values)
    {
        var sentence = unsent!.CreateBatchCommand();
        sentence.CommandText = sql;
        foreach (var (name, value) in values)
        {
            var parameter = sentence.CreateParameter();
            (parameter.ParameterName, parameter.Value) = (name, value);
            sentence.Parameters.Add(parameter);
        }
        unsent.BatchCommands.Add(sentence);
        return 1;
    }

    private DbCommand Command(string sql, params ReadOnlySpan<(string Name, string Value)> values)
    {
        var command = connection.CreateCommand();
        (command.CommandText, command.Transaction) = (sql, transaction);
        foreach (var (name, value) in values)
        {
            var parameter = command.CreateParameter();
            (parameter.ParameterName, parameter.Value) = (name, value);
            command.Parameters.Add(parameter);
        }
        return command;
    }
}
