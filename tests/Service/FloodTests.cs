/*
 * Measures how long a hundred simulated players wait for responses while one client floods the
 * same server process with one kind of request after another. The test writes a settings file,
 * starts the server, obtains a secret for the flooding client and keeps the players' games running
 * in the background through all phases. Each phase lasts about five seconds and ends with
 * TakeLatencies, so the printed figures belong to that phase. The first interval is thrown away as
 * a warm-up and the second gives the figures without a flood. When the games have ended, the test
 * checks the faults, the players and the amount of logging.
 */
using System.Diagnostics;
using System.Net;
using System.Net.Sockets;
using System.Text;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Quillet.Service;
using Quillet.Service.Endpoints;

namespace Quillet.Tests.Service;

/// <summary>
/// Load test: one attacker floods the server with different requests while a hundred others play. Run it with
/// ./test -explicit only -showLiveOutput -class "*FloodTests"
/// </summary>
public sealed class FloodTests : IDisposable
{
    /// <summary>
    /// ConcurrentAttacks is both the number of sending loops and the connection limit of the HTTP
    /// client, so no loop has to wait for another's connection.
    /// </summary>
    private const int Players = 100, ConcurrentAttacks = 32, OpenConnections = 1000;
    private const string AttackerAddress = "10.255.0.1";
    /// <summary>
    /// Also the length of the warm-up, of the quiet phase and of the phase with open connections.
    /// With twelve kinds of requests that makes 15 phases, so one case takes at least 75 seconds.
    /// </summary>
    private static readonly TimeSpan attackDuration = TimeSpan.FromSeconds(5);

    private readonly string folder = Directory.CreateTempSubdirectory("quillet-flood-").FullName;
    private readonly string content = Path.Combine(Content.ContentTests.Root, "content", "service");
    private readonly HttpClient web = new(new SocketsHttpHandler { MaxConnectionsPerServer = ConcurrentAttacks });
    /// <summary>
    /// Empty until the test has registered the flooding client. Send adds the Authorization header
    /// only when this is set.
    /// </summary>
    private string secret = "";

    /// <summary>
    /// Body receives the number of the request, counted from 1 within each flood, so that bodies
    /// can differ. An empty body makes Send use GET. The dictionary words vary with n and i: n = 27
    /// and i = 1 give "sbbbq". The 200 words of one request are distinct, and the same set returns
    /// after 26 requests. RankId is the number of whole weeks since the first day of year 1.
    /// </summary>
    private static (string Name, string Path, Func<int, string> Body)[] Attacks =>
    [
        ("a growing record", FriendPaths.WriteRecord, static i =>
            JsonConvert.SerializeObject(new WriteRecordRequest("UserData/me", $$"""{"part{{i}}":"{{new string('x', 20_000)}}"}""", true))),
        ("guessed passphrases", ComputerPaths.Join, static i => $$"""{"Text":"one two three four {{i}}"}"""),
        ("new passphrases", ComputerPaths.NewPassphrase, static _ => "{}"),
        ("made-up devices", "/activeUpload", static i =>
            $$"""row={"DeviceId":"made-up-{{i}}","RankId":{{DateTime.UtcNow.Ticks / TimeSpan.TicksPerDay / 7}},"Star":10000}"""),
        ("the ranking", RankingPaths.List + "?deviceId=eve", static _ => ""),
        ("lists of friends", FriendPaths.GetInvitablePlayers, static _ => "{}"),
        ("many invitations", FriendPaths.Invite, static _ => JsonConvert.SerializeObject(new InviteRequest([.. Enumerable.Repeat("npc-01", 7000)]))),
        // These requests need no secret.
        ("unknown words", "/api/dictionary/search", static i =>
            "word=" + string.Join(',', Enumerable.Range(0, 200).Select(n => $"s{(char)('a' + n % 26)}{(char)('a' + n / 26)}{(char)('a' + i % 26)}q"))),
        ("reported rows", "/words/insertwordlist", static _ => $$"""row={"word":"{{new string('a', 15_000)}}"}"""),
        ("new players", PlayerEndpoints.SecretPath, static _ => "{}"),
        ("long requests", "/", static _ => new string('x', 250_000)),
        ("health checks", "/health", static _ => ""),
    ];

