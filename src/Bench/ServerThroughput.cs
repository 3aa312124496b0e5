using System.Diagnostics;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Hosting;
using Microsoft.AspNetCore.Http;
using Microsoft.Extensions.Logging;
using Quillet.Tests.Service;

namespace Quillet.Bench;

/// <summary>Measures how many requests per second the game's server handles, compared with a web server that does nothing.</summary>
internal static class ServerThroughput
{
    private const int ClientCount = 32;
    private static readonly TimeSpan WarmUpDuration = TimeSpan.FromSeconds(1), MeasuredDuration = TimeSpan.FromSeconds(3);

    public static void Measure()
    {
        using var dataFolder = new TemporaryFolder();
        var settingsFile = Path.Combine(dataFolder.Path, "settings.json");
        // Raise the limits of requests per address, because all requests come from this computer.
        File.WriteAllText(settingsFile, """{ "CallsAtOnce": 1000000, "CallsASecond": 1000000 }""");
        var emptyPort = ServerProcess.FindFreePort();
        using var emptyServer = Process.Start(Environment.ProcessPath!, ["empty-endpoint", $"{emptyPort}"]);
        using var service = new ServerProcess(ServiceContent.Folder, dataFolder.Path, settingsFile);
        try
        {
            service.Start().Wait();
            MeasureRequests("empty endpoint", $"http://localhost:{emptyPort}/");
            MeasureRequests("server time", service.Address + "/api/glyphFair/checkCurTime");
            MeasureRequests("configuration", service.Address + "/api/glyphFair/initConfig", new() { ["ver"] = "20" });
            MeasureRequests("segments", service.Address + "/api/glyphFair/initConfigV4", new() { ["ver"] = "21" });
        }
        finally
        {
            emptyServer.Kill();
            service.Kill();
        }
    }

    /// <summary>Runs a web server that does nothing, for the comparison. Called in a process of its own.</summary>
    public static void RunEmptyServer(string port)
    {
        var builder = WebApplication.CreateSlimBuilder();
        builder.WebHost.UseUrls($"http://*:{port}");
        builder.Logging.ClearProviders();
        var app = builder.Build();
        app.Run(static context => context.Response.WriteAsync("{}"));
        app.Run();
    }

    private static void MeasureRequests(string name, string address, Dictionary<string, string>? form = null)
    {
        using var client = new HttpClient();
        CountResponses(SendRequest, WarmUpDuration);
        var responses = CountResponses(SendRequest, MeasuredDuration);
        Measurement.Print(name, $"{responses / MeasuredDuration.TotalSeconds:0} requests a second");

        async Task SendRequest()
        {
            using var response = form is null ? await client.GetAsync(address) : await client.PostAsync(address, new FormUrlEncodedContent(form));
            await response.EnsureSuccessStatusCode().Content.ReadAsByteArrayAsync();
        }
    }

    /// <summary>Lets many clients send requests at the same time, and returns how many responses they get.</summary>
    private static long CountResponses(Func<Task> sendRequest, TimeSpan duration)
    {
        var responses = 0L;
        var start = Stopwatch.GetTimestamp();
        Task.WaitAll(Enumerable.Range(0, ClientCount).Select(_ => Task.Run(SendRequests)));
        return responses;

        async Task SendRequests()
        {
            while (Stopwatch.GetElapsedTime(start) < duration)
            {
                try
                {
                    await sendRequest();
                    Interlocked.Increment(ref responses);
                }
                // If there was no response yet, the server is still starting. Wait and try again.
                catch (HttpRequestException) when (responses == 0) { await Task.Delay(50); }
            }
        }
    }
}
