using System.Diagnostics;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Hosting;
using Microsoft.AspNetCore.Http;
using Microsoft.Extensions.Logging;
using Quillet.Tests.Service;

namespace Quillet.Bench;

/// <summary>How many requests a second ./serve answers, beside a web server that does nothing else.</summary>
internal static class ServerThroughput
{
    private const int Askers = 32;
    private static readonly TimeSpan WarmUp = TimeSpan.FromSeconds(1), Long = TimeSpan.FromSeconds(3);

    public static void Measure()
    {
        var data = Directory.CreateTempSubdirectory("quillet-bench-").FullName;
        var content = Path.GetFullPath(Path.Combine(AppContext.BaseDirectory, "../../../../content/service"));
        var settings = Path.Combine(data, "settings.json");
        // All questions come from one address.
        File.WriteAllText(settings, """{ "CallsAtOnce": 1000000, "CallsASecond": 1000000 }""");
        var bare = ServerProcess.FindFreePort();
        using var empty = Process.Start(Environment.ProcessPath!, ["empty-endpoint", $"{bare}"]);
        using var service = new ServerProcess(content, data, settings);
        try
        {
            service.Start().Wait();
            Say("empty endpoint", $"http://localhost:{bare}/");
            Say("server time", service.Address + "/api/glyphFair/checkCurTime");
            Say("configuration", service.Address + "/api/glyphFair/initConfig", new() { ["ver"] = "20" });
            Say("segments", service.Address + "/api/glyphFair/initConfigV4", new() { ["ver"] = "21" });
        }
        finally
        {
            empty.Kill();
            service.Kill();
            Directory.Delete(data, recursive: true);
        }
    }

    /// <summary>The web server beside it, in a process of its own.</summary>
    public static void ServeNothing(string port)
    {
        var builder = WebApplication.CreateSlimBuilder();
        builder.WebHost.UseUrls($"http://*:{port}");
        builder.Logging.ClearProviders();
        var app = builder.Build();
        app.Run(static context => context.Response.WriteAsync("{}"));
        app.Run();
    }

    private static void Say(string name, string address, Dictionary<string, string>? form = null)
    {
        using var client = new HttpClient();
        Ask(WarmUp);
        Console.WriteLine($"{name,-18} {Ask(Long) / Long.TotalSeconds:0} requests a second");

        long Ask(TimeSpan time)
        {
            var (answered, start) = (0L, Stopwatch.GetTimestamp());
            Task.WaitAll(Enumerable.Range(0, Askers).Select(_ => Task.Run(async () =>
            {
                while (Stopwatch.GetElapsedTime(start) < time)
                {
                    try
                    {
                        using var answer = form is null ? await client.GetAsync(address) : await client.PostAsync(address, new FormUrlEncodedContent(form));
                        await answer.EnsureSuccessStatusCode().Content.ReadAsByteArrayAsync();
                        Interlocked.Increment(ref answered);
                    }
                    // It still starts.
                    catch (HttpRequestException) when (answered == 0) { await Task.Delay(50); }
                }
            })));
            return answered;
        }
    }
}
