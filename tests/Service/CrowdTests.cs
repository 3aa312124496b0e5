/*
 * Runs two server processes on one PostgreSQL database and lets a crowd of simulated players play
 * against them through a ServerPool. The database is first filled with copies of one player's
 * documents, so that queries work on realistic amounts of data. While the players are busy, the
 * test kills and restarts a server, restarts the database and changes a price, each at a fixed
 * share of the duration. When all games have ended, each player checks its own data, and the test
 * checks the seats and the new price.
 */
using System.Diagnostics;
using System.Globalization;
using System.Security.Cryptography;
using System.Text;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Quillet.Server;

namespace Quillet.Tests.Service;

/// <summary>
/// Load test: thousands of simulated players use two servers with one database. Run it with
/// ./test -explicit only -showLiveOutput -class "*CrowdTests"
/// On a busy machine, reduce the number of players and the seconds: CROWD=2000x60
/// </summary>
public sealed class CrowdTests : IDisposable
{
    /// <summary>The number of players in the database when the test starts.</summary>
    private const int StoredPlayers = 100_000;

    private readonly string folder = Directory.CreateTempSubdirectory("quillet-crowd-").FullName;
    private readonly string content;
    private readonly int playerCount = 10_000;
    private readonly TimeSpan duration = TimeSpan.FromMinutes(5);

    public CrowdTests()
    {
        // Only a value with exactly two parts replaces the defaults: 2000x60 means 2000 players
        // and 60 seconds, while 2000 alone changes nothing.
        if (Environment.GetEnvironmentVariable("CROWD")?.Split('x') is [var players, var seconds])
        {
            playerCount = int.Parse(players, CultureInfo.InvariantCulture);
            duration = TimeSpan.FromSeconds(int.Parse(seconds, CultureInfo.InvariantCulture));
        }
        // The test changes a price, so it works on a copy.
        content = Path.Combine(folder, "content", "service");
        // Both parts keep their places beside each other, because Cipher finds the settings by a
        // path relative to the service folder.
        foreach (var part in new[] { "service", "config" }) Copy(part);
        File.Copy(Path.Combine(Content.ContentTests.Root, "content", "AdsConfig.json"), Path.Combine(folder, "content", "AdsConfig.json"));
    }

    private string Cipher => $"{JObject.Parse(File.ReadAllText(Path.Combine(content, "../config/settings.json")))["DesServerKey"]}";

    /// <summary>During the test, a server is killed, the database is restarted, and a price changes.</summary>
    [Fact(Explicit = true)]
    public async Task NoDataIsLostOrCountedTwice()
    {
        Assert.SkipUnless(TestDatabase.Shared is not null, "PostgreSQL isn't installed here");
        var connection = TestDatabase.Shared!.CreateDatabase();
        var settings = Path.Combine(folder, "settings.json");
        File.WriteAllText(settings, JsonConvert.SerializeObject(new { Database = connection, TrustedProxies = new[] { "127.0.0.1" } }));
        // Each server has its own data folder, but both share the content, the settings and
        // thereby the database.
        ServerProcess[] processes = [new(content, Path.Combine(folder, "one"), settings), new(content, Path.Combine(folder, "two"), settings)];
        using var servers = new ServerPool(processes, Cipher);
        foreach (var server in processes) await server.Start();
        var level = new FormUrlEncodedContent([new("Level", "70")]);
        var invitation = JObject.Parse((await servers.Send(HttpMethod.Post, "/api/glyphFair/getActivityInit", level, "", 0))!)["WeekendRank"]!;
        // Players take 0 as "no tournament" and then send no stars.
        var tournament = (bool)invitation["IsStart"]! ? (int)invitation["RankId"]! : 0;
        if (tournament == 0) TestContext.Current.SendDiagnosticMessage("No tournament runs today");
        // Done before the clock starts, so that filling the database takes no time from the games.
        await AddStoredPlayers(servers, connection);

        var clock = Stopwatch.StartNew();
        // The array matters: a lazy query would create new players each time it is read, and Check
        // needs those that have played.
        var players = Enumerable.Range(0, playerCount).Select(number => new SimulatedPlayer(servers, number, tournament, Cipher)).ToArray();
        // ToArray starts all games at once, and each then waits for its turn. With 10,000 players
        // and five minutes, player 5000 starts after 75 seconds. Player 1 befriends player 0,
        // player 3 befriends player 2, and so on.
        var games = players.Select(async (player, number) =>
        {
            // Players start during the first half of the test. Every second one is a friend of the one before.
            await Task.Delay(duration * (0.5 * number / playerCount));
            await player.Start(number % 2 == 1 ? players[number - 1] : null);
            await player.Play(() => duration - clock.Elapsed);
        }).ToArray();

        await WaitUntil(0.3);
        // The first server is down until 0.4 of the time, by default from 90 to 120 seconds, so
        // only the second can answer meanwhile.
        await servers.RunOutage(() => Task.Run(processes[0].Kill));
        await WaitUntil(0.4);
        await processes[0].Start();
        await WaitUntil(0.6);
        await servers.RunOutage(() => Task.Run(TestDatabase.Shared.Restart));
        await WaitUntil(0.8);
        // Both servers read this folder and must pick up the new price while they run; the last
        // assertion looks for it.
        File.WriteAllText(Path.Combine(content, "config.json"),
            """{ "segments": { "all": { "ConfigStoreData": { "listStore": { "listItems": [{ "id": "1", "productCoins": "2500" }] } } } } }""");
        await Task.WhenAll(games);
        // Printed before the assertions, so that the report is there when one of them fails.
        Print(servers.Report);
        foreach (var line in processes.SelectMany(static server => server.OutputLines).Take(20)) Print(line);
        Assert.Empty(servers.Faults);

        await Parallel.ForEachAsync(players, new ParallelOptions { MaxDegreeOfParallelism = 16 }, async (player, _) => await player.Check());
        var seats = players.Select(static player => player.Seat).OfType<(int Room, string Place)>().ToList();
        // No two players may have the same place in the same room, even though two servers hand
        // out seats. Players without a seat are left out.
        Assert.Distinct(seats);
        Print($"{seats.Count} players sit in {seats.Select(static seat => seat.Room).Distinct().Count()} rooms");
        foreach (var player in new[] { 0, 1 }) Assert.Equal("2500", await GetCoinsOfFirstPack(servers, player));

        // Waits until a share of the test's time has passed.
        async Task WaitUntil(double share)
        {
            // Measured from the common start, so delays don't add up. A step that is already late
            // doesn't wait.
            var left = duration * share - clock.Elapsed;
            if (left > TimeSpan.Zero) await Task.Delay(left);
        }
    }

