using Quillet.Game.SideGames;

namespace Quillet.Tests;

/// <summary>The program itself, killed in the middle of its levels: ./test -explicit only -class "*KilledLevelTests"</summary>
public class KilledLevelTests : GameTest
{
    private const int Kills = 16;

    public static TheoryData<string, int> Games => new(SideGame.Shipped.Select(static game => (game.Name, game.PlayMode)));

    [Theory(Explicit = true), MemberData(nameof(Games))]
    public void AKilledLevelCostsItsHeartAndNothingElse(string game, int mode)
    {
        Stage.Close();
        // A week that is new to the player would bring new hearts.
        using (var store = new Store(DataFolder)) store.SetText(PrefKeys.TileGameJoinedActivityIds, StoredJson.Serialize(Enumerable.Range(-10, 1000)));
        var (chance, lost) = (new Random(1), 0);
        for (var kill = 0; kill < Kills; kill++)
        {
            var wins = chance.Next(1, 4);
            // While it shows the win, or within one of the next levels.
            PlayAndKill(game, wins, chance.Next(kill % 2 == 0 ? 60 : 3000));
            int before, purse;
            bool atStake;
            using (var store = new Store(DataFolder))
            {
                before = store.GetInt(PrefKeys.TileUserHeartCount, 5);
                purse = store.GetInt(CPlayerPrefs.GetKZRKey(PrefKeys.Currency), Const.DEFAULT_CURRENCY);
                atStake = store.GetInt(PrefKeys.TileGamePrepareUseHeart, 0) == 1;
            }
            OpenStage();
            StartGame();
            AppFacade.Instance.ActivityManager.OpenTestWeek(mode);
            var (hub, hearts) = (AppFacade.Instance.AdditionalGameManager, HeartManager.Instance);
            var coins = AppFacade.Instance.GetDataManager.CurrencyData.CurrentBalance;
            TestContext.Current.TestOutputHelper!.WriteLine(
                $"level {hub.CurLevel}, {(atStake ? "a heart" : "nothing")} at stake: {before} hearts, then {hearts.Count}; {coins} coins");
            Assert.Equal(atStake ? before - 1 : before, hearts.Count);
            Assert.False(hearts.IsHeartAtStake);
            // One past the last where a quick robot has won all.
            Assert.InRange(hub.CurLevel, wins + 1, hub.EndLevelId + 1);
            Assert.Equal(purse, coins);
            lost += atStake ? 1 : 0;
            // The next one begins the map anew.
            hub.CurLevel = hub.MaxReachLevel = 1;
            hearts.SetCount(5);
            Stage.Close();
        }
        Assert.NotEqual(0, lost);
        OpenStage();
    }

    /// <summary>A moment after so many wins.</summary>
    private void PlayAndKill(string robot, int wins, int later)
    {
        using var game = new GameProcess(DataFolder, $"{robot}:30", ["--speed", "10"]);
        while (wins > 0 && game.Output.ReadLine() is { } line)
            if (line.Contains("won")) wins--;
        Thread.Sleep(later);
        game.Kill();
    }
}
