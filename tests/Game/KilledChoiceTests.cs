using Quillet.Desktop.Robots;
using Quillet.Tests.Service;

namespace Quillet.Tests;

/// <summary>
/// A player with two computers at a real server, killed around the choice between two saves:
/// ./test -explicit only -class "*KilledChoiceTests"
/// </summary>
public sealed class KilledChoiceTests : IDisposable
{
    private const int Kills = 25, LoginGift = 50;

    private readonly string folder = Directory.CreateTempSubdirectory("quillet-choice-").FullName;

    /// <summary>Each computer has one of the two saves whole, and the choice is asked again until it was made.</summary>
    [Theory(Explicit = true)]
    [InlineData(CloudRobot.UseOther)]
    [InlineData(CloudRobot.UseOwn)]
    public async Task AKilledChoiceIsMadeOrAskedAgain(string answer)
    {
        var (desk, port, chance, seen) = (At("desk"), ServerProcess.FindFreePort(), new Random(1), new Dictionary<string, int>());
        string words;
        using (var server = await Serve("service", port)) words = DrawWords(desk, server.Address);
        var there = Save(desk);
        for (var kill = 0; kill < Kills; kill++)
        {
            // A player has few computers, so each laptop comes as the second one.
            foreach (var file in Directory.GetFiles(At("service"))) File.Copy(file, Path.Combine(At($"service{kill}"), Path.GetFileName(file)));
            using var server = await Serve($"service{kill}", port);
            var laptop = At($"laptop{kill}");
            using (var store = new Store(laptop))
            {
                KillTests.StandAt(8, store);
                store.SetInt(CPlayerPrefs.GetKZRKey(PrefKeys.Currency), 30);
                store.SetInt(PrefKeys.PrivacyPolicyShown, 1);
            }
            var here = Save(laptop);
            var told = PlayAndKill(laptop, answer + words, server.Address, chance.Next(1, 5), chance.Next(400));
            var after = Save(laptop);
            Assert.True(IsOwn(after) || after == there && answer == CloudRobot.UseOther, $"{told}: {after} is neither {here} nor {there}");

            // Whoever wasn't signed in yet enters the words again, and others are asked as long as they haven't answered.
            var next = PlayAndKill(laptop, answer + words, server.Address, 2, chance.Next(400));
            if (after == there || told.Contains("answered")) Assert.Contains("settled", next);
            if (!told.Contains("sure")) Assert.True(next.Contains("asked"), $"{told}; {next}");
            Assert.True(Save(laptop) is var last && (IsOwn(last) || last == there), $"{told}; {next}: {last}");
            foreach (var way in (string[])[told, next]) seen[way] = seen.GetValueOrDefault(way) + 1;

            // Where the service takes longer than five seconds, the gift for signing in comes first.
            bool IsOwn((int, int, int Coins, int) save) => save == here || save == here with { Coins = here.Coins + LoginGift };
        }
        Assert.Equal(there, Save(desk));
        foreach (var (way, count) in seen) TestContext.Current.TestOutputHelper!.WriteLine($"{count} killed after: {way}");
    }

    private async Task<ServerProcess> Serve(string data, int port)
    {
        var server = new ServerProcess(Path.Combine(Content.ContentTests.Root, "content", "service"), At(data)) { Port = port };
        await server.Start();
        return server;
    }

    private string At(string computer) => Directory.CreateDirectory(Path.Combine(folder, computer)).FullName;

    private static string DrawWords(string desk, string service)
    {
        using var game = new GameProcess(desk, $"cloud:{CloudRobot.Words}", ["--speed", "4", "--service", service]);
        var words = game.Output.ReadToEnd().Trim();
        Assert.True(game.WaitForExit(TimeSpan.FromMinutes(1)));
        game.Kill();
        return words;
    }

    /// <summary>A moment after so many steps. It tells those that were taken.</summary>
    private static string PlayAndKill(string laptop, string part, string service, int steps, int later)
    {
        // Two computers don't draw the same ids.
        using var game = new GameProcess(laptop, $"cloud:{part}", ["--seed", "2", "--service", service]);
        var told = new List<string?>();
        while (told.Count < steps && told.LastOrDefault() is not ("answered" or "settled")) told.Add(game.Output.ReadLine());
        Thread.Sleep(later);
        Assert.True(game.Kill());
        return string.Join(", ", told.Concat(game.Output.ReadToEnd().Split('\n', StringSplitOptions.RemoveEmptyEntries)));
    }

    /// <summary>What makes the two saves different. Parts of both would be neither.</summary>
    private static (int Level, int Score, int Coins, int Hints) Save(string computer)
    {
        using var store = new Store(computer);
        return (LevelData.ToAbsoluteLevel(Read(PrefKeys.Unlocked_World), Read(PrefKeys.Unlocked_Sub_World), Read(PrefKeys.Unlocked_Level)),
            Read(PrefKeys.AllPlayerScore), Read(PrefKeys.Currency) + store.GetInt(PrefKeys.PendingBalance), Read(PrefKeys.NormalHintRemainCount));

        int Read(string key) => store.GetInt(CPlayerPrefs.GetKZRKey(key));
    }

    public void Dispose() => Directory.Delete(folder, recursive: true);
}