    /// <summary>Fills the database with copies of one player's documents.</summary>
    private async Task AddStoredPlayers(ServerPool servers, string connection)
    {
        // This number lies far above those of the crowd, so the copies can't be mistaken for its
        // players. One win makes sure that there are documents for progress and scores too.
        var model = new SimulatedPlayer(servers, 9_999_999, 0, Cipher);
        await model.Start(null);
        await model.Win();
        // These names tell players apart in keys and texts. The secret occurs as its SHA-256 hash
        // in lower-case hexadecimal digits.
        var names = new[] { model.Id, model.Code, "crowd-9999999", Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(model.Secret))) };
        var (key, text) = ("key", "text");
        // Nests one replace call in another for each name, so that copy 7 of "crowd-9999999"
        // becomes "crowd-99999997" wherever it occurs.
        foreach (var name in names) (key, text) = ($"replace({key}, '{name}', '{name}' || n)", $"replace({text}, '{name}', '{name}' || n)");
        var own = string.Join(" OR ", names.Select(static name => $"key LIKE '%{name}%'"));
        TestDatabase.Execute(connection, $"INSERT INTO document SELECT {key}, {text} FROM document, generate_series(1, {StoredPlayers}) AS n WHERE {own}");
        // Updates the planner's statistics, which don't know about the new rows yet.
        TestDatabase.Execute(connection, "ANALYZE");
        using var documents = new PostgresDocumentStore(connection);
        var (counts, bands) = documents.GetByPrefix<int[]>("rankcounts/").Single();
        // The copies bypassed the service, so its counts only include the model. Each is
        // multiplied by 100,001, for the copies and the model itself.
        documents.Set(counts, Array.ConvertAll(bands, static count => count * (StoredPlayers + 1)));
    }

    /// <summary>Returns how many coins the first pack in the shop contains.</summary>
    private static async Task<string> GetCoinsOfFirstPack(ServerPool servers, int player)
    {
        var version = new FormUrlEncodedContent([new("ver", "21")]);
        var list = JObject.Parse((await servers.Send(HttpMethod.Post, "/api/glyphFair/initConfigV4", version, "", player))!);
        var address = new Uri(servers.Decipher($"{list["data"]!["records"]![0]!["initUrl"]}"));
        // The file is requested under another number than the list that named it, so an address
        // from one server must work at the other.
        var shop = JObject.Parse(servers.Decipher((await servers.Send(HttpMethod.Get, address.AbsolutePath, null, "", player + 1))!))["ConfigStoreData"]!;
        return $"{shop["listStore"]!["listItems"]![0]!["productCoins"]}";
    }

    private static void Print(string text) => TestContext.Current.TestOutputHelper!.WriteLine(text);

    private void Copy(string part)
    {
        var from = Path.Combine(Content.ContentTests.Root, "content", part);
        foreach (var file in Directory.GetFiles(from, "*", SearchOption.AllDirectories))
        {
            var to = Path.Combine(folder, "content", part, Path.GetRelativePath(from, file));
            Directory.CreateDirectory(Path.GetDirectoryName(to)!);
            File.Copy(file, to);
        }
    }

    public void Dispose() => Directory.Delete(folder, recursive: true);
}
