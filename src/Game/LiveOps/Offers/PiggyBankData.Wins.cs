namespace Quillet.Game;

// How each win puts coins into the coin jar, and when the player then sees the jar.
public sealed partial class PiggyBankData
{
    /// <summary>Returns whether a win puts coins into the coin jar.</summary>
    /// <param name="isNewestLevel">Whether the player has won the newest level, or a level of the tournament.</param>
    public bool ShouldSettle(bool isNewestLevel)
    {
        if (!IsActive || !isNewestLevel || MainOffer is not { } offer) return false;
        if (!IsFull || offer.settlementinterval == "") return true;
        // A full jar is shown less and less often. The configuration lists how many levels to wait each time before the jar is shown again.
        var intervals = offer.settlementinterval.Split(',');
        var interval = intervals[Math.Clamp(FullPopuptimes - 1, 0, intervals.Length - 1)];
        return CountLevelsSince(AccountAnimationLevel) >= ParseNumber(interval);
    }

    /// <summary>Puts the coins for a win into the coin jar. Coins that don't fit are lost.</summary>
    public Settlement Settle(int points)
    {
        FreezeOffers();
        AccountAnimationLevel = Data.LevelData.CurrentAbsLevel;
        CountPopup();
        var plannedCoins = ConvertToCoins(points);
        var addedCoins = Math.Clamp(Capacity - CurrencyBalance, 0, plannedCoins);
        var settlement = new Settlement(points, plannedCoins, CurrencyBalance, addedCoins);
        CurrencyBalance += addedCoins;
        return settlement;
    }

    /// <summary>
    /// Returns whether to offer the coin jar to the player after a win: when the jar has just become full, or some levels after it was last offered.
    /// </summary>
    public bool ShouldShowPopup(Settlement settlement)
    {
        if (CurrentState < State.AboveLimit) return false;
        var hasBecomeFull = IsFull && settlement.AddedCoins > 0;
        return hasBecomeFull || CountLevelsSince(AccountLevel) >= ParseNumber(MainOffer?.piggybankinterval);
    }

    /// <summary>Stores after which level the player was offered the coin jar.</summary>
    public void MarkAsOffered() => AccountLevel = Data.LevelData.CurrentAbsLevel;

    private int ConvertToCoins(int points)
    {
        var coinsPerPoint = XUtils.ParseFloatOrNull(MainOffer?.coinaccumulation) ?? 0;
        var maxCoinsPerWin = ParseNumber(MainOffer?.accumulationlimit) ?? 0;
        var coins = (int)MathF.Floor(coinsPerPoint * points);
        return Math.Max(Math.Min(coins, maxCoinsPerWin), 0);
    }

    private static int CountLevelsSince(int level)
    {
        var count = Data.LevelData.CurrentAbsLevel - level;
        // After the player has loaded a saved game with fewer levels from another computer, the count is negative. The player then doesn't have to wait.
        return count >= 0 ? count : int.MaxValue;
    }
}
