namespace Quillet.Game;

/// <summary>A period in which hints of one kind are cheaper. The field names are stored, so they can't change.</summary>
public sealed class PropSale
{
    public int propType;

    /// <summary>The factor by which the price is multiplied: 0.5 means half price.</summary>
    public float discount;

    public int durationMinutes;

    /// <summary>When the sale ends. Stored with its offset from UTC, since local time changes by an hour twice a year.</summary>
    public DateTimeOffset endTime;
}

/// <summary>Manages the sales of hints. Sales of the same kind run one after the other, so the player gets the full time of each.</summary>
public sealed class PropSaleManager(SkillData hints)
{
    private const string SalesKey = "AllPropSaleItem";

    private List<PropSale> sales = [];

    /// <summary>Loads the stored sales. Older versions stored only until when each kind of hint costs half. This is converted into a sale.</summary>
    public void Init()
    {
        if (UPlayerPrefs.HasKey(SalesKey))
        {
            sales = UPlayerPrefs.GetObject<List<PropSale>>(SalesKey, []);
            sales.RemoveAll(static sale => sale is null);
            return;
        }
        AddOldSale(PropType.multiHint, hints.MultiHintHalfTime);
        AddOldSale(PropType.specificHint, hints.SpecificHintHalfTime);
        AddOldSale(PropType.normalHint, hints.HintHalfTime);
        SaveSales();
    }

    /// <summary>Adds a sale. It starts when the last sale for the same kind of hint ends, or now if there is none.</summary>
    public void AddPropSale(PropType propType, float discount, int durationMinutes)
    {
        var end = Stage.Clock.UtcNow + GetTimeLeft(propType) + TimeSpan.FromMinutes(durationMinutes);
        sales.Add(new() { propType = (int)propType, discount = discount, durationMinutes = durationMinutes, endTime = end });
        SaveSales();
    }

    /// <summary>Returns the factor for the price in the current sale, or 1 if there is no sale.</summary>
    public float GetPropDiscount(PropType propType) => FindCurrentSale(propType)?.discount ?? 1;

    /// <summary>Returns the local time at which the sales of one kind of hint end, or <see cref="DateTime.MinValue"/> if there is no sale.</summary>
    public DateTime CheckToGetSaleEndTime(PropType propType)
    {
        var timeLeft = GetTimeLeft(propType);
        return timeLeft > TimeSpan.Zero ? XUtils.GetTimeAgo(-timeLeft) : DateTime.MinValue;
    }

    /// <summary>Returns how much longer one kind of hint is on sale, or zero if there is no sale.</summary>
    public TimeSpan GetTimeLeft(PropType propType)
    {
        var now = Stage.Clock.UtcNow;
        UpdateSales(propType, now);
        var timeLeft = TimeSpan.Zero;
        // The sales of a kind are in the order of their ends. A loop allocates no memory, unlike a lambda: levels call this in every frame.
        foreach (var sale in sales)
            if (sale.propType == (int)propType) timeLeft = sale.endTime - now;
        return timeLeft;
    }

    public bool IsDuringSale(PropType propType) => GetTimeLeft(propType) > TimeSpan.Zero;

    private void SaveSales() => UPlayerPrefs.SetObject(SalesKey, sales);

    /// <summary>The sales of a kind run one after the other, so the first one is the current one.</summary>
    private PropSale? FindCurrentSale(PropType propType)
    {
        // A lambda would allocate memory in every frame.
        foreach (var sale in sales)
            if (sale.propType == (int)propType) return sale;
        return null;
    }

    /// <summary>Removes sales that have ended. If the current sale is still running, corrects its end.</summary>
    private void UpdateSales(PropType propType, DateTimeOffset now)
    {
        if (FindCurrentSale(propType) is not { } current) return;
        if (current.endTime <= now) RemoveEndedSales(propType, now);
        else CorrectEndTimes(propType, current, now);
    }

    /// <summary>
    /// Corrects sales that were added while the computer's clock was ahead. Such sales seem to start in the future and would end too late, so their
    /// end is changed to an earlier time.
    /// </summary>
    private void CorrectEndTimes(PropType propType, PropSale current, DateTimeOffset now)
    {
        var timeUntilStart = current.endTime - now - TimeSpan.FromMinutes(current.durationMinutes);
        // Differences of up to a minute are ignored, because the durations of sales from older versions are rounded down.
        if (timeUntilStart.TotalMinutes <= 1) return;
        foreach (var sale in sales)
            if (sale.propType == (int)propType) sale.endTime -= timeUntilStart;
        SaveSales();
    }

    private void RemoveEndedSales(PropType propType, DateTimeOffset now)
    {
        sales.RemoveAll(sale => sale.propType == (int)propType && sale.endTime <= now);
        SaveSales();
    }

    /// <summary>Adds a sale that an older version has stored.</summary>
    private void AddOldSale(PropType propType, DateTime endTime)
    {
        var timeLeft = -XUtils.GetTimeSince(endTime);
        if (timeLeft <= TimeSpan.Zero) return;
        sales.Add(new()
        {
            propType = (int)propType, discount = 0.5f, durationMinutes = (int)timeLeft.TotalMinutes, endTime = Stage.Clock.UtcNow + timeLeft,
        });
    }
}
