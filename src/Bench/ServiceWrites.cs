using System.Diagnostics;
using System.Net;
using System.Text;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Quillet.Server;
using Quillet.Service;
using Quillet.Tests.Service;

namespace Quillet.Bench;

/// <summary>What the service writes down in a second, on both of its stores, asked by many players at once.</summary>
internal static class ServiceWrites
{
    private const int Players = 1000, Askers = 16;
    private static readonly TimeSpan Long = TimeSpan.FromSeconds(3);
    private static readonly string content = Path.GetFullPath(Path.Combine(AppContext.BaseDirectory, "../../../../content/service"));

    public static void Measure()
    {
        var data = Directory.CreateTempSubdirectory("quillet-bench-").FullName;
        Measure("SQLite", new SqliteDocumentStore(Path.Combine(data, "service.db")));
        if (TestDatabase.Shared is { } database) Measure("PostgreSQL", new PostgresDocumentStore(database.CreateDatabase()));
        else Console.WriteLine("PostgreSQL isn't installed here");
        Directory.Delete(data, recursive: true);
    }

    private static void Measure(string store, DocumentStore documents)
    {
        // On a day with a tournament.
        using var service = new GameService(new()
        {
            ContentFolder = content, Documents = documents, Log = Console.Error.WriteLine, Now = static () => new(2026, 3, 6, 12, 0, 0, TimeSpan.Zero),
        });
        var invitation = JObject.Parse(Ask(service, "", new("POST", "/api/glyphFair/getActivityInit", "", "Level=70")));
        var players = Enumerable.Range(0, Players).Select(_ => service.Players.RegisterComputer().Secret).ToArray();
        var key = Cipher.CreateKeyReader(service)();
        Say("registrations", (player, _) => new("PUT", "/quilletRegister", "", JsonConvert.SerializeObject(new ReqLoginData { DeviceId = $"bench-{player}" })));
        Say("stars", (player, time) => new("POST", "/activeUpload", "", Form("row", new
        {
            RankId = invitation["WeekendRank"]!["RankId"], DeviceId = $"bench-{player}", UserName = "Bench", Star = time,
        })));
        Say("points", static (player, time) => new("POST", RankingPaths.Upload, "",
            Form("row", new ScoreUpload { tempName = "ID12345678", lastScore = $"{time * 20}", score = "20" })));
        Say("saves", (player, time) =>
        {
            var save = JsonConvert.SerializeObject(new SyncData { DeviceId = $"bench-{player}", UserScore = time });
            var hidden = Cipher.Encrypt(key, save, System.Security.Cryptography.PaddingMode.PKCS7);
            return new("POST", SavePaths.Sync, "", "msg=" + WebUtility.UrlEncode(hidden));
        });

        void Say(string what, Func<int, int, ServiceRequest> ask)
        {
            var (done, start) = (0, Stopwatch.GetTimestamp());
            Parallel.For(0, Askers, new ParallelOptions { MaxDegreeOfParallelism = Askers }, asker =>
            {
                // Each asker speaks for some players, one after the other.
                for (var i = 0; Stopwatch.GetElapsedTime(start) < Long; i++)
                {
                    var player = asker + i * Askers % (Players - Players % Askers);
                    Ask(service, players[player], ask(player, i * Askers / Players));
                    Interlocked.Increment(ref done);
                }
            });
            Console.WriteLine($"{store + ", " + what,-26} {done / Stopwatch.GetElapsedTime(start).TotalSeconds:N0} a second");
        }
    }

    private static string Form(string name, object row) => $"{name}={WebUtility.UrlEncode(JsonConvert.SerializeObject(row))}";

    private static string Ask(GameService service, string secret, ServiceRequest call)
    {
        var answer = service.Handle(call with { Authorization = ServiceRequest.BearerPrefix + secret }).Result;
        var text = Encoding.UTF8.GetString(answer.Bytes);
        return answer.Status == 200 ? text : throw new InvalidOperationException($"{call.Path}: {text}");
    }
}
