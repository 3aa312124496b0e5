namespace Quillet.Game.Blocks;

/// <summary>All shapes in all their turns.</summary>
public sealed class PuzzleDataManager
{
    private const int Turns = 4;

    private readonly Dictionary<int, PuzzleData> mAllPuzzles = [];

    public PuzzleDataManager(IReadOnlyList<BlockPool_Data> rows)
    {
        foreach (var row in rows)
        {
            var layouts = new List<bool[,]> { PuzzleData.Read(row.layout)! };
            while (layouts.Count < Turns && PuzzleData.RotateLayout(layouts[^1]) is var next && !PuzzleData.IsSameLayout(next, layouts[0])) layouts.Add(next);
            foreach (var (turns, layout) in layouts.Index()) mAllPuzzles.Add(AllPuzzlesKey(row.ID, turns), new(this, row, layout, turns, layouts.Count));
        }
        AllPuzzles = [.. mAllPuzzles.Values];
        UnlockPuzzle = [.. AllPuzzles.Where(static puzzle => !puzzle.IsAlienPuzzle).OrderBy(static puzzle => !puzzle.IsBasePuzzle)];
    }

    public PuzzleData[] AllPuzzles { get; }
    /// <summary>Those that are dealt; shapes as they stand in the table come first.</summary>
    public PuzzleData[] UnlockPuzzle { get; }

    public static int AllPuzzlesKey(int id, int rotateTimes) => id * 10 + rotateTimes;

    public PuzzleData? GetPuzzle(int id, int rotateTimes) => GetPuzzle(AllPuzzlesKey(id, rotateTimes));

    public PuzzleData? GetPuzzle(int uniqueId)
    {
        if (mAllPuzzles.TryGetValue(uniqueId, out var puzzle)) return puzzle;
        Log.Warn($"GetRotatedPuzzle with ID {uniqueId} return null!");
        return null;
    }
}
