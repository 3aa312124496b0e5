namespace Quillet.Game;

// This part provides the products that the puzzle games sell.
public sealed partial class ConfigManager
{
    // The types of products in the shop's table.
    private const string ShopPack = "TileShop";
    private const string SingleProp = "TileSingleProp";

    private List<TileShopConfig_Data>? products;

    /// <summary>Returns all products that the puzzle games sell.</summary>
    public IReadOnlyList<TileShopConfig_Data> GetTileShopConfig() => products ??= SheetData.Load<TileShopConfig_Data>(Const.LocalTileShopConfig);

    public TileShopConfig_Data? GetTileShopConfigByProductId(string productId) => GetTileShopConfig().FirstOrDefault(row => row.ProductID == productId);

    /// <summary>Returns the packs that the current puzzle game offers in its shop.</summary>
    public List<TileShopConfig_Data> GetTileShopConfigInShop() =>
        [.. GetTileShopConfig().Where(static row => row.GiftType == ShopPack && row.ShowLocation == SideGames.PlayMode)];

    /// <summary>Returns the product that contains a single helper item, such as a shuffle; null if the item isn't for sale.</summary>
    public TileShopConfig_Data? GetTileShopConfigSinglePropByPropId(int propId) =>
        GetTileShopConfig().FirstOrDefault(row => row.GiftType == SingleProp && row.GiftContent == propId);
}
