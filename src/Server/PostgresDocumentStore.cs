using System.Data;
using System.Diagnostics;
using Npgsql;
using Quillet.Service;

namespace Quillet.Server;

/// <summary>Documents in a PostgreSQL that several servers share.</summary>
public sealed class PostgresDocumentStore : DocumentStore
{
    private const int Pause = 50;
    /// <summary>So that two servers and an operator's tools fit before a database as it is installed.</summary>
    private const string Usual = "Maximum Pool Size=40;Max Auto Prepare=20;";
    /// <summary>A lock for each key, also for one without a document. It goes with the transaction.</summary>
    private const string Hold = "SELECT pg_advisory_xact_lock(hashtextextended(@key, 0));";

    /// <summary>Long enough for a restart. A database that has stopped to answer would otherwise keep each asker for half an hour.</summary>
    private static readonly TimeSpan longestTry = TimeSpan.FromSeconds(3);

    private readonly NpgsqlDataSource source;

    static PostgresDocumentStore() => ReserveThreads();

    /// <param name="connection">"Host=…;Username=…;Password=…;Database=…"</param>
    public PostgresDocumentStore(string connection)
    {
        source = NpgsqlDataSource.Create(Usual + connection);
        var parts = new NpgsqlConnectionStringBuilder(connection);
        Location = $"the database {parts.Database ?? parts.Username} at {parts.Host}";
        using var command = source.CreateCommand("""CREATE TABLE IF NOT EXISTS document (key TEXT COLLATE "C" PRIMARY KEY, text TEXT NOT NULL)""");
        // Servers that start together may both find it missing.
        try { command.ExecuteNonQuery(); }
        catch (PostgresException error) when (error.SqlState is PostgresErrorCodes.UniqueViolation or PostgresErrorCodes.DuplicateTable) { }
    }

    /// <summary>Where they lie, for whoever runs the server.</summary>
    public string Location { get; }

    public override void Dispose() => source.Dispose();

    /// <summary>Where two wait for each other, the database lets one of them begin anew. So does who loses a database that is restarted.</summary>
    protected override T RunInSession<T>(Func<DocumentSession, T> work, bool alone)
    {
        var start = Stopwatch.GetTimestamp();
        for (var tries = 1; ; tries++)
        {
            var ends = false;
            try
            {
                using var connection = source.OpenConnection();
                if (!alone) return work(new(connection, null, Hold));
                using var transaction = connection.BeginTransaction(IsolationLevel.ReadCommitted);
                using var session = new DocumentSession(connection, transaction, Hold);
                var result = work(session);
                ends = true;
                session.Commit();
                return result;
            }
            // To try again would only keep others waiting.
            catch (PostgresException error) when (error.SqlState == PostgresErrorCodes.DiskFull) { throw new StorageFullException(error); }
            // Who loses it in the very end can't know whether the changes hold.
            catch (NpgsqlException error) when (error.IsTransient && Stopwatch.GetElapsedTime(start) < longestTry && (!ends || IsDeadlock(error)))
            {
                // Many who ask all the time whether it is back keep it from coming back.
                Thread.Sleep(IsDeadlock(error) ? Random.Shared.Next(1, 2 + tries) : Pause);
            }
        }
    }

    private static bool IsDeadlock(NpgsqlException error) => error is PostgresException { SqlState: PostgresErrorCodes.DeadlockDetected };
}
