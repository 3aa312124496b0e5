namespace Quillet.Game.Blocks;

/// <summary>The first pieces of the first two levels. They are fixed because the tutorial explains the game with them.</summary>
public static class TutorialPieces
{
    /// <summary>Returns an empty list for other levels, and if the service's table of shapes lacks one of the pieces.</summary>
    public static PuzzleData[] Get(int level, PuzzleDataManager puzzles)
    {
        int[] uniqueIds = level switch { 1 => [100, 61, 112], 2 => [110, 120, 100], _ => [] };
        PuzzleData[] pieces = [.. uniqueIds.Select(id => puzzles.GetPuzzle(id)).OfType<PuzzleData>()];
        return pieces.Length == uniqueIds.Length ? pieces : [];
    }
}
