namespace Quillet.Game.SideGames;

/// <summary>A table or a set of boards that the service may change.</summary>
public interface IConfigData
{
    /// <summary>Takes what was downloaded. Answers false, and changes nothing, when it can't be read or played.</summary>
    bool OnLoadSuccess(string text);
    void OnLoadError(string error);
}

/// <summary>What the service may change, by the numbers in its list of versions.</summary>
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
