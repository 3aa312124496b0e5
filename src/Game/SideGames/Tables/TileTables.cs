using Quillet.Game.Blocks;
using Quillet.Game.Bowl;
using Quillet.Game.Tiles;

namespace Quillet.Game.SideGames;

/// <summary>
/// The tables and boards that the puzzle games are played with. They begin as they ship, and take the service's changes. Each is read
/// when it is first asked for.
/// </summary>
public sealed class TileTables
{
    private readonly SheetData<BlockPool_Data> blockPool =
        new(Const.LocalBlockPoolConfig, static row => row.ID, BlockPool_Data.FindErrors, GlobalEvents.E_BlockGameLoadOnlineBlockPoolConfig);
    private readonly SheetData<BlockGenerateLogic_Data> blockLogic =
        new(Const.LocalBlockGenerateLogicConfig, static row => row.ID, BlockGenerateLogic_Data.FindErrors,
            GlobalEvents.E_BlockGameLoadOnlineBlockGenerateLogicConfig);

    public TileLevelData Levels { get; } = new();
    public SheetData<TileOpenConfig_Data> Weeks { get; } =
        new(Const.LocalTileOpenConfig, static row => row.Id, TileOpenConfig_Data.FindErrors, GlobalEvents.E_TileGameLoadOnlineOpenConfig);
    public TileGameLevelAssetData Boards { get; } = new();
    public Tile3DLevelMapData Layouts { get; } = new();
    public BlockLevelData BlockLevels { get; } = new();

    /// <summary>What a game of blocks is played with, as it stands now.</summary>
    public BlockTables Blocks => new(blockPool.Rows, blockLogic.Rows, BlockLevels.Rows, BlockLevels.LoadBlockLevelById);

    /// <summary>What takes the service's changes; none for a number that this version doesn't know.</summary>
    public IConfigData? FindConfigData(TileHotFixDataEnum type) => type switch
    {
        TileHotFixDataEnum.TileLevelConfig => Levels,
        TileHotFixDataEnum.TileOpenConfig => Weeks,
        TileHotFixDataEnum.Tile3DLevelMap => Layouts,
        TileHotFixDataEnum.TileGameLevelAsset => Boards,
        TileHotFixDataEnum.BlockJourneyLevel => BlockLevels.Levels,
        TileHotFixDataEnum.BlockPool => blockPool,
        TileHotFixDataEnum.BlockGenerateLogic => blockLogic,
        TileHotFixDataEnum.BlockLevel => BlockLevels.Boards,
        _ => null,
    };
}
