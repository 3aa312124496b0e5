namespace Quillet.Game;

/// <summary>What the shop has, and what the player bought there.</summary>
public sealed class PurchaseData : IData
{
    public Dictionary<string, IapServerPruduct> ServerProductList { get; } = [];
    /// <summary>How often each product was bought, the first one first.</summary>
    public OrderedDictionary<string, int> PurchasedItems { get; } = [];

    // How many periods of half-priced hints were bought
    public int PurchaseHalfHourTimes { get; set => CPlayerPrefs.SetInt(PrefKeys.PurchasedHalfHoursHalfHint, field = value); } =
        CPlayerPrefs.GetInt(PrefKeys.PurchasedHalfHoursHalfHint);
    public int PurchaseOneHourTimes { get; set => CPlayerPrefs.SetInt(PrefKeys.PurchasedOneHoursHalfHint, field = value); } =
        CPlayerPrefs.GetInt(PrefKeys.PurchasedOneHoursHalfHint);

    /// <summary>Which of several shops the player sees.</summary>
    public string GroupId => "";
    public bool LimitSaleIsActive => false;

    public void Initilize() { }
}
