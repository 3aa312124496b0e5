using System.Data;
using System.Diagnostics;
using Npgsql;
using Quillet.Service;

namespace Quillet.Server;

/// <summary>Stores documents in a PostgreSQL database that several servers can share.</summary>
public sealed class PostgresDocumentStore : DocumentStore
{
    private const int ReconnectPauseMilliseconds = 50;

    /// <summary>With this pool size, two servers and an operator's tools stay below PostgreSQL's default limit of connections.</summary>
    private const string DefaultOptions = "Maximum Pool Size=40;Max Auto Prepare=20;";

    /// <summary>Locks a key until the transaction ends. Unlike a row lock, this also works for keys without a document.</summary>
    private const string LockStatement = "SELECT pg_advisory_xact_lock(hashtextextended(@key, 0));";

    /// <summary>
    /// How long failed work is repeated: long enough for a restart of the database. Without a limit, requests could wait for half an hour if the
    /// database stops responding.
    /// </summary>
    private static readonly TimeSpan MaxRetryTime = TimeSpan.FromSeconds(3);

    private readonly NpgsqlDataSource dataSource;

    static PostgresDocumentStore() => ReserveThreads();

    /// <param name="connectionString">"Host=…;Username=…;Password=…;Database=…"</param>
    public PostgresDocumentStore(string connectionString)
    {
        dataSource = NpgsqlDataSource.Create(DefaultOptions + connectionString);
        var options = new NpgsqlConnectionStringBuilder(connectionString);
        Location = $"the database {options.Database ?? options.Username} at {options.Host}";
        using var command = dataSource.CreateCommand("""CREATE TABLE IF NOT EXISTS document (key TEXT COLLATE "C" PRIMARY KEY, text TEXT NOT NULL)""");
        // If two servers start at the same time, both can try to create the table.
        try { command.ExecuteNonQuery(); }
        catch (PostgresException error) when (error.SqlState is PostgresErrorCodes.UniqueViolation or PostgresErrorCodes.DuplicateTable) { }
    }

    /// <summary>Describes the database in messages to the operator.</summary>
    public string Location { get; }

    public override void Dispose() => dataSource.Dispose();

    /// <summary>Runs the work again after a deadlock, or if the connection was lost because the database restarts.</summary>
    protected override T RunInSession<T>(Func<DocumentSession, T> work, bool inTransaction)
    {
        var start = Stopwatch.GetTimestamp();
        for (var attempt = 1; ; attempt++)
        {
            var isCommitting = false;
            try
            {
                using var connection = dataSource.OpenConnection();
                if (!inTransaction) return work(new DocumentSession(connection, transaction: null, LockStatement));
                return RunAndCommit(connection, work, ref isCommitting);
            }
            // On a full disk, another attempt would fail, too, and only delay other requests.
            catch (PostgresException error) when (error.SqlState == PostgresErrorCodes.DiskFull) { throw new StorageFullException(error); }
            catch (NpgsqlException error) when (CanRetry(error, isCommitting) && Stopwatch.GetElapsedTime(start) < MaxRetryTime)
            {
                // After a deadlock, a random pause prevents that the same transactions meet again. While the database restarts, constant
                // attempts by many requests would keep it from starting.
                Thread.Sleep(IsDeadlock(error) ? Random.Shared.Next(1, 2 + attempt) : ReconnectPauseMilliseconds);
            }
        }
    }

    /// <param name="isCommitting">Set to true before the changes are stored.</param>
    private static T RunAndCommit<T>(NpgsqlConnection connection, Func<DocumentSession, T> work, ref bool isCommitting)
    {
        using var transaction = connection.BeginTransaction(IsolationLevel.ReadCommitted);
        using var session = new DocumentSession(connection, transaction, LockStatement);
        var result = work(session);
        isCommitting = true;
        session.Commit();
        return result;
    }

    /// <summary>
    /// Whether the work can be run again. If the connection is lost during the commit, the changes may have been stored, and they must not be made twice.
    /// </summary>
    private static bool CanRetry(NpgsqlException error, bool isCommitting) => error.IsTransient && (!isCommitting || IsDeadlock(error));

    private static bool IsDeadlock(NpgsqlException error) => error is PostgresException { SqlState: PostgresErrorCodes.DeadlockDetected };
}
