using Newtonsoft.Json;

namespace Quillet.Game;

/// <summary>A product of the store, with its price.</summary>
public sealed class IapServerPruduct
{
    public string id = "";
    public string productType = "0";
    public string productDollarPrice = "";

    /// <summary>The price in the player's currency, as formatted by the store. Empty if there is no store.</summary>
    public string productLocalizedPrice = "";

    public string productCoins = "0";

    /// <summary>The price that the player sees: the store's price, or the price in dollars if there is no store.</summary>
    [JsonIgnore]
    public string Price => productLocalizedPrice != "" ? productLocalizedPrice : $"${productDollarPrice}";

    /// <summary>Creates a shop item for this product. Used for products that aren't in the shop's table.</summary>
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
