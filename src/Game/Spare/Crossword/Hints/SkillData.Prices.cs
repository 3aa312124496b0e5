namespace Quillet.Game;

// The prices and sales of each kind of hint. The game uses those of HintStock instead.
public sealed partial class SkillData
{
    /// <summary>The current price. Setting it only changes the price for players who keep the old price list.</summary>
    public int SpecificHintCost { get => specific.Price; set => specific.LegacyPrice = value; }

    // The regular prices, with which reduced prices are compared.
    public int NormalHintOriginalCost => normal.ListPrice;
    public int SpecificHintOriginalCost => specific.ListPrice;
    public int MultiHintOriginalCost => multi.ListPrice;

    // The values in coins that are reported when the player uses a hint that they already had.
    public int NormalHintUseCountCostValue => normal.FreeUseValue;
    public int SpecificUseCountHintCostValue => specific.FreeUseValue;
    public int MultiHintUseCountCostValue => multi.FreeUseValue;

    // Whether there is a sale now.
    public bool IsSpecificHintHalfTime() => specific.IsOnSale;
    public bool IsMultiHintHalfTime() => multi.IsOnSale;

    // When the last planned sale ends; DateTime.MinValue if there is none.
    public DateTime GetNormalHintSaleEndTime() => normal.SaleEnd;
    public DateTime GetSpecificHintSaleEndTime() => specific.SaleEnd;
    public DateTime GetMultiHintSaleEndTime() => multi.SaleEnd;

    // The factors by which a sale reduces the prices; 1 without a sale.
    public float GetNormalHintDiscount() => normal.Discount;
    public float GetSpecificHintDiscount() => specific.Discount;
    public float GetMultiHintDiscount() => multi.Discount;
}
