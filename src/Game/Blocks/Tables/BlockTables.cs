namespace Quillet.Game.Blocks;

/// <summary>All that the rules read: shapes, how they are chosen, levels and their boards. Games that are played side by side share it.</summary>
/// <param name="logic">How pieces are chosen, in the order in which the rows are tried.</param>
/// <param name="loadBoard">The board with a number; an empty text where there is none.</param>
public sealed class BlockTables(IReadOnlyList<BlockPool_Data> pool, IReadOnlyList<BlockGenerateLogic_Data> logic,
    IReadOnlyList<BlockJourneyLevel_Data> levels, Func<int, string> loadBoard)
{
    public PuzzleDataManager Puzzles { get; } = new(pool);

    private readonly BlockGenerateLogic_Data[][] byMode = [.. new[] { 0, 1 }.Select(mode => logic.Where(row => row.mode == mode).ToArray())];

    public IReadOnlyList<BlockGenerateLogic_Data> GetBlockGenerateLogicByMode(int mode) => byMode[mode];
    public BlockJourneyLevel_Data? GetBlockJourneyLevelById(int id) => levels.FirstOrDefault(row => row.ID == id);
    public string LoadBlockLevelById(int id) => loadBoard(id);
}
