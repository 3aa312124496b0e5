namespace Quillet.Game.Blocks;

/// <summary>What the first two levels begin with, so that their lessons always have the same piece to show.</summary>
public static class BlockLessons
{
    /// <summary>None where the service's shapes lack one of them.</summary>
    public static PuzzleData[] FirstPieces(int level, PuzzleDataManager puzzles)
    {
        int[] keys = level switch { 1 => [100, 61, 112], 2 => [110, 120, 100], _ => [] };
        PuzzleData[] pieces = [.. keys.Select(key => puzzles.GetPuzzle(key)).OfType<PuzzleData>()];
        return pieces.Length == keys.Length ? pieces : [];
    }
}
