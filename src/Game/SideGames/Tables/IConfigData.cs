namespace Quillet.Game.SideGames;

/// <summary>A table or a set of boards that the service can update.</summary>
public interface IConfigData
{
    /// <summary>Applies a downloaded update. Returns false, and changes nothing, if it is invalid.</summary>
    bool OnLoadSuccess(string text);

    void OnLoadError(string error);
}

/// <summary>The data that the service can update. The values are the ids in the service's list of versions.</summary>
public enum TileHotFixDataEnum
{
    TileLevelConfig = 1, TileOpenConfig, Tile3DLevelMap, TileGameLevelAsset, BlockJourneyLevel, BlockPool, BlockGenerateLogic, BlockLevel,
}

public static class TileConst
{
    public const string configPath = "TileConfig/";
    public const string versionFileName = "tile_version.txt";

    public static readonly IReadOnlyDictionary<TileHotFixDataEnum, string> hotfixFileNames = new Dictionary<TileHotFixDataEnum, string>
    {
        [TileHotFixDataEnum.TileLevelConfig] = "tile_level_config.txt",
        [TileHotFixDataEnum.TileOpenConfig] = "tile_open_config.txt",
        [TileHotFixDataEnum.Tile3DLevelMap] = "tile_3d_level_map.txt",
        [TileHotFixDataEnum.TileGameLevelAsset] = "tile_game_level_asset.txt",
        [TileHotFixDataEnum.BlockJourneyLevel] = "block_journey_level.txt",
        [TileHotFixDataEnum.BlockPool] = "block_pool.txt",
        [TileHotFixDataEnum.BlockGenerateLogic] = "block_generate_logic.txt",
        [TileHotFixDataEnum.BlockLevel] = "block_level.txt",
    };
}
