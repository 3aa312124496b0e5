using System.Collections.Concurrent;
using System.Diagnostics;
using System.Net;
using System.Net.Sockets;

namespace Quillet.Tests.Service;

/// <summary>Runs the server in its own process, like ./serve does.</summary>
internal sealed class ServerProcess(string content, string data, string? settings = null) : IDisposable
{
    public static readonly string ProgramPath = Path.Combine(AppContext.BaseDirectory, "Quillet.Server");

    private readonly ConcurrentQueue<string> outputLines = [];
    private Process? process;

    public int Port { get; init; } = FindFreePort();

    /// <summary>The culture of the process, such as "th_TH.UTF-8". Null for the same as this process.</summary>
    public string? Culture { get; init; }

    /// <summary>What the server has printed since it is ready.</summary>
    public IReadOnlyCollection<string> OutputLines => outputLines;

    public string Address => $"http://127.0.0.1:{Port}";

    /// <summary>Starts the server and waits until it accepts requests.</summary>
    /// <exception cref="InvalidOperationException">The server didn't start. The message is its error output.</exception>
    public async Task Start()
    {
        var start = new ProcessStartInfo(ProgramPath, [$"{Port}", data, content, .. settings is null ? Array.Empty<string>() : [settings]])
        {
            RedirectStandardOutput = true, RedirectStandardError = true,
        };
        if (Culture is not null) start.Environment["LC_ALL"] = Culture;
        process = Process.Start(start)!;
        while (await process.StandardOutput.ReadLineAsync() is { } line)
        {
            if (!line.Contains("listens")) continue;
            _ = ReadOutput(process.StandardOutput);
            _ = ReadOutput(process.StandardError);
            return;
        }
        throw new InvalidOperationException(await process.StandardError.ReadToEndAsync());
    }

    public void Kill()
    {
        if (process is null) return;
        process.Kill();
        process.WaitForExit();
        process.Dispose();
        process = null;
    }

    public void Dispose() => Kill();

    private async Task ReadOutput(StreamReader output)
    {
        while (await output.ReadLineAsync() is { } line) outputLines.Enqueue(line);
    }

    public static int FindFreePort()
    {
        using var socket = new TcpListener(IPAddress.Loopback, 0);
        socket.Start();
        return ((IPEndPoint)socket.LocalEndpoint).Port;
    }
}
