/*
 * Runs a GameService in the test process on a temporary data folder and checks its answers to
 * general requests, its configuration and its document store. Requests go through Send, which
 * signs them as a named device and joins status and body into one string. The service reads the
 * time from the field now, so tests move the clock by changing that field. Tests that restart the
 * service dispose it first and open another on the same folder, which shows what was really
 * stored. xUnit creates a new instance for each test case, so folder, log and secrets aren't
 * shared.
 */
using Newtonsoft.Json.Linq;
using Quillet.Service;

namespace Quillet.Tests.Service;

/// <summary>General requests to the service, without a game.</summary>
public sealed class ServiceTests : IDisposable
{
    private sealed record Purse(int Coins);

    private readonly string folder = Directory.CreateTempSubdirectory("quillet-service-").FullName;
    private readonly List<string> log = [];
    private readonly DeviceSecrets secrets = new();
    private GameService service;
    private DateTimeOffset now = new(2026, 3, 4, 12, 0, 0, TimeSpan.Zero);

    public ServiceTests() => service = OpenService();

    /// <summary>
    /// The lambda reads the field at each call, so a later change to now also reaches a service
    /// that is already open.
    /// </summary>
    private GameService OpenService() =>
        new(new() { ContentFolder = Path.Combine(Content.ContentTests.Root, "content", "service"), DataFolder = folder, Now = () => now, Log = log.Add });

    /// <summary>
    /// The device name only selects the secret for the header. A device id in the body is separate,
    /// so a test can let one device send the id of another.
    /// </summary>
    private async Task<string> Send(string method, string path, string body = "", string device = "one")
    {
        var request = new ServiceRequest(method, path, "", body) { Authorization = secrets.GetHeader(service, device) };
        var response = await service.Handle(request, TestContext.Current.CancellationToken);
        // The status has three digits and a space follows, so callers get the body alone with
        // [4..].
        return $"{response.Status} {System.Text.Encoding.UTF8.GetString(response.Bytes)}";
    }

    /// <summary>Device ids give no access, since others may know them. Two players may send the same one.</summary>
    [Theory]
    [InlineData("PUT", "/quilletRegister", "{0}")]
    [InlineData("PUT", "/quilletABusiness", "{0}")]
    [InlineData("POST", "/activeUpload", "row={0}")]
    public async Task RequestsNeedASecret(string method, string path, string form)
    {
        // The JSON is an argument and not part of the format, so its braces aren't taken for
        // placeholders. The last case gives row={"DeviceId":"one","Star":50}.
        var body = string.Format(form, """{"DeviceId":"one","Star":50}""");
        Assert.StartsWith("200", await Send(method, path, body));
        Assert.StartsWith("200", await Send(method, path, body, "two"));
        // The same request without an Authorization header must fail, although its device id is
        // known by now.
        Assert.Equal(401, (await service.Handle(new(method, path, "", body), TestContext.Current.CancellationToken)).Status);
        // Any line with the letters "one" fails this, even inside a longer word.
        Assert.DoesNotContain(log, static line => line.Contains("one", StringComparison.Ordinal));
    }

    /// <summary>Friends know each other's ids, and could send them as device ids.</summary>
    [Fact]
    public async Task AFriendCantTakeAPlayersTournamentSeat()
    {
        var ann = JObject.Parse((await Send("POST", FriendPaths.SignIn, """{"Name":"Ann"}"""))[4..])["Id"];
        var id = JObject.Parse((await Send("POST", "/api/glyphFair/getActivityInit", "Level=99"))[4..])["WeekendRank"]!["RankId"];
        // Only the device id varies. Ann's own device sends "one", and the other player sends
        // Ann's public id in its place.
        string Row(object? device) => $"row={{\"DeviceId\":\"{device}\",\"RankId\":{id},\"UserName\":\"Ann\",\"Star\":900}}";
        await Send("POST", "/activeUpload", Row("one"));
        now += TimeSpan.FromDays(5);
        // The refusal is the code in the JSON body, so the status in front of it isn't compared.
        Assert.Contains("\"code\":201", await Send("POST", "/activeGetLists", Row(ann), "two"));
        Assert.Contains("\"IsPaid\":false", await Send("POST", "/activeGetLists", Row("one")));

        // Ann joins another player of hers with its passphrase. Her friends still know her old id.
        await Send("POST", FriendPaths.SignIn, """{"Name":"Ann"}""", "three");
        // The inner request gets a passphrase for device "three", and its JSON answer is sent
        // unchanged as the body of the join request from device "one".
        await Send("POST", ComputerPaths.Join, (await Send("POST", ComputerPaths.NewPassphrase, "", "three"))[4..]);
        Assert.Contains("\"code\":201", await Send("POST", "/activeGetLists", Row(ann), "two"));
    }

