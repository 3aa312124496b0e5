using Quillet.Game.Blocks;

namespace Quillet.Game;

// The tables of the blocks.
public sealed partial class ConfigManager
{
    private readonly SheetData<BlockPool_Data> blockPool = new(Const.LocalBlockPoolConfig, static row => row.ID, BlockPool_Data.Faults, GlobalEvents.E_BlockGameLoadOnlineBlockPoolConfig);
    private readonly SheetData<BlockGenerateLogic_Data> blockLogic =
        new(Const.LocalBlockGenerateLogicConfig, static row => row.ID, BlockGenerateLogic_Data.Faults, GlobalEvents.E_BlockGameLoadOnlineBlockGenerateLogicConfig);
    private readonly BlockLevelData blockLevels = new();

    /// <summary>What a game of blocks is played with, as it stands now.</summary>
    public BlockTables Blocks => new(blockPool.Rows, blockLogic.Rows, blockLevels.Rows, blockLevels.LoadBlockLevelById);
}
