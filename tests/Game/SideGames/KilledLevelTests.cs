using System.Diagnostics;
using Quillet.Game.SideGames;

namespace Quillet.Tests;

/// <summary>The program itself, killed in the middle of its levels: ./test -explicit only -class "*KilledLevelTests"</summary>
public class KilledLevelTests : GameTest
{
    private const int Kills = 8, MemoryGame = 1, MostWins = 12, LongestWait = 60;

    [Fact(Explicit = true)]
    public void AKilledLevelCostsItsHeartAndNothingElse()
    {
        Stage.Close();
        // A week that is new to the player would bring new hearts.
        using (var store = new Store(Data)) store.SetText(PrefKeys.TileGameJoinedActivityIds, StoredJson.Write(Enumerable.Range(-10, 1000)));
        var (chance, earned, lost) = (new Random(1), 0, 0);
        for (var kill = 0; kill < Kills; kill++)
        {
            var wins = chance.Next(1, MostWins);
            PlayAndKill(wins, chance.Next(LongestWait));
            int before;
            bool atStake;
            using (var store = new Store(Data)) (before, atStake) = (store.GetInt(PrefKeys.TileUserHeartCount, 5), store.GetInt(PrefKeys.TileGamePrepareUseHeart, 0) == 1);
            Open();
            Start();
            AppFacade.Instance.ActivityManager.OpenWeekOf(MemoryGame);
            var (hub, coins, hearts) = (AppFacade.Instance.AdditionalGameManager, AppFacade.Instance.GetDataManager.CurrencyData.CurrentBalance, HeartManager.Instance);
            TestContext.Current.TestOutputHelper!.WriteLine($"level {hub.CurLevel}, {(atStake ? "a heart" : "nothing")} at stake: {before} hearts, then {hearts.Count}; {coins} coins");
            Assert.Equal(atStake ? before - 1 : before, hearts.Count);
            Assert.False(hearts.IsAtStake);
            Assert.InRange(hub.CurLevel, wins + 1, hub.EndLevelId);
            Assert.InRange(coins, earned, int.MaxValue);
            (earned, lost) = (coins, lost + (atStake ? 1 : 0));
            // The next one begins the map anew, and doesn't come to its end either.
            hub.CurLevel = hub.MaxReachLevel = 1;
            hearts.Set(5);
            Stage.Close();
        }
        Assert.NotEqual(0, lost);
        Open();
    }

    /// <summary>A moment after so many wins.</summary>
    private void PlayAndKill(int wins, int later)
    {
        string[] options = ["--data", Data, "--robot", "flip:30", "--size", "270x480", "--seed", "1", "--speed", "10", "--now", "2026-03-04T12:00Z"];
        using var game = Process.Start(new ProcessStartInfo(Path.Combine(AppContext.BaseDirectory, "Quillet.Desktop"), options) { RedirectStandardOutput = true })!;
        while (wins > 0 && game.StandardOutput.ReadLine() is { } line)
            if (line.Contains("won")) wins--;
        Thread.Sleep(later);
        game.Kill();
        game.WaitForExit();
    }
}
