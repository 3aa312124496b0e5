/*
 * Checks that mistakes in settings, content and folders lead to a message that names their cause,
 * and that the server copes with another culture, a full log, a full disk and a deleted database.
 * Settings and folders are tested with a real process, whose error output GetStartError returns.
 * Mistakes in content are tested within the test process: CopyWithMistake changes one text in a
 * copy of the content, which a GameService or the content check then reads. xUnit creates a new
 * instance for each test case, so the temporary folder starts empty, and Dispose deletes it once
 * the test's servers have ended.
 */
using System.Diagnostics;
using System.Net;
using System.Text;
using Microsoft.Data.Sqlite;
using Newtonsoft.Json.Linq;
using Quillet.Service;
using Quillet.Service.Endpoints;
using Quillet.Tools.Check;

namespace Quillet.Tests.Service;

/// <summary>Mistakes in settings, content and folders, which the server reports when it starts, and unusual systems on which it still has to run.</summary>
public sealed class ServerStartTests : IDisposable
{
    /// <summary>
    /// Holds what a test writes: settings, copied content and the data of its servers. Where it is
    /// itself the data folder, the server keeps service.db directly in it.
    /// </summary>
    private readonly string folder = Directory.CreateTempSubdirectory("quillet-server-").FullName;
    /// <summary>
    /// Servers read this folder as it is. A test that needs a mistake in the content has to change
    /// the result of CopyContent instead, or it would break the files for other tests.
    /// </summary>
    private readonly string content = Path.Combine(Content.ContentTests.Root, "content", "service");
    private readonly HttpClient web = new();

    /// <summary>
    /// Returns the path, so that a call can stand in place of an argument. An existing file of that
    /// name is overwritten.
    /// </summary>
    private string Write(string name, string text)
    {
        var file = Path.Combine(folder, name);
        File.WriteAllText(file, text);
        return file;
    }

    /// <summary>Returns the message with which the server refuses to start. It must be a single line.</summary>
    private static async Task<string> GetStartError(ServerProcess server)
    {
        // If the server starts against expectation, the assertion throws, and this using is what
        // ends the process.
        using (server)
        {
            // Start throws when the server's output ends without a line that contains "listens",
            // and the message is the error output. The line break at its end is cut off, so that
            // the next check only finds breaks within the message, such as those of a stack trace.
            var message = (await Assert.ThrowsAsync<InvalidOperationException>(server.Start)).Message.TrimEnd();
            Assert.DoesNotContain('\n', message);
            return message;
        }
    }

    /// <summary>
    /// The cases cover broken JSON, an unknown name, values of a wrong kind, invalid or empty
    /// values and a database that can't be reached. Where TrustedProxies is null, the error still
    /// has to be the one about the database, so null is accepted there. The comparison is
    /// case-sensitive: "Hoost" in the settings has to appear as "hoost" in the message.
    /// </summary>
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
    public async Task InvalidSettingsAreReported(string settings, string expected) =>
        Assert.Contains(expected, await GetStartError(new(content, folder, Write("settings.json", settings))));

