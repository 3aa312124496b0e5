using System.Diagnostics;
using System.Net;
using System.Text;
using Microsoft.Data.Sqlite;
using Newtonsoft.Json.Linq;
using Quillet.Service;
using Quillet.Service.Endpoints;
using Quillet.Tools.Check;

namespace Quillet.Tests.Service;

/// <summary>What whoever runs a server can get wrong, and where it can run.</summary>
public sealed class ServerStartTests : IDisposable
{
    private readonly string folder = Directory.CreateTempSubdirectory("quillet-server-").FullName;
    private readonly string content = Path.Combine(Content.ContentTests.Root, "content", "service");
    private readonly HttpClient web = new();

    private string Write(string name, string text)
    {
        var file = Path.Combine(folder, name);
        File.WriteAllText(file, text);
        return file;
    }

    /// <summary>What it says when it can't start: one line.</summary>
    private static async Task<string> Refusal(ServerProcess server)
    {
        using (server)
        {
            var said = (await Assert.ThrowsAsync<InvalidOperationException>(server.Start)).Message.TrimEnd();
            Assert.DoesNotContain('\n', said);
            return said;
        }
    }

    [Theory]
    [InlineData("""{ "Database": """, "settings.json")]
    [InlineData("""{ "Databse": "Host=db" }""", "Databse")]
    [InlineData("""{ "CallsAtOnce": "many" }""", "many")]
    [InlineData("""{ "TrustedProxies": ["proxy.example"] }""", "proxy.example")]
    [InlineData("""{ "TrustedProxies": null, "Database": "Hoost=db" }""", "hoost")]
    [InlineData("""{ "Database": "Hoost=db" }""", "hoost")]
    [InlineData("""{ "Database": "" }""", "\"Database\"")]
    [InlineData("""{ "Files": "" }""", "\"Files\"")]
    [InlineData("""{ "Database": "Host=127.0.0.1;Port=1" }""", "127.0.0.1:1")]
    public async Task SettingsThatCantBeUsedAreNamed(string settings, string named) =>
        Assert.Contains(named, await Refusal(new(content, folder, Write("settings.json", settings))));

    [Fact]
    public async Task WhatStandsInTheWayIsNamed()
    {
        using var first = new ServerProcess(content, Path.Combine(folder, "first"));
        await first.Start();
        Assert.Contains($"{first.Port}", await Refusal(new(content, Path.Combine(folder, "second")) { Port = first.Port }));
        Assert.Contains("is a file", await Refusal(new(content, Write("file", ""))));
        Assert.Contains("settings.json", await Refusal(new(content, folder, Path.Combine(folder, "settings.json"))));

        // As on a disk that can only be read: no other server is to blame.
        var nowhere = Directory.CreateDirectory(Path.Combine(folder, "nowhere")).FullName;
        File.CreateSymbolicLink(Path.Combine(nowhere, "service.db.lock"), "/missing/lock");
        Assert.Contains("can't be used: Could not find", await Refusal(new(content, nowhere)));

        // As where the server's user may only read it.
        var closed = Path.Combine(folder, "second", "service.db");
        using (var store = new SqliteConnection($"Data Source={closed};Pooling=False"))
        {
            store.Open();
            using var close = store.CreateCommand();
            close.CommandText = "CREATE TRIGGER closed BEFORE INSERT ON document BEGIN SELECT RAISE(ABORT, 'closed'); END";
            close.ExecuteNonQuery();
        }
        Assert.Contains($"kept in {closed}", await Refusal(new(content, Path.Combine(folder, "second"))));

        // The last page of a copy is missing.
        first.Kill();
        var file = Path.Combine(folder, "first", "service.db");
        using (var documents = new SqliteDocumentStore(file))
            for (var i = 0; i < 100; i++) documents.Set($"some/{i}", new string('a', 1000));
        using (var cut = File.OpenWrite(file)) cut.SetLength(cut.Length / 2);
        Assert.Contains("service.db is damaged", await Refusal(new(content, Path.Combine(folder, "first"))));
    }

    /// <summary>Of the content, as far as the service reads it.</summary>
    private string Copy()
    {
        var copy = Path.Combine(folder, "content");
        var files = new[] { "service", "config", "Activitys" }
            .SelectMany(part => Directory.GetFiles(Path.Combine(content, "..", part)).Select(name => $"{part}/{Path.GetFileName(name)}"));
        foreach (var file in files.Prepend("AdsConfig.json"))
        {
            Directory.CreateDirectory(Path.GetDirectoryName(Path.Combine(copy, file))!);
            File.Copy(Path.Combine(content, "..", file), Path.Combine(copy, file));
        }
        return copy;
    }

