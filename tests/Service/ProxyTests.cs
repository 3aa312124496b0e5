/*
 * Starts three processes, the server, nginx and the game, and lets the game play through the proxy
 * with a certificate made for this run. The server comes first because its port goes into the
 * configuration of nginx, and the certificate must exist before nginx reads it. The game has to
 * end with exit code 0. After that the access log of nginx has to show that the requests really
 * passed through it. Everything that the processes write goes below one temporary folder.
 */
using System.Diagnostics;
using System.Net;
using System.Security.Cryptography;
using System.Security.Cryptography.X509Certificates;
using System.Text.RegularExpressions;

namespace Quillet.Tests.Service;

/// <summary>
/// Runs the game with a server behind a TLS proxy, which is configured like in docs/serving.md. Run it with
/// ./test -explicit only -class "*ProxyTests"
/// </summary>
public sealed class ProxyTests : IDisposable
{
    private const string Proxy = "/usr/sbin/nginx";

    private readonly string folder = Directory.CreateTempSubdirectory("quillet-proxy-").FullName;

    [Fact(Explicit = true)]
    public async Task TheGameWorksThroughTheDocumentedProxy()
    {
        Assert.SkipUnless(File.Exists(Proxy), "nginx isn't installed here");
        var settings = Path.Combine(folder, "settings.json");
        File.WriteAllText(settings, """{ "TrustedProxies": ["127.0.0.1"] }""");
        using var server = new ServerProcess(Path.Combine(Content.ContentTests.Root, "content", "service"), Path.Combine(folder, "data"), settings);
        await server.Start();
        var port = ServerProcess.FindFreePort();
        CreateCertificate();
        // Without "daemon off" nginx would go to the background and the started process would end
        // at once, so that killing it later would stop nothing.
        File.WriteAllText(Path.Combine(folder, "proxy.conf"), $$"""
            daemon off;
            pid {{folder}}/pid;
            error_log {{folder}}/error.log;
            events {}
            http {
                access_log {{folder}}/access.log;
                {{ReadDocumentedConfiguration(port, server.Port)}}
            }
            """);
        using var proxy = Process.Start(Proxy, ["-p", folder, "-e", $"{folder}/error.log", "-c", $"{folder}/proxy.conf"]);
        try
        {
            var start = new ProcessStartInfo(Path.Combine(AppContext.BaseDirectory, "Quillet.Desktop"),
                ["--robot", "online", "--speed", "2", "--data", Path.Combine(folder, "game"), "--service", $"https://localhost:{port}"])
            {
                Environment = { ["SSL_CERT_FILE"] = Path.Combine(folder, "play.pem") },
            };
            using var game = Process.Start(start)!;
            await game.WaitForExitAsync(TestContext.Current.CancellationToken);
            Assert.Equal(0, game.ExitCode);
        }
        finally
        {
            // nginx answers from worker processes, which are children of the started one, so the
            // whole tree has to go. This also happens when the game fails, or the port would stay
            // in use.
            proxy.Kill(entireProcessTree: true);
            proxy.WaitForExit();
        }
        var log = File.ReadAllText(Path.Combine(folder, "access.log"));
        string[] expected = ["GET /segments/", "PUT /quilletABusiness", "POST /api/friends/signin", "POST /updateAndroidSyncData"];
        // nginx logs a request as its method, path and version in quotes, followed by the status.
        // Each path may go on after the expected beginning, but its status must be 200.
        Assert.All(expected, path => Assert.Matches($"{Regex.Escape(path)}\\S* HTTP/1.1\" 200", log));
    }

    /// <summary>Returns the nginx configuration from the documentation, with the names and ports of this test.</summary>
    private string ReadDocumentedConfiguration(int port, int server)
    {
        var text = File.ReadAllText(Path.Combine(Content.ContentTests.Root, "docs", "serving.md"));
        // Takes the first nginx block of the document. Replace leaves a text without a match as it
        // is, so the document must keep these exact words, or the proxy listens on the wrong port
        // or looks for its files elsewhere. Paths in /etc/ssl then lead to the folder into which
        // CreateCertificate writes.
        return Regex.Match(text, "```nginx\n(.*?)```", RegexOptions.Singleline).Groups[1].Value
            .Replace("listen 443", $"listen {port}").Replace("play.example", "localhost")
            .Replace("/etc/ssl", folder).Replace("127.0.0.1:8080", $"127.0.0.1:{server}");
    }

    private void CreateCertificate()
    {
        using var key = RSA.Create(2048);
        var request = new CertificateRequest("CN=localhost", key, HashAlgorithmName.SHA256, RSASignaturePadding.Pkcs1);
        // Clients compare the host with these alternative names, so the name in the subject alone
        // wouldn't do.
        var names = new SubjectAlternativeNameBuilder();
        names.AddDnsName("localhost");
        names.AddIpAddress(IPAddress.Loopback);
        request.CertificateExtensions.Add(names.Build());
        using var certificate = request.CreateSelfSigned(DateTimeOffset.UtcNow.AddDays(-1), DateTimeOffset.UtcNow.AddDays(2));
        // The certificate is signed with its own key, so this one file serves as the certificate
        // of the proxy and, through SSL_CERT_FILE, as the authority that the game accepts.
        File.WriteAllText(Path.Combine(folder, "play.pem"), certificate.ExportCertificatePem());
        File.WriteAllText(Path.Combine(folder, "play.key"), key.ExportPkcs8PrivateKeyPem());
    }

    public void Dispose() => Directory.Delete(folder, recursive: true);
}
