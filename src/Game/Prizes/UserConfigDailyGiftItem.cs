namespace Quillet.Game;

/// <summary>
/// The contents of a gift. Hint 1 is the normal hint, hint 2 the specific one and hint 3 the multi hint. The field names are part of the stored JSON.
/// </summary>
public sealed class UserConfigDailyGiftItem
{
    /// <summary>A gift that unlocks the multi hint also contains this many of them.</summary>
    private const int HintsOnUnlock = 3;

    public int Coins;

    /// <summary>The number of spins of the lucky wheel in the gift.</summary>
    public int WheelTimes;

    public int Hint1Count;
    public int Hint2Count;
    public int Hint3Count;

    /// <summary>Whether the gift unlocks the multi hint.</summary>
    public bool Hint3Unlock;

    // The number of minutes in which each kind of hint costs half.
    public int Hint1SaleDuration;
    public int Hint2SaleDuration;
    public int Hint3SaleDuration;

    /// <summary>Returns the gift's prizes, except spins of the lucky wheel. The wheel gives its prizes itself.</summary>
    public Prize[] GetPrizes()
    {
        var multiHints = Hint3Count + (Hint3Unlock ? HintsOnUnlock : 0);
        return Prize.CreateAll(Coins, Hint1Count, Hint2Count, multiHints, Hint1SaleDuration, Hint2SaleDuration, Hint3SaleDuration);
    }
}
