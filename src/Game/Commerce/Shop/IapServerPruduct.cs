using Newtonsoft.Json;

namespace Quillet.Game;

/// <summary>Something that can be bought, and its price.</summary>
public sealed class IapServerPruduct
{
    public string id = "";
    public string productType = "0";
    public string productDollarPrice = "";
    /// <summary>As a store writes it for the player; empty without one.</summary>
    public string productLocalizedPrice = "";
    public string productCoins = "0";

    /// <summary>What the player reads.</summary>
    [JsonIgnore]
    public string Price => productLocalizedPrice != "" ? productLocalizedPrice : $"${productDollarPrice}";

    /// <summary>For products that no catalogue has.</summary>
    public IapItem ConvertToIapItem() => new()
    {
        productId = id, productType = productType, productDollarPrice = productDollarPrice, productPrice = Price, productCoins = productCoins,
    };
}

public sealed partial class IapProductList
{
    public List<IapServerPruduct> listProduct = [];

    /// <summary>By id. Of several with one id the first counts.</summary>
    public Dictionary<string, IapServerPruduct> ConvertToDictionary() =>
        listProduct.DistinctBy(static product => product.id).ToDictionary(static product => product.id);
}
