/*
 * Starts one PostgreSQL server for the whole test process and hands out empty databases on it. The
 * first use of Shared looks for an installation, creates a cluster in a temporary folder and
 * starts it on a free port. Tests must handle null from Shared, then call CreateDatabase and use
 * the returned connection string. The server is stopped and its folder deleted when the process
 * exits.
 */
using System.Diagnostics;
using Npgsql;

namespace Quillet.Tests.Service;

/// <summary>A PostgreSQL server for the tests. PostgreSQL doesn't run as root, so root starts it as the user "postgres".</summary>
internal sealed class TestDatabase
{
    /// <summary>
    /// Lazy runs Start once, even if tests ask at the same time. It also keeps an exception, so a
    /// failed start isn't tried again.
    /// </summary>
    private static readonly Lazy<TestDatabase?> started = new(Start);
    private static int databaseCount;

    private readonly string home, data, connection;

    private TestDatabase(string home)
    {
        this.home = home;
        data = Directory.CreateTempSubdirectory("quillet-postgres-").FullName;
        var port = ServerProcess.FindFreePort();
        connection = $"Host=127.0.0.1;Port={port};Username=postgres";
        // The folder belongs to root at first, and the user "postgres" couldn't write to it.
        if (Environment.IsPrivilegedProcess) Run("chown", "postgres", data);
        RunAsPostgres("initdb", "-D", data, "-A", "trust", "-U", "postgres", "-E", "UTF8", "--no-locale");
        // With -w, the call returns only when the server is ready. Without fsync, writes are
        // faster but may not survive a system crash, which doesn't matter for temporary data.
        RunAsPostgres("pg_ctl", "-D", data, "-w", "-l", data + "/log", "-o", $"-p {port} -k {data} -c fsync=off", "start");
        AppDomain.CurrentDomain.ProcessExit += (_, _) =>
        {
            // An immediate stop skips the final checkpoint, since the data is deleted next.
            RunAsPostgres("pg_ctl", "-D", data, "-m", "immediate", "stop");
            Directory.Delete(data, recursive: true);
        };
    }

    /// <summary>The server, which starts when it is first used. Null if PostgreSQL isn't installed.</summary>
    public static TestDatabase? Shared => started.Value;

    /// <summary>Creates an empty database and returns its connection string.</summary>
    public string CreateDatabase()
    {
        // The atomic counter gives parallel tests different names: test1, test2 and so on.
        var name = $"test{Interlocked.Increment(ref databaseCount)}";
        Execute(connection, $"CREATE DATABASE {name}");
        return $"{connection};Database={name}";
    }

    /// <summary>Restarts the server as described in docs/serving.md. Open connections are closed.</summary>
    public void Restart()
    {
        // Writing changed pages beforehand leaves little to do at shutdown, which shortens the
        // restart. pg_ctl reuses the options of the first start, so the port stays the same.
        Execute(connection, "CHECKPOINT");
        RunAsPostgres("pg_ctl", "-D", data, "-w", "-l", data + "/log", "-m", "fast", "restart");
    }

    public static void Execute(string connection, string sql)
    {
        using var source = NpgsqlDataSource.Create(connection);
        using var command = source.CreateCommand(sql);
        // Zero turns off the time limit for slow statements.
        command.CommandTimeout = 0;
        command.ExecuteNonQuery();
    }

    private static TestDatabase? Start()
    {
        const string versions = "/usr/lib/postgresql";
        if (!OperatingSystem.IsLinux() || !Directory.Exists(versions)) return null;
        var latest = Directory.GetDirectories(versions).Order().LastOrDefault();
        return latest is null ? null : new(latest);
    }

    private void RunAsPostgres(string program, params string[] arguments)
    {
        // The "--" ends the options of runuser, so the rest goes to the program.
        if (Environment.IsPrivilegedProcess) Run("runuser", ["-u", "postgres", "--", $"{home}/bin/{program}", .. arguments]);
        else Run($"{home}/bin/{program}", arguments);
    }

    private static void Run(string program, params string[] arguments)
    {
        using var process = Process.Start(new ProcessStartInfo(program, arguments) { RedirectStandardOutput = true, RedirectStandardError = true })!;
        // Output is read and discarded, so a full pipe can't block the program.
        _ = process.StandardOutput.ReadToEndAsync();
        process.WaitForExit();
        if (process.ExitCode != 0) throw new InvalidOperationException($"{program} failed: {process.StandardError.ReadToEnd()}");
    }
}
