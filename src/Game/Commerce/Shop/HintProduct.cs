namespace Quillet.Game;

/// <summary>What a pack contains, as texts from the shop's table.</summary>
public sealed class HintProduct
{
    public string productCoins = "";
    public string productNormalHint = "", productSpecificHint = "", productMultiHint = "";

    /// <summary>The time for which hints cost half: about 1 for an hour, any other text for half an hour, empty for none.</summary>
    public string productHalfHint = "";

    public bool LastsAnHour => Math.Abs((XUtils.ParseFloatOrNull(productHalfHint) ?? 0) - 1) < 0.1f;

    /// <summary>Sales for each kind of hint, in the format of <see cref="IapItem.GetHintSale"/>.</summary>
    public string productNormalHintSale = "", productSpecificHintSale = "", productMultiHintSale = "";
}

public sealed record HintProductSale(int Minutes, float Discount);
