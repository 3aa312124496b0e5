namespace Quillet.Game;

/// <summary>What a gift holds. Sales are in minutes.</summary>
public sealed class UserConfigDailyGiftItem
{
    public int Coins;
    public int WheelTimes;
    public int Hint1Count;
    public int Hint2Count;
    public int Hint3Count;
    public bool Hint3Unlock;
    public int Hint1SaleDuration;
    public int Hint2SaleDuration;
    public int Hint3SaleDuration;
}
