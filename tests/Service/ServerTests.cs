using System.Net;
using System.Net.Sockets;
using System.Text;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Quillet.Service;
using Quillet.Service.Endpoints;

namespace Quillet.Tests.Service;

/// <summary>Sends requests to a server process, as attackers and broken clients would.</summary>
public sealed class ServerTests : IAsyncLifetime
{
    /// <summary>
    /// Serves both as the value in the settings and as the measure for the expected counts. The
    /// anonymous object in the constructor takes the name of the setting from this constant, so
    /// renaming it would rename the setting too.
    /// </summary>
    private const int CallsAtOnce = 50;

    private readonly string folder = Directory.CreateTempSubdirectory("quillet-server-").FullName;
    private readonly HttpClient web = new();
    private readonly ServerProcess server;

    /// <summary>
    /// A constructor can't wait for the start, so it only prepares the server. The settings file
    /// has to be there before InitializeAsync runs.
    /// </summary>
    public ServerTests()
    {
        var settings = Path.Combine(folder, "settings.json");
        // The low rate lets a flood reach the limit soon.
        File.WriteAllText(settings, JsonConvert.SerializeObject(new { TrustedProxies = new[] { "127.0.0.1" }, CallsAtOnce, CallsASecond = 1 }));
        server = new(Path.Combine(Content.ContentTests.Root, "content", "service"), folder, settings);
    }

    public async ValueTask InitializeAsync() => await server.Start();

    /// <summary>
    /// Calls without a from share one address and therefore one limit. The longest table here makes
    /// 21 calls with its preparation, which stays below the 50 of CallsAtOnce; a test with many
    /// more needs further addresses.
    /// </summary>
    private async Task<(int Status, string Text)> Send(string method, string path, string body = "", string secret = "", string from = "10.0.0.1")
    {
        using var request = new HttpRequestMessage(new(method), server.Address + path)
        {
            Content = body == "" ? null : new StringContent(body, Encoding.UTF8),
        };
        request.Headers.Add("X-Forwarded-For", from);
        if (secret != "") request.Headers.Authorization = new("Bearer", secret);
        using var response = await web.SendAsync(request, TestContext.Current.CancellationToken);
        return ((int)response.StatusCode, await response.Content.ReadAsStringAsync(TestContext.Current.CancellationToken));
    }

    /// <summary>
    /// Each call creates another player, since the request carries no secret.
    /// </summary>
    private async Task<string> Register() => JsonConvert.DeserializeObject<SecretResponse>((await Send("POST", PlayerEndpoints.SecretPath, "{}")).Text)!.Secret;

