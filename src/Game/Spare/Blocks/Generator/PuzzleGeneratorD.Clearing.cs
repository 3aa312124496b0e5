namespace Quillet.Game.Blocks;

// A round with pieces that can clear lines. No configuration uses it.
public sealed partial class PuzzleGeneratorD
{
    /// <summary>Returns pieces that can complete lines, if there are enough. The last one can complete the most lines.</summary>
    public PuzzleData[] GetCanErasePuzzles()
    {
        var fitting = pool.Where(puzzle => SimulateData.IsCanPlace(puzzle, Cells))
            .Select(puzzle => (Puzzle: puzzle, Lines: SimulateData.PuzzleCanEraseMaxCount(puzzle, Cells, onlyOneDirection: false)))
            .OrderByDescending(static piece => piece.Lines).ToList();
        if (fitting.Count == 0) return GetRandomPuzzles();
        if (fitting[0].Lines == 0) return [PickAnyPiece(), PickAnyPiece(), PickAnyPiece()];
        PuzzleData[] best = [.. fitting.Where(piece => piece.Lines == fitting[0].Lines).Select(static piece => piece.Puzzle)];
        if (best.Length < fitting.Count && fitting[best.Length].Lines > 0) fitting.RemoveRange(0, best.Length);
        return [GetClearingPiece(2), GetClearingPiece(1), PickOne(best)];

        PuzzleData GetClearingPiece(int index) => index < fitting.Count && fitting[index].Lines > 0 ? fitting[index].Puzzle : PickAnyPiece();
    }
}
