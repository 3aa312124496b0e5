/*
 * Checks that requests which overlap when players sign in never block each other in PostgreSQL. It
 * runs 100 rounds of Play, eight at a time, against one GameService, and each round uses three new
 * computers. Afterwards it reads the database's own count of deadlocks, because a deadlock that
 * PostgreSQL resolved might otherwise go unnoticed.
 */
using System.Net;
using System.Security.Cryptography;
using System.Text;
using Newtonsoft.Json;
using Quillet.Server;
using Quillet.Service;

namespace Quillet.Tests.Service;

/// <summary>Sends the requests that a game makes at the same time when its player signs in.</summary>
public sealed class DeadlockTests
{
    private const int Players = 100, ConcurrentPlayers = 8;

    /// <summary>PostgreSQL only resolves a deadlock after a second, and players would have to wait.</summary>
    [Fact]
    public async Task ConcurrentRequestsDoNotDeadlock()
    {
        Assert.SkipUnless(TestDatabase.Shared is not null, "PostgreSQL isn't installed here");
        var connection = TestDatabase.Shared!.CreateDatabase();
        // The block closes the service and then the store before the count is read, as the query
        // below waits until all other connections are gone.
        using (var documents = new PostgresDocumentStore(connection))
        using (var service = new GameService(new() { ContentFolder = Path.Combine(Content.ContentTests.Root, "content", "service"), Documents = documents }))
        {
            var key = Cipher.CreateKeyReader(service)();
            // The bodies are built once and sent by all rounds, since the secret in the header
            // decides whose data changes.
            var save = "msg=" + WebUtility.UrlEncode(Cipher.Encrypt(key, JsonConvert.SerializeObject(new SyncData { DeviceId = "one" }), PaddingMode.PKCS7));
            var row = "row=" + WebUtility.UrlEncode(JsonConvert.SerializeObject(new ScoreUpload { tempName = "ID12345678", lastScore = "0", score = "60" }));
            var options = new ParallelOptions { MaxDegreeOfParallelism = ConcurrentPlayers };
            await Parallel.ForAsync(0, Players, options, async (_, _) => await Play(service, save, row));
        }
        // Statistics stay the same within a transaction, so the loop clears its snapshot;
        // otherwise it would see the old connections forever. RAISE turns a count above 0 into an
        // error that fails the test.
        TestDatabase.Execute(connection, """
            DO $$ BEGIN
                -- Connections report their deadlocks when they are closed, so wait for that.
                WHILE EXISTS (SELECT FROM pg_stat_activity WHERE datname = current_database() AND pid <> pg_backend_pid()) LOOP
                    PERFORM pg_sleep(0.02), pg_stat_clear_snapshot();
                END LOOP;
                IF (SELECT deadlocks FROM pg_stat_database WHERE datname = current_database()) > 0 THEN RAISE 'There were deadlocks'; END IF;
            END $$
            """);
    }

    /// <summary>
    /// Each Ask sends its requests at the same time, and the awaits between them separate the
    /// steps: sign in, load everything, then join computers while both are busy.
    /// </summary>
    private static async Task Play(GameService service, string save, string row)
    {
        var (desk, laptop, tablet) =
            (service.Players.RegisterComputer().Secret, service.Players.RegisterComputer().Secret, service.Players.RegisterComputer().Secret);
        await Ask(desk, (FriendPaths.SignIn, """{"Name":"Ann"}"""), (SavePaths.Sync, save), (RankingPaths.Upload, row));
        await Ask(laptop, (FriendPaths.SignIn, """{"Name":"Bob"}"""), (RankingPaths.Upload, row));
        await Ask(desk, (FriendPaths.GetProfile, "{}"), (FriendPaths.GetFriends, "{}"), (FriendPaths.GetInvitablePlayers, "{}"),
            (SavePaths.Sync, save), (SavePaths.Replace, save), (RankingPaths.Upload, row));
        await Ask(laptop, (ComputerPaths.NewPassphrase, "{}"));
        // The answer is passed on unchanged as the body of the join request.
        var words = (await Ask(desk, (ComputerPaths.NewPassphrase, "{}")))[0];
        await Task.WhenAll(
            Ask(laptop, (ComputerPaths.Join, words), (SavePaths.Sync, save), (SavePaths.Replace, save), (FriendPaths.GetFriends, "{}")),
            Ask(desk, (SavePaths.Sync, save), (FriendPaths.GetProfile, "{}")));
        // The words become invalid while another computer enters them.
        await Task.WhenAll(Ask(tablet, (ComputerPaths.Join, words)), Ask(desk, (ComputerPaths.NewPassphrase, "{}")));

        // Task.Run lets the requests overlap even where Handle works synchronously. The answers
        // come back in the order of the requests, so [0] belongs to the first.
        Task<string[]> Ask(string secret, params (string Path, string Body)[] requests) => Task.WhenAll(requests.Select(request => Task.Run(async () =>
        {
            var response = await service.Handle(new("POST", request.Path, "", request.Body) { Authorization = ServiceRequest.BearerPrefix + secret });
            var text = Encoding.UTF8.GetString(response.Bytes);
            // 400: the list of friends was requested before the sign-in was finished.
            Assert.True(response.Status is 200 or 400, text);
            return text;
        })));
    }
}
