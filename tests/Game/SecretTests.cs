/*
 * Checks the secret by which the service tells players apart: how the game obtains it, keeps it,
 * sends it, and replaces it when the service no longer knows it. Show asks the game for its secret
 * and Register sends authenticated requests, while Known asks the service directly which player a
 * secret belongs to. The tests disturb the service between these calls, with faults, a deleted
 * document or another store, and compare the secrets before and after.
 */
using Quillet.Service;

namespace Quillet.Tests;

/// <summary>How the service knows who asks.</summary>
public class SecretTests : GameTest
{
    private const string Registration = "/quilletRegister";

    public SecretTests()
    {
        StartGame();
        GoOnline();
    }

    private static GameService Service => ServiceConnection.LocalService!;

    private static string Show()
    {
        // Null means that the callback has not run yet. An answer without a secret ends the wait
        // too, since it is not null.
        string? shown = null;
        PlayerSecret.GetHeaders(headers => shown = headers is [("Authorization", var secret)] ? secret : "");
        PlayUntil(() => shown is not null);
        return shown!;
    }

    private static int[] Register(params string[] devices)
    {
        var answers = new List<int>();
        // The requests are sent without waiting in between, so that they are under way together.
        // The statuses are in the order of arrival, which need not be that of the devices.
        foreach (var device in devices)
        {
            var body = $$"""{"DeviceId":"{{device}}"}""";
            PlayerSecret.SendAuthenticated(headers => new Request(Const.GetCloudUrl(Registration)) { Method = HttpMethod.Put, Body = body, Headers = headers },
                answer => answers.Add(answer.Status));
        }
        PlayUntil(() => answers.Count == devices.Length);
        return [.. answers];
    }

    private static string Known(string secret) => Service.Players.GetPlayerId(new("GET", "/") { Authorization = secret });

    [Fact]
    public void AGameHasOneSecretThatOnlyItKeeps()
    {
        var shown = new List<string>();
        for (var i = 0; i < 3; i++) PlayerSecret.GetHeaders(headers => shown.Add(headers[0].Value));
        PlayUntil(() => shown.Count == 3);
        var secret = Assert.Single(shown.Distinct());
        Assert.Equal(secret, Show());

        Assert.Equal(Known(secret), Known(secret));
        Assert.Throws<UnauthorizedRequestException>(() => Known(secret + "a"));
        Assert.Throws<UnauthorizedRequestException>(() => Known(""));
        // An id proves nothing.
        Assert.Throws<UnauthorizedRequestException>(() => Known(ServiceRequest.BearerPrefix + Known(secret)));
        Assert.All(Service.Documents.GetByPrefix<object>(""), document => Assert.DoesNotContain(secret[ServiceRequest.BearerPrefix.Length..], $"{document}"));

        // The service also knows the secret that the game shows after the switch, under another
        // player id, and the former one stays valid.
        PlayerSecret.SwitchToOlder();
        Assert.NotEqual(Known(secret), Known(Show()));
    }

    [Theory]
    [InlineData("http://service.invalid/", true)]
    [InlineData("http://service.invalid.elsewhere.test/", false)]
    [InlineData("http://elsewhere.test/", false)]
    [InlineData("https://elsewhere.test/", false)]
    public void SecretIsOnlySentToTheService(string address, bool hears)
    {
        // Makes sure that the game has a secret. Without one, a missing header would prove
        // nothing.
        Show();
        string? heard = null;
        Stage.Web.Serve(new Uri(address).Host, (request, _) =>
        {
            heard = $"{request.Headers.Authorization}";
            return Task.FromResult(new HttpResponseMessage());
        });
        PlayerSecret.SendAuthenticated(headers => new Request(address) { Headers = headers }, static _ => { });
        PlayUntil(() => heard is not null);
        Assert.Equal(hears, heard != "");
    }

    /// <summary>Questions that were under way together get one new secret. Any other refusal changes nothing, and a device is nobody's.</summary>
    [Fact]
    public void AServiceThatLostItsStoreIsAskedOnceMore()
    {
        var before = Show();
        // The secret is still in the store, and it is the fault that refuses the requests, so the
        // game must keep it.
        Service.Faults[Registration] = Fault.Status(401);
        Assert.Equal([401, 401], Register("mine", "mine"));
        Assert.Equal(before, Show());
        Service.Faults.Clear();

        Service.Documents.Delete(Assert.Single(Service.Documents.GetByPrefix<object>("secret/")).Key);
        Assert.Equal([200, 200], Register("mine", "mine"));
        var after = Show();
        Assert.NotEqual(before, after);
        Assert.Single(Service.Documents.GetByPrefix<object>("secret/"));

        Assert.Equal([200], Register("theirs"));
        Assert.Equal(after, Show());
    }

    /// <summary>
    /// The server runs with another folder for a minute, and once more with a third one:
    /// whichever store is there knows its own player again.
    /// </summary>
    [Fact]
    public void EachStoreKnowsItsPlayerAgain()
    {
        var stores = Enumerable.Range(0, 3).Select(static _ => new GameService(new() { ContentFolder = Path.Combine(Stage.Bundles.Root, "service") })).ToArray();
        var shown = new Dictionary<GameService, string>();
        // The order comes back to each store after another one was in between. The third step, for
        // example, is at store 0 again and must show the secret of the first step.
        foreach (var i in new[] { 0, 1, 0, 2, 1, 0, 2 })
        {
            Stage.Web.Serve("service.invalid", stores[i].Send);
            Assert.Equal([200, 200], Register("mine", "mine"));
            // On the first visit TryAdd remembers the secret, later visits are compared with it.
            // This has to come after Register, whose refused requests make the game change its
            // secret.
            Assert.Equal(shown.TryAdd(stores[i], Show()) ? Show() : shown[stores[i]], Show());
            Assert.Single(stores[i].Documents.GetByPrefix<object>("secret/"));
        }
        foreach (var store in stores) store.Dispose();
    }

    /// <summary>The question goes out all the same, and the next one tries again.</summary>
    [Fact]
    public void FailedRequestGivesNoSecret()
    {
        // Needs a game that has received no secret yet, as it would show that one again.
        foreach (var fault in new[] { Fault.Garbage, Fault.Status(500), Fault.ConnectionReset })
        {
            Service.Faults[""] = fault;
            Assert.Equal("", Show());
        }
        Service.Faults.Clear();
        Assert.NotEqual("", Show());
    }
}
