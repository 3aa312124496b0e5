namespace Quillet.Game.Blocks;

/// <summary>Contains all pieces: every shape in all its rotations.</summary>
public sealed class PuzzleDataManager
{
    private const int MaxRotations = 4;

    private readonly Dictionary<int, PuzzleData> piecesByKey = [];

    public PuzzleDataManager(IReadOnlyList<BlockPool_Data> rows)
    {
        foreach (var row in rows)
        {
            var layouts = GetDifferentRotations(PuzzleData.ParseLayout(row.layout)!);
            foreach (var (rotations, layout) in layouts.Index())
                piecesByKey.Add(AllPuzzlesKey(row.ID, rotations), new(this, row, layout, rotations, layouts.Count));
        }
        AllPuzzles = [.. piecesByKey.Values];
        UnlockPuzzle = [.. AllPuzzles.Where(static piece => !piece.IsAlienPuzzle).OrderBy(static piece => !piece.IsBasePuzzle)];
    }

    public PuzzleData[] AllPuzzles { get; }

    /// <summary>The pieces that players can get at random. Pieces that aren't rotated come first.</summary>
    public PuzzleData[] UnlockPuzzle { get; }

    /// <summary>Returns the unique id of a piece, made from its shape and its number of rotations.</summary>
    public static int AllPuzzlesKey(int id, int rotations) => id * 10 + rotations;

    public PuzzleData? GetPuzzle(int id, int rotations) => GetPuzzle(AllPuzzlesKey(id, rotations));

    public PuzzleData? GetPuzzle(int uniqueId)
    {
        if (piecesByKey.TryGetValue(uniqueId, out var piece)) return piece;
        Log.Warn($"GetRotatedPuzzle with ID {uniqueId} return null!");
        return null;
    }

    private static List<bool[,]> GetDifferentRotations(bool[,] layout)
    {
        var layouts = new List<bool[,]> { layout };
        while (layouts.Count < MaxRotations)
        {
            var next = PuzzleData.RotateLayout(layouts[^1]);
            if (PuzzleData.IsSameLayout(next, layout)) break;
            layouts.Add(next);
        }
        return layouts;
    }
}
