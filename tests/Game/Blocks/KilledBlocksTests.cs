using System.Diagnostics;
using System.Globalization;
using System.Text.RegularExpressions;
using Quillet.Game.Blocks;

namespace Quillet.Tests;

/// <summary>The game runs as a process of its own, and is killed during endless games of blocks: ./test -explicit only -class "*KilledBlocksTests"</summary>
public partial class KilledBlocksTests : GameTest
{
    private const int Kills = 20, MaxDelay = 3000;

    [Fact(Explicit = true)]
    public void KilledGameContinuesFromItsLastMove()
    {
        Stage.Close();
        var random = new Random(2);
        var continuedGames = 0;
        for (var kill = 0; kill < Kills; kill++)
        {
            // Every other kill comes right after the player has paid to continue a lost game, the others at any time.
            var (round, score, hasContinued) = PlayAndKill(waitForContinue: kill % 2 == 0, random.Next(MaxDelay));
            string archive;
            using (var store = new Store(DataFolder)) archive = store.GetText(PrefKeys.ArchiveKey_Normal, "");
            OpenStage();
            StartGame();
            var game = new GameManager(AppFacade.Instance.ConfigManager.Blocks, random);
            Assert.True(game.LoadArchive(archive), archive);
            TestContext.Current.TestOutputHelper!.WriteLine(
                $"{(hasContinued ? "went on" : "was")} in round {round} with {score}, then {game.BaseData.Round} with {game.CurrentScore}");
            Assert.InRange(game.BaseData.Round, round, int.MaxValue);
            Assert.InRange(game.CurrentScore, score, int.MaxValue);
            if (hasContinued) continuedGames++;
            Stage.Close();
        }
        Assert.NotEqual(0, continuedGames);
        OpenStage();
    }

    /// <param name="waitForContinue">Whether to kill the game when the player has paid to continue, instead of after the delay.</param>
    /// <param name="delay">Milliseconds after the first move.</param>
    /// <returns>The last state that the robot reported.</returns>
    private (int Round, int Score, bool HasContinued) PlayAndKill(bool waitForContinue, int delay)
    {
        using var game = new GameProcess(DataFolder, "endless:1000", ["--speed", "10"]);
        var state = (Round: 0, Score: 0, HasContinued: false);
        var clock = new Stopwatch();
        while (game.Output.ReadLine() is { } line)
        {
            if (ReportedState().Match(line) is not { Success: true } report) continue;
            clock.Start();
            state = (ParseGroup(report, 2), ParseGroup(report, 3), report.Groups[1].Value != "");
            if (waitForContinue ? state.HasContinued : clock.ElapsedMilliseconds > delay) break;
        }
        game.Kill();
        return state;
    }

    private static int ParseGroup(Match match, int group) => int.Parse(match.Groups[group].Value, CultureInfo.InvariantCulture);

    [GeneratedRegex("(went on in )?round (\\d+), score (\\d+)$")]
    private static partial Regex ReportedState();
}
