namespace Quillet.Game;

public sealed class ConfigManager : Component
{
    public void Init() { }

    /// <summary>When the tile games open. None are planned yet.</summary>
    public IReadOnlyList<TileOpenConfig_Data> GetTileOpenConfigs() => [];
}
