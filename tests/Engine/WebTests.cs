/*
 * Checks requests from sending to callback: encoding, redirects, failures, timeouts, aborts,
 * certificates and local files. Web puts its callbacks into a queue, and nothing reaches a request
 * until the thread of the test calls Frame. The server runs on other threads and chooses its
 * behaviour by the path, so "/hold" waits, "/cut" breaks off and "/slow" sends single bytes. It
 * notes what it received in fields before it answers, so a test can read them once its request is
 * done. Requests that should fail often have a file to save to, and the folder must stay empty.
 */
using System.Collections.Concurrent;
using System.Net;
using System.Net.Security;
using System.Net.Sockets;
using System.Security.Authentication;
using System.Security.Cryptography;
using System.Security.Cryptography.X509Certificates;
using System.Text;

namespace Quillet.Tests;

/// <summary>Sends requests to a server in this process. <see cref="Frame"/> runs the callbacks, like a frame of the game does.</summary>
public sealed class WebTests : IDisposable
{
    private readonly ConcurrentQueue<Action> posted = new();
    private readonly string folder = Directory.CreateTempSubdirectory("quillet-web-").FullName;
    /// <summary>
    /// Keeps the answers to "/hold" and "/half" waiting until a test or Dispose completes it.
    /// </summary>
    private readonly TaskCompletionSource held = new();
    private readonly HttpListener server = new();
    private readonly string address;
    private readonly Web web;
    /// <summary>
    /// The latest request as the server saw it: method and path, one header, content type and body.
    /// After a followed redirect, this is the request to the target.
    /// </summary>
    private string received = "";
    private string? authorization;

    public WebTests()
    {
        // HttpListener needs a definite port. Port 0 lets the system choose a free one, which is
        // released again before the server takes it.
        using (var port = new TcpListener(IPAddress.Loopback, 0))
        {
            port.Start();
            address = $"http://localhost:{((IPEndPoint)port.LocalEndpoint).Port}/";
        }
        server.Prefixes.Add(address);
        server.Start();
        Task.Run(Serve);
        web = new Web(posted.Enqueue);
    }

    public void Dispose()
    {
        // Waiting handlers have to end. A test may have completed this already, and SetResult
        // would throw the second time.
        held.TrySetResult();
        web.Dispose();
        server.Close();
        Directory.Delete(folder, recursive: true);
    }

    [Fact]
    public void AResponseHasTextAndHeadersAndIsSavedToAFile()
    {
        // The folder "new" doesn't exist yet, so saving has to create it.
        var path = Path.Combine(folder, "new", "answer");
        var request = SendAndWait(new Request(address + "hello") { Headers = [("X-Mine", "a b")], SaveTo = path });
        Assert.True(request.Succeeded);
        Assert.Equal((200, null), (request.Status, request.Error));
        Assert.Equal("héllo", request.Text);
        Assert.Equal("héllo", File.ReadAllText(path));
        // Header names are found regardless of their case.
        Assert.Equal("of the server", request.ResponseHeaders["x-own"]);
        Assert.StartsWith("GET /hello\nX-Mine: a b\n", received);
    }

    [Fact]
    public void RequestBodiesAreEncoded()
    {
        // "&" and "=" within a value would be read as separators, so they become %26 and %3D. "ä"
        // is encoded as its two UTF-8 bytes. Fields keep their order, and a repeated name or an
        // empty value isn't dropped.
        SendAndWait(new Request(address) { Form = [("z", "1&2=3"), ("a", "ä b"), ("z", "")] });
        Assert.EndsWith("application/x-www-form-urlencoded\nz=1%262%3D3&a=%C3%A4+b&z=", received);

        SendAndWait(new Request(address) { Body = "<a>ä</a>", ContentType = "text/xml" });
        Assert.EndsWith("text/xml; charset=utf-8\n<a>ä</a>", received);

        SendAndWait(new Request(address) { Body = "{}", Headers = [("Content-Type", "application/own")] });
        Assert.EndsWith("application/own\n{}", received);

        // The bytes 65 and 66 are "AB". A quotation mark would end the file name early, so it
        // becomes %22.
        SendAndWait(new Request(address) { Parts = [new("id", "7"), new("photo", [65, 66], "my \"best\".png", "image/png")] });
        Assert.Contains("multipart/form-data", received);
        Assert.Contains("name=\"id\"\r\n\r\n7\r\n", received);
        Assert.Contains("name=\"photo\"; filename=\"my %22best%22.png\"\r\nContent-Type: image/png\r\n\r\nAB\r\n", received);
    }

