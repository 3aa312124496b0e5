namespace Quillet.Game;

// Stores the prize of the lucky wheel until the player receives it.
public static partial class XUtils
{
    private static ObjectPrefData<UserConfigDailyGiftItem> Cache => Data.PlayerData.RewardCacheData;

    /// <summary>Stores the prize of the lucky wheel before the wheel turns, so that the prize isn't lost if the game is closed.</summary>
    public static void AddRewardCache(Prize prize) => UpdateCache(prize, static (stored, count) => stored + count);

    /// <summary>Deletes the stored prize of the lucky wheel when the player receives it.</summary>
    public static void ReduceRewardCache(Prize prize) => UpdateCache(prize, static (stored, count) => Math.Max(stored - count, 0));

    /// <summary>Called at the start of the game. If the game was closed while the lucky wheel was turning, the player gets the stored prize now.</summary>
    public static void CheckWheelGift()
    {
        var prizes = Cache.Value.GetPrizes();
        if (prizes.Length == 0) return;
        // The prize is deleted from the cache and given to the player in the same frame. Both are saved together, so it is neither lost nor given twice.
        Cache.Value = new();
        Prize.Give(PropStatisticsData.RewardLocation.daily_sign, prizes);
    }

    /// <param name="update">Returns the new amount for a stored amount and the amount in <paramref name="prize"/>.</param>
    private static void UpdateCache(Prize prize, Func<int, int, int> update)
    {
        var cached = Cache.Value;
        cached.Coins = Update(cached.Coins, PrizeKind.Coins);
        cached.Hint1Count = Update(cached.Hint1Count, PrizeKind.NormalHints);
        cached.Hint2Count = Update(cached.Hint2Count, PrizeKind.SpecificHints);
        cached.Hint3Count = Update(cached.Hint3Count, PrizeKind.MultiHints);
        cached.Hint1SaleDuration = Update(cached.Hint1SaleDuration, PrizeKind.NormalHalfPrice);
        cached.Hint2SaleDuration = Update(cached.Hint2SaleDuration, PrizeKind.SpecificHalfPrice);
        cached.Hint3SaleDuration = Update(cached.Hint3SaleDuration, PrizeKind.MultiHalfPrice);
        Cache.Value = cached;

        int Update(int stored, PrizeKind kind) => update(stored, prize.Kind == kind ? prize.Count : 0);
    }
}
