namespace Quillet.Game.Blocks;

/// <summary>The configuration of the block puzzle: the shapes, the levels with their boards, and which pieces the player gets.</summary>
/// <param name="logic">Decides which pieces the player gets. The first row that matches the score and the free space is used.</param>
/// <param name="loadBoard">Returns the board with a number as a text, or an empty text if there is none.</param>
public sealed class BlockTables(IReadOnlyList<BlockPool_Data> pool, IReadOnlyList<BlockGenerateLogic_Data> logic,
    IReadOnlyList<BlockJourneyLevel_Data> levels, Func<int, string> loadBoard)
{
    public PuzzleDataManager Puzzles { get; } = new(pool);

    private readonly BlockGenerateLogic_Data[][] logicByMode = [.. new[] { 0, 1 }.Select(mode => logic.Where(row => row.mode == mode).ToArray())];

    public IReadOnlyList<BlockGenerateLogic_Data> GetLogic(int mode) => logicByMode[mode];
    public BlockJourneyLevel_Data? FindLevel(int id) => levels.FirstOrDefault(row => row.ID == id);
    public string LoadBoard(int id) => loadBoard(id);
}
