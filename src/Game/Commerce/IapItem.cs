namespace Quillet.Game;

/// <summary>A product of the shop.</summary>
public sealed class IapItem
{
    // Of piggy banks; numbers as the shop's table writes them.
    /// <summary>From so many coins on it holds more than a little.</summary>
    public string piggybankadjustcoins = "";
    public string piggybanklimitcoins = "";
    /// <summary>How many levels lie between two settlements of a full one: "3,5,8".</summary>
    public string settlementinterval = "";
}