    [Fact]
    public async Task ForgedRequestsGiveNoAccessToOtherPlayers()
    {
        // The server has created the folder "files" at its start, as WriteAllText wouldn't. The
        // table below downloads this file without a secret.
        File.WriteAllText(Path.Combine(folder, "files", "patch.txt"), "new");
        var (mine, theirs) = (await Register(), await Register());
        // The response contains the player's id, which the forged requests use as if someone had
        // found it out.
        var me = JObject.Parse((await Send("POST", FriendPaths.SignIn, """{"Name":"Ann"}""", mine)).Text);
        await Send("POST", FriendPaths.SignIn, """{"Name":"Bob"}""", theirs);
        const string device = """{"DeviceId":"anns-laptop"}""", row = """row={"DeviceId":"anns-laptop","RankId":1,"Star":5}""";
        (string Who, string Method, string Path, string Body, int Status)[] table =
        [
            (mine, "PUT", "/quilletRegister", device, 200),
            // Ann's device id with the secret of another player (who only gets own data), without a secret, with an unknown one, and with Ann's id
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
        // The requests run one after the other, because the first row has to register the device
        // for Ann before others claim it. The path is part of the compared values, so a failure
        // shows which row is wrong.
        foreach (var (secret, method, path, body, status) in table) Assert.Equal((path, status), (path, (await Send(method, path, body, secret)).Status));
        // The rejected secret mine + "x" contains mine, so this also covers secrets that were
        // refused.
        Assert.DoesNotContain(server.OutputLines,
            line => line.Contains(mine) || line.Contains(theirs) || line.Contains("anns-laptop") || line.Contains($"{me["Id"]}"));
    }

    [Fact]
    public async Task AFloodFromOneAddressOnlyBlocksThatAddress()
    {
        const string time = "/api/glyphFair/checkCurTime";
        var flood = await Task.WhenAll(Enumerable.Range(0, 6 * CallsAtOnce).Select(_ => Send("GET", time, from: "10.0.0.2")));
        // Of 6 * 50 = 300 calls, at least the 50 allowed at once must pass. At most 250 may, which
        // leaves room for calls that become allowed while the flood lasts, but demands 50
        // refusals.
        Assert.InRange(flood.Count(static response => response.Status == 200), CallsAtOnce, 5 * CallsAtOnce);
        Assert.All(flood, static response => Assert.Contains(response.Status, new[] { 200, (int)HttpStatusCode.TooManyRequests }));
        Assert.Equal(200, (await Send("GET", time, from: "10.0.0.3")).Status);
        // The address is blocked only for a while.
        while ((await Send("GET", time, from: "10.0.0.2")).Status != 200) await Task.Delay(200, TestContext.Current.CancellationToken);
    }

    /// <summary>Clients with a bad connection, or attackers, send incomplete requests. The server logs each in a short line, without an exception.</summary>
    [Fact]
    public async Task SlowAndIncompleteRequestsAreRejected()
    {
        // The first announces 60,000 bytes, sends one and has to run into a timeout. The second
        // has "zz" where the hexadecimal size of a chunk belongs. The third announces 600,000
        // bytes and is refused for its size, without a wait for the rest.
        string[] requests = ["Content-Length: 60000\r\n\r\n{", "Transfer-Encoding: chunked\r\n\r\nzz\r\n", "Content-Length: 600000\r\n\r\n{"];
        // WhenAll keeps the order of the requests, whichever ends first, so the statuses can be
        // compared as a list.
        var statuses = await Task.WhenAll(requests.Select(async text =>
        {
            // HttpClient wouldn't send such broken requests, so they are written to the connection
            // as text.
            using var connection = new TcpClient("127.0.0.1", server.Port);
            var request = Encoding.ASCII.GetBytes($"POST /{new string('a', 1000)} HTTP/1.1\r\nHost: localhost\r\n{text}");
            await connection.GetStream().WriteAsync(request, TestContext.Current.CancellationToken);
            // The server closes the connection.
            return (await new StreamReader(connection.GetStream()).ReadToEndAsync(TestContext.Current.CancellationToken)).Split(' ')[1];
        }));
        Assert.Equal(["408", "400", "413"], statuses);
        while (server.OutputLines.Count < requests.Length) await Task.Delay(20, TestContext.Current.CancellationToken);
        // The path alone has 1,001 characters, so a line of at most 300 shows that the server
        // shortens what clients send.
        Assert.All(server.OutputLines, static line => Assert.InRange(line.Length, 100, 300));
        Assert.DoesNotContain(server.OutputLines, static line => line.Contains("exception"));
    }

    /// <summary>The server ignores headers of unknown proxies, so it would redirect games behind them to addresses without TLS.</summary>
    [Fact]
    public async Task AnUntrustedProxyIsLoggedOnce()
    {
        using var other = new ServerProcess(Path.Combine(Content.ContentTests.Root, "content", "service"), Path.Combine(folder, "other"));
        await other.Start();
        // Two requests to the untrusting server must give a single line, and the one to the
        // trusting server none.
        foreach (var target in new[] { other, other, server })
        {
            using var request = new HttpRequestMessage(HttpMethod.Get, target.Address + "/api/glyphFair/checkCurTime");
            request.Headers.Add("X-Forwarded-Proto", "https");
            request.Headers.Add("X-Forwarded-For", "10.0.0.1");
            using var response = await web.SendAsync(request, TestContext.Current.CancellationToken);
        }
        while (other.OutputLines.Count == 0) await Task.Delay(20, TestContext.Current.CancellationToken);
        Assert.Contains("127.0.0.1 isn't named in \"TrustedProxies\"", Assert.Single(other.OutputLines));
        Assert.Empty(server.OutputLines);
    }

    /// <summary>Otherwise the operator would miss important messages.</summary>
    [Fact]
    public async Task RejectedRequestsDoNotFloodTheLog()
    {
        using var other = new ServerProcess(Path.Combine(Content.ContentTests.Root, "content", "service"), Path.Combine(folder, "other"));
        await other.Start();
        // These requests have no forwarding headers, so they fill the log with refusals but don't
        // cause the message about the proxy yet.
        for (var i = 0; i < 150; i++)
        {
            using var refused = await web.PostAsync(other.Address + "/api/dictionary/search", null, TestContext.Current.CancellationToken);
            Assert.Equal(HttpStatusCode.BadRequest, refused.StatusCode);
        }
        // Comes after the 150 refusals, so its message must get through although the log has
        // already been busy.
        using var request = new HttpRequestMessage(HttpMethod.Get, other.Address + "/api/glyphFair/checkCurTime");
        request.Headers.Add("X-Forwarded-Proto", "https");
        using var response = await web.SendAsync(request, TestContext.Current.CancellationToken);
        while (other.OutputLines.Count <= 100) await Task.Delay(20, TestContext.Current.CancellationToken);
        // The loop above waits for the 101st line, so a log that fell silent after 100 lines would
        // not pass. The message has to be there exactly once.
        Assert.Single(other.OutputLines, static line => line.Contains("TrustedProxies"));
    }

    [Fact]
    public async Task ASecondServerInTheSameFolderExplainsTheProblem()
    {
        // It gets a free port of its own, so only the shared folder can stop it.
        using var second = new ServerProcess(Path.Combine(Content.ContentTests.Root, "content", "service"), folder);
        var refusal = await Assert.ThrowsAsync<InvalidOperationException>(second.Start);
        Assert.Contains("docs/serving.md", refusal.Message);
    }

    public ValueTask DisposeAsync()
    {
        // The server has to end first, since it works with files in the folder that is deleted
        // below.
        server.Dispose();
        web.Dispose();
        Directory.Delete(folder, recursive: true);
        return ValueTask.CompletedTask;
    }
}
