namespace Quillet.Game.SideGames;

/// <summary>Data that the server can update while the game is running, such as a table of levels.</summary>
public interface IConfigData
{
    /// <summary>Called when an update has been downloaded. Returns false if the update is invalid, and then ignores it.</summary>
    bool OnLoadSuccess(string text);

    void OnLoadError(string error);
}

/// <summary>The kinds of data that the server can update. The server uses the same numbers.</summary>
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
