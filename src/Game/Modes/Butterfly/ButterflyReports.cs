using ConsumeLocation = Quillet.Game.PropStatisticsData.ConsumeLocation;

namespace Quillet.Game;

/// <summary>Reports about the lives and moves that the player receives, and about the coins that they cost.</summary>
internal static class ButterflyReports
{
    /// <summary>Reports that the player has received lives, or more moves to continue a lost level.</summary>
    /// <param name="source">The name that reports use for the way in which the player got them.</param>
    /// <param name="continuedLevels">1 if the player has received moves, otherwise 0.</param>
    public static void ReportReceived(string source, int lives = 0, int continuedLevels = 0) =>
        BQAnalyReport.Output(
            lives, continuedLevels, hint1: 0, hint2: 0, hint3: 0, coins: 0,
            source: source, item: "", money: "", payType: "", isInGame: 0);

    /// <summary>Reports that the player has spent coins on lives or moves.</summary>
    public static void ReportSpending(ConsumeLocation purpose, int coins)
    {
        Data.PropStatisticsData.AddConsume(purpose, normalHints: 0, specificHints: 0, multiHints: 0, coins: coins, isInGame: 0, level: 0);
        ReportDataManager.ShopSpending(level: 0);
    }
}