    /// <summary>
    /// The order of the steps matters. The refused start with the port of the first server leaves a
    /// service.db in the folder "second", which a later step changes, and the last step needs the
    /// database of the first server after that server has stopped.
    /// </summary>
    [Fact]
    public async Task ObstaclesAtTheStartAreReported()
    {
        using var first = new ServerProcess(content, Path.Combine(folder, "first"));
        await first.Start();
        // The data folders differ, so the port is the only obstacle, and the message has to name
        // it.
        Assert.Contains($"{first.Port}", await GetStartError(new(content, Path.Combine(folder, "second")) { Port = first.Port }));
        Assert.Contains("is a file", await GetStartError(new(content, Write("file", ""))));
        // This test hasn't written a settings.json, so the path leads nowhere. Naming a missing
        // file has to be an error, not a start with default settings.
        Assert.Contains("settings.json", await GetStartError(new(content, folder, Path.Combine(folder, "settings.json"))));

        // The lock file can't be created, as on a read-only disk. The message must not blame another server.
        var nowhere = Directory.CreateDirectory(Path.Combine(folder, "nowhere")).FullName;
        // The link points into a folder that doesn't exist, so creating the file through it fails
        // even for root, whom missing permissions wouldn't stop.
        File.CreateSymbolicLink(Path.Combine(nowhere, "service.db.lock"), "/missing/lock");
        Assert.Contains("can't be used: Could not find", await GetStartError(new(content, nowhere)));

        // The database rejects writes, as if the server's user had no permission.
        var readOnly = Path.Combine(folder, "second", "service.db");
        // Without pooling, disposing the connection really closes the file, so the test no longer
        // holds it when the server opens it.
        using (var store = new SqliteConnection($"Data Source={readOnly};Pooling=False"))
        {
            store.Open();
            using var close = store.CreateCommand();
            // The trigger is stored in the database, so it also applies to the server's
            // connection. Opening and reading still work, but an INSERT into document fails. The
            // statement itself needs the table, which the earlier start in this folder has
            // created.
            close.CommandText = "CREATE TRIGGER closed BEFORE INSERT ON document BEGIN SELECT RAISE(ABORT, 'closed'); END";
            close.ExecuteNonQuery();
        }
        Assert.Contains($"kept in {readOnly}", await GetStartError(new(content, Path.Combine(folder, "second"))));

        // The database file is incomplete, as after an interrupted copy.
        first.Kill();
        var file = Path.Combine(folder, "first", "service.db");
        // The 100 values of 1,000 characters make sure that the cut takes away stored data and not
        // just the end of a nearly empty file. The store is closed before the file is cut.
        using (var documents = new SqliteDocumentStore(file))
            for (var i = 0; i < 100; i++) documents.Set($"some/{i}", new string('a', 1000));
        // OpenWrite keeps the existing bytes, and SetLength drops the second half: 200,000 bytes
        // would become 100,000. The file still begins like a database, so the damage only shows
        // when the missing part is needed.
        using (var stream = File.OpenWrite(file)) stream.SetLength(stream.Length / 2);
        Assert.Contains("service.db is damaged", await GetStartError(new(content, Path.Combine(folder, "first"))));
    }

    /// <summary>Copies the parts of the content that the service reads, and returns their folder.</summary>
    private string CopyContent()
    {
        // The copy keeps the layout, with service next to config and Activitys, because a
        // GameService only gets the path of the service folder and finds the other files from
        // there.
        var copy = Path.Combine(folder, "content");
        // The field content is the service folder, so ".." leads to its parent. The names become
        // relative, such as "service/offers.json", and so fit both the source and the copy.
        // GetFiles leaves out subfolders.
        var files = new[] { "service", "config", "Activitys" }
            .SelectMany(part => Directory.GetFiles(Path.Combine(content, "..", part)).Select(name => $"{part}/{Path.GetFileName(name)}"));
        foreach (var file in files.Prepend("AdsConfig.json"))
        {
            Directory.CreateDirectory(Path.GetDirectoryName(Path.Combine(copy, file))!);
            // Copy throws if the target exists, so a test can call CopyContent only once.
            File.Copy(Path.Combine(content, "..", file), Path.Combine(copy, file));
        }
        return copy;
    }

    /// <summary>A misspelt name would be ignored, which switches its feature off for all players. An invalid number might fail weeks later.</summary>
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
    public void MistakeInContentIsReportedWithItsLine(string name, string right, string wrong, string expected)
    {
        // Some cases join the new text with what follows it in the file: when "From": gets an
        // additional 2, the month 3 becomes 23, and an additional minus makes a number negative.
        var file = CopyWithMistake(name, right, wrong);
        using var service = new GameService(new() { ContentFolder = Path.GetDirectoryName(file)! });
        // Only reading the files may throw. An exception from the constructor of the service would
        // fail the test.
        var message = Assert.Throws<InvalidDataException>(service.Content.ReadChangedFiles).Message;
        Assert.StartsWith($"{file} can't be read", message);
        Assert.Contains(expected, message);
        // The place is given as Json.NET writes it, with the path of the value and its line, so
        // that whoever edits the content can find the mistake.
        Assert.Matches("Path '.*', line [0-9]+", message);
    }

