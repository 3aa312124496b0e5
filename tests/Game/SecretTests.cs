using Quillet.Service;

namespace Quillet.Tests;

/// <summary>How the service knows who asks.</summary>
public class SecretTests : GameTest
{
    public SecretTests()
    {
        Start();
        GoOnline();
    }

    private static GameService Service => OwnService.Here!;

    private static string Show()
    {
        string? shown = null;
        Secret.Show(headers => shown = headers is [("Authorization", var secret)] ? secret : "");
        PlayUntil(() => shown is not null);
        return shown!;
    }

    private static string Known(string secret) => Service.Players.Of(new("GET", "/") { Authorization = secret });

    [Fact]
    public void AGameHasOneSecretThatOnlyItKeeps()
    {
        var shown = new List<string>();
        for (var i = 0; i < 3; i++) Secret.Show(headers => shown.Add(headers[0].Value));
        PlayUntil(() => shown.Count == 3);
        var secret = Assert.Single(shown.Distinct());
        Assert.Equal(secret, Show());

        Assert.Equal(Known(secret), Known(secret));
        Assert.Throws<StrangerException>(() => Known(secret + "a"));
        Assert.Throws<StrangerException>(() => Known(""));
        // An id proves nothing.
        Assert.Throws<StrangerException>(() => Known(Call.Bearer + Known(secret)));
        Assert.All(Service.Documents.All<object>(""), document => Assert.DoesNotContain(secret[Call.Bearer.Length..], $"{document}"));

        Secret.Forget();
        Assert.NotEqual(Known(secret), Known(Show()));
    }

    /// <summary>The question goes out all the same, and the next one tries again.</summary>
    [Fact]
    public void WithoutAnAnswerThereIsNone()
    {
        foreach (var fault in new[] { Fault.Garbage, Fault.Status(500), Fault.CutOff })
        {
            Service.Faults[""] = fault;
            Assert.Equal("", Show());
        }
        Service.Faults.Clear();
        Assert.NotEqual("", Show());
    }
}
