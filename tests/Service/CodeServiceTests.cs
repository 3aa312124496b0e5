/*
 * Sends bonus codes and email addresses to a GameService whose content and database lie in one
 * temporary folder and whose time comes from the field now. The constructor registers two
 * computers and keeps their secrets, which stand for two players in the tests. EnterCode turns a
 * reply into one string, while the email test searches the database files themselves, since a
 * reply couldn't show what is left on the disk.
 */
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
    /// <summary>
    /// The service gets a function that reads this field at each call, so a test moves the
    /// service's time by assigning it.
    /// </summary>
    private DateTimeOffset now = new(2026, 3, 4, 12, 0, 0, TimeSpan.Zero);

    public CodeServiceTests()
    {
        service = new(new() { ContentFolder = TestContent.Create(folder, "codes.json", Codes), DataFolder = folder, Now = () => now });
        ann = service.Players.RegisterComputer().Secret;
        bob = service.Players.RegisterComputer().Secret;
    }

    /// <summary>
    /// Returns the number of coins if the reply has data, otherwise its message. Calls that leave
    /// out the ticket share "t1" and so count as repeats of one request.
    /// </summary>
    private string EnterCode(string secret, string code, string ticket = "t1")
    {
        var text = service.PostJson(secret, CodePaths.CheckCode, new CheckCodeRequest(code, ticket)).Text;
        var response = JsonConvert.DeserializeObject<CodeClaimGiftResponse>(text)!;
        return response.data is { } coins ? $"{coins.number}" : response.message!;
    }

    [Fact]
    public void EachPlayerCanUseACodeOnce()
    {
        Assert.Equal("50", EnterCode(ann, " welcome "));
        // If a response is lost, the game repeats the request with the same ticket.
        Assert.Equal("50", EnterCode(ann, "WELCOME"));
        // A new ticket is a new attempt, and that is refused. Bob may use the same ticket below,
        // because uses are counted for each player.
        Assert.Equal("You've already used this code.", EnterCode(ann, "WELCOME", "t2"));
        Assert.Equal("50", EnterCode(bob, "WELCOME", "t2"));
        Assert.Equal("There is no such code.", EnterCode(ann, "WEL\"COME"));
        Assert.Equal("This code works from March 1.", EnterCode(ann, "SPRING"));
        // March 4, 2026 becomes March 4, 2031, which is after the end of SPRING in June 2027.
        now = now.AddYears(5);
        Assert.Equal("This code has expired.", EnterCode(ann, "SPRING"));
        Assert.Equal(401, service.PostJson("somebody", CodePaths.CheckCode, new CheckCodeRequest("WELCOME", "t")).Status);
    }

    /// <summary>A deleted address must not remain in any of the database's files.</summary>
    [Fact]
    public void EmailAddressesCanBeDeletedCompletely()
    {
        const string address = "ann.winter@example.org";
        Assert.Equal(400, service.PostJson(ann, CodePaths.SaveEmail, new SaveEmailRequest("nobody", "device", 0)).Status);
        Assert.Equal(200, service.PostJson(ann, CodePaths.SaveEmail, new SaveEmailRequest(address, "device", 1.99f)).Status);
        Assert.True(IsStored());
        // Bob's request must leave Ann's address alone.
        service.PostJson(bob, CodePaths.ForgetEmail, new { });
        Assert.True(IsStored());
        service.PostJson(ann, CodePaths.ForgetEmail, new { });
        Assert.False(IsStored());

        // The pattern also finds files that the database keeps beside the main one, where a
        // deleted address could remain.
        bool IsStored() => Directory.GetFiles(folder, "service.db*").Where(static file => !file.EndsWith(".lock", StringComparison.Ordinal)).Any(static file =>
        {
            // The service still has these files open, so reading must allow others to write.
            using var stream = new FileStream(file, FileMode.Open, FileAccess.Read, FileShare.ReadWrite);
            // Latin-1 turns each byte into one character, so an ASCII address can be found in
            // binary data.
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
