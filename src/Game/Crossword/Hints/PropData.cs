namespace Quillet.Game;

/// <summary>A count of hints and coins, with what the hints were worth. Stored under these names.</summary>
public sealed class PropData
{
    public int hint1;
    public int hint1coin;
    public int hint2;
    public int hint2coin;
    public int hint3;
    public int hint3coin;
    public int coin;
    /// <summary>The worth of the hints without any sale.</summary>
    public int equivalent_coin_all;

    public void Add(int hint1, int hint2, int hint3, int coin, bool multi = false)
    {
        var hints = Data.SkillData;
        var (one, two, three) = (hints[PropType.normalHint], hints[PropType.specificHint], hints[PropType.multiHint]);
        this.hint1 += hint1;
        hint1coin += hint1 * one.Price;
        this.hint2 += hint2;
        hint2coin += hint2 * two.Price;
        this.hint3 += hint3;
        hint3coin += hint3 * three.Price;
        this.coin += coin;
        equivalent_coin_all += hint1 * one.FullPrice + hint2 * two.FullPrice + hint3 * three.FullPrice;
    }
}

public enum PropId { Coin = 10000, Hint1, Hint2, Hint3 }

/// <summary>What was used, and the coins that it cost. Goes along with <see cref="GlobalEvents.GEUseProp"/>.</summary>
public sealed record UsePropInfo(PropId propId, int spendCoin, int count);
