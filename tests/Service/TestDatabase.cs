using System.Diagnostics;
using Npgsql;

namespace Quillet.Tests.Service;

/// <summary>A PostgreSQL of the tests' own. It refuses to run as root.</summary>
internal sealed class TestDatabase
{
    private static readonly Lazy<TestDatabase?> started = new(Start);
    private static int made;

    private readonly string home, data, connection;

    private TestDatabase(string home)
    {
        (this.home, data) = (home, Directory.CreateTempSubdirectory("quillet-postgres-").FullName);
        var port = ServerProcess.FindFreePort();
        connection = $"Host=127.0.0.1;Port={port};Username=postgres";
        if (Environment.IsPrivilegedProcess) Run("chown", "postgres", data);
        Serve("initdb", "-D", data, "-A", "trust", "-U", "postgres", "-E", "UTF8", "--no-locale");
        Serve("pg_ctl", "-D", data, "-w", "-l", data + "/log", "-o", $"-p {port} -k {data} -c fsync=off", "start");
        AppDomain.CurrentDomain.ProcessExit += (_, _) =>
        {
            Serve("pg_ctl", "-D", data, "-m", "immediate", "stop");
            Directory.Delete(data, recursive: true);
        };
    }

    /// <summary>None where PostgreSQL isn't installed.</summary>
    public static TestDatabase? Shared => started.Value;

    /// <summary>How to connect to an empty one.</summary>
    public string CreateDatabase()
    {
        var name = $"test{Interlocked.Increment(ref made)}";
        Execute(connection, $"CREATE DATABASE {name}");
        return $"{connection};Database={name}";
    }

    /// <summary>As docs/serving.md says. Whatever was under way is cut off.</summary>
    public void Restart()
    {
        Execute(connection, "CHECKPOINT");
        Serve("pg_ctl", "-D", data, "-w", "-l", data + "/log", "-m", "fast", "restart");
    }

    public static void Execute(string connection, string sql)
    {
        using var source = NpgsqlDataSource.Create(connection);
        using var command = source.CreateCommand(sql);
        command.CommandTimeout = 0;
        command.ExecuteNonQuery();
    }

    private static TestDatabase? Start() =>
        OperatingSystem.IsLinux() && Directory.Exists("/usr/lib/postgresql")
            && Directory.GetDirectories("/usr/lib/postgresql").Order().LastOrDefault() is { } home
            ? new(home)
            : null;

    private void Serve(string program, params string[] arguments)
    {
        if (Environment.IsPrivilegedProcess) Run("runuser", ["-u", "postgres", "--", $"{home}/bin/{program}", .. arguments]);
        else Run($"{home}/bin/{program}", arguments);
    }

    private static void Run(string program, params string[] arguments)
    {
        using var process = Process.Start(new ProcessStartInfo(program, arguments) { RedirectStandardOutput = true, RedirectStandardError = true })!;
        _ = process.StandardOutput.ReadToEndAsync();
        process.WaitForExit();
        if (process.ExitCode != 0) throw new InvalidOperationException($"{program} failed: {process.StandardError.ReadToEnd()}");
    }
}
