namespace Quillet.Game;

/// <summary>The contents of a pack that the shop sells, as texts from the shop's table.</summary>
public sealed class HintProduct
{
    public string productCoins = "";
    public string productNormalHint = "", productSpecificHint = "", productMultiHint = "";

    /// <summary>
    /// How long the buyer gets hints at half price. A number close to 1 means an hour, any other text half an hour. Empty if the pack doesn't include
    /// this.
    /// </summary>
    public string productHalfHint = "";

    public bool LastsAnHour => Math.Abs((XUtils.ParseFloatOrNull(productHalfHint) ?? 0) - 1) < 0.1f;

    /// <summary>The discount on each kind of hint, in the format of <see cref="IapItem.GetHintSale"/>.</summary>
    public string productNormalHintSale = "", productSpecificHintSale = "", productMultiHintSale = "";
}

public sealed record HintProductSale(int Minutes, float Discount);
