using System.Text;
using Newtonsoft.Json;
using Quillet.Service;

namespace Quillet.Tests.Service;

/// <summary>Bonus codes, and the email addresses of players who want to get them.</summary>
public sealed class CodeServiceTests : IDisposable
{
    private const string Codes = """
        { "WELCOME": { "Coins": 50, "From": "2026-01-01", "Until": "2100-01-01" }, "SPRING": { "Coins": 30, "From": "2027-03-01", "Until": "2027-06-01" } }
        """;

    private readonly string folder = Directory.CreateTempSubdirectory("quillet-service-").FullName;
    private readonly GameService service;
    private readonly string ann, bob;
    private DateTimeOffset now = new(2026, 3, 4, 12, 0, 0, TimeSpan.Zero);

    public CodeServiceTests()
    {
        service = new(new() { ContentFolder = TestContent.Create(folder, "codes.json", Codes), DataFolder = folder, Now = () => now });
        ann = service.Players.RegisterComputer().Secret;
        bob = service.Players.RegisterComputer().Secret;
    }

    private (int Status, string Text) Ask(string secret, string path, object content)
    {
        var request = new ServiceRequest("POST", path, "", JsonConvert.SerializeObject(content)) { Authorization = ServiceRequest.BearerPrefix + secret };
        var response = service.Handle(request, TestContext.Current.CancellationToken).Result;
        return (response.Status, Encoding.UTF8.GetString(response.Bytes));
    }

    private string Enter(string secret, string code, string ticket = "t1")
    {
        var response = JsonConvert.DeserializeObject<CodeClaimGiftResponse>(Ask(secret, CodePaths.CheckCode, new CheckCodeRequest(code, ticket)).Text)!;
        return response.data is { } coins ? $"{coins.number}" : response.message!;
    }

    [Fact]
    public void EachPlayerCanUseACodeOnce()
    {
        Assert.Equal("50", Enter(ann, " welcome "));
        // If a response is lost, the game repeats the request with the same ticket.
        Assert.Equal("50", Enter(ann, "WELCOME"));
        Assert.Equal("You've already used this code.", Enter(ann, "WELCOME", "t2"));
        Assert.Equal("50", Enter(bob, "WELCOME", "t2"));
        Assert.Equal("There is no such code.", Enter(ann, "WEL\"COME"));
        Assert.Equal("This code works from March 1.", Enter(ann, "SPRING"));
        now = now.AddYears(5);
        Assert.Equal("This code has expired.", Enter(ann, "SPRING"));
        Assert.Equal(401, Ask("somebody", CodePaths.CheckCode, new CheckCodeRequest("WELCOME", "t")).Status);
    }

    /// <summary>A deleted address must not remain in any of the database's files.</summary>
    [Fact]
    public void EmailAddressesCanBeDeletedCompletely()
    {
        const string address = "ann.winter@example.org";
        Assert.Equal(400, Ask(ann, CodePaths.SaveEmail, new SaveEmailRequest("nobody", "device", 0)).Status);
        Assert.Equal(200, Ask(ann, CodePaths.SaveEmail, new SaveEmailRequest(address, "device", 1.99f)).Status);
        Assert.True(IsStored());
        Ask(bob, CodePaths.ForgetEmail, new { });
        Assert.True(IsStored());
        Ask(ann, CodePaths.ForgetEmail, new { });
        Assert.False(IsStored());

        bool IsStored() => Directory.GetFiles(folder, "service.db*").Where(static file => !file.EndsWith(".lock", StringComparison.Ordinal)).Any(static file =>
        {
            using var stream = new FileStream(file, FileMode.Open, FileAccess.Read, FileShare.ReadWrite);
            using var reader = new StreamReader(stream, Encoding.Latin1);
            return reader.ReadToEnd().Contains(address);
        });
    }

    public void Dispose()
    {
        service.Dispose();
        Directory.Delete(folder, true);
    }
}
