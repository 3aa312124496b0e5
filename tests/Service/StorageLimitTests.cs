/*
 * Sends oversized or numerous requests to a GameService in the test process and checks that the
 * stored data stays bounded. Post signs a request as one device and returns only the status. The
 * tests then look at what was kept, either through the service's document store or in the report
 * file of the day. The clock is the field now, so a test can reach the next day without waiting.
 */
using System.Net;
using System.Security.Cryptography;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Quillet.Service;

namespace Quillet.Tests.Service;

/// <summary>Limits for players who try to store as much data as possible.</summary>
public sealed class StorageLimitTests : IDisposable
{
    /// <summary>
    /// A thirtieth of this, 100,000 bytes, is the most that the test expects in the file of one
    /// day.
    /// </summary>
    private const int MaxReportBytes = 30 * 100_000;

    private readonly string folder = Directory.CreateTempSubdirectory("quillet-service-").FullName;
    private readonly List<string> log = [];
    private readonly DeviceSecrets secrets = new();
    private readonly GameService service;
    private DateTimeOffset now = new(2026, 3, 4, 12, 0, 0, TimeSpan.Zero);

    public StorageLimitTests() => service = new(new()
    {
        ContentFolder = Path.Combine(Content.ContentTests.Root, "content", "service"), DataFolder = folder, Now = () => now, Log = log.Add,
        MaxReportBytes = MaxReportBytes,
    });

    private int Post(string path, string body, string device = "eve") =>
        service.Handle(new("POST", path, "", body) { Authorization = secrets.GetHeader(service, device) }, TestContext.Current.CancellationToken).Result.Status;

    /// <summary>
    /// The empty prefix matches every document. Lengths are in characters of JSON without
    /// indentation.
    /// </summary>
    private int LongestDocument => service.Documents.GetByPrefix<JToken>("").Max(static one => one.Value.ToString(Formatting.None).Length);

    /// <summary>Many small changes must not add up to a large document.</summary>
    [Fact]
    public void DataOfOnePlayerIsLimited()
    {
        Post(FriendPaths.SignIn, """{"Name":"Eve"}""");
        var part = new string('x', 5_000);
        var changes = Enumerable.Range(0, 20).Select(i => new WriteRecordRequest("UserData/me", $$"""{"part{{i}}":"{{part}}"}""", true));
        // ToArray sends each request once. Without it, the two checks below would each send them
        // again.
        var written = changes.Select(change => Post(FriendPaths.WriteRecord, JsonConvert.SerializeObject(change))).ToArray();
        // Three parts of 5,000 characters fit. The fourth would bring the data to over 20,000 and
        // is rejected, as are all later ones.
        Assert.Equal([200, 200, 200, 400], written.Take(4));
        Assert.DoesNotContain(200, written.Skip(3));

        var key = Cipher.CreateKeyReader(service)();
        var messages = Enumerable.Range(0, 20).Select(i => Cipher.Encrypt(key, JsonConvert.SerializeObject(Bought(i)), PaddingMode.PKCS7));
        var saved = messages.Select(message => Post(SavePaths.Sync, "msg=" + WebUtility.UrlEncode(message))).ToArray();
        // Only the latest purchases are listed separately.
        Assert.All(saved, static status => Assert.Equal(200, status));
        // The three accepted parts alone exceed 15,000 characters, so the lower bound shows that
        // the data was stored at all.
        Assert.InRange(LongestDocument, 15_000, DocumentStore.MaxLength);

        static SyncData Bought(int from)
        {
            var record = new SyncData { DeviceId = "eves" };
            // The names contain both numbers, so none repeats: 20 messages bring 4,000 different
            // purchases.
            for (var i = 0; i < 200; i++) record.AddPurchaseRecord($"nothing-{from}-{i}", 1);
            return record;
        }
    }

    /// <summary>Each gift needs a look-up and a write, and other requests would have to wait.</summary>
    [Fact]
    public void RequestsForThousandsOfGiftsAreRejected()
    {
        Post(FriendPaths.SignIn, """{"Name":"Eve"}""");
        Assert.Equal(400, Post(FriendPaths.TakeGifts, JsonConvert.SerializeObject(new GiftIds([.. Enumerable.Range(0, 8_000).Select(static i => $"{i}")]))));
    }

    /// <summary>A player may send any number of invented device ids.</summary>
    [Fact]
    public void InventedDevicesStoreNoDocuments()
    {
        for (var i = 0; i < 20; i++)
        {
            Assert.Equal(200, Post("/tsPop", $"DeviceId=made-up-{i}"));
            // The tournament's id is the number of whole weeks since 0001-01-01. Monday 2026-03-02
            // is day 739,676, which gives 105,668, and the test's clock stands in that week.
            Assert.Equal(200, Post("/activeUpload",
                $$"""row={"DeviceId":"made-up-{{i}}","RankId":{{new DateTime(2026, 3, 2).Ticks / TimeSpan.TicksPerDay / 7}},"Star":10000}"""));
        }
        // All requests carry the secret of one device, so the 20 invented ids must leave one
        // device document and one tournament room.
        Assert.Single(service.Documents.GetByPrefix<JToken>("device/"));
        var rooms = service.Documents.GetByPrefix<JToken>("tournament/").Where(static one => one.Key.Contains("/room/")).ToList();
        // The upload claims 10,000 stars, but only 1,500 are kept.
        Assert.Equal(1500, (int)Assert.Single(rooms).Value["Star"]!);
    }

    /// <summary>When the limit is reached, reports are dropped until the next day.</summary>
    [Fact]
    public void ReportFilesAreLimitedPerDay()
    {
        Assert.Equal(400, SendRow(20_000));
        // Dropped reports are answered with 200, too. All 50 rows would need over 500,000 bytes,
        // so most of them don't fit.
        Assert.All(Enumerable.Range(0, 50), _ => Assert.Equal(200, SendRow(10_000)));
        Assert.InRange(GetFileSize(), 80_000, MaxReportBytes / 30);
        Assert.Single(log, static line => line.Contains("left out"));
        now += TimeSpan.FromDays(1);
        Assert.Equal(200, SendRow(100));
        Assert.InRange(GetFileSize(), 100, 1000);

        int SendRow(int length) => Post("/words/insertwordlist", $$"""row={"word":"{{new string('a', length)}}"}""");
        // The name contains the date of the test's clock, so after the day changes this measures a
        // new file.
        long GetFileSize() => new FileInfo(Path.Combine(folder, $"rows-{now:yyyy-MM-dd}.jsonl")).Length;
    }

    public void Dispose()
    {
        service.Dispose();
        Directory.Delete(folder, recursive: true);
    }
}
