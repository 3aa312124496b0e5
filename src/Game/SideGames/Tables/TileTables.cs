using Quillet.Game.Blocks;
using Quillet.Game.Bowl;
using Quillet.Game.Tiles;

namespace Quillet.Game.SideGames;

/// <summary>All tables and boards of the puzzle games. The server can update them.</summary>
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

    /// <summary>The tables of the block game, including updates from the server.</summary>
    public BlockTables Blocks => new(blockPool.Rows, blockLogic.Rows, BlockLevels.LevelRows, BlockLevels.LoadBlockLevelById);

    /// <summary>Returns the table that an update from the server changes. Returns null if this version of the game doesn't know it.</summary>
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
