using System.Collections.Concurrent;
using System.Diagnostics;
using System.Net;
using System.Net.Sockets;

namespace Quillet.Tests.Service;

/// <summary>A server in a process of its own, as ./serve starts it.</summary>
internal sealed class ServerProcess(string content, string data, string? settings = null) : IDisposable
{
    public static readonly string ProgramPath = Path.Combine(AppContext.BaseDirectory, "Quillet.Server");

    private readonly ConcurrentQueue<string> said = [];
    private Process? process;

    public int Port { get; init; } = FindFreePort();
    /// <summary>The computer's culture, if it isn't this one's.</summary>
    public string? Culture { get; init; }
    /// <summary>What it has complained about.</summary>
    public IReadOnlyCollection<string> OutputLines => said;
    public string Address => $"http://127.0.0.1:{Port}";

    /// <summary>Returns when it listens.</summary>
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
            _ = Listen(process.StandardOutput);
            _ = Listen(process.StandardError);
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

    private async Task Listen(StreamReader output)
    {
        while (await output.ReadLineAsync() is { } line) said.Enqueue(line);
    }

    public static int FindFreePort()
    {
        using var socket = new TcpListener(IPAddress.Loopback, 0);
        socket.Start();
        return ((IPEndPoint)socket.LocalEndpoint).Port;
    }
}