    /// <summary>Nobody reads a misspelt name, and what it means would end for everybody; with a number that can't be it would end some week.</summary>
    [Theory]
    [InlineData("activities", "CoinEvery\"", "CoinEvry\"", "'CoinEvry'")]
    [InlineData("activities", "CoinEvery\": ", "CoinEvery\": -", "CoinEvery")]
    [InlineData("activities", "Turns\": [", "Turns\": [\"Nobody\", ", "Nobody")]
    [InlineData("activities", "Reward\": \"0,", "Reward\": \"0,many", "Reward")]
    [InlineData("activities", "Day\": \"01-01", "Day\": \"01-32", "Day")]
    [InlineData("activities", "Day\": \"01-01", "Day\": \"02-29", "Day")]
    [InlineData("tournament", "LargeEvery\": ", "LargeEvery\": -", "LargeEvery")]
    [InlineData("halloween", "Boxes\"", "Boxs\"", "'Boxs'")]
    [InlineData("offers", "Days\": ", "Days\": -", "Days")]
    [InlineData("postcards", "From\": ", "From\": 2", "month")]
    [InlineData("friends", "Near\": ", "Near\": 9", "Near")]
    [InlineData("gardens", "Changes\": {", "Changes\": { \"LifeCion\": 50 ", "'LifeCion'")]
    [InlineData("gardens", "Changes\": {", "Changes\": { \"LifeCoin\": 0 ", "LifeCoin")]
    [InlineData("gardens", "Changes\": {",
        "Changes\": { \"Gift\": [{ \"subworld\": 2, \"GiftItems\": [{ \"Coins\": 30 }, {}, { \"Coins\": 50 }] }]", "A box can't be empty")]
    [InlineData("gardens", "UpTo\": 100", "UpTo\": 90", "up to 100")]
    [InlineData("tournament", "LeastStars\": ", "LeastStars\": 9", "MostStars")]
    [InlineData("codes", "Coins\"", "Coinz\"", "'Coinz'")]
    [InlineData("codes", ", \"Until\": \"2027-06-01\"", "", "Until")]
    [InlineData("codes", "\"Until\": \"2027-06-01\"", "\"Until\": \"2026-06-01\"", "From")]
    [InlineData("activities", "\"After\": 1", "\"After\": 11", "Task 2 would never come")]
    [InlineData("codes", "\"SPRING\": {", "\"NOTHING\": null, \"SPRING\": {", "'NOTHING', line")]
    [InlineData("offers", "{ \"Days\": 1 },", "{ \"Days\": 1 },,", "Turns[1]")]
    [InlineData("config", "segments\": {", "segments\": { \"campain\": {},", "campain")]
    [InlineData("config", "segments\": {", "segments\": { \"all\": 5,", "all")]
    [InlineData("config", "main\": {", "man\": {", "man")]
    public void MistakeInContentIsReportedWithItsLine(string name, string right, string wrong, string named)
    {
        var file = Slip(name, right, wrong);
        using var service = new GameService(new() { ContentFolder = Path.GetDirectoryName(file)! });
        var said = Assert.Throws<InvalidDataException>(service.CheckContent).Message;
        Assert.StartsWith($"{file} can't be read", said);
        Assert.Contains(named, said);
        Assert.Matches("Path '.*', line [0-9]+", said);
    }

    /// <summary>Whoever tries out five of them would soon be somebody else.</summary>
    [Fact]
    public void FewWordsLetNobodyIn()
    {
        var file = Path.Combine(Copy(), "service", "words.txt");
        File.WriteAllText(file, string.Join(' ', Enumerable.Repeat("one two three four five six seven eight nine ten", 200)));
        using var service = new GameService(new() { ContentFolder = Path.GetDirectoryName(file)! });
        Assert.Contains("words.txt can't be read: there have to be 1,000 different words, and there are 10",
            Assert.Throws<InvalidDataException>(service.CheckContent).Message);
    }

    /// <summary>As in the changes of the configuration.</summary>
    [Fact]
    public async Task NullTakesANameOutOfTheJourney()
    {
        var file = Slip("postcards", "Changes\": {", "Changes\": { \"StartLevel\": null");
        using var service = new GameService(new() { ContentFolder = Path.GetDirectoryName(file)! });
        var answer = await service.Handle(new("POST", "/api/glyphFair/initConfig", "", "ver=13001"), TestContext.Current.CancellationToken);
        var journey = JObject.Parse(Encoding.UTF8.GetString(answer.Bytes))["data"]!;
        Assert.Null(journey["StartLevel"]);
        Assert.NotNull(journey["StartTime"]);
    }

