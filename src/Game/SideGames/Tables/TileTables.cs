using Quillet.Game.Blocks;
using Quillet.Game.Bowl;
using Quillet.Game.Tiles;

namespace Quillet.Game.SideGames;

/// <summary>
/// The tables and boards of the puzzle games. They ship with the game, and the service can update them. Each is loaded on first use.
/// </summary>
public sealed class TileTables
{
    private readonly UpdatableSheet<BlockPool_Data> blockPool =
        new(Const.LocalBlockPoolConfig, static row => row.ID, BlockPool_Data.FindErrors, GlobalEvents.E_BlockGameLoadOnlineBlockPoolConfig);
    private readonly UpdatableSheet<BlockGenerateLogic_Data> blockLogic =
        new(Const.LocalBlockGenerateLogicConfig, static row => row.ID, BlockGenerateLogic_Data.FindErrors,
            GlobalEvents.E_BlockGameLoadOnlineBlockGenerateLogicConfig);

    public TileLevelData Levels { get; } = new();
    public UpdatableSheet<TileOpenConfig_Data> Weeks { get; } =
        new(Const.LocalTileOpenConfig, static row => row.Id, TileOpenConfig_Data.FindErrors, GlobalEvents.E_TileGameLoadOnlineOpenConfig);
    public TileGameLevelAssetData Boards { get; } = new();
    public Tile3DLevelMapData Layouts { get; } = new();
    public BlockLevelData BlockLevels { get; } = new();

    /// <summary>The tables of the block game, with the updates that have arrived so far.</summary>
    public BlockTables Blocks => new(blockPool.Rows, blockLogic.Rows, BlockLevels.LevelRows, BlockLevels.LoadBlockLevelById);

    /// <summary>Returns the data that an update belongs to; null if this version of the game doesn't know the type.</summary>
    public IConfigData? FindConfigData(TileHotFixDataEnum type) => type switch
    {
        TileHotFixDataEnum.TileLevelConfig => Levels,
        TileHotFixDataEnum.TileOpenConfig => Weeks,
        TileHotFixDataEnum.Tile3DLevelMap => Layouts,
        TileHotFixDataEnum.TileGameLevelAsset => Boards,
        TileHotFixDataEnum.BlockJourneyLevel => BlockLevels.LevelUpdates,
        TileHotFixDataEnum.BlockPool => blockPool,
        TileHotFixDataEnum.BlockGenerateLogic => blockLogic,
        TileHotFixDataEnum.BlockLevel => BlockLevels.BoardUpdates,
        _ => null,
    };
}