    [Theory(Explicit = true)]
    [InlineData("file")]
    [InlineData("PostgreSQL")]
    public async Task AttackerDoesNotSlowDownOthers(string store)
    {
        // The file case runs everywhere; only the other one depends on a database.
        Assert.SkipUnless(store == "file" || TestDatabase.Shared is not null, "PostgreSQL isn't installed here");
        var settings = Path.Combine(folder, "settings.json");
        File.WriteAllText(settings, JsonConvert.SerializeObject(new
        {
            Database = store == "file" ? null : TestDatabase.Shared!.CreateDatabase(), TrustedProxies = new[] { "127.0.0.1" },
        }));
        var server = new ServerProcess(content, Path.Combine(folder, "data"), settings);
        var cipher = $"{JObject.Parse(File.ReadAllText(Path.Combine(content, "../config/settings.json")))["DesServerKey"]}";
        using var servers = new ServerPool([server], cipher);
        await server.Start();
        // The secret field is still empty here, so this request goes out without one. If the
        // server can't be reached, Send returns null and parsing it ends the test at once.
        secret = $"{JObject.Parse((await Send(server, PlayerEndpoints.SecretPath, "{}"))!)["Secret"]}";
        await Send(server, FriendPaths.SignIn, """{"Name":"Eve"}""");

        var players = Enumerable.Range(0, Players).Select(number => new SimulatedPlayer(servers, number, 0, cipher)).ToArray();
        // Players with odd numbers get the one before them as a partner: player 1 gets player 0,
        // player 3 gets player 2. Those with even numbers get null.
        await Task.WhenAll(players.Select((player, number) => player.Start(number % 2 == 1 ? players[number - 1] : null)));
        using var end = new CancellationTokenSource();
        // ToArray starts the games now. Without it, the lazy query would start them only at the
        // WhenAll near the end, and the floods would be measured without any players.
        var games = players.Select(player => Play(player, end.Token)).ToArray();
        await Task.Delay(attackDuration, TestContext.Current.CancellationToken);
        // The result is dropped, so that the slow first requests don't count in the quiet phase.
        servers.TakeLatencies();
        await Task.Delay(attackDuration, TestContext.Current.CancellationToken);
        Print("no attack", servers.TakeLatencies(), 0);
        foreach (var (name, path, body) in Attacks)
        {
            var count = await Flood(server, path, body);
            Print(name, servers.TakeLatencies(), count);
        }
        // ToArray opens all connections before the delay begins, and keeps them referenced until
        // they are disposed of.
        var connections = Enumerable.Range(0, OpenConnections).Select(_ => SendIncompleteRequest(server.Port)).ToArray();
        await Task.Delay(attackDuration, TestContext.Current.CancellationToken);
        Print("incomplete requests", servers.TakeLatencies(), connections.Length);
        foreach (var connection in connections) connection.Dispose();
        await end.CancelAsync();
        // Awaiting the games also brings up any exception that a player met during the floods.
        await Task.WhenAll(games);

        Assert.Empty(servers.Faults);
        foreach (var player in players) await player.Check();
        var size = new DirectoryInfo(Path.Combine(folder, "data")).EnumerateFiles("*", SearchOption.AllDirectories).Sum(static file => file.Length);
        TestContext.Current.TestOutputHelper!.WriteLine(
            $"{store}: the data has {size / 1e6:0} MB, and the server logged {server.OutputLines.Count} lines, such as:");
        // The log has to stay short however many requests came in, so a message for each rejected
        // request would fail here.
        Assert.InRange(server.OutputLines.Count, 0, 1000);
        foreach (var line in server.OutputLines.Distinct().Take(10)) TestContext.Current.TestOutputHelper!.WriteLine(line);

        void Print(string attack, (float Half, float Most) latencies, int requestCount) => TestContext.Current.TestOutputHelper!.WriteLine(
            $"{store}, {attack,-22} {requestCount,7:N0} requests; "
                + $"half of the others' responses within {latencies.Half:0.0} ms, 99 of 100 within {latencies.Most:0.0}");
    }

    /// <summary>
    /// The token is only looked at between rounds. The delay doesn't get it, so the end of the test
    /// causes no cancellation exception, but a game may go on for up to three seconds and one more
    /// win.
    /// </summary>
    private static async Task Play(SimulatedPlayer player, CancellationToken end)
    {
        while (!end.IsCancellationRequested)
        {
            await player.Win();
            await Task.Delay(Random.Shared.Next(1000, 3000), CancellationToken.None);
        }
    }

    /// <summary>Sends as many requests of one kind as the server accepts. Returns their number.</summary>
    private async Task<int> Flood(ServerProcess server, string path, Func<int, string> body)
    {
        var start = Stopwatch.GetTimestamp();
        var count = 0;
        // The loops share the counter, and Interlocked gives each request its own number. Time is
        // checked before a request, so the last ones may finish a little late. The count includes
        // requests that were rejected or got no response.
        await Task.WhenAll(Enumerable.Range(0, ConcurrentAttacks).Select(_ => Task.Run(async () =>
        {
            while (Stopwatch.GetElapsedTime(start) < attackDuration) await Send(server, path, body(Interlocked.Increment(ref count)));
        })));
        return count;
    }

    /// <summary>
    /// Returns null when the connection fails, so a dropped request doesn't end a flood. A timeout
    /// is a different exception and does end it.
    /// </summary>
    private async Task<string?> Send(ServerProcess server, string path, string body)
    {
        using var request = new HttpRequestMessage(body == "" ? HttpMethod.Get : HttpMethod.Post, server.Address + path)
        {
            Content = body == "" ? null : new StringContent(body, Encoding.UTF8),
        };
        request.Headers.Add("X-Forwarded-For", AttackerAddress);
        if (secret != "") request.Headers.Authorization = new("Bearer", secret);
        try
        {
            using var response = await web.SendAsync(request);
            // Without a pause, the rejected requests would only measure the speed of this computer.
            if (response.StatusCode == HttpStatusCode.TooManyRequests) await Task.Delay(20);
            return await response.Content.ReadAsStringAsync();
        }
        catch (HttpRequestException) { return null; }
    }

    private static TcpClient SendIncompleteRequest(int port)
    {
        var connection = new TcpClient("127.0.0.1", port);
        // The header announces 60,000 bytes but only one follows, so the server is left waiting
        // for the other 59,999. The caller must dispose of the connection.
        connection.GetStream().Write("POST /api/friends HTTP/1.1\r\nHost: localhost\r\nContent-Length: 60000\r\n\r\n{"u8);
        return connection;
    }

    /// <summary>
    /// xUnit creates an instance for each case, so each store starts with a folder of its own,
    /// which is removed here.
    /// </summary>
    public void Dispose()
    {
        web.Dispose();
        Directory.Delete(folder, recursive: true);
    }
}
