using System.Diagnostics;
using System.Globalization;
using System.Text.RegularExpressions;
using Quillet.Game.Blocks;

namespace Quillet.Tests;

/// <summary>The program itself, killed in the middle of the endless game: ./test -explicit only -class "*KilledBlocksTests"</summary>
public partial class KilledBlocksTests : GameTest
{
    private const int Kills = 20, LongestWait = 3000;

    [Fact(Explicit = true)]
    public void AKilledGameGoesOnFromItsLastMove()
    {
        Stage.Close();
        var (chance, wentOn) = (new Random(2), 0);
        for (var kill = 0; kill < Kills; kill++)
        {
            // Right after a loss was paid for, or anywhere.
            var (round, score, paid) = PlayAndKill(kill % 2 == 0, chance.Next(LongestWait));
            string archive;
            using (var store = new Store(DataFolder)) archive = store.GetText(PrefKeys.ArchiveKey_Normal, "");
            OpenStage();
            StartGame();
            var game = new GameManager(AppFacade.Instance.ConfigManager.Blocks, chance);
            Assert.True(game.LoadArchive(archive), archive);
            TestContext.Current.TestOutputHelper!.WriteLine(
                $"{(paid ? "went on" : "was")} in round {round} with {score}, then {game.BaseData.Round} with {game.CurrentScore}");
            Assert.InRange(game.BaseData.Round, round, int.MaxValue);
            Assert.InRange(game.CurrentScore, score, int.MaxValue);
            wentOn += paid ? 1 : 0;
            Stage.Close();
        }
        Assert.NotEqual(0, wentOn);
        OpenStage();
    }

    /// <returns>What the game told last.</returns>
    private (int Round, int Score, bool Paid) PlayAndKill(bool whenPaid, int later)
    {
        using var game = new GameProcess(DataFolder, "endless:1000", ["--speed", "10"]);
        var (state, clock) = ((Round: 0, Score: 0, Paid: false), new Stopwatch());
        while (game.Output.ReadLine() is { } line)
        {
            if (Told().Match(line) is not { Success: true } told) continue;
            clock.Start();
            state = (Number(told, 2), Number(told, 3), told.Groups[1].Value != "");
            if (whenPaid ? state.Paid : clock.ElapsedMilliseconds > later) break;
        }
        game.Kill();
        return state;
    }

    private static int Number(Match told, int group) => int.Parse(told.Groups[group].Value, CultureInfo.InvariantCulture);

    [GeneratedRegex("(went on in )?round (\\d+), score (\\d+)$")]
    private static partial Regex Told();
}
