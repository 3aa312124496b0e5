using System.Collections.Concurrent;
using System.Diagnostics;
using System.Net;
using System.Net.Sockets;
using Newtonsoft.Json.Linq;
using Quillet.Service.Endpoints;

namespace Quillet.Tests.Service;

/// <summary>The server as many players meet it. For a minute: ./test -explicit only -class "*CrowdTests"</summary>
public sealed class CrowdTests : IDisposable
{
    private const int Players = 2000, Places = 20;
    private static readonly TimeSpan time = TimeSpan.FromMinutes(1);

    private readonly string data = Directory.CreateTempSubdirectory("quillet-crowd-").FullName;
    private readonly HttpClient web = new(new SocketsHttpHandler { MaxConnectionsPerServer = 200 }) { BaseAddress = new($"http://localhost:{FreePort()}") };
    private readonly ConcurrentDictionary<int, int> rooms = [];
    private readonly ConcurrentDictionary<int, Task<string>> secrets = [];
    private readonly ConcurrentBag<double> waits = [];
    private Process? server;

    [Fact(Explicit = true)]
    public async Task TwoThousandPlayersLoseNoStar()
    {
        await Serve();
        var invitation = await Ask("/api/glyphFair/getActivityInit", new() { ["Level"] = "70" });
        var id = (int)invitation["WeekendRank"]!["RankId"]!;
        if (!(bool)invitation["WeekendRank"]!["IsStart"]!) Assert.Skip("No tournament runs between Sunday evening and Wednesday morning");

        var stars = await Task.WhenAll(Enumerable.Range(0, Players).Select(player => Play(player, id)));
        Assert.Equal(Players, rooms.Values.Sum());
        Assert.All(rooms.Values, static people => Assert.Equal(Places, people));

        // Everything is there again after a restart.
        server!.Kill();
        await server.WaitForExitAsync(TestContext.Current.CancellationToken);
        await Serve();
        for (var player = 0; player < Players; player++) Assert.Equal(stars[player], Own(await Tell("/activeGetLists", player, id, 0)));
        var slow = waits.Order().ElementAt(waits.Count * 99 / 100);
        TestContext.Current.SendDiagnosticMessage($"{waits.Count} calls, 99 of 100 answered within {slow:0} ms");
    }

    /// <summary>Wins a level every few seconds, and looks at the table now and then.</summary>
    private async Task<int> Play(int player, int id)
    {
        var chance = new Random(player);
        var (star, room, begin) = (0, 0, Stopwatch.StartNew());
        while (begin.Elapsed < time)
        {
            await Task.Delay(chance.Next(2000, 8000), TestContext.Current.CancellationToken);
            var answer = await Tell("/activeUpload", player, id, star += chance.Next(5, 15));
            Assert.Equal(star, Own(answer));
            if (room == 0) rooms.AddOrUpdate((int)answer["RoomId"]!, 1, static (_, people) => people + 1);
            Assert.True(room == 0 || room == (int)answer["RoomId"]!);
            room = (int)answer["RoomId"]!;
            if (chance.Next(4) == 0) Assert.Equal(star, Own(await Tell("/activeGetLists", player, id, 0)));
        }
        return star;
    }

    private static int Own(JObject answer)
    {
        Assert.Equal(Places, answer["RankingList"]!.Count());
        return (int)answer["RankingList"]!.Single(static row => $"{row["DeviceID"]}" != "")["Star"]!;
    }

    private async Task<JObject> Tell(string path, int player, int id, int star) => await Ask(path, new()
    {
        ["row"] = new JObject { ["RankId"] = id, ["DeviceId"] = $"player-{player}", ["UserName"] = $"P{player}", ["Star"] = star }.ToString(),
    }, await secrets.GetOrAdd(player, _ => Welcome()));

    /// <summary>What a game gets with its first question.</summary>
    private async Task<string> Welcome()
    {
        using var answer = await web.PostAsync(PlayerEndpoints.Secret, null, TestContext.Current.CancellationToken);
        return $"{JObject.Parse(await answer.Content.ReadAsStringAsync(TestContext.Current.CancellationToken))["Secret"]}";
    }

    private async Task<JObject> Ask(string path, Dictionary<string, string> form, string secret = "")
    {
        var watch = Stopwatch.StartNew();
        using var question = new HttpRequestMessage(HttpMethod.Post, path) { Content = new FormUrlEncodedContent(form), Headers = { Authorization = new("Bearer", secret) } };
        using var answer = await web.SendAsync(question, TestContext.Current.CancellationToken);
        waits.Add(watch.Elapsed.TotalMilliseconds);
        Assert.Equal(HttpStatusCode.OK, answer.StatusCode);
        var told = JObject.Parse(await answer.Content.ReadAsStringAsync(TestContext.Current.CancellationToken));
        Assert.Equal(200, (int)told["code"]!);
        return told;
    }

    private async Task Serve()
    {
        server?.Dispose();
        // All of them come from one address.
        var settings = Path.Combine(data, "settings.json");
        await File.WriteAllTextAsync(settings, """{ "CallsAtOnce": 1000000, "CallsASecond": 1000000 }""", TestContext.Current.CancellationToken);
        server = Process.Start(new ProcessStartInfo(Path.Combine(Content.ContentTests.Root, "serve"), ["--port", $"{web.BaseAddress!.Port}", "--data", data, "--settings", settings])
        {
            RedirectStandardOutput = true,
        })!;
        while (await server.StandardOutput.ReadLineAsync(TestContext.Current.CancellationToken) is { } line && !line.Contains("listens")) { }
    }

    internal static int FreePort()
    {
        using var socket = new TcpListener(IPAddress.Loopback, 0);
        socket.Start();
        return ((IPEndPoint)socket.LocalEndpoint).Port;
    }

    public void Dispose()
    {
        server?.Kill();
        server?.WaitForExit();
        server?.Dispose();
        web.Dispose();
        Directory.Delete(data, true);
    }
}
