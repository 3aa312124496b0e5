namespace Quillet.Game;

// Stores the prize of the lucky wheel until the player receives it.
public static partial class XUtils
{
    private static ObjectPrefData<UserConfigDailyGiftItem> Cache => Data.PlayerData.RewardCacheData;

    /// <summary>
    /// Stores the prize of the lucky wheel before the wheel turns, so that the prize isn't lost if the game is closed.
    /// </summary>
    public static void AddRewardCache(int coins, int hint1, int hint2, int hint3, int hint1SaleMinutes, int hint2SaleMinutes, int hint3SaleMinutes)
    {
        var prize = Cache.Value;
        prize.Coins += coins;
        prize.Hint1Count += hint1;
        prize.Hint2Count += hint2;
        prize.Hint3Count += hint3;
        prize.Hint1SaleDuration += hint1SaleMinutes;
        prize.Hint2SaleDuration += hint2SaleMinutes;
        prize.Hint3SaleDuration += hint3SaleMinutes;
        Cache.Value = prize;
    }

    /// <summary>The lucky wheel's prize is stored until the player receives it. This method removes the parts that the player has received.</summary>
    public static void ReduceRewardCache(int coins, int hint1, int hint2, int hint3, int hint1SaleMinutes, int hint2SaleMinutes, int hint3SaleMinutes)
    {
        var prize = Cache.Value;
        prize.Coins = Math.Max(prize.Coins - coins, 0);
        prize.Hint1Count = Math.Max(prize.Hint1Count - hint1, 0);
        prize.Hint2Count = Math.Max(prize.Hint2Count - hint2, 0);
        prize.Hint3Count = Math.Max(prize.Hint3Count - hint3, 0);
        prize.Hint1SaleDuration = Math.Max(prize.Hint1SaleDuration - hint1SaleMinutes, 0);
        prize.Hint2SaleDuration = Math.Max(prize.Hint2SaleDuration - hint2SaleMinutes, 0);
        prize.Hint3SaleDuration = Math.Max(prize.Hint3SaleDuration - hint3SaleMinutes, 0);
        Cache.Value = prize;
    }

    /// <summary>Called at the start of the game. If the game was closed while the lucky wheel was turning, the player gets the stored prize now.</summary>
    public static void CheckWheelGift()
    {
        var prizes = Cache.Value.GetPrizes();
        if (prizes.Length == 0) return;
        // The prize is deleted from the cache and given to the player in the same frame. Both are saved together, so it is neither lost nor given twice.
        Cache.Value = new();
        Prize.Give(PropStatisticsData.RewardLocation.daily_sign, prizes);
    }
}
