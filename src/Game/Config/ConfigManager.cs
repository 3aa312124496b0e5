namespace Quillet.Game;

public sealed class ConfigManager : Component
{
    public void Init() { }

    /// <summary>When the tile games open. None are planned yet.</summary>
    public IReadOnlyList<TileOpenConfig_Data> GetTileOpenConfigs() => [];

    /// <summary>What the shop of the tile games says of a product; none is sold there yet.</summary>
    public TileShopConfig_Data? GetTileShopConfigByProductId(string id) => null;
}
