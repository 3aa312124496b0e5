namespace Quillet.Game;

/// <summary>Counts hints and coins, together with the hints' value in coins. The fields are stored under these names.</summary>
public sealed class PropData
{
    // Hint 1 is the normal hint, 2 the specific hint, and 3 the multi hint.
    public int hint1;
    public int hint1coin;
    public int hint2;
    public int hint2coin;
    public int hint3;
    public int hint3coin;
    public int coin;

    /// <summary>The value of all hints at their full price.</summary>
    public int equivalent_coin_all;

    /// <param name="multi">Not used.</param>
    public void Add(int hint1, int hint2, int hint3, int coin, bool multi = false)
    {
        var hints = Data.SkillData;
        var normal = hints[PropType.normalHint];
        var specific = hints[PropType.specificHint];
        var multiHint = hints[PropType.multiHint];
        this.hint1 += hint1;
        hint1coin += hint1 * normal.Price;
        this.hint2 += hint2;
        hint2coin += hint2 * specific.Price;
        this.hint3 += hint3;
        hint3coin += hint3 * multiHint.Price;
        this.coin += coin;
        equivalent_coin_all += hint1 * normal.FullPrice + hint2 * specific.FullPrice + hint3 * multiHint.FullPrice;
    }
}

public enum PropId { Coin = 10000, Hint1, Hint2, Hint3 }

/// <summary>The argument of <see cref="GlobalEvents.GEUseProp"/>: which hint was used, how many, and what they cost.</summary>
public sealed record UsePropInfo(PropId propId, int spendCoin, int count);
