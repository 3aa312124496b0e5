namespace Quillet.Game;

/// <summary>What the shop has, and what the player bought there.</summary>
public sealed class PurchaseData : IData
{
    public Dictionary<string, IapServerPruduct> ServerProductList { get; } = [];
    /// <summary>How often each product was bought, the first one first.</summary>
    public OrderedDictionary<string, int> PurchasedItems { get; } = [];

    public bool LimitSaleIsActive => false;

    public void Initilize() { }
}
