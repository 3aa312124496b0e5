namespace Quillet.Game.Blocks;

/// <summary>What the first two levels begin with, so that their lessons always have the same piece to show.</summary>
public static class BlockLessons
{
    public static PuzzleData[] FirstPieces(int level, PuzzleDataManager puzzles)
    {
        int[] keys = level switch { 1 => [100, 61, 112], 2 => [110, 120, 100], _ => [] };
        return [.. keys.Select(key => puzzles.GetPuzzle(key)!)];
    }
}
