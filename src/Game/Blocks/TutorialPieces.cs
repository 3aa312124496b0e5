namespace Quillet.Game.Blocks;

/// <summary>The first pieces that the player gets in levels 1 and 2. The tutorial needs these pieces to explain the game.</summary>
public static class TutorialPieces
{
    /// <summary>Returns the first pieces of a level. The list is empty if the level has no tutorial, or if one of the shapes doesn't exist.</summary>
    public static PuzzleData[] Get(int level, PuzzleDataManager allPieces)
    {
        int[] uniqueIds = level switch { 1 => [100, 61, 112], 2 => [110, 120, 100], _ => [] };
        PuzzleData[] pieces = [.. uniqueIds.Select(id => allPieces.GetPuzzle(id)).OfType<PuzzleData>()];
        return pieces.Length == uniqueIds.Length ? pieces : [];
    }
}
