namespace Quillet.Game;

/// <summary>What a gift holds. Sales are in minutes.</summary>
public sealed class UserConfigDailyGiftItem
{
    private const int FirstMultiHints = 3;

    public int Coins;
    public int WheelTimes;
    public int Hint1Count;
    public int Hint2Count;
    public int Hint3Count;
    public bool Hint3Unlock;
    public int Hint1SaleDuration;
    public int Hint2SaleDuration;
    public int Hint3SaleDuration;

    /// <summary>All of it but turns of the wheel, which bring something of their own.</summary>
    public Prize[] GetPrizes() =>
        Prize.CreateAll(Coins, Hint1Count, Hint2Count, Hint3Count + (Hint3Unlock ? FirstMultiHints : 0), Hint1SaleDuration, Hint2SaleDuration, Hint3SaleDuration);
}
