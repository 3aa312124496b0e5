/*
 * Lets many players send their requests to one GameService on a real PostgreSQL database at the
 * same time, then asks the database whether it had to break a deadlock. Each run of Play signs in
 * two computers, uses both, and joins them to one player while requests of both are under way.
 * Within a step the requests run together, but the steps follow each other, because later ones
 * need what earlier ones stored. The service and its store are closed before the deadlocks are
 * counted.
 */
using System.Net;
using System.Security.Cryptography;
using System.Text;
using Newtonsoft.Json;
using Quillet.Server;
using Quillet.Service;

namespace Quillet.Tests.Service;

/// <summary>What a game asks in the moment in which its player signs in: all at once.</summary>
public sealed class RushTests
{
    /// <summary>
    /// Play sends up to six requests together, so eight players at once make up to 48.
    /// </summary>
    private const int Players = 100, AtOnce = 8;

    /// <summary>PostgreSQL lets two who wait for each other do so for a second, and the game with them.</summary>
    [Fact]
    public async Task ConcurrentRequestsDoNotDeadlock()
    {
        Assert.SkipUnless(TestDatabase.Shared is not null, "PostgreSQL isn't installed here");
        var connection = TestDatabase.Shared!.CreateDatabase();
        using (var documents = new PostgresDocumentStore(connection))
        using (var service = new GameService(new() { ContentFolder = Path.Combine(Content.ContentTests.Root, "content", "service"), Documents = documents }))
        {
            var key = Cipher.CreateKeyReader(service)();
            var save = "msg=" + WebUtility.UrlEncode(Cipher.Encrypt(key, JsonConvert.SerializeObject(new SyncData { DeviceId = "one" }), PaddingMode.PKCS7));
            var row = "row=" + WebUtility.UrlEncode(JsonConvert.SerializeObject(new ScoreUpload { tempName = "ID12345678", lastScore = "0", score = "60" }));
            await Parallel.ForAsync(0, Players, new ParallelOptions { MaxDegreeOfParallelism = AtOnce }, async (_, _) => await Play(service, save, row));
        }
        // Connections report their statistics when they close, so the count is only complete once
        // no other is left. Within a transaction PostgreSQL may keep showing the statistics it
        // read first, and without clearing them the loop might never see the others go. RAISE
        // turns a deadlock into an error.
        TestDatabase.Execute(connection, """
            DO $$ BEGIN
                -- The last ones tell of it when they go.
                WHILE EXISTS (SELECT FROM pg_stat_activity WHERE datname = current_database() AND pid <> pg_backend_pid()) LOOP
                    PERFORM pg_sleep(0.02), pg_stat_clear_snapshot();
                END LOOP;
                IF (SELECT deadlocks FROM pg_stat_database WHERE datname = current_database()) > 0 THEN RAISE 'Some waited for each other'; END IF;
            END $$
            """);
    }

    private static async Task Play(GameService service, string save, string row)
    {
        var (desk, laptop) = (service.Players.RegisterComputer().Secret, service.Players.RegisterComputer().Secret);
        await Ask(desk, (FriendPaths.SignIn, """{"Name":"Ann"}"""), (SavePaths.Sync, save), (RankingPaths.Upload, row));
        await Ask(laptop, (FriendPaths.SignIn, """{"Name":"Bob"}"""), (RankingPaths.Upload, row));
        await Ask(desk, (FriendPaths.Me, "{}"), (FriendPaths.List, "{}"), (FriendPaths.Invitable, "{}"),
            (SavePaths.Sync, save), (SavePaths.Replace, save), (RankingPaths.Upload, row));
        await Ask(laptop, (ComputerPaths.NewPassphrase, "{}"));
        // The answer is used unchanged as the body of the request to join, so it must come before
        // the last step.
        var words = (await Ask(desk, (ComputerPaths.NewPassphrase, "{}")))[0];
        // The laptop joins the desk while both still save and read, which touches the data of both
        // from two sides.
        await Task.WhenAll(
            Ask(laptop, (ComputerPaths.Join, words), (SavePaths.Sync, save), (SavePaths.Replace, save), (FriendPaths.List, "{}")),
            Ask(desk, (SavePaths.Sync, save), (FriendPaths.Me, "{}")));

        // Task.Run starts each request on the thread pool, so that none waits for the synchronous
        // beginning of another. WhenAll returns the texts in the order of the questions, whichever
        // ends first.
        Task<string[]> Ask(string secret, params (string Path, string Body)[] questions) => Task.WhenAll(questions.Select(one => Task.Run(async () =>
        {
            var answer = await service.Handle(new("POST", one.Path, "", one.Body) { Authorization = ServiceRequest.BearerPrefix + secret });
            var text = Encoding.UTF8.GetString(answer.Bytes);
            // Who signs in only now has no friends yet.
            Assert.True(answer.Status is 200 or 400, text);
            return text;
        })));
    }
}