    /// <summary>With few words, passphrases of other players would be easy to guess.</summary>
    [Fact]
    public void TooFewWordsForPassphrasesAreAnError()
    {
        var file = Path.Combine(CopyContent(), "service", "words.txt");
        // This makes 200 * 10 = 2,000 words, which would be enough if repeated words counted. The
        // message has to say 10, the number of different ones.
        File.WriteAllText(file, string.Join(' ', Enumerable.Repeat("one two three four five six seven eight nine ten", 200)));
        using var service = new GameService(new() { ContentFolder = Path.GetDirectoryName(file)! });
        Assert.Contains("words.txt can't be read: there have to be 1,000 different words, and there are 10",
            Assert.Throws<InvalidDataException>(service.Content.ReadChangedFiles).Message);
    }

    /// <summary>Null removes a value, as in config.json.</summary>
    [Fact]
    public async Task NullRemovesAValueOfThePostcards()
    {
        // No comma follows the null, so the file stays valid JSON only as long as "Changes" is
        // empty in the postcards.
        var file = CopyWithMistake("postcards", "Changes\": {", "Changes\": { \"StartLevel\": null");
        using var service = new GameService(new() { ContentFolder = Path.GetDirectoryName(file)! });
        // The request goes straight to the service, without a server process or a connection.
        var response = await service.Handle(new("POST", "/api/glyphFair/initConfig", "", "ver=13001"), TestContext.Current.CancellationToken);
        var postcards = JObject.Parse(Encoding.UTF8.GetString(response.Bytes))["data"]!;
        // A value that is null in the JSON would be a JValue here and not null, so this only
        // passes if the name is missing from the response altogether.
        Assert.Null(postcards["StartLevel"]);
        // Shows that the postcards were sent at all. Otherwise an empty object would pass the
        // check above.
        Assert.NotNull(postcards["StartTime"]);
    }

    /// <summary>The service passes some values on unread, and the game would ignore a mistake in them. tools/check service finds it.</summary>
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
    public void TheServiceCheckFindsMistakesThatOnlyAffectTheGame(string name, string right, string wrong, string expected)
    {
        // The returned path isn't needed, since the check gets the folder above the copied
        // content, which is laid out like ContentTests.Root.
        CopyWithMistake(name, right, wrong);
        // Single also demands that the rest of the content has no errors and that one mistake
        // isn't reported twice. For the rewards "0,50|44,1", for example, the error has to quote
        // only the wrong part, "44,1".
        var error = Assert.Single(ContentCheck.All.Single(static check => check.Name == "service").FindErrors(folder));
        // The check starts with the bare name of the file, while the service gives the full path.
        Assert.StartsWith(name + ".json: ", error);
        Assert.Contains(expected, error);
        Assert.Matches("Path '.*', line [0-9]+", error);
    }

    /// <summary>Copies the content and replaces a text in one of its files. Returns the path of this file.</summary>
    private string CopyWithMistake(string name, string right, string wrong)
    {
        var file = Path.Combine(CopyContent(), "service", name + ".json");
        var text = File.ReadAllText(file);
        // Only the first occurrence is replaced: in "abcb", replacing "b" with "x" gives "axcb".
        // If the content no longer has the text, place is -1 and the slice below throws, so an
        // outdated case fails instead of testing correct content.
        var place = text.IndexOf(right, StringComparison.Ordinal);
        File.WriteAllText(file, text[..place] + wrong + text[(place + right.Length)..]);
        return file;
    }

    /// <summary>Some responses are made from several files. The message has to name the broken one.</summary>
    [Fact]
    public void TheBrokenFileIsReported()
    {
        var copy = CopyContent();
        // One file is broken at a time and restored at the end of the round. Otherwise a later
        // round could report the file of an earlier one.
        foreach (var file in new[] { "service/config.json", "AdsConfig.json", "config/names.json", "service/tournament.json", "service/words.txt" })
        {
            var whole = File.ReadAllText(Path.Combine(copy, file));
            // Half a JSON file can't be parsed, but half a list of words is still a readable text,
            // so this file is deleted instead.
            if (file.EndsWith(".txt", StringComparison.Ordinal)) File.Delete(Path.Combine(copy, file));
            else File.WriteAllText(Path.Combine(copy, file), whole[..(whole.Length / 2)]);
            // A new service in each round has nothing in memory from the files of the round
            // before.
            using var service = new GameService(new() { ContentFolder = Path.Combine(copy, "service") });
            Assert.StartsWith(Path.Combine(copy, file) + " can't be read", Assert.Throws<InvalidDataException>(service.Content.ReadChangedFiles).Message);
            File.WriteAllText(Path.Combine(copy, file), whole);
        }
    }

