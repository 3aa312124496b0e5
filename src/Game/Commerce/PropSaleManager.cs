namespace Quillet.Game;

/// <summary>A time in which one kind of hint costs less.</summary>
public sealed class PropSale
{
    public int propType;
    /// <summary>By which the price is multiplied: 0.5 is half price.</summary>
    public float discount;
    public int durationMinutes;
    public DateTime endTime;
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
        var (now, last) = (Stage.Clock.Now, CheckToGetSaleEndTime(propType));
        var start = last > now ? last : now;
        allPropSale.Add(new() { propType = (int)propType, discount = discount, durationMinutes = durationMinutes, endTime = start.AddMinutes(durationMinutes) });
        SaveAllPropSale(allPropSale);
    }

    /// <summary>That of the sale that runs, 1 without one.</summary>
    public float GetPropDiscount(PropType propType) => getFirstSaleItem(propType)?.discount ?? 1;

    /// <summary>The end of the last sale of the kind; the smallest date when there is none.</summary>
    public DateTime CheckToGetSaleEndTime(PropType propType)
    {
        if (getFirstSaleItem(propType)?.endTime <= Stage.Clock.Now) DropEnded(propType, Stage.Clock.Now);
        return getLastSaleItem(propType)?.endTime ?? DateTime.MinValue;
    }

    public bool IsDuringSale(PropType propType) => CheckToGetSaleEndTime(propType) > Stage.Clock.Now;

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

    private void DropEnded(PropType propType, DateTime now)
    {
        allPropSale.RemoveAll(sale => sale.propType == (int)propType && sale.endTime <= now);
        SaveAllPropSale(allPropSale);
    }

    private void TakeOver(PropType propType, DateTime endTime)
    {
        var left = endTime - Stage.Clock.Now;
        if (left > TimeSpan.Zero) allPropSale.Add(new() { propType = (int)propType, discount = 0.5f, durationMinutes = (int)left.TotalMinutes, endTime = endTime });
    }
}
