using System.Net;
using System.Net.Sockets;
using System.Text;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Quillet.Service;
using Quillet.Service.Endpoints;

namespace Quillet.Tests.Service;

/// <summary>A real server, and somebody who writes requests by hand.</summary>
public sealed class ServerTests : IAsyncLifetime
{
    private const int CallsAtOnce = 50;

    private readonly string folder = Directory.CreateTempSubdirectory("quillet-server-").FullName;
    private readonly HttpClient web = new();
    private readonly ServerProcess server;

    public ServerTests()
    {
        var settings = Path.Combine(folder, "settings.json");
        File.WriteAllText(settings, JsonConvert.SerializeObject(new { TrustedProxies = new[] { "127.0.0.1" }, CallsAtOnce, CallsASecond = 1 }));
        server = new(Path.Combine(Content.ContentTests.Root, "content", "service"), folder, settings);
    }

    public async ValueTask InitializeAsync() => await server.Start();

    private async Task<(int Status, string Text)> Ask(string method, string path, string body = "", string secret = "", string from = "10.0.0.1")
    {
        using var question = new HttpRequestMessage(new(method), server.Address + path)
        {
            Content = body == "" ? null : new StringContent(body, Encoding.UTF8),
        };
        question.Headers.Add("X-Forwarded-For", from);
        if (secret != "") question.Headers.Authorization = new("Bearer", secret);
        using var answer = await web.SendAsync(question, TestContext.Current.CancellationToken);
        return ((int)answer.StatusCode, await answer.Content.ReadAsStringAsync(TestContext.Current.CancellationToken));
    }

    private async Task<string> Begin() => JsonConvert.DeserializeObject<SecretResponse>((await Ask("POST", PlayerEndpoints.SecretPath, "{}")).Text)!.Secret;

    [Fact]
    public async Task WhoWritesRequestsByHandGetsNothingOfOthers()
    {
        File.WriteAllText(Path.Combine(folder, "files", "patch.txt"), "new");
        var (mine, theirs) = (await Begin(), await Begin());
        var me = JObject.Parse((await Ask("POST", FriendPaths.SignIn, """{"Name":"Ann"}""", mine)).Text);
        await Ask("POST", FriendPaths.SignIn, """{"Name":"Bob"}""", theirs);
        const string device = """{"DeviceId":"anns-laptop"}""", row = """row={"DeviceId":"anns-laptop","RankId":1,"Star":5}""";
        (string Who, string Method, string Path, string Body, int Status)[] table =
        [
            (mine, "PUT", "/quilletRegister", device, 200),
            // With her device: another player, who gets nothing of hers, no secret, one that nobody has, and her id
            (theirs, "PUT", "/quilletRegister", device, 200),
            ("", "PUT", "/quilletRegister", device, 401),
            (mine + "x", "PUT", "/quilletRegister", device, 401),
            ($"{me["Id"]}", "PUT", "/quilletRegister", device, 401),
            (mine + "x", "PUT", "/quilletABusiness", device, 401),
            ("", "POST", "/activeUpload", row, 401),
            ("", "POST", "/activeGetLists", row, 401),
            ("", "GET", RankingPaths.List + "?deviceId=anns-laptop", "", 401),
            (theirs, "POST", FriendPaths.ReadRecord, $$"""{"Path":"androidGift/{{me["Id"]}}"}""", 400),
            (theirs, "POST", FriendPaths.WriteRecord, $$"""{"Path":"androidUserInfo/{{me["Id"]}}","Json":"{\"level\":\"9\"}"}""", 400),
            (theirs, "POST", "/sendGift", $$"""{"To":"{{me["Id"]}}"}""", 400),
            (mine, "POST", FriendPaths.ReadRecord, $$"""{"Path":"androidGift/{{me["Id"]}}"}""", 200),
            ("", "GET", "/files/patch.txt", "", 200),
            ("", "GET", "/files/%2e%2e/service.db", "", 404),
            ("", "GET", "/files/..%2fservice.db", "", 404),
            ("", "GET", "/health", "", 200),
        ];
        foreach (var (who, method, path, body, status) in table) Assert.Equal((path, status), (path, (await Ask(method, path, body, who)).Status));
        Assert.DoesNotContain(server.OutputLines,
            line => line.Contains(mine) || line.Contains(theirs) || line.Contains("anns-laptop") || line.Contains($"{me["Id"]}"));
    }