    /// <summary>A redirect may lead to any server. It must get neither credentials nor the body of the request.</summary>
    [Theory, InlineData("/301"), InlineData("/307")]
    public void RedirectTargetGetsNoCredentials(string path)
    {
        var secret = new[] { ("Authorization", "Bearer mine"), ("X-Mine", "a") };
        // With a body, the redirect isn't followed: its own status is the result, and the last
        // request that the server saw is still the first one.
        Assert.Equal(int.Parse(path[1..]), SendAndWait(new Request(address.TrimEnd('/') + path) { Body = "five words", Headers = secret }).Status);
        Assert.StartsWith($"POST {path}", received);

        // Without a body, the request goes on to the target, but without the credentials.
        Assert.True(SendAndWait(new Request(address.TrimEnd('/') + path) { Headers = secret }).Succeeded);
        Assert.StartsWith("GET /elsewhere", received);
        Assert.Null(authorization);
    }

    [Fact]
    public void AFailedRequestHasAnErrorAndWritesNoFile()
    {
        var path = Path.Combine(folder, "answer");
        // An error page still has a status and a text, but it isn't saved.
        var refused = SendAndWait(new Request(address + "404") { SaveTo = path });
        Assert.Equal((false, 404, "404 Not Found", "héllo"), (refused.Succeeded, refused.Status, refused.Error, refused.Text));

        // In this order: a port where nothing should listen, no absolute address, a file without
        // IsLocal, and an answer that ends before its announced length. The last has status 0 too,
        // although its headers arrived.
        string[] badAddresses = ["http://localhost:1/", "no address", "file:///etc/hostname", address + "cut"];
        foreach (var bad in badAddresses) AssertFailed(new Request(bad) { SaveTo = path });
        // The line break would turn the end of the value into a header of its own.
        AssertFailed(new Request(address) { Headers = [("X-Mine", "a\r\nX-Other: b")], SaveTo = path });
        AssertFailed(new Request(address + "hold") { TimeoutSeconds = 1, SaveTo = path });

        web.IsOffline = true;
        AssertFailed(new Request(address) { SaveTo = path });
        Assert.Empty(Directory.GetFileSystemEntries(folder));
    }

    /// <summary>Public networks answer with their login page. It must not replace a saved file or count as success.</summary>
    [Fact]
    public void ALoginPageIsAFailure()
    {
        // The status is 200 and the content type is that of the other answers, so only the start
        // of the body, after a line break, tells the page apart.
        Assert.False(SendAndWait(new Request(address + "login") { SaveTo = Path.Combine(folder, "answer") }).Succeeded);
        Assert.Empty(Directory.GetFileSystemEntries(folder));
    }

    /// <summary>A request fails when the server sends nothing for a while. A slow server may take longer, as long as it keeps sending.</summary>
    [Fact]
    public void OnlyAnIdleConnectionTimesOut()
    {
        web.IdleTimeout = TimeSpan.FromSeconds(2);
        // One connection gets no answer at all, the other gets headers and a few bytes before it
        // falls silent.
        Request[] silent = [web.Send(new Request(address + "hold")), web.Send(new Request(address + "half"))];
        // "héllo" has 6 bytes in UTF-8, each sent after 400 ms. The 2.4 seconds exceed the
        // timeout, but no single gap does.
        Assert.Equal("héllo", SendAndWait(new Request(address + "slow")).Text);
        while (!silent.All(static request => request.IsDone)) Frame();
        Assert.All(silent, static request => Assert.Equal("No answer within 2 seconds", request.Error));
    }

    [Fact]
    public void AnAbortedRequestDoesntCallBack()
    {
        var path = Path.Combine(folder, "answer");
        var calls = 0;
        var held = web.Send(new Request(address + "hold") { SaveTo = path }, _ => calls++);
        var answered = web.Send(new Request(address), _ => calls++);
        // The answer has arrived, but its callback still waits in the queue, since no frame has
        // run. Aborting at this moment must still prevent the callback.
        SpinWait.SpinUntil(() => !posted.IsEmpty);
        Assert.False(answered.IsDone);
        answered.Abort();
        held.Abort();
        // The local variable hides the field. Now the server answers the aborted request as well,
        // and that must have no effect.
        this.held.SetResult();
        Assert.True(held.IsDone && answered.IsDone);
        Assert.False(held.Succeeded || answered.Succeeded);

        // Both requests have posted their end, so the next frame would run any callback that
        // wasn't cancelled.
        SpinWait.SpinUntil(() => posted.Count == 2);
        Frame();
        Assert.Equal(0, calls);
        Assert.Empty(Directory.GetFileSystemEntries(folder));
    }

