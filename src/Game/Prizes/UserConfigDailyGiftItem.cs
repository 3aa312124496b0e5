namespace Quillet.Game;

/// <summary>
/// The content of a gift, as JSON with these field names. Hint 1 is the normal hint, hint 2 the specific one and hint 3 the multi hint.
/// </summary>
public sealed class UserConfigDailyGiftItem
{
    /// <summary>How many multi hints the player receives when a gift unlocks them.</summary>
    private const int HintsOnUnlock = 3;

    public int Coins;

    /// <summary>The number of spins of the lucky wheel.</summary>
    public int WheelTimes;

    public int Hint1Count;
    public int Hint2Count;
    public int Hint3Count;

    /// <summary>Whether the gift unlocks the multi hint.</summary>
    public bool Hint3Unlock;

    // For how many minutes each kind of hint costs half.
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
