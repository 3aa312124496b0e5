/*
 * Sends a GameService far more than it should take and checks what it answers, stores and logs.
 * xUnit creates a new object of the class for each test, so the folder, the service and the clock
 * start afresh every time. A test calls Ask for the status of a request and then looks behind the
 * answer, at the stored documents, the log or the file of rows. The service reads its time from
 * the field now, which a test can move.
 */
using System.Net;
using System.Security.Cryptography;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Quillet.Service;

namespace Quillet.Tests.Service;

/// <summary>Somebody who writes as much as the service takes.</summary>
public sealed class LimitTests : IDisposable
{
    /// <summary>
    /// The tests expect a single day to get a thirtieth of this: 3,000,000 / 30 = 100,000 bytes.
    /// </summary>
    private const int Room = 30 * 100_000;

    private readonly string folder = Directory.CreateTempSubdirectory("quillet-service-").FullName;
    private readonly List<string> log = [];
    private readonly Secrets secrets = new();
    private readonly GameService service;
    private DateTimeOffset now = new(2026, 3, 4, 12, 0, 0, TimeSpan.Zero);

    public LimitTests() => service = new(new()
    {
        ContentFolder = Path.Combine(Content.ContentTests.Root, "content", "service"), DataFolder = folder, Now = () => now, Log = log.Add, MaxReportBytes = Room,
    });

    private int Ask(string path, string body, string who = "liar") =>
        service.Handle(new("POST", path, "", body) { Authorization = secrets.GetHeader(service, who) }, TestContext.Current.CancellationToken).Result.Status;

    /// <summary>
    /// The empty prefix matches all documents, so this is the length in characters of the longest
    /// one, written as JSON without line breaks.
    /// </summary>
    private int LongestDocument => service.Documents.GetByPrefix<JToken>("").Max(static one => one.Value.ToString(Formatting.None).Length);

    /// <summary>Part by part, each of them harmless.</summary>
    [Fact]
    public void DataOfOnePlayerIsLimited()
    {
        Ask(FriendPaths.SignIn, """{"Name":"Eve"}""");
        var part = new string('x', 5_000);
        // Each part has a property name of its own, so the parts add up instead of replacing each
        // other. Three parts of 5,000 characters are accepted. The fourth would bring the sum
        // above 20,000 and gets 400, and no later one gets 200.
        var changes = Enumerable.Range(0, 20).Select(i => new WriteRecordRequest("UserData/me", $$"""{"part{{i}}":"{{part}}"}""", true));
        var written = changes.Select(change => Ask(FriendPaths.WriteRecord, JsonConvert.SerializeObject(change))).ToArray();
        Assert.Equal([200, 200, 200, 400], written.Take(4));
        Assert.DoesNotContain(200, written.Skip(3));

        var key = Cipher.CreateKeyReader(service)();
        var messages = Enumerable.Range(0, 20).Select(i => Cipher.Encrypt(key, JsonConvert.SerializeObject(Bought(i)), PaddingMode.PKCS7));
        var saved = messages.Select(message => Ask(SavePaths.Sync, "msg=" + WebUtility.UrlEncode(message))).ToArray();
        // Of purchases only the latest are kept apart.
        Assert.All(saved, static status => Assert.Equal(200, status));
        Assert.InRange(LongestDocument, 15_000, DocumentStore.MaxLength);

        static SyncData Bought(int from)
        {
            // With 20 values of from, this makes 20 * 200 = 4,000 different purchases. All of
            // these messages are answered with 200, so only the length of the stored documents can
            // show that the limit holds.
            var record = new SyncData { DeviceId = "eves" };
            for (var i = 0; i < 200; i++) record.AddPurchaseRecord($"nothing-{from}-{i}", 1);
            return record;
        }
    }

    /// <summary>Each would be looked up and written down, and nobody else is answered meanwhile.</summary>
    [Fact]
    public void NobodyTakesThousandsOfGiftsAtOnce()
    {
        Ask(FriendPaths.SignIn, """{"Name":"Eve"}""");
        Assert.Equal(400, Ask(FriendPaths.TakeGifts, JsonConvert.SerializeObject(new GiftIds([.. Enumerable.Range(0, 8_000).Select(static i => $"{i}")]))));
    }

    /// <summary>However many devices somebody makes up.</summary>
    [Fact]
    public void NamesOfDevicesFillNothing()
    {
        for (var i = 0; i < 20; i++)
        {
            Assert.Equal(200, Ask("/tsPop", $"DeviceId=made-up-{i}"));
            // RankId is the number of whole weeks since the first day of year 1, a Monday: 739,676
            // days / 7 = 105,668. That is the week in which the clock of the test stands.
            Assert.Equal(200, Ask("/activeUpload",
                $$"""row={"DeviceId":"made-up-{{i}}","RankId":{{new DateTime(2026, 3, 2).Ticks / TimeSpan.TicksPerDay / 7}},"Star":10000}"""));
        }
        Assert.Single(service.Documents.GetByPrefix<JToken>("device/"));
        var rooms = service.Documents.GetByPrefix<JToken>("tournament/").Where(static one => one.Key.Contains("/room/")).ToList();
        // All 20 uploads come from one player, so one room is expected, with 1500 of the 10,000
        // stars that each upload claims.
        Assert.Equal(1500, (int)Assert.Single(rooms).Value["Star"]!);
    }

    /// <summary>A flood of rows spoils its day, and no other.</summary>
    [Fact]
    public void ReportFilesAreLimitedPerDay()
    {
        Assert.Equal(400, Row(20_000));
        // Rows beyond the share of the day are still answered with 200, but not written. These 50
        // would need 500,000 bytes, while the file must end between 80,000 and 100,000.
        Assert.All(Enumerable.Range(0, 50), _ => Assert.Equal(200, Row(10_000)));
        Assert.InRange(Size(), 80_000, Room / 30);
        Assert.Single(log, static line => line.Contains("left out"));
        now += TimeSpan.FromDays(1);
        Assert.Equal(200, Row(100));
        Assert.InRange(Size(), 100, 1000);

        int Row(int length) => Ask("/words/insertwordlist", $$"""row={"word":"{{new string('a', length)}}"}""");
        // The name follows the clock, so this measures the new file once a test has moved now by a
        // day.
        long Size() => new FileInfo(Path.Combine(folder, $"rows-{now:yyyy-MM-dd}.jsonl")).Length;
    }

    public void Dispose()
    {
        service.Dispose();
        Directory.Delete(folder, recursive: true);
    }
}
