using Quillet.Service;

namespace Quillet.Tests;

/// <summary>The secret by which the service identifies a player.</summary>
public class PlayerSecretTests : GameTest
{
    private const string Registration = "/quilletRegister";

    public PlayerSecretTests()
    {
        StartGame();
        GoOnline();
    }

    /// <summary>Returns the Authorization header that the game sends, or an empty text if it has no secret.</summary>
    private static string GetAuthorization()
    {
        string? authorization = null;
        PlayerSecret.GetHeaders(headers => authorization = headers is [("Authorization", var secret)] ? secret : "");
        PlayUntil(() => authorization is not null);
        return authorization!;
    }

    /// <summary>Sends one registration per device at once, and returns the status codes of the responses.</summary>
    private static int[] Register(params string[] devices)
    {
        var statusCodes = new List<int>();
        foreach (var device in devices)
        {
            var body = $$"""{"DeviceId":"{{device}}"}""";
            PlayerSecret.SendAuthenticated(headers => new Request(Const.GetCloudUrl(Registration)) { Method = HttpMethod.Put, Body = body, Headers = headers },
                response => statusCodes.Add(response.Status));
        }
        PlayUntil(() => statusCodes.Count == devices.Length);
        return [.. statusCodes];
    }

    private static string GetPlayerId(string secret) => LocalService.Players.GetPlayerId(new("GET", "/") { Authorization = secret });

    [Fact]
    public void GameHasOneSecretThatTheServiceDoesNotStore()
    {
        var authorizations = new List<string>();
        for (var i = 0; i < 3; i++) PlayerSecret.GetHeaders(headers => authorizations.Add(headers[0].Value));
        PlayUntil(() => authorizations.Count == 3);
        var secret = Assert.Single(authorizations.Distinct());
        Assert.Equal(secret, GetAuthorization());

        Assert.Equal(GetPlayerId(secret), GetPlayerId(secret));
        Assert.Throws<UnauthorizedRequestException>(() => GetPlayerId(secret + "a"));
        Assert.Throws<UnauthorizedRequestException>(() => GetPlayerId(""));
        // The player's id isn't accepted in place of the secret.
        Assert.Throws<UnauthorizedRequestException>(() => GetPlayerId(ServiceRequest.BearerPrefix + GetPlayerId(secret)));
        var secretWithoutPrefix = secret[ServiceRequest.BearerPrefix.Length..];
        Assert.All(LocalService.Documents.GetByPrefix<object>(""), document => Assert.DoesNotContain(secretWithoutPrefix, $"{document}"));

        SecretStore.SwitchToOlder();
        Assert.NotEqual(GetPlayerId(secret), GetPlayerId(GetAuthorization()));
    }

    [Theory]
    [InlineData("http://service.invalid/", true)]
    [InlineData("http://service.invalid.elsewhere.test/", false)]
    [InlineData("http://elsewhere.test/", false)]
    [InlineData("https://elsewhere.test/", false)]
    public void SecretIsOnlySentToTheService(string address, bool isSent)
    {
        GetAuthorization();
        string? receivedHeader = null;
        Stage.Web.Serve(new Uri(address).Host, (request, _) =>
        {
            receivedHeader = $"{request.Headers.Authorization}";
            return Task.FromResult(new HttpResponseMessage());
        });
        PlayerSecret.SendAuthenticated(headers => new Request(address) { Headers = headers }, static _ => { });
        PlayUntil(() => receivedHeader is not null);
        Assert.Equal(isSent, receivedHeader != "");
    }

    /// <summary>
    /// Simultaneous requests that fail because the service has lost the secret create a single new one, and are repeated with it.
    /// Other errors keep the secret, and so does a registration with another device.
    /// </summary>
    [Fact]
    public void RequestsAreRepeatedWithANewSecretAfterTheServiceLostItsData()
    {
        var before = GetAuthorization();
        LocalService.Faults[Registration] = Fault.Status(401);
        Assert.Equal([401, 401], Register("mine", "mine"));
        Assert.Equal(before, GetAuthorization());

        LocalService.Faults.Clear();

        LocalService.Documents.Delete(Assert.Single(LocalService.Documents.GetByPrefix<object>("secret/")).Key);
        Assert.Equal([200, 200], Register("mine", "mine"));
        var after = GetAuthorization();
        Assert.NotEqual(before, after);
        Assert.Single(LocalService.Documents.GetByPrefix<object>("secret/"));

        Assert.Equal([200], Register("theirs"));
        Assert.Equal(after, GetAuthorization());
    }

    /// <summary>
    /// The server is started with another data folder for a while, and then with a third one. The game keeps a secret for each of them,
    /// so that each database recognises the player again.
    /// </summary>
    [Fact]
    public void EachDatabaseRecognisesThePlayerAgain()
    {
        var services = Enumerable.Range(0, 3)
            .Select(static _ => new GameService(new() { ContentFolder = Path.Combine(Stage.Bundles.Root, "service") })).ToArray();
        var secrets = new Dictionary<GameService, string>();
        foreach (var i in new[] { 0, 1, 0, 2, 1, 0, 2 })
        {
            Stage.Web.Serve("service.invalid", services[i].Send);
            Assert.Equal([200, 200], Register("mine", "mine"));
            secrets.TryAdd(services[i], GetAuthorization());
            Assert.Equal(secrets[services[i]], GetAuthorization());
            Assert.Single(services[i].Documents.GetByPrefix<object>("secret/"));
        }
        foreach (var service in services) service.Dispose();
    }

    /// <summary>Requests are sent without a secret then, and the next one tries to get one again.</summary>
    [Fact]
    public void NoSecretIsSentWhileTheServiceFails()
    {
        foreach (var fault in new[] { Fault.Garbage, Fault.Status(500), Fault.ConnectionReset })
        {
            LocalService.Faults[""] = fault;
            Assert.Equal("", GetAuthorization());
        }
        LocalService.Faults.Clear();
        Assert.NotEqual("", GetAuthorization());
    }
}