    [Fact]
    public async Task AFloodFromOneAddressEndsThereAndNobodyElseNotices()
    {
        const string time = "/api/glyphFair/checkCurTime";
        var flood = await Task.WhenAll(Enumerable.Range(0, 6 * CallsAtOnce).Select(_ => Ask("GET", time, from: "10.0.0.2")));
        Assert.InRange(flood.Count(static answer => answer.Status == 200), CallsAtOnce, 5 * CallsAtOnce);
        Assert.All(flood, static answer => Assert.Contains(answer.Status, new[] { 200, (int)HttpStatusCode.TooManyRequests }));
        Assert.Equal(200, (await Ask("GET", time, from: "10.0.0.3")).Status);
        // For a while only.
        while ((await Ask("GET", time, from: "10.0.0.2")).Status != 200) await Task.Delay(200, TestContext.Current.CancellationToken);
    }

    /// <summary>From whoever has a bad line, or means harm. It is no fault of the server, which says so in a short line.</summary>
    [Fact]
    public async Task SlowAndHalfQuestionsAreRefusedLikeOthers()
    {
        string[] tries = ["Content-Length: 60000\r\n\r\n{", "Transfer-Encoding: chunked\r\n\r\nzz\r\n", "Content-Length: 600000\r\n\r\n{"];
        var answers = await Task.WhenAll(tries.Select(async text =>
        {
            using var line = new TcpClient("127.0.0.1", server.Port);
            var question = Encoding.ASCII.GetBytes($"POST /{new string('a', 1000)} HTTP/1.1\r\nHost: localhost\r\n{text}");
            await line.GetStream().WriteAsync(question, TestContext.Current.CancellationToken);
            // The server ends the line.
            return (await new StreamReader(line.GetStream()).ReadToEndAsync(TestContext.Current.CancellationToken)).Split(' ')[1];
        }));
        Assert.Equal(["408", "400", "413"], answers);
        while (server.OutputLines.Count < tries.Length) await Task.Delay(20, TestContext.Current.CancellationToken);
        Assert.All(server.OutputLines, static line => Assert.InRange(line.Length, 100, 300));
        Assert.DoesNotContain(server.OutputLines, static line => line.Contains("exception"));
    }

    /// <summary>Games that come through it are sent to addresses without TLS.</summary>
    [Fact]
    public async Task AProxyThatNobodyHasNamedIsToldOfOnce()
    {
        using var other = new ServerProcess(Path.Combine(Content.ContentTests.Root, "content", "service"), Path.Combine(folder, "other"));
        await other.Start();
        foreach (var one in new[] { other, other, server })
        {
            using var question = new HttpRequestMessage(HttpMethod.Get, one.Address + "/api/glyphFair/checkCurTime");
            question.Headers.Add("X-Forwarded-Proto", "https");
            question.Headers.Add("X-Forwarded-For", "10.0.0.1");
            using var answer = await web.SendAsync(question, TestContext.Current.CancellationToken);
        }
        while (other.OutputLines.Count == 0) await Task.Delay(20, TestContext.Current.CancellationToken);
        Assert.Contains("127.0.0.1 isn't named in \"TrustedProxies\"", Assert.Single(other.OutputLines));
        Assert.Empty(server.OutputLines);
    }

    /// <summary>What the operator has to know would drown in them.</summary>
    [Fact]
    public async Task RejectedRequestsDoNotFloodTheLog()
    {
        using var other = new ServerProcess(Path.Combine(Content.ContentTests.Root, "content", "service"), Path.Combine(folder, "other"));
        await other.Start();
        for (var i = 0; i < 150; i++)
        {
            using var refused = await web.PostAsync(other.Address + "/api/dictionary/search", null, TestContext.Current.CancellationToken);
            Assert.Equal(HttpStatusCode.BadRequest, refused.StatusCode);
        }
        using var question = new HttpRequestMessage(HttpMethod.Get, other.Address + "/api/glyphFair/checkCurTime");
        question.Headers.Add("X-Forwarded-Proto", "https");
        using var answer = await web.SendAsync(question, TestContext.Current.CancellationToken);
        while (other.OutputLines.Count <= 100) await Task.Delay(20, TestContext.Current.CancellationToken);
        Assert.Single(other.OutputLines, static line => line.Contains("TrustedProxies"));
    }

    [Fact]
    public async Task ASecondServerInTheFolderSaysWhatToDo()
    {
        using var second = new ServerProcess(Path.Combine(Content.ContentTests.Root, "content", "service"), folder);
        var refusal = await Assert.ThrowsAsync<InvalidOperationException>(second.Start);
        Assert.Contains("docs/serving.md", refusal.Message);
    }

    public ValueTask DisposeAsync()
    {
        server.Dispose();
        web.Dispose();
        Directory.Delete(folder, recursive: true);
        return ValueTask.CompletedTask;
    }
}
