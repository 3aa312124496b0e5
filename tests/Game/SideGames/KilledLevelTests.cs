using Quillet.Game.SideGames;

namespace Quillet.Tests;

/// <summary>The game runs as a process of its own, and is killed during levels of the puzzle games: ./test -explicit only -class "*KilledLevelTests"</summary>
public class KilledLevelTests : GameTest
{
    private const int Kills = 16;

    public static TheoryData<string, int> Games => new(SideGame.Shipped.Select(static game => (game.Name, game.PlayMode)));

    [Theory(Explicit = true), MemberData(nameof(Games))]
    public void KilledLevelCostsOneHeartAndNothingElse(string game, int mode)
    {
        Stage.Close();
        // Joining a new week would give new hearts, so all weeks count as joined.
        using (var store = new Store(DataFolder)) store.SetText(PrefKeys.TileGameJoinedActivityIds, StoredJson.Serialize(Enumerable.Range(-10, 1000)));
        var random = new Random(1);
        var lostHearts = 0;
        for (var kill = 0; kill < Kills; kill++)
        {
            var wins = random.Next(1, 4);
            // Kills the game while it shows the win, or during one of the next levels.
            PlayAndKill(game, wins, random.Next(kill % 2 == 0 ? 60 : 3000));
            int heartsBefore, coinsBefore;
            bool isHeartAtStake;
            using (var store = new Store(DataFolder))
            {
                heartsBefore = store.GetInt(PrefKeys.TileUserHeartCount, 5);
                coinsBefore = store.GetInt(CPlayerPrefs.GetKZRKey(PrefKeys.Currency), Const.DEFAULT_CURRENCY);
                isHeartAtStake = store.GetInt(PrefKeys.TileGamePrepareUseHeart, 0) == 1;
            }
            OpenStage();
            StartGame();
            AppFacade.Instance.ActivityManager.OpenTestWeek(mode);
            var hub = AppFacade.Instance.AdditionalGameManager;
            var hearts = HeartManager.Instance;
            var coins = Player.CurrencyData.CurrentBalance;
            TestContext.Current.TestOutputHelper!.WriteLine(
                $"level {hub.CurLevel}, {(isHeartAtStake ? "a heart" : "nothing")} at stake: {heartsBefore} hearts, then {hearts.Count}; {coins} coins");
            Assert.Equal(isHeartAtStake ? heartsBefore - 1 : heartsBefore, hearts.Count);
            Assert.False(hearts.IsHeartAtStake);
            // After the last level the number is one higher.
            Assert.InRange(hub.CurLevel, wins + 1, hub.EndLevelId + 1);
            Assert.Equal(coinsBefore, coins);
            if (isHeartAtStake) lostHearts++;
            // The next round starts with the first level and all hearts.
            hub.CurLevel = hub.MaxReachLevel = 1;
            hearts.SetCount(5);
            Stage.Close();
        }
        Assert.NotEqual(0, lostHearts);
        OpenStage();
    }

    /// <summary>Kills the game some milliseconds after the robot has won so many levels.</summary>
    private void PlayAndKill(string robot, int wins, int delay)
    {
        using var game = new GameProcess(DataFolder, $"{robot}:30", ["--speed", "10"]);
        while (wins > 0 && game.Output.ReadLine() is { } line)
            if (line.Contains("won")) wins--;
        Thread.Sleep(delay);
        game.Kill();
    }
}