    /// <summary>The Thai calendar counts other years. They must not get into the dates that the server sends.</summary>
    [Fact]
    public async Task DatesDoNotDependOnTheCulture()
    {
        // The culture is set through the environment of the new process, so the test itself keeps
        // its own and can parse the dates as usual.
        using var server = new ServerProcess(content, folder) { Culture = "th_TH.UTF-8" };
        await server.Start();
        var monday = Segments.GetMonday(DateTime.UtcNow);
        // There are no activities in the weeks of a holiday.
        var week = await web.GetStringAsync(server.Address + "/api/glyphFair/getActivityInit?kinds=Level,Combo,Coin", TestContext.Current.CancellationToken);
        var activities = JObject.Parse(week)["data"]!["activitys"]!;
        // The Thai year is 543 ahead, so 2030 would be sent as 2573 and fall far outside these two
        // weeks. In a week without activities, the list is empty and this passes, which leaves the
        // date of the shop below as the test.
        Assert.All(activities.Values(), activity => Assert.InRange((DateTime)activity["startTime"]!, monday, monday.AddDays(14)));
        using var form = new FormUrlEncodedContent([new("ver", "20")]);
        using var response = await web.PostAsync(server.Address + "/api/glyphFair/initConfig", form, TestContext.Current.CancellationToken);
        var shop = JObject.Parse(await response.Content.ReadAsStringAsync(TestContext.Current.CancellationToken))["data"]!["ShopData"]!;
        Assert.InRange((DateTime)shop["RefreshStartTime"]!, DateTime.UtcNow.AddDays(-32), DateTime.UtcNow);
    }

    /// <summary>The server must still respond when its log can't be written because the disk is full.</summary>
    [Fact]
    public async Task TheServerRespondsWhenItsLogIsFull()
    {
        // Writing to /dev/full fails as on a full disk.
        Assert.SkipUnless(File.Exists("/dev/full"), "There is no full disk here");
        var port = ServerProcess.FindFreePort();
        // ServerProcess reads the output through a pipe, so a shell has to redirect it here.
        // Thanks to exec, the server replaces the shell, and Kill reaches the server itself. The
        // arguments have the same order as in ServerProcess.Start.
        using var server = Process.Start("sh", ["-c", $"exec '{ServerProcess.ProgramPath}' {port} '{folder}' '{content}' > /dev/full"]);
        try
        {
            // The line that announces the start is lost in /dev/full, so the test asks until the
            // server accepts a connection. If the process has ended, the exception isn't caught
            // and the test fails instead of waiting on.
            while (true)
            {
                try
                {
                    using var response = await web.PostAsync($"http://127.0.0.1:{port}/api/dictionary/search", null, TestContext.Current.CancellationToken);
                    // The request has no body, so a refusal is the right answer, and it shows that
                    // the server handles requests.
                    Assert.Equal(HttpStatusCode.BadRequest, response.StatusCode);
                    return;
                }
                catch (HttpRequestException) when (!server.HasExited) { await Task.Delay(50, TestContext.Current.CancellationToken); }
            }
        }
        finally
        {
            // The process has to be gone before Dispose deletes its data folder.
            server.Kill();
            server.WaitForExit();
        }
    }

    /// <summary>Without its database file, the server would lose all new data at the next start.</summary>
    [Fact]
    public async Task HealthCheckFailsWithoutAStore()
    {
        Assert.SkipWhen(OperatingSystem.IsWindows(), "Windows doesn't delete open files");
        using var server = new ServerProcess(content, folder);
        await server.Start();
        // On Unix, a deleted file lives on for a process that has it open, so the server might go
        // on writing without an error. The health check has to notice the loss nevertheless.
        File.Delete(Path.Combine(folder, "service.db"));
        using var response = await web.GetAsync(server.Address + "/health", TestContext.Current.CancellationToken);
        Assert.Equal(HttpStatusCode.ServiceUnavailable, response.StatusCode);
    }

