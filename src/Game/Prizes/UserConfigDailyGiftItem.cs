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

    /// <summary>Creates a gift from amounts by reward id. The amount of a half-price reward is its duration in minutes.</summary>
    public static UserConfigDailyGiftItem FromRewards(IReadOnlyDictionary<int, int> rewards)
    {
        return new()
        {
            Coins = GetCount(PrizeKind.Coins),
            WheelTimes = rewards.GetValueOrDefault(Prize.WheelSpinId),
            Hint1Count = GetCount(PrizeKind.NormalHints),
            Hint2Count = GetCount(PrizeKind.SpecificHints),
            Hint3Count = GetCount(PrizeKind.MultiHints),
            Hint1SaleDuration = GetCount(PrizeKind.NormalHalfPrice),
            Hint2SaleDuration = GetCount(PrizeKind.SpecificHalfPrice),
            Hint3SaleDuration = GetCount(PrizeKind.MultiHalfPrice),
        };

        int GetCount(PrizeKind kind) => rewards.GetValueOrDefault(Prize.GetId(kind));
    }

    /// <summary>Returns the gift's prizes, except spins of the lucky wheel. The wheel gives its prizes itself.</summary>
    public Prize[] GetPrizes()
    {
        var multiHints = Hint3Count + (Hint3Unlock ? HintsOnUnlock : 0);
        return Prize.CreateAll(Coins, Hint1Count, Hint2Count, multiHints, Hint1SaleDuration, Hint2SaleDuration, Hint3SaleDuration);
    }

    /// <summary>Returns the gift's contents for a report, with their names and amounts.</summary>
    public Dictionary<string, string> CreateReport()
    {
        (string Name, int Count)[] contents =
        [
            ("gold", Coins),
            ("turntable", WheelTimes),
            ("hint1", Hint1Count),
            ("hint2", Hint2Count),
            ("hint3", Hint3Count),
            ("hint1sale", Hint1SaleDuration),
            ("hint2sale", Hint2SaleDuration),
            ("hint3sale", Hint3SaleDuration),
        ];
        var report = contents.Where(static content => content.Count > 0)
            .ToDictionary(static content => content.Name, static content => $"{content.Count}");
        if (Hint3Unlock) report["Hint3Unlock"] = "true";
        return report;
    }
}
