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
    public Prize[] Prizes() =>
    [
        .. new Prize[]
        {
            new(PrizeKind.Coins, Coins),
            new(PrizeKind.NormalHints, Hint1Count), new(PrizeKind.SpecificHints, Hint2Count), new(PrizeKind.MultiHints, Hint3Count + (Hint3Unlock ? FirstMultiHints : 0)),
            new(PrizeKind.NormalHalfPrice, Hint1SaleDuration), new(PrizeKind.SpecificHalfPrice, Hint2SaleDuration), new(PrizeKind.MultiHalfPrice, Hint3SaleDuration),
        }.Where(static prize => prize.Count > 0),
    ];
}
