/*
 * Puts one client's heaviest requests against a real server process and prints how long a hundred
 * other players wait meanwhile. The client first registers and signs in, then the crowd starts and
 * plays without a break until all kinds of requests have had their turn. TakeLatencies is called
 * at the end of each turn, which separates the figures of one from those of the next. Results are
 * printed for comparison and not asserted; the test fails on faults, on a player's check or on too
 * many lines of output.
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
/// The worst that one address can do in a minute, with a secret and without, while a hundred others play:
/// ./test -explicit only -showLiveOutput -class "*LiarTests"
/// </summary>
public sealed class LiarTests : IDisposable
{
    /// <summary>
    /// Askers limits the connections of the HTTP client as well as the loops in Flood, so the two
    /// must stay equal for each loop to have a connection.
    /// </summary>
    private const int Players = 100, Askers = 32, HalfQuestions = 1000;
    /// <summary>
    /// Sent as X-Forwarded-For with each question, so that the client appears under another address
    /// than the crowd, though all run on one computer.
    /// </summary>
    private const string Address = "10.255.0.1";
    /// <summary>
    /// Eleven kinds of questions, the warm-up, the quiet turn and the half questions make 14 turns,
    /// or at least 70 seconds for each store.
    /// </summary>
    private static readonly TimeSpan each = TimeSpan.FromSeconds(5);

    private readonly string folder = Directory.CreateTempSubdirectory("quillet-liar-").FullName;
    private readonly string content = Path.Combine(Content.ContentTests.Root, "content", "service");
    private readonly HttpClient web = new(new SocketsHttpHandler { MaxConnectionsPerServer = Askers });
    /// <summary>
    /// Filled in by the test after the first question. All later ones carry it, even those that
    /// would be answered without it.
    /// </summary>
    private string secret = "";

    /// <summary>
    /// The function makes the body from the question's number, which starts again at 1 for each
    /// entry. Where the number is used, no two records, guesses or devices of a turn are alike. An
    /// empty string stands for a GET request. The body is built anew for each question, including
    /// the long ones, so part of the time goes into making them.
    /// </summary>
    private static (string What, string Path, Func<int, string> Body)[] Tries =>
    [
        ("a record that grows", FriendPaths.WriteRecord, static i =>
            JsonConvert.SerializeObject(new WriteRecordRequest("UserData/me", $$"""{"part{{i}}":"{{new string('x', 20_000)}}"}""", true))),
        ("guessed words", ComputerPaths.Join, static i => $$"""{"Text":"one two three four {{i}}"}"""),
        ("new words", ComputerPaths.NewPassphrase, static _ => "{}"),
        ("made-up devices", "/activeUpload", static i =>
            $$"""row={"DeviceId":"made-up-{{i}}","RankId":{{DateTime.UtcNow.Ticks / TimeSpan.TicksPerDay / 7}},"Star":10000}"""),
        ("the ranking", RankingPaths.List + "?deviceId=eve", static _ => ""),
        ("lists of friends", FriendPaths.Invitable, static _ => "{}"),
        // These need no secret.
        ("words without meaning", "/api/dictionary/search", static i =>
            "word=" + string.Join(',', Enumerable.Range(0, 200).Select(n => $"s{(char)('a' + n % 26)}{(char)('a' + n / 26)}{(char)('a' + i % 26)}q"))),
        ("reported rows", "/words/insertwordlist", static _ => $$"""row={"word":"{{new string('a', 15_000)}}"}"""),
        ("new players", PlayerEndpoints.SecretPath, static _ => "{}"),
        ("long questions", "/", static _ => new string('x', 250_000)),
        ("whether it is well", "/health", static _ => ""),
    ];

    /// <summary>
    /// Explicit keeps this long test out of ordinary runs.
    /// </summary>
    [Theory(Explicit = true)]
    [InlineData("file")]
    [InlineData("PostgreSQL")]
    public async Task AttackerDoesNotSlowDownOthers(string store)
    {
        Assert.SkipUnless(store == "file" || TestDatabase.Shared is not null, "PostgreSQL isn't installed here");
        var settings = Path.Combine(folder, "settings.json");
        // Without a database the setting is null, which selects the files in the data folder. For
        // PostgreSQL, each run gets a newly created database.
        File.WriteAllText(settings, JsonConvert.SerializeObject(new
        {
            Database = store == "file" ? null : TestDatabase.Shared!.CreateDatabase(), TrustedProxies = new[] { "127.0.0.1" },
        }));
        var server = new ServerProcess(content, Path.Combine(folder, "data"), settings);
        // The key comes from the game's own settings, so the crowd and the server agree on it. If
        // the entry were missing, this would be an empty string and not an exception.
        var cipher = $"{JObject.Parse(File.ReadAllText(Path.Combine(content, "../config/settings.json")))["DesServerKey"]}";
        using var servers = new Servers([server], cipher);
        await server.Start();
        // Has to come before everything that needs the secret. The question itself is sent without
        // one, as the field is still empty.
        secret = $"{JObject.Parse((await Ask(server, PlayerEndpoints.SecretPath, "{}"))!)["Secret"]}";
        await Ask(server, FriendPaths.SignIn, """{"Name":"Eve"}""");

        var players = Enumerable.Range(0, Players).Select(number => new CrowdPlayer(servers, number, 0, cipher)).ToArray();
        // Forms fifty pairs: each odd player is started with the one before it, as 99 with 98. The
        // starts overlap, so a partner may not be ready yet.
        await Task.WhenAll(players.Select((player, number) => player.Start(number % 2 == 1 ? players[number - 1] : null)));
        using var end = new CancellationTokenSource();
        // The array is needed to start all games at this point; a lazy query would wait until
        // somebody enumerates it.
        var games = players.Select(player => Play(player, end.Token)).ToArray();
        await Task.Delay(each, TestContext.Current.CancellationToken);
        // Discards what was measured while the server was still warming up.
        servers.TakeLatencies();
        await Task.Delay(each, TestContext.Current.CancellationToken);
        Say("nobody lies", servers.TakeLatencies(), 0);
        foreach (var (what, path, body) in Tries)
        {
            // Returns only when all loops have finished, so the waits taken next include the whole
            // turn.
            var asked = await Flood(server, path, body);
            Say(what, servers.TakeLatencies(), asked);
        }
        var open = Enumerable.Range(0, HalfQuestions).Select(_ => HalfAQuestion(server.Port)).ToArray();
        await Task.Delay(each, TestContext.Current.CancellationToken);
        Say("half a question", servers.TakeLatencies(), open.Length);
        // The half questions are closed before the games end, so the last rounds of the crowd run
        // without them.
        foreach (var one in open) one.Dispose();
        await end.CancelAsync();
        // Each game finishes its current round first. Faults and players are checked only after
        // that, when nothing changes any more.
        await Task.WhenAll(games);

        Assert.Empty(servers.Faults);
        foreach (var player in players) await player.Check();
        // Counts the files in the data folder only, so what PostgreSQL stores elsewhere isn't
        // included.
        var size = new DirectoryInfo(Path.Combine(folder, "data")).EnumerateFiles("*", SearchOption.AllDirectories).Sum(static file => file.Length);
        TestContext.Current.TestOutputHelper!.WriteLine(
            $"{store}: all took {size / 1e6:0} MB on the disk, and the server said {server.OutputLines.Count} lines, such as:");
        // A server that wrote a line for each refused question would exceed this limit within a
        // few turns.
        Assert.InRange(server.OutputLines.Count, 0, 1000);
        foreach (var line in server.OutputLines.Distinct().Take(10)) TestContext.Current.TestOutputHelper!.WriteLine(line);

        void Say(string what, (float Half, float Most) waits, int asked) => TestContext.Current.TestOutputHelper!.WriteLine(
            $"{store}, {what,-22} {asked,7:N0} questions; half of the others' answers within {waits.Half:0.0} ms, 99 of 100 within {waits.Most:0.0}");
    }

    /// <summary>
    /// The pause of one to three seconds isn't cancelled by the token. That avoids an exception at
    /// the end and costs at most one more pause.
    /// </summary>
    private static async Task Play(CrowdPlayer player, CancellationToken end)
    {
        while (!end.IsCancellationRequested)
        {
            await player.Win();
            await Task.Delay(Random.Shared.Next(1000, 3000), CancellationToken.None);
        }
    }

    /// <summary>As much of it as the server takes.</summary>
    private async Task<int> Flood(ServerProcess server, string path, Func<int, string> body)
    {
        var (start, asked) = (Stopwatch.GetTimestamp(), 0);
        // Task.Run moves the making of the bodies to the thread pool, so the loops run side by
        // side from the start. Each takes the next number from the shared counter, which in the
        // end is the number of questions asked, whether answered or not.
        await Task.WhenAll(Enumerable.Range(0, Askers).Select(_ => Task.Run(async () =>
        {
            while (Stopwatch.GetElapsedTime(start) < each) await Ask(server, path, body(Interlocked.Increment(ref asked)));
        })));
        return asked;
    }

    /// <summary>
    /// A broken connection gives null, and Flood simply asks the next question. For status 429 the
    /// loop pauses for 20 ms, which limits each loop to about 50 refused questions a second.
    /// </summary>
    private async Task<string?> Ask(ServerProcess server, string path, string body)
    {
        using var question = new HttpRequestMessage(body == "" ? HttpMethod.Get : HttpMethod.Post, server.Address + path)
        {
            Content = body == "" ? null : new StringContent(body, Encoding.UTF8),
        };
        question.Headers.Add("X-Forwarded-For", Address);
        if (secret != "") question.Headers.Authorization = new("Bearer", secret);
        try
        {
            using var answer = await web.SendAsync(question);
            // Nothing is won there, and to ask on at once would only measure this computer.
            if (answer.StatusCode == HttpStatusCode.TooManyRequests) await Task.Delay(20);
            return await answer.Content.ReadAsStringAsync();
        }
        catch (HttpRequestException) { return null; }
    }

    private static TcpClient HalfAQuestion(int port)
    {
        var one = new TcpClient("127.0.0.1", port);
        // One byte of the announced 60,000 is sent, and the connection stays open until the caller
        // disposes of it. The server has to hold a thousand of these while it answers the crowd.
        one.GetStream().Write("POST /api/friends HTTP/1.1\r\nHost: localhost\r\nContent-Length: 60000\r\n\r\n{"u8);
        return one;
    }

    /// <summary>
    /// Runs after each store's case, also when it has failed, so no settings or data are left in
    /// the temporary folder.
    /// </summary>
    public void Dispose()
    {
        web.Dispose();
        Directory.Delete(folder, recursive: true);
    }
}
