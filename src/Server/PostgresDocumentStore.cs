using System.Data;
using System.Diagnostics;
using Npgsql;
using Quillet.Service;

namespace Quillet.Server;

/// <summary>Stores documents in a PostgreSQL database that several servers can share.</summary>
public sealed class PostgresDocumentStore : DocumentStore
{
    private const int ReconnectPauseMilliseconds = 50;

    /// <summary>
    /// The pool size lets two servers and an operator's tools run at the same time without exceeding PostgreSQL's default limit of connections.
    /// </summary>
    private const string DefaultOptions = "Maximum Pool Size=40;Max Auto Prepare=20;";

    /// <summary>SQL that locks a key until the transaction ends. Unlike a row lock, this also works if the key isn't in the table yet.</summary>
    private const string LockStatement = "SELECT pg_advisory_xact_lock(hashtextextended(@key, 0));";

    /// <summary>
    /// For how long failed transactions are repeated. This is enough time for the database to restart. Without a limit, requests could wait for half an
    /// hour if the database stops responding.
    /// </summary>
    private static readonly TimeSpan MaxRetryTime = TimeSpan.FromSeconds(3);

    private readonly NpgsqlDataSource dataSource;

    static PostgresDocumentStore() => ReserveThreads();

    /// <param name="connectionString">How to connect to the database: "Host=…;Username=…;Password=…;Database=…"</param>
    public PostgresDocumentStore(string connectionString)
    {
        dataSource = NpgsqlDataSource.Create(DefaultOptions + connectionString);
        var options = new NpgsqlConnectionStringBuilder(connectionString);
        Location = $"the database {options.Database ?? options.Username} at {options.Host}";
        using var command = dataSource.CreateCommand("""CREATE TABLE IF NOT EXISTS document (key TEXT COLLATE "C" PRIMARY KEY, text TEXT NOT NULL)""");
        // Ignore that the table already exists: another server may have created it at the same time.
        try { command.ExecuteNonQuery(); }
        catch (PostgresException error) when (error.SqlState is PostgresErrorCodes.UniqueViolation or PostgresErrorCodes.DuplicateTable) { }
    }

    /// <summary>The location of the database, for messages to the server's operator.</summary>
    public string Location { get; }

    public override void Dispose() => dataSource.Dispose();

    /// <summary>Runs the work, and repeats it after a deadlock or a lost connection.</summary>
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
                using var transaction = connection.BeginTransaction(IsolationLevel.ReadCommitted);
                using var session = new DocumentSession(connection, transaction, LockStatement);
                var result = work(session);
                isCommitting = true;
                session.Commit();
                return result;
            }
            // Don't try again if the disk is full. Another attempt would fail, too.
            catch (PostgresException error) when (error.SqlState == PostgresErrorCodes.DiskFull) { throw new StorageFullException(error); }
            catch (NpgsqlException error) when (CanRetry(error, isCommitting) && Stopwatch.GetElapsedTime(start) < MaxRetryTime)
            {
                // After a deadlock, wait for a random time, so that the same transactions don't collide again. After a lost connection, wait longer,
                // because constant attempts by many requests would keep the database from restarting.
                Thread.Sleep(IsDeadlock(error) ? Random.Shared.Next(1, 2 + attempt) : ReconnectPauseMilliseconds);
            }
        }
    }

    /// <summary>
    /// Whether to repeat failed work. If the connection was lost during a commit, the changes may already be stored, and must not be made
    /// twice.
    /// </summary>
    /// <param name="isCommitting">Whether the work failed during the commit.</param>
    private static bool CanRetry(NpgsqlException error, bool isCommitting) => error.IsTransient && (!isCommitting || IsDeadlock(error));

    private static bool IsDeadlock(NpgsqlException error) => error is PostgresException { SqlState: PostgresErrorCodes.DeadlockDetected };
}
