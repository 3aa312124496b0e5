/*
 * Turns calls for documents into SQL on one connection, which it uses but doesn't close. Documents
 * are JSON texts found by their key, so groups of them are addressed as ranges of keys. Every
 * statement passes through Command, which attaches the transaction and the parameters. Find,
 * inside a transaction, and the methods that write a single document run the hold in front of
 * their own statement.
 */
using System.Data.Common;
using Newtonsoft.Json;

namespace Quillet.Service;

/// <summary>The documents as they are seen on one connection, within its transaction if there is one. Both stores understand its few sentences.</summary>
/// <param name="hold">How to keep others away from the document "@key" until the transaction ends; nothing where nobody else can come.</param>
public sealed class Session(DbConnection connection, DbTransaction? transaction, string hold = "") : Documents
{
    /// <summary>Who only reads once needs nobody to wait.</summary>
    private bool HoldsReads => transaction is not null && hold != "";

    public override void Dispose() { }

    /// <summary>
    /// The session is already bound to its connection and transaction, so the work runs directly
    /// and "alone" has no effect here.
    /// </summary>
    protected override T Use<T>(Func<Session, T> work, bool alone) => work(this);

    internal T? Find<T>(string key) where T : class
    {
        using var command = Command((HoldsReads ? hold : "") + "SELECT text FROM document WHERE key = @key", ("@key", key));
        using var rows = command.ExecuteReader();
        // The hold yields a result of its own, so step past it to the rows of the SELECT.
        if (HoldsReads) rows.NextResult();
        return rows.Read() ? JsonConvert.DeserializeObject<T>(rows.GetString(0)) : null;
    }

    internal List<(string, T)> FindAll<T>(string start, int count) where T : class
    {
        // The end is the prefix plus a very high character: for "ab", the range has "ab" and "abc"
        // but not "ac". The count is an int, so it can't bring other SQL into the text.
        using var command = Command($"SELECT key, text FROM document WHERE key >= @start AND key < @end ORDER BY key LIMIT {count}", ("@start", start), ("@end", start + '\uffff'));
        using var rows = command.ExecuteReader();
        var found = new List<(string, T)>();
        while (rows.Read()) found.Add((rows.GetString(0), JsonConvert.DeserializeObject<T>(rows.GetString(1))!));
        return found;
    }

    internal int CountAll(string from, string before)
    {
        using var command = Command("SELECT COUNT(*) FROM document WHERE key >= @from AND key < @before", ("@from", from), ("@before", before));
        // The boxed count is a long and must be unboxed as one. A direct cast to int would throw.
        return (int)(long)command.ExecuteScalar()!;
    }

    internal int Put(string key, object value, int longest = Longest)
    {
        var text = JsonConvert.SerializeObject(value);
        // The limit counts characters, not bytes. It is checked before the database is touched, so
        // a refused value leaves the stored document as it was.
        if (text.Length > longest) throw new BadCallException("Nobody has so much to keep");
        return Run(hold + "INSERT INTO document (key, text) VALUES (@key, @text) ON CONFLICT (key) DO UPDATE SET text = excluded.text", ("@key", key), ("@text", text));
    }

    internal int Remove(string key) => Run(hold + "DELETE FROM document WHERE key = @key", ("@key", key));

    internal int RemoveAll(string from, string before) => Run("DELETE FROM document WHERE key >= @from AND key < @before", ("@from", from), ("@before", before));

    /// <summary>The first value of the answer, as a text.</summary>
    internal string Ask(string sql)
    {
        using var command = Command(sql);
        return $"{command.ExecuteScalar()}";
    }

    internal int Run(string sql, params ReadOnlySpan<(string Name, string Value)> values)
    {
        using var command = Command(sql, values);
        return command.ExecuteNonQuery();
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
