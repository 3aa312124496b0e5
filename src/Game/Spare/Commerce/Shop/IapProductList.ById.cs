namespace Quillet.Game;

public sealed partial class IapProductList
{
    /// <summary>Returns the first product with an id, or null.</summary>
    public IapServerPruduct? FindProduct(string id) => listProduct.Find(product => product.id == id);
}