    /// <summary>Mounts a small disk, so the test only runs as root.</summary>
    [Fact]
    public async Task AFullDiskOnlyAffectsRequestsThatWrite()
    {
        var disk = Directory.CreateDirectory(Path.Combine(folder, "disk")).FullName;
        // The conditions are checked from left to right, so mount only runs on Linux and as root.
        var isMounted = OperatingSystem.IsLinux() && Environment.IsPrivilegedProcess && Run("mount", "-t", "tmpfs", "-o", "size=2m", "tmpfs", disk);
        Assert.SkipUnless(isMounted, "Mounting a small disk needs Linux and root");
        try
        {
            // The server is disposed at the end of the try block, before finally unmounts the
            // disk. An open file would keep the disk busy.
            using var server = new ServerProcess(content, disk);
            await server.Start();
            // Ask uses this variable, so it needs a value before the first call, which fetches the
            // secret.
            var secret = "";
            secret = $"{JObject.Parse((await Ask(PlayerEndpoints.SecretPath, "{}")).Text)["Secret"]}";
            Assert.Equal(HttpStatusCode.OK, (await Ask(FriendPaths.SignIn, """{"Name":"Ann"}""")).Status);
            // Writes blocks until the disk is full, at most 2 MiB / 4,096 bytes = 512 of them. The
            // file keeps the space occupied until it is deleted below.
            using (var filler = File.Create(Path.Combine(disk, "filler")))
                try { while (true) filler.Write(new byte[4096]); }
                catch (IOException) { }
            // The server may still find room for a few more players in files that it already has,
            // so the test registers some until one is refused.
            while ((await Ask(PlayerEndpoints.SecretPath, "{}")).Status == HttpStatusCode.OK) { }
            // The loop above ends with any other status, so this pins down which one a client
            // gets.
            Assert.Equal(HttpStatusCode.ServiceUnavailable, (await Ask(PlayerEndpoints.SecretPath, "{}")).Status);
            Assert.Equal(HttpStatusCode.OK, (await Ask(FriendPaths.GetFriends, "{}")).Status);
            await WaitForHealth(HttpStatusCode.ServiceUnavailable);
            // With free space again, the same process has to recover without a restart.
            File.Delete(Path.Combine(disk, "filler"));
            await WaitForHealth(HttpStatusCode.OK);
            Assert.Equal(HttpStatusCode.OK, (await Ask(PlayerEndpoints.SecretPath, "{}")).Status);
            // Lines of a .NET stack trace begin like this. A full disk is an expected condition
            // and must not fill the log with them.
            Assert.DoesNotContain(server.OutputLines, static line => line.Contains("   at "));

            async Task WaitForHealth(HttpStatusCode status)
            {
                // The health may change with a delay, so this asks repeatedly. Only the expected
                // status or the cancellation of the test ends the loop.
                while ((await web.GetAsync(server.Address + "/health", TestContext.Current.CancellationToken)).StatusCode != status)
                    await Task.Delay(200, TestContext.Current.CancellationToken);
            }

            async Task<(HttpStatusCode Status, string Text)> Ask(string path, string body)
            {
                using var request = new HttpRequestMessage(HttpMethod.Post, server.Address + path) { Content = new StringContent(body, Encoding.UTF8) };
                // Registering is how a player gets a secret, so only the other paths send it.
                if (path != PlayerEndpoints.SecretPath) request.Headers.Authorization = new("Bearer", secret);
                using var response = await web.SendAsync(request, TestContext.Current.CancellationToken);
                return (response.StatusCode, await response.Content.ReadAsStringAsync(TestContext.Current.CancellationToken));
            }
        }
        finally { Run("umount", disk); }
    }

    private static bool Run(string program, params string[] arguments)
    {
        // The error output is redirected so that complaints of mount or umount don't appear among
        // the results of the tests.
        using var process = Process.Start(new ProcessStartInfo(program, arguments) { RedirectStandardError = true })!;
        process.WaitForExit();
        return process.ExitCode == 0;
    }

    public void Dispose()
    {
        // Runs after each test case, including skipped and failed ones.
        web.Dispose();
        Directory.Delete(folder, recursive: true);
    }
}
