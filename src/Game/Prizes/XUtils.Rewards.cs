namespace Quillet.Game;

public static partial class XUtils
{
    private static ObjectPrefData<UserConfigDailyGiftItem> Cache => Data.PlayerData.RewardCacheData;

    /// <summary>Writes a wheel's prize down before the wheel turns. Hints at half price count in minutes.</summary>
    public static void AddRewardCache(int coin, int hint1, int hint2, int hint3, int hint1sale, int hint2sale, int hint3sale)
    {
        var prize = Cache.Value;
        prize.Coins += coin;
        prize.Hint1Count += hint1;
        prize.Hint2Count += hint2;
        prize.Hint3Count += hint3;
        prize.Hint1SaleDuration += hint1sale;
        prize.Hint2SaleDuration += hint2sale;
        prize.Hint3SaleDuration += hint3sale;
        Cache.Value = prize;
    }

    /// <summary>Takes out what the player has been given.</summary>
    public static void ReduceRewardCache(int coin, int hint1, int hint2, int hint3, int hint1sale, int hint2sale, int hint3sale)
    {
        var prize = Cache.Value;
        prize.Coins = Math.Max(prize.Coins - coin, 0);
        prize.Hint1Count = Math.Max(prize.Hint1Count - hint1, 0);
        prize.Hint2Count = Math.Max(prize.Hint2Count - hint2, 0);
        prize.Hint3Count = Math.Max(prize.Hint3Count - hint3, 0);
        prize.Hint1SaleDuration = Math.Max(prize.Hint1SaleDuration - hint1sale, 0);
        prize.Hint2SaleDuration = Math.Max(prize.Hint2SaleDuration - hint2sale, 0);
        prize.Hint3SaleDuration = Math.Max(prize.Hint3SaleDuration - hint3sale, 0);
        Cache.Value = prize;
    }

    /// <summary>Pays a wheel's prize that an earlier run was too short for.</summary>
    public static void CheckWheelGift()
    {
        var prizes = Cache.Value.GetPrizes();
        if (prizes.Length == 0) return;
        // Nothing is stored before the frame ends: both or neither.
        Cache.Value = new();
        Prize.Give(PropStatisticsData.RewardLocation.daily_sign, prizes);
    }
}
