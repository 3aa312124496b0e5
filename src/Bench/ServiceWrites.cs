using System.Diagnostics;
using System.Net;
using System.Text;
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
    private const int PlayerCount = 1000, ClientCount = 16, PlayersPerClient = PlayerCount / ClientCount;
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
        var activities = JObject.Parse(SendRequest(service, "", new("POST", "/api/glyphFair/getActivityInit", "", "Level=70")));
        var players = Enumerable.Range(0, PlayerCount).Select(_ => service.Players.RegisterComputer().Secret).ToArray();
        var key = Cipher.CreateKeyReader(service)();
        MeasureRequests("registrations",
            (player, _) => new("PUT", "/quilletRegister", "", JsonConvert.SerializeObject(new ReqLoginData { DeviceId = $"bench-{player}" })));
        MeasureRequests("stars", (player, round) => new("POST", "/activeUpload", "", CreateForm("row", new
        {
            RankId = activities["WeekendRank"]!["RankId"], DeviceId = $"bench-{player}", UserName = "Bench", Star = round,
        })));
        MeasureRequests("points", static (player, round) => new("POST", RankingPaths.Upload, "",
            CreateForm("row", new ScoreUpload { tempName = "ID12345678", lastScore = $"{round * 20}", score = "20" })));
        MeasureRequests("saves", (player, round) =>
        {
            var save = JsonConvert.SerializeObject(new SyncData { DeviceId = $"bench-{player}", UserScore = round });
            var encrypted = Cipher.Encrypt(key, save, System.Security.Cryptography.PaddingMode.PKCS7);
            return new("POST", SavePaths.Sync, "", "msg=" + WebUtility.UrlEncode(encrypted));
        });

        // `createRequest` receives the index of a player, and roughly how many requests that player has already sent.
        void MeasureRequests(string requestName, Func<int, int, ServiceRequest> createRequest)
        {
            var responses = 0;
            var start = Stopwatch.GetTimestamp();
            Parallel.For(0, ClientCount, new ParallelOptions { MaxDegreeOfParallelism = ClientCount }, client =>
            {
                // Each client sends requests for its own players only. Client 0 plays for the players 0, 16, 32 and so on.
                for (var i = 0; Stopwatch.GetElapsedTime(start) < Duration; i++)
                {
                    var player = client + i % PlayersPerClient * ClientCount;
                    var round = i * ClientCount / PlayerCount;
                    SendRequest(service, players[player], createRequest(player, round));
                    Interlocked.Increment(ref responses);
                }
            });
            Console.WriteLine($"{databaseName + ", " + requestName,-26} {responses / Stopwatch.GetElapsedTime(start).TotalSeconds:N0} a second");
        }
    }

    private static string CreateForm(string name, object row) => $"{name}={WebUtility.UrlEncode(JsonConvert.SerializeObject(row))}";

    private static string SendRequest(GameService service, string secret, ServiceRequest request)
    {
        var response = service.Handle(request with { Authorization = ServiceRequest.BearerPrefix + secret }).Result;
        var text = Encoding.UTF8.GetString(response.Bytes);
        return response.Status == 200 ? text : throw new InvalidOperationException($"{request.Path}: {text}");
    }
}