    [Fact]
    public async Task TheServiceSendsItsTime()
    {
        // The time is in Unix seconds: 1772625600 is 2026-03-04 12:00 UTC, the start value of now.
        // One day adds 86400, which gives 1772712000.
        Assert.Equal("""200 {"code":200,"data":{"time":"1772625600"}}""", await Send("GET", "/api/glyphFair/checkCurTime"));
        now += TimeSpan.FromDays(1);
        Assert.Contains("1772712000", await Send("GET", "/api/glyphFair/checkCurTime"));
    }

    [Fact]
    public async Task TheServiceExplainsWords()
    {
        // The list is THE,cats,zzz with encoded commas. It covers a word in capitals, a plural
        // that is explained through "cat", and an unknown word that is left out of the answer.
        var response = await Send("POST", "/api/dictionary/search", "word=THE%2Ccats%2Czzz");
        Assert.Contains("""{"Word":"the","Def":[{"Src":"","Txt":"points to a certain one that is known","Pos":{"name":"article"}}]}""", response);
        Assert.Contains("\"Txt\":\"cat: ", response);
        Assert.DoesNotContain("zzz", response);
    }

    /// <summary>Names in requests must not lead to other files. The reason for an error is logged, but not sent.</summary>
    [Theory]
    [InlineData("POST", "/api/dictionary/search", "word=../settings", 400)]
    [InlineData("POST", "/api/dictionary/search", "", 400)]
    [InlineData("GET", "/api/dictionary/search", "", 404)]
    [InlineData("GET", "/../../settings.json", "", 404)]
    public async Task InvalidRequestsAreRejected(string method, string path, string body, int status)
    {
        Assert.StartsWith($"{status} ", await Send(method, path, body));
        // A 400 must log exactly one line and a 404 none. The log is empty at the start of each
        // case, so the count belongs to this request.
        Assert.Equal(status == 404 ? 0 : 1, log.Count);
    }

    [Fact]
    public async Task TooLongRequestIsRejected() =>
        Assert.StartsWith("413 ", await Send("POST", "/api/dictionary/search", new string('a', GameService.MaxRequestLength + 1)));

    /// <summary>Games cache a configuration by its address, so a changed one needs a new address.</summary>
    [Fact]
    public async Task AChangedConfigurationHasANewAddress()
    {
        // The content folder lies inside the data folder, so Dispose deletes both. The shipped
        // files are copies, and only config.json is changed below.
        var content = TestContent.Create(folder, "config.json", "{}", "AdsConfig.json", "config/segments.json", "config/settings.json");
        service.Dispose();
        service = new(new() { ContentFolder = content, DataFolder = folder, Now = () => now });
        var before = await Send("POST", "/api/glyphFair/initConfigV4");
        // Without a change, a second request must give the same addresses, or games would load
        // their configurations again.
        Assert.Equal(before, await Send("POST", "/api/glyphFair/initConfigV4"));

        var changes = Path.Combine(content, "config.json");
        File.WriteAllText(changes, """
            { "main": { "IsShowFaq": "never" },
              "segments": { "pay_low": { "ConfigStoreData": { "listStore": { "listItems": [{ "id": "5", "productDollarPrice": "0.49" }] } } } } }
            """);
        // Explicit times a year apart keep the writes distinguishable, even if they happen within
        // the resolution of the file system's clock.
        File.SetLastWriteTimeUtc(changes, now.UtcDateTime.AddYears(1));
        var after = await Send("POST", "/api/glyphFair/initConfigV4");
        var (old, changed) = (GetAddresses(before), GetAddresses(after));
        // Of the eight addresses, seven stay as they were and one is new, so games load only the
        // changed configuration again.
        Assert.Equal(7, old.Intersect(changed).Count());
        Assert.Equal(8, changed.Distinct().Count());
        Assert.Contains("never", await Send("POST", "/api/glyphFair/initConfig"));

        // An incomplete file is ignored.
        File.WriteAllText(changes, """{ "main": { "IsShow""");
        // The broken file gets a newer time as well, so it differs from the last good one in both
        // time and text. The addresses and values from before must stay.
        File.SetLastWriteTimeUtc(changes, now.UtcDateTime.AddYears(2));
        Assert.Equal(after, await Send("POST", "/api/glyphFair/initConfigV4"));
        Assert.Contains("never", await Send("POST", "/api/glyphFair/initConfig"));

        static List<string> GetAddresses(string response) =>
            [.. JObject.Parse(response[4..])["data"]!["records"]!.Select(static record => $"{record["initUrl"]}")];
    }

