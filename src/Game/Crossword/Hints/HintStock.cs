namespace Quillet.Game;

/// <summary>The kinds of hints, as sales name them.</summary>
public enum PropType { normalHint, specificHint, multiHint }

/// <summary>One kind of hint: how many the player has for free, and what one costs. Every change is stored at once.</summary>
public sealed class HintStock(PropSaleManager sales, PropType kind, int usualPrice, string countKey, string costKey, string economyKey)
{
    public PropType Kind => kind;

    public int Count { get; set => CPlayerPrefs.SetInt(countKey, field = value); } = CPlayerPrefs.GetInt(countKey);

    /// <summary>What players who keep the prices of old pay.</summary>
    public int LegacyPrice { get; set => CPlayerPrefs.SetInt(costKey, field = value); } = CPlayerPrefs.GetInt(costKey, usualPrice);
    /// <summary>What all others pay.</summary>
    public int EconomyPrice { get; set => UPlayerPrefs.SetInt(economyKey, field = value); } = UPlayerPrefs.GetInt(economyKey, usualPrice);
    public bool UsesLegacyPrice { get; set; }

    public int FullPrice => UsesLegacyPrice ? LegacyPrice : EconomyPrice;
    /// <summary>With a running sale taken off; halves go to the even neighbour.</summary>
    public int Price => IsOnSale ? (int)MathF.Round(FullPrice * Discount) : FullPrice;
    /// <summary>What a sale is measured against.</summary>
    public int ListPrice => DataHepler.IsOldHintPlayer() ? usualPrice : EconomyPrice;
    /// <summary>What a free hint is worth when it is used.</summary>
    public int FreeUseValue => IsOnSale ? (int)(Price / Discount) : FullPrice;

    public bool IsOnSale => sales.IsDuringSale(kind);
    /// <summary>The end of the last sale that is queued; the smallest date when there is none.</summary>
    public DateTime SaleEnd => sales.CheckToGetSaleEndTime(kind);
    public TimeSpan SaleTimeLeft => sales.GetTimeLeft(kind);
    /// <summary>By which the price is multiplied.</summary>
    public float Discount => sales.GetPropDiscount(kind);

    public void AddSale(float discount, int minutes) => sales.AddPropSale(kind, discount, minutes);
}