    /// <summary>The service hands it on as it is, and the game would read past it.</summary>
    [Theory]
    [InlineData("config", "\"segments\": {",
        """ "segments": { "pay_low": { "ConfigStoreData": { "listStore": { "listItems": [{ "id": "2", "productDolarPrice": "0.99" }] } } }, """,
        "'productDolarPrice'")]
    [InlineData("config", "\"segments\": {",
        """ "segments": { "pay_low": { "ConfigStoreData": { "listStore": { "listItems": [{ "id": "222", "productDollarPrice": "0.99" }] } } }, """,
        "\"222\"")]
    [InlineData("postcards", "Changes\": {", "Changes\": { \"Levl\": 3, ", "'Levl'")]
    [InlineData("offers", "\"Belong\": \"gift\"", "\"Belongs\": \"gift\"", "'Belongs'")]
    [InlineData("offers", "quillet.gift.1", "quillet.gift.11", "quillet.gift.11")]
    [InlineData("config", "ReportWordlist", "ReportWordlst", "'ReportWordlst'")]
    [InlineData("config", "\"main\": {", "\"main\": { \"RankRewardCoins\": \"0:50|4:1\", ", "\"4:1\"")]
    [InlineData("halloween", "[[\"0:", "[[\"0;", "0;")]
    [InlineData("activities", "\"Rocket\"", "\"Roket\"", "\"Roket\"")]
    [InlineData("activities", "\"What\": 7, \"Aim\": 8", "\"What\": 77, \"Aim\": 8", "77")]
    [InlineData("activities", "\"gearType\": 2", "\"gearType\": 1", "gearType")]
    [InlineData("activities", "\"gearReward1\": 6", "\"gearReward1\": 66", "66,1")]
    [InlineData("halloween", "\"Nights\": 11", "\"Nights\": 13", "22 turns")]
    [InlineData("config", "\"segments\": {", """ "segments": { "pay_low": { "ConfigGiftReward": { "LuckyWheelProbability": "14,22" } } """, "pay_low")]
    [InlineData("activities", "\"0,50|4,1\"", "\"0,50|44,1\"", "\"44,1\"")]
    public void WhatOnlyTheGameKnowsIsNamedByTheTool(string name, string right, string wrong, string named)
    {
        Slip(name, right, wrong);
        var said = Assert.Single(ContentCheck.All.Single(static check => check.Name == "service").FindErrors(folder));
        Assert.StartsWith(name + ".json: ", said);
        Assert.Contains(named, said);
        Assert.Matches("Path '.*', line [0-9]+", said);
    }

    private string Slip(string name, string right, string wrong)
    {
        var file = Path.Combine(Copy(), "service", name + ".json");
        var text = File.ReadAllText(file);
        var place = text.IndexOf(right, StringComparison.Ordinal);
        File.WriteAllText(file, text[..place] + wrong + text[(place + right.Length)..]);
        return file;
    }

    /// <summary>Several files make one answer, and only one of them has a slip.</summary>
    [Fact]
    public void TheFileAtFaultIsNamed()
    {
        var copy = Copy();
        foreach (var file in new[] { "service/config.json", "AdsConfig.json", "config/names.json", "service/tournament.json", "service/words.txt" })
        {
            var whole = File.ReadAllText(Path.Combine(copy, file));
            if (file.EndsWith(".txt", StringComparison.Ordinal)) File.Delete(Path.Combine(copy, file));
            else File.WriteAllText(Path.Combine(copy, file), whole[..(whole.Length / 2)]);
            using var service = new GameService(new() { ContentFolder = Path.Combine(copy, "service") });
            Assert.StartsWith(Path.Combine(copy, file) + " can't be read", Assert.Throws<InvalidDataException>(service.CheckContent).Message);
            File.WriteAllText(Path.Combine(copy, file), whole);
        }
    }

    /// <summary>There the year is another one, and the computer's own culture would write it into every date.</summary>
    [Fact]
    public async Task DatesDoNotDependOnTheCulture()
    {
        using var server = new ServerProcess(content, folder) { Culture = "th_TH.UTF-8" };
        await server.Start();
        var monday = Segments.GetMonday(DateTime.UtcNow);
        // In the weeks of a holiday there are none.
        var week = await web.GetStringAsync(server.Address + "/api/glyphFair/getActivityInit?kinds=Level,Combo,Coin", TestContext.Current.CancellationToken);
        var activities = JObject.Parse(week)["data"]!["activitys"]!;
        Assert.All(activities.Values(), activity => Assert.InRange((DateTime)activity["startTime"]!, monday, monday.AddDays(14)));
        using var form = new FormUrlEncodedContent([new("ver", "20")]);
        using var answer = await web.PostAsync(server.Address + "/api/glyphFair/initConfig", form, TestContext.Current.CancellationToken);
        var shop = JObject.Parse(await answer.Content.ReadAsStringAsync(TestContext.Current.CancellationToken))["data"]!["ShopData"]!;
        Assert.InRange((DateTime)shop["RefreshStartTime"]!, DateTime.UtcNow.AddDays(-32), DateTime.UtcNow);
    }

