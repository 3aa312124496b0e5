using System.Diagnostics;
using Quillet.Game.SideGames;

namespace Quillet.Tests;

/// <summary>The program itself, killed in the middle of its levels: ./test -explicit only -class "*KilledLevelTests"</summary>
public class KilledLevelTests : GameTest
{
    private const int Kills = 8, MemoryGame = 1;

    [Fact(Explicit = true)]
    public void AKilledLevelCostsItsHeartAndNothingElse()
    {
        Stage.Close();
        // A week that is new to the player would bring new hearts.
        using (var store = new Store(Data)) store.SetText(PrefKeys.TileGameJoinedActivityIds, StoredJson.Write(Enumerable.Range(-10, 1000)));
        var (chance, last) = (new Random(1), (Level: 1, Coins: 0));
        for (var kill = 0; kill < Kills; kill++)
        {
            PlayAndKill(chance.Next(1500));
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
            Assert.InRange(hub.CurLevel, last.Level, hub.EndLevelId + 1);
            Assert.InRange(coins, last.Coins, int.MaxValue);
            // There is always a level to be killed in.
            if (hub.CurLevel > hub.EndLevelId / 2) hub.CurLevel = hub.MaxReachLevel = 1;
            last = (hub.CurLevel, coins);
            hearts.Set(5);
            Stage.Close();
        }
        Open();
    }

    /// <summary>Once it has won a level, or told nothing for long.</summary>
    private void PlayAndKill(int later)
    {
        string[] options = ["--data", Data, "--robot", "flip:30", "--size", "270x480", "--seed", "1", "--speed", "10", "--now", "2026-03-04T12:00Z"];
        using var game = Process.Start(new ProcessStartInfo(Path.Combine(AppContext.BaseDirectory, "Quillet.Desktop"), options) { RedirectStandardOutput = true })!;
        game.StandardOutput.ReadLine();
        Thread.Sleep(later);
        game.Kill();
        game.WaitForExit();
    }
}
