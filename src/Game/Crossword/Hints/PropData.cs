using Newtonsoft.Json;

namespace Quillet.Game;

/// <summary>Counts the hints and coins that the player has received or used, and the value of these hints in coins.</summary>
public sealed class PropData
{
    [JsonProperty("hint1")]
    public int NormalHints;

    [JsonProperty("hint1coin")]
    public int NormalHintValue;

    [JsonProperty("hint2")]
    public int SpecificHints;

    [JsonProperty("hint2coin")]
    public int SpecificHintValue;

    [JsonProperty("hint3")]
    public int MultiHints;

    [JsonProperty("hint3coin")]
    public int MultiHintValue;

    [JsonProperty("coin")]
    public int Coins;

    /// <summary>The value of all these hints in coins, without discounts.</summary>
    [JsonProperty("equivalent_coin_all")]
    public int FullPriceOfHints;

    public void Add(int normalHints, int specificHints, int multiHints, int coins)
    {
        var normal = Data.SkillData[PropType.normalHint];
        var specific = Data.SkillData[PropType.specificHint];
        var multiple = Data.SkillData[PropType.multiHint];

        NormalHints += normalHints;
        SpecificHints += specificHints;
        MultiHints += multiHints;
        Coins += coins;

        NormalHintValue += normalHints * normal.Price;
        SpecificHintValue += specificHints * specific.Price;
        MultiHintValue += multiHints * multiple.Price;
        FullPriceOfHints += normalHints * normal.FullPrice + specificHints * specific.FullPrice + multiHints * multiple.FullPrice;
    }
}

public enum PropId { Coin = 10000, Hint1, Hint2, Hint3 }

/// <summary>The argument of the event <see cref="GlobalEvents.GEUseProp"/>: which hint was used, how many, and what they cost.</summary>
public sealed record UsePropInfo(PropId propId, int spendCoin, int count);