    /// <summary>Its log goes to a file there, and nobody waits in vain because a line can't be written.</summary>
    [Fact]
    public async Task AFullLogLeavesNobodyWithoutAnAnswer()
    {
        Assert.SkipUnless(File.Exists("/dev/full"), "There is no full disk here");
        var port = ServerProcess.FindFreePort();
        using var server = Process.Start("sh", ["-c", $"exec '{ServerProcess.ProgramPath}' {port} '{folder}' '{content}' > /dev/full"]);
        try
        {
            while (true)
            {
                try
                {
                    using var answer = await web.PostAsync($"http://127.0.0.1:{port}/api/dictionary/search", null, TestContext.Current.CancellationToken);
                    Assert.Equal(HttpStatusCode.BadRequest, answer.StatusCode);
                    return;
                }
                catch (HttpRequestException) when (!server.HasExited) { await Task.Delay(50, TestContext.Current.CancellationToken); }
            }
        }
        finally
        {
            server.Kill();
            server.WaitForExit();
        }
    }

    /// <summary>What players do would be gone with the next start.</summary>
    [Fact]
    public async Task HealthCheckFailsWithoutAStore()
    {
        Assert.SkipWhen(OperatingSystem.IsWindows(), "There it can't be deleted");
        using var server = new ServerProcess(content, folder);
        await server.Start();
        File.Delete(Path.Combine(folder, "service.db"));
        using var answer = await web.GetAsync(server.Address + "/health", TestContext.Current.CancellationToken);
        Assert.Equal(HttpStatusCode.ServiceUnavailable, answer.StatusCode);
    }

    /// <summary>On a disk of its own, which only an administrator can make.</summary>
    [Fact]
    public async Task AFullDiskOnlyRefusesWhatIsNew()
    {
        var disk = Directory.CreateDirectory(Path.Combine(folder, "disk")).FullName;
        var isMounted = OperatingSystem.IsLinux() && Environment.IsPrivilegedProcess && Run("mount", "-t", "tmpfs", "-o", "size=2m", "tmpfs", disk);
        Assert.SkipUnless(isMounted, "No small disk can be made here");
        try
        {
            using var server = new ServerProcess(content, disk);
            await server.Start();
            var secret = "";
            secret = $"{JObject.Parse((await Ask(PlayerEndpoints.SecretPath, "{}")).Text)["Secret"]}";
            Assert.Equal(HttpStatusCode.OK, (await Ask(FriendPaths.SignIn, """{"Name":"Ann"}""")).Status);
            using (var filler = File.Create(Path.Combine(disk, "filler")))
                try { while (true) filler.Write(new byte[4096]); }
                catch (IOException) { }
            while ((await Ask(PlayerEndpoints.SecretPath, "{}")).Status == HttpStatusCode.OK) { }
            Assert.Equal(HttpStatusCode.ServiceUnavailable, (await Ask(PlayerEndpoints.SecretPath, "{}")).Status);
            Assert.Equal(HttpStatusCode.OK, (await Ask(FriendPaths.List, "{}")).Status);
            await Until(HttpStatusCode.ServiceUnavailable);
            File.Delete(Path.Combine(disk, "filler"));
            await Until(HttpStatusCode.OK);
            Assert.Equal(HttpStatusCode.OK, (await Ask(PlayerEndpoints.SecretPath, "{}")).Status);
            Assert.DoesNotContain(server.OutputLines, static line => line.Contains("   at "));

            async Task Until(HttpStatusCode status)
            {
                while ((await web.GetAsync(server.Address + "/health", TestContext.Current.CancellationToken)).StatusCode != status)
                    await Task.Delay(200, TestContext.Current.CancellationToken);
            }

            async Task<(HttpStatusCode Status, string Text)> Ask(string path, string body)
            {
                using var question = new HttpRequestMessage(HttpMethod.Post, server.Address + path) { Content = new StringContent(body, Encoding.UTF8) };
                if (path != PlayerEndpoints.SecretPath) question.Headers.Authorization = new("Bearer", secret);
                using var answer = await web.SendAsync(question, TestContext.Current.CancellationToken);
                return (answer.StatusCode, await answer.Content.ReadAsStringAsync(TestContext.Current.CancellationToken));
            }
        }
        finally { Run("umount", disk); }
    }

    private static bool Run(string program, params string[] arguments)
    {
        using var process = Process.Start(new ProcessStartInfo(program, arguments) { RedirectStandardError = true })!;
        process.WaitForExit();
        return process.ExitCode == 0;
    }

    public void Dispose()
    {
        web.Dispose();
        Directory.Delete(folder, recursive: true);
    }
}
