using System.Data;
using Npgsql;
using Quillet.Service;

namespace Quillet.Server;

/// <summary>Documents in a PostgreSQL that several servers share.</summary>
public sealed class SharedDocuments : Documents
{
    private const int MostTries = 50;

    private readonly NpgsqlDataSource source;

    /// <param name="connection">"Host=…;Username=…;Password=…;Database=…"</param>
    public SharedDocuments(string connection)
    {
        source = NpgsqlDataSource.Create(connection);
        using var command = source.CreateCommand("""CREATE TABLE IF NOT EXISTS document (key TEXT COLLATE "C" PRIMARY KEY, text TEXT NOT NULL)""");
        // Servers that start together may both find it missing.
        try { command.ExecuteNonQuery(); }
        catch (PostgresException error) when (error.SqlState is PostgresErrorCodes.UniqueViolation or PostgresErrorCodes.DuplicateTable) { }
    }

    public override void Dispose() => source.Dispose();

    /// <summary>Where two come in each other's way, the database lets one of them begin anew.</summary>
    protected override T Use<T>(Func<Session, T> work, bool alone)
    {
        for (var tries = 1; ; tries++)
        {
            using var connection = source.OpenConnection();
            if (!alone) return work(new(connection, null));
            try
            {
                using var transaction = connection.BeginTransaction(IsolationLevel.Serializable);
                var result = work(new(connection, transaction));
                transaction.Commit();
                return result;
            }
            catch (PostgresException error) when (tries < MostTries && error.SqlState is PostgresErrorCodes.SerializationFailure or PostgresErrorCodes.DeadlockDetected)
            {
                Thread.Sleep(Random.Shared.Next(1, 2 + tries));
            }
        }
    }
}