    /// <summary>Without this message, nobody would know why the server can't be reached.</summary>
    [Fact]
    public void AnUntrustedCertificateIsLoggedOnce()
    {
        using var key = RSA.Create();
        using var selfSigned = new CertificateRequest("CN=localhost", key, HashAlgorithmName.SHA256, RSASignaturePadding.Pkcs1)
            .CreateSelfSigned(DateTimeOffset.UtcNow.AddDays(-1), DateTimeOffset.UtcNow.AddDays(1));
        // On Windows, a TLS server can't use a key that exists only in memory. Exporting and
        // loading the certificate gives it a usable key.
        using var certificate = X509CertificateLoader.LoadPkcs12(selfSigned.Export(X509ContentType.Pfx), null);
        using var listener = new TcpListener(IPAddress.Loopback, 0);
        listener.Start();
        Task.Run(async () =>
        {
            while (true)
            {
                await using var secure = new SslStream((await listener.AcceptTcpClientAsync()).GetStream());
                // The client ends the handshake when it rejects the certificate. The loop has to
                // survive that, because a second request follows.
                try { await secure.AuthenticateAsServerAsync(certificate); }
                catch (Exception error) when (error is IOException or AuthenticationException) { }
            }
        }, TestContext.Current.CancellationToken);
        var log = new ConcurrentQueue<string>();
        Log.Written += OnLog;
        for (var i = 0; i < 2; i++) AssertFailed(new Request($"https://localhost:{((IPEndPoint)listener.LocalEndpoint).Port}/"));
        Log.Written -= OnLog;
        Assert.Contains("isn't trusted", Assert.Single(log));

        void OnLog(LogLevel level, string text, Exception? error) => log.Enqueue(text);
    }

    [Fact]
    public void LocalFilesAreOnlyReadByLocalRequests()
    {
        // In an address, "#" would start a fragment and a space isn't allowed. AbsoluteUri escapes
        // both, so the path and the address must lead to the same file.
        var path = Path.Combine(folder, "a file #1.txt");
        File.WriteAllText(path, "local");
        web.IsOffline = true;
        Assert.Equal("local", SendAndWait(new Request(path) { IsLocal = true }).Text);
        Assert.Equal("local", SendAndWait(new Request(new Uri(path).AbsoluteUri) { IsLocal = true }).Text);
        AssertFailed(new Request(path + "x") { IsLocal = true });
        AssertFailed(new Request(path));
    }

    private void AssertFailed(Request request)
    {
        SendAndWait(request);
        Assert.False(request.Succeeded);
        // Status 0 means that there was no complete answer, so this doesn't suit error pages such
        // as a 404.
        Assert.Equal(0, request.Status);
        Assert.NotEqual("", request.Error);
    }

    private Request SendAndWait(Request request)
    {
        var calls = 0;
        web.Send(request, _ => calls++);
        // Even a request that can't be sent fails through the queue and not within Send, so
        // callers don't get a callback before Send returns.
        Assert.False(request.IsDone);
        while (!request.IsDone) Frame();
        Assert.Equal(1, calls);
        return request;
    }

    private void Frame()
    {
        while (posted.TryDequeue(out var call)) call();
        Thread.Yield();
    }

    private async Task Serve()
    {
        while (server.IsListening)
        {
            HttpListenerContext context;
            try { context = await server.GetContextAsync(); }
            catch (Exception) when (!server.IsListening) { return; }
            // Not awaited, so a request that is held doesn't keep the server from accepting
            // others.
            _ = Serve(context);
        }
    }

    private async Task Serve(HttpListenerContext context)
    {
        var (request, response) = (context.Request, context.Response);
        var path = request.Url!.AbsolutePath;
        var body = await new StreamReader(request.InputStream, Encoding.UTF8).ReadToEndAsync();
        authorization = request.Headers["Authorization"];
        received = $"{request.HttpMethod} {path}\nX-Mine: {request.Headers["X-Mine"]}\n{request.ContentType}\n{body}";
        if (path == "/hold") await held.Task;
        if (path == "/404") response.StatusCode = 404;
        // Some servers use this type for everything.
        response.ContentType = "text/html; charset=utf-8";
        if (path is "/301" or "/307")
        {
            response.StatusCode = int.Parse(path[1..]);
            response.RedirectLocation = address + "elsewhere";
        }
        response.AddHeader("X-Own", "of the server");
        var answer = Encoding.UTF8.GetBytes(path == "/login" ? "\n<!DOCTYPE html>" : "héllo");
        // "/cut" and "/half" promise 1000 bytes but send 6, so the client keeps waiting for the
        // rest.
        response.ContentLength64 = path is "/cut" or "/half" ? 1000 : answer.Length;
        foreach (var piece in answer.Chunk(path == "/slow" ? 1 : answer.Length))
        {
            if (path == "/slow") await Task.Delay(400);
            await response.OutputStream.WriteAsync(piece);
        }
        if (path == "/half") await held.Task;
        // Abort drops the connection without completing the answer.
        if (path is "/cut" or "/half") response.Abort();
        else response.Close();
    }
}
