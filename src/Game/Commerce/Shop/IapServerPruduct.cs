using Newtonsoft.Json;

namespace Quillet.Game;

/// <summary>A product of the store, with its price.</summary>
public sealed class IapServerPruduct
{
    public string id = "";
    public string productType = "0";
    public string productDollarPrice = "";

    /// <summary>The price in the player's currency, as the store formats it. Empty without a store.</summary>
    public string productLocalizedPrice = "";

    public string productCoins = "0";

    /// <summary>The price that the player sees.</summary>
    [JsonIgnore]
    public string Price => productLocalizedPrice != "" ? productLocalizedPrice : $"${productDollarPrice}";

    /// <summary>Creates an item for a product that isn't in the shop's table.</summary>
    public IapItem ConvertToIapItem() => new()
    {
        productId = id, productType = productType, productDollarPrice = productDollarPrice, productPrice = Price, productCoins = productCoins,
    };
}

public sealed partial class IapProductList
{
    public List<IapServerPruduct> listProduct = [];

    /// <summary>Returns the products by id. If several have the same id, the first one is used.</summary>
    public Dictionary<string, IapServerPruduct> ConvertToDictionary() =>
        listProduct.DistinctBy(static product => product.id).ToDictionary(static product => product.id);
}
