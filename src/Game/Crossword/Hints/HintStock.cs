namespace Quillet.Game;

/// <summary>The kinds of hints. Their numeric values are stored with sales, so they must not change.</summary>
public enum PropType { normalHint, specificHint, multiHint }

/// <summary>The number of hints of one kind that the player has, and their price. Every change is stored at once.</summary>
public sealed class HintStock(PropSaleManager sales, PropType kind, int defaultPrice, string countKey, string legacyPriceKey, string economyPriceKey)
{
    public int Count { get; set => CPlayerPrefs.SetInt(countKey, field = value); } = CPlayerPrefs.GetInt(countKey);

    /// <summary>The price for players who started with the old price list and keep it.</summary>
    public int LegacyPrice { get; set => CPlayerPrefs.SetInt(legacyPriceKey, field = value); } = CPlayerPrefs.GetInt(legacyPriceKey, defaultPrice);

    /// <summary>The price for players who don't use the old price list.</summary>
    public int EconomyPrice { get; set => UPlayerPrefs.SetInt(economyPriceKey, field = value); } = UPlayerPrefs.GetInt(economyPriceKey, defaultPrice);

    public bool UsesLegacyPrice { get; set; }

    /// <summary>
    /// The price for this player without the discount of a sale. <see cref="AppsflyerManager.SetHintPriceFactor"/> calculates and stores new prices from it.
    /// </summary>
    public int FullPrice => UsesLegacyPrice ? LegacyPrice : EconomyPrice;

    /// <summary>
    /// What the player pays, and what the hint's button shows. Includes the discount of a sale. A price such as 12.5 is rounded to the nearest even number.
    /// </summary>
    public int Price => IsOnSale ? (int)MathF.Round(FullPrice * Discount) : FullPrice;

    /// <summary>The regular price, with which a reduced price is compared.</summary>
    public int ListPrice => DataHepler.IsOldHintPlayer() ? defaultPrice : EconomyPrice;

    /// <summary>The value in coins that is reported when the player uses a hint that they already had, instead of paying for one.</summary>
    public int FreeUseValue => IsOnSale ? (int)(Price / Discount) : FullPrice;

    public bool IsOnSale => sales.IsDuringSale(kind);

    /// <summary>When the last planned sale of this hint ends; <see cref="DateTime.MinValue"/> if there is none.</summary>
    public DateTime SaleEnd => sales.CheckToGetSaleEndTime(kind);

    public TimeSpan SaleTimeLeft => sales.GetTimeLeft(kind);

    /// <summary>The factor by which a sale reduces the price; 1 without a sale.</summary>
    public float Discount => sales.GetPropDiscount(kind);

    public void AddSale(float discount, int minutes) => sales.AddPropSale(kind, discount, minutes);
}
