using System.Diagnostics;
using System.Net;
using System.Security.Cryptography;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Quillet.Server;
using Quillet.Service;
using Quillet.Tests.Service;

namespace Quillet.Bench;

/// <summary>
/// Measures how many requests per second the service handles if each request writes data. Compares the databases that the service supports.
/// </summary>
internal static class ServiceWrites
{
    private const int PlayerCount = 1000, ClientCount = 16;
    private static readonly TimeSpan Duration = TimeSpan.FromSeconds(3);

    public static void Measure()
    {
        using var dataFolder = new TemporaryFolder();
        Measure("SQLite", new SqliteDocumentStore(Path.Combine(dataFolder.Path, "service.db")));
        if (TestDatabase.Shared is { } database) Measure("PostgreSQL", new PostgresDocumentStore(database.CreateDatabase()));
        else Console.WriteLine("PostgreSQL isn't installed here");
    }

    private static void Measure(string databaseName, DocumentStore store)
    {
        // Set the clock to a day with a tournament, because some requests need one.
        using var service = new GameService(new()
        {
            ContentFolder = ServiceContent.Folder, Documents = store, Log = Console.Error.WriteLine,
            Now = static () => new(2026, 3, 6, 12, 0, 0, TimeSpan.Zero),
        });
        var activities = JObject.Parse(PlayerRequests.Send(service, "", new("POST", "/api/glyphFair/getActivityInit", "", "Level=70")));
        var tournament = activities["WeekendRank"]!["RankId"];
        var secrets = Enumerable.Range(0, PlayerCount).Select(_ => service.Players.RegisterComputer().Secret).ToArray();
        var readKey = Cipher.CreateKeyReader(service);
        var key = readKey();
        MeasureRequests("registrations", static (player, _) => CreateRegistration(player));
        MeasureRequests("stars", (player, round) => CreateStarUpload(tournament, player, round));
        MeasureRequests("points", static (_, round) => PlayerRequests.CreateScoreUpload(lastScore: round * 20, points: 20));
        MeasureRequests("saves", (player, round) => CreateSave(key, player, round));

        void MeasureRequests(string requestName, CreateRequest createRequest)
        {
            var rate = CountRequestsPerSecond((player, round) => PlayerRequests.Send(service, secrets[player], createRequest(player, round)));
            Console.WriteLine($"{databaseName + ", " + requestName,-26} {rate:N0} a second");
        }
    }

    private static ServiceRequest CreateRegistration(int player) =>
        new("PUT", "/quilletRegister", "", JsonConvert.SerializeObject(new ReqLoginData { DeviceId = $"bench-{player}" }));

    private static ServiceRequest CreateStarUpload(JToken? tournament, int player, int stars) =>
        PlayerRequests.CreateUpload("/activeUpload", "row", new { RankId = tournament, DeviceId = $"bench-{player}", UserName = "Bench", Star = stars });

    private static ServiceRequest CreateSave(string key, int player, int score)
    {
        var save = JsonConvert.SerializeObject(new SyncData { DeviceId = $"bench-{player}", UserScore = score });
        var encrypted = Cipher.Encrypt(key, save, PaddingMode.PKCS7);
        return new("POST", SavePaths.Sync, "", "msg=" + WebUtility.UrlEncode(encrypted));
    }

    /// <summary>Lets several clients send requests at the same time.</summary>
    /// <param name="sendRequest">Receives the same arguments as <see cref="CreateRequest"/>.</param>
    private static double CountRequestsPerSecond(Action<int, int> sendRequest)
    {
        const int playersPerClient = PlayerCount / ClientCount;
        var responses = 0;
        var start = Stopwatch.GetTimestamp();
        Parallel.For(0, ClientCount, new ParallelOptions { MaxDegreeOfParallelism = ClientCount }, client =>
        {
            for (var i = 0; Stopwatch.GetElapsedTime(start) < Duration; i++)
            {
                // Each client sends requests for its own players only. Client 0 plays for the players 0, 16, 32 and so on.
                var player = client + i % playersPerClient * ClientCount;
                var round = i * ClientCount / PlayerCount;
                sendRequest(player, round);
                Interlocked.Increment(ref responses);
            }
        });
        return responses / Stopwatch.GetElapsedTime(start).TotalSeconds;
    }

    /// <param name="player">The index of the player who sends the request.</param>
    /// <param name="round">Roughly how many requests the player has already sent.</param>
    private delegate ServiceRequest CreateRequest(int player, int round);
}
