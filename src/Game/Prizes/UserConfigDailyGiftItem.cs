namespace Quillet.Game;

/// <summary>The content of a gift in the configuration. Hint 1 is the normal one, 2 the specific and 3 the multi hint.</summary>
public sealed class UserConfigDailyGiftItem
{
    /// <summary>The number of multi hints that the player receives when they are unlocked.</summary>
    private const int HintsOnUnlock = 3;

    public int Coins;
    public int WheelTimes;
    public int Hint1Count;
    public int Hint2Count;
    public int Hint3Count;
    public bool Hint3Unlock;
    // Minutes in which a hint costs half.
    public int Hint1SaleDuration;
    public int Hint2SaleDuration;
    public int Hint3SaleDuration;

    /// <summary>Returns the prizes without <see cref="WheelTimes"/>: the lucky wheel gives its prize itself.</summary>
    public Prize[] GetPrizes()
    {
        var multiHints = Hint3Count + (Hint3Unlock ? HintsOnUnlock : 0);
        return Prize.CreateAll(Coins, Hint1Count, Hint2Count, multiHints, Hint1SaleDuration, Hint2SaleDuration, Hint3SaleDuration);
    }
}
