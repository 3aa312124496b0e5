namespace Quillet.Game;

public sealed partial class IapProductList
{
    /// <summary>The first with that id.</summary>
    public IapServerPruduct? GetProductById(string id) => listProduct.Find(product => product.id == id);
}
