namespace Quillet.Game;

/// <summary>The kinds of hints. Stored sales contain their numbers.</summary>
public enum PropType { normalHint, specificHint, multiHint }

/// <summary>How many hints of one kind the player has, and what another one costs. Every change is stored at once.</summary>
public sealed class HintStock(PropSaleManager sales, PropType kind, int defaultPrice, string countKey, string legacyPriceKey, string economyPriceKey)
{
    public PropType Kind => kind;

    public int Count { get; set => CPlayerPrefs.SetInt(countKey, field = value); } = CPlayerPrefs.GetInt(countKey);

    /// <summary>The price for players who started under the old price list and keep it.</summary>
    public int LegacyPrice { get; set => CPlayerPrefs.SetInt(legacyPriceKey, field = value); } = CPlayerPrefs.GetInt(legacyPriceKey, defaultPrice);

    /// <summary>The price for all other players.</summary>
    public int EconomyPrice { get; set => UPlayerPrefs.SetInt(economyPriceKey, field = value); } = UPlayerPrefs.GetInt(economyPriceKey, defaultPrice);

    public bool UsesLegacyPrice { get; set; }

    /// <summary>The player's price without a sale.</summary>
    public int FullPrice => UsesLegacyPrice ? LegacyPrice : EconomyPrice;

    /// <summary>The price at this moment, with the discount of a running sale. Halves are rounded to the even number.</summary>
    public int Price => IsOnSale ? (int)MathF.Round(FullPrice * Discount) : FullPrice;

    /// <summary>The regular price, to which a reduced one is compared.</summary>
    public int ListPrice => DataHepler.IsOldHintPlayer() ? defaultPrice : EconomyPrice;

    /// <summary>The value in coins that reports give for a hint from the player's stock.</summary>
    public int FreeUseValue => IsOnSale ? (int)(Price / Discount) : FullPrice;

    public bool IsOnSale => sales.IsDuringSale(kind);

    /// <summary>The end of the last sale in the queue; <see cref="DateTime.MinValue"/> if there is none.</summary>
    public DateTime SaleEnd => sales.CheckToGetSaleEndTime(kind);

    public TimeSpan SaleTimeLeft => sales.GetTimeLeft(kind);

    /// <summary>The price is multiplied by this factor; 1 without a sale.</summary>
    public float Discount => sales.GetPropDiscount(kind);

    public void AddSale(float discount, int minutes) => sales.AddPropSale(kind, discount, minutes);
}