    /// <summary>Null in a change removes the value at any depth, so that the default applies.</summary>
    [Fact]
    public void NullRemovesAValueFromAConfiguration()
    {
        var shipped = JObject.Parse("""{"all":{"a":1,"b":{"c":2,"d":3},"list":[{"id":"1","e":4,"f":5}]}}""");
        var changes = JObject.Parse("""{"all":{"a":null,"b":{"c":null},"list":[{"id":"1","e":null},{"id":"2","e":null}],"new":{"g":null,"h":6}}}""");
        // List items are matched by id: item 1 loses e and keeps f, while item 2 is new and keeps
        // only its id. "campaign" has no section of its own here, so its values come from "all",
        // and its name is put first.
        Assert.Equal("""{"ConfigName":"campaign","b":{"d":3},"list":[{"id":"1","f":5},{"id":"2"}],"new":{"h":6}}""",
            Segments.CreateConfiguration("campaign", shipped, changes).ToString(Newtonsoft.Json.Formatting.None));
    }

    [Fact]
    public async Task PlayersAreKnownAfterARestart()
    {
        Assert.Contains("201", await Send("PUT", "/quilletRegister", """{"DeviceId":"one"}"""));
        service.Dispose();
        service = OpenService();
        // The code 200 instead of 201 shows that the new service found the player in the data
        // folder.
        Assert.Contains("\"code\":200", await Send("PUT", "/quilletRegister", """{"DeviceId":"one"}"""));
        Assert.Contains("201", await Send("PUT", "/quilletRegister", """{"DeviceId":"two"}""", "two"));
        // The id must not contain a path, and the body must be a JSON object, not an array.
        Assert.StartsWith("400", await Send("PUT", "/quilletRegister", """{"DeviceId":"../one"}"""));
        Assert.StartsWith("400", await Send("PUT", "/quilletRegister", "[]"));
    }

    [Fact]
    public void DocumentsAreStored()
    {
        service.Documents.Set("purse/b", new Purse(1));
        service.Documents.Set("purse/a", new Purse(2));
        service.Documents.Set("purses", new Purse(9));
        // The first update gets null and counts from 0. If two updates could read the same value,
        // the sum would end below 100.
        Parallel.For(0, 100, _ => service.Documents.Update<Purse>("purse/c", purse => new((purse?.Coins ?? 0) + 1)));
        // The exception must reach the caller and also undo the deletion, so purse/a is still
        // expected below.
        Assert.Throws<InvalidOperationException>(() => service.Documents.RunInTransaction<int>(documents =>
        {
            documents.Delete("purse/a");
            throw new InvalidOperationException();
        }));
        service.Dispose();
        service = OpenService();
        // The values come in the order of their keys, a, b and c, not in the order of writing.
        // "purses" lacks the slash and isn't included.
        Assert.Equal([2, 1, 100], service.Documents.GetByPrefix<Purse>("purse/").Select(static purse => purse.Value.Coins));
        // Get needs the exact key, so a prefix alone finds nothing.
        Assert.Null(service.Documents.Get<Purse>("purse/"));
    }

    public void Dispose()
    {
        service.Dispose();
        Directory.Delete(folder, recursive: true);
    }
}
