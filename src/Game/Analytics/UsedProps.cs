namespace Quillet.Game;

/// <summary>
/// Counts the hints and coins that the player has used, for <see cref="UserTrackManager"/>. The object is stored, so the names of the fields can't change.
/// </summary>
internal sealed class UsedProps
{
    public int type = 8;
    public long occurTime;
    public int paidPropCoinTotal, usePaidPropTimes, useFreePropTimes, useHint1Times, useHint2Times, useHint3Times;

    public int GetCount(PropId kind) => kind switch
    {
        PropId.Coin => paidPropCoinTotal,
        PropId.Hint1 => useHint1Times,
        PropId.Hint2 => useHint2Times,
        PropId.Hint3 => useHint3Times,
        _ => 0,
    };

    public void Add(UsePropInfo used)
    {
        if (used.propId == PropId.Coin) paidPropCoinTotal += used.count;
        else if (used.spendCoin < 1) useFreePropTimes++;
        else usePaidPropTimes++;
        if (used.propId == PropId.Hint1) useHint1Times++;
        else if (used.propId == PropId.Hint2) useHint2Times++;
        else if (used.propId == PropId.Hint3) useHint3Times++;
    }
}
