using Quillet.Desktop.Robots;
using Quillet.Tests.Service;

namespace Quillet.Tests;

/// <summary>
/// The game is killed while a player with two computers chooses between two saves. Server and games are processes of their own:
/// ./test -explicit only -class "*KilledChoiceTests"
/// </summary>
public sealed class KilledChoiceTests : IDisposable
{
    private const int Kills = 25, LoginCoins = 50;

    private readonly string folder = Directory.CreateTempSubdirectory("quillet-choice-").FullName;

    /// <summary>After each kill the computer has exactly one of the two saves, and the game asks again until the player has chosen.</summary>
    [Theory(Explicit = true)]
    [InlineData(CloudChoiceRobot.UseOther)]
    [InlineData(CloudChoiceRobot.UseOwn)]
    public async Task KilledChoiceIsAppliedWhollyOrAskedAgain(string answer)
    {
        var desk = GetDataFolder("desk");
        var port = ServerProcess.FindFreePort();
        var random = new Random(1);
        // How often the game was killed after each step of the robot.
        var killsByStep = new Dictionary<string, int>();
        string passphrase;
        using (var server = await StartServer("service", port)) passphrase = CreatePassphrase(desk, server.Address);
        var deskSave = ReadSave(desk);
        for (var kill = 0; kill < Kills; kill++)
        {
            // The number of computers per player is limited, so each laptop meets a copy of the server's data that knows only the desk.
            foreach (var file in Directory.GetFiles(GetDataFolder("service")))
                File.Copy(file, Path.Combine(GetDataFolder($"service{kill}"), Path.GetFileName(file)));
            using var server = await StartServer($"service{kill}", port);
            var laptop = GetDataFolder($"laptop{kill}");
            using (var store = new Store(laptop))
            {
                KilledGameTests.StandAt(8, store);
                store.SetInt(CPlayerPrefs.GetKZRKey(PrefKeys.Currency), 30);
                store.SetInt(PrefKeys.PrivacyPolicyShown, 1);
            }
            var laptopSave = ReadSave(laptop);
            var firstSteps = PlayAndKill(laptop, answer + passphrase, server.Address, random.Next(1, 5), random.Next(400));
            var saveAfterKill = ReadSave(laptop);
            Assert.True(IsOwn(saveAfterKill) || saveAfterKill == deskSave && answer == CloudChoiceRobot.UseOther,
                $"{firstSteps}: {saveAfterKill} is neither {laptopSave} nor {deskSave}");

            // If the player wasn't signed in yet, the robot enters the passphrase again. Otherwise the game asks until the choice was made.
            var nextSteps = PlayAndKill(laptop, answer + passphrase, server.Address, 2, random.Next(400));
            if (saveAfterKill == deskSave || firstSteps.Contains("answered")) Assert.Contains("settled", nextSteps);
            if (!firstSteps.Contains("sure")) Assert.True(nextSteps.Contains("asked"), $"{firstSteps}; {nextSteps}");
            var lastSave = ReadSave(laptop);
            Assert.True(IsOwn(lastSave) || lastSave == deskSave, $"{firstSteps}; {nextSteps}: {lastSave}");
            foreach (var steps in (string[])[firstSteps, nextSteps]) killsByStep[steps] = killsByStep.GetValueOrDefault(steps) + 1;

            // If the server takes longer than five seconds, the player gets the coins for signing in before the choice.
            bool IsOwn((int, int, int Coins, int) save) => save == laptopSave || save == laptopSave with { Coins = laptopSave.Coins + LoginCoins };
        }
        Assert.Equal(deskSave, ReadSave(desk));
        foreach (var (steps, count) in killsByStep) TestContext.Current.TestOutputHelper!.WriteLine($"{count} killed after: {steps}");
    }

    private async Task<ServerProcess> StartServer(string data, int port)
    {
        var server = new ServerProcess(Path.Combine(Content.ContentTests.Root, "content", "service"), GetDataFolder(data)) { Port = port };
        await server.Start();
        return server;
    }

    private string GetDataFolder(string name) => Directory.CreateDirectory(Path.Combine(folder, name)).FullName;

    /// <summary>Signs a player in at the desk, and returns the passphrase for other computers.</summary>
    private static string CreatePassphrase(string desk, string service)
    {
        using var game = new GameProcess(desk, $"cloud:{CloudChoiceRobot.PrintWords}", ["--speed", "4", "--service", service]);
        var passphrase = game.Output.ReadToEnd().Trim();
        Assert.True(game.WaitForExit(TimeSpan.FromMinutes(1)));
        game.Kill();
        return passphrase;
    }

    /// <summary>Kills the game some milliseconds after the robot has reported so many steps. Returns all steps that it reported.</summary>
    private static string PlayAndKill(string laptop, string part, string service, int stepCount, int delay)
    {
        // With the same seed both computers would create the same ids.
        using var game = new GameProcess(laptop, $"cloud:{part}", ["--seed", "2", "--service", service]);
        var steps = new List<string?>();
        while (steps.Count < stepCount && steps.LastOrDefault() is not ("answered" or "settled")) steps.Add(game.Output.ReadLine());
        Thread.Sleep(delay);
        Assert.True(game.Kill());
        return string.Join(", ", steps.Concat(game.Output.ReadToEnd().Split('\n', StringSplitOptions.RemoveEmptyEntries)));
    }

    /// <summary>Reads the values in which the two saves differ, so that a mixture of both is recognised.</summary>
    private static (int Level, int Score, int Coins, int Hints) ReadSave(string computer)
    {
        using var store = new Store(computer);
        return (LevelPositions.ToNumber(Read(PrefKeys.Unlocked_World), Read(PrefKeys.Unlocked_Sub_World), Read(PrefKeys.Unlocked_Level)),
            Read(PrefKeys.AllPlayerScore), Read(PrefKeys.Currency) + store.GetInt(PrefKeys.PendingBalance), Read(PrefKeys.NormalHintRemainCount));

        int Read(string key) => store.GetInt(CPlayerPrefs.GetKZRKey(key));
    }

    public void Dispose() => Directory.Delete(folder, recursive: true);
}
