namespace Quillet.Game;

/// <summary>A time in which one kind of hint costs less.</summary>
public sealed class PropSale
{
    public int propType;
    /// <summary>By which the price is multiplied: 0.5 is half price.</summary>
    public float discount;
    public int durationMinutes;
    /// <summary>A moment: on the wall an hour can be missing, or come twice.</summary>
    public DateTimeOffset endTime;
}

/// <summary>The sales of hints. Those of one kind follow each other, so that none is lost.</summary>
public sealed class PropSaleManager(SkillData hints)
{
    private const string AllPropSaleItem = nameof(AllPropSaleItem);

    private List<PropSale> allPropSale = [];

    /// <summary>Older versions kept only the end of a half-price period for each kind.</summary>
    public void Init()
    {
        if (UPlayerPrefs.HasKey(AllPropSaleItem))
        {
            allPropSale = UPlayerPrefs.GetObject<List<PropSale>>(AllPropSaleItem, []);
            allPropSale.RemoveAll(static sale => sale is null);
            return;
        }
        TakeOver(PropType.multiHint, hints.MultiHintHalfTime);
        TakeOver(PropType.specificHint, hints.SpecificHintHalfTime);
        TakeOver(PropType.normalHint, hints.HintHalfTime);
        SaveAllPropSale(allPropSale);
    }

    /// <summary>It begins when the last one of its kind ends, or now.</summary>
    public void AddPropSale(PropType propType, float discount, int durationMinutes)
    {
        var end = Stage.Clock.UtcNow + GetTimeLeft(propType) + TimeSpan.FromMinutes(durationMinutes);
        allPropSale.Add(new() { propType = (int)propType, discount = discount, durationMinutes = durationMinutes, endTime = end });
        SaveAllPropSale(allPropSale);
    }

    /// <summary>That of the sale that runs, 1 without one.</summary>
    public float GetPropDiscount(PropType propType) => getFirstSaleItem(propType)?.discount ?? 1;

    /// <summary>The end of the last sale of the kind, on the player's wall; the smallest date when there is none.</summary>
    public DateTime CheckToGetSaleEndTime(PropType propType) => GetTimeLeft(propType) is { Ticks: > 0 } left ? XUtils.GetTimeAgo(-left) : DateTime.MinValue;

    /// <summary>Until the last sale of the kind ends; none without one.</summary>
    public TimeSpan GetTimeLeft(PropType propType)
    {
        var now = Stage.Clock.UtcNow;
        if (getFirstSaleItem(propType) is not { } first) return TimeSpan.Zero;
        if (first.endTime <= now) DropEnded(propType, now);
        // A clock that went ahead has put it off. Old periods were counted in whole minutes.
        else if (first.endTime - now - TimeSpan.FromMinutes(first.durationMinutes) is { TotalMinutes: > 1 } ahead) BeginEarlier(propType, ahead);
        return getLastSaleItem(propType)?.endTime - now ?? TimeSpan.Zero;
    }

    public bool IsDuringSale(PropType propType) => GetTimeLeft(propType) > TimeSpan.Zero;

    public void SaveAllPropSale(List<PropSale> list) => UPlayerPrefs.SetObject(AllPropSaleItem, list);

    public PropSale? getFirstSaleItem(PropType propType)
    {
        foreach (var sale in allPropSale)
            if (sale.propType == (int)propType) return sale;
        return null;
    }

    public PropSale? getLastSaleItem(PropType propType)
    {
        for (var i = allPropSale.Count - 1; i >= 0; i--)
            if (allPropSale[i].propType == (int)propType) return allPropSale[i];
        return null;
    }

    private void BeginEarlier(PropType propType, TimeSpan time)
    {
        foreach (var sale in allPropSale)
            if (sale.propType == (int)propType) sale.endTime -= time;
        SaveAllPropSale(allPropSale);
    }

    private void DropEnded(PropType propType, DateTimeOffset now)
    {
        allPropSale.RemoveAll(sale => sale.propType == (int)propType && sale.endTime <= now);
        SaveAllPropSale(allPropSale);
    }

    private void TakeOver(PropType propType, DateTime endTime)
    {
        var left = -XUtils.GetTimeSince(endTime);
        if (left > TimeSpan.Zero)
            allPropSale.Add(new()
            {
                propType = (int)propType, discount = 0.5f, durationMinutes = (int)left.TotalMinutes, endTime = Stage.Clock.UtcNow + left,
            });
    }
}
