namespace Quillet.Game;

/// <summary>
/// Coins that a win has brought. They are stored before the win dialog opens, and paid during its animations. So the player gets them exactly once,
/// however the dialog ends.
/// </summary>
public sealed class WinCoins(PropStatisticsData.RewardLocation source)
{
    /// <summary>The number of coins that the last win of a new level has brought. Replayed levels don't change this.</summary>
    public int Won { get; private set; }

    /// <summary>The coins that the player hasn't received yet.</summary>
    public int Pending { get; private set; }

    /// <summary>
    /// Stores the coins. Call this in the same frame in which the next level is unlocked, so that a crash can't separate the two.
    /// </summary>
    public void Store(int coins)
    {
        Won = coins;
        Pending = coins;
        Data.CurrencyData.AddPending(coins);
        Data.PropStatisticsData.AddReward(source, coins: coins, isInGame: 1, level: Data.LevelData.CurrentAbsLevel);
    }

    /// <summary>Adds the coins to the coin balance, unless this has already happened.</summary>
    public void Pay()
    {
        var coins = Pending;
        Pending = 0;
        if (coins > 0) Data.CurrencyData.CreditPending(coins);
    }
}
