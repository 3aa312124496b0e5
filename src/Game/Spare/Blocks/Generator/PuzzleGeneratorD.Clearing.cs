namespace Quillet.Game.Blocks;

// A round that clears up. No row of the table asks for it.
public sealed partial class PuzzleGeneratorD
{
    /// <summary>The last piece completes as many lines as any can, the others at least one where there are such.</summary>
    public PuzzleData[] GetCanErasePuzzles()
    {
        var fitting = pool.Where(puzzle => SimulateData.IsCanPlace(puzzle, Cells))
            .Select(puzzle => (Puzzle: puzzle, Lines: SimulateData.PuzzleCanEraseMaxCount(puzzle, Cells, oneWay: false)))
            .OrderByDescending(static piece => piece.Lines).ToList();
        if (fitting.Count == 0) return GetRandomPuzzles();
        if (fitting[0].Lines == 0) return [PickAnyPiece(), PickAnyPiece(), PickAnyPiece()];
        PuzzleData[] best = [.. fitting.Where(piece => piece.Lines == fitting[0].Lines).Select(static piece => piece.Puzzle)];
        if (best.Length < fitting.Count && fitting[best.Length].Lines > 0) fitting.RemoveRange(0, best.Length);
        return [Clearing(2), Clearing(1), PickOne(best)];

        PuzzleData Clearing(int index) => index < fitting.Count && fitting[index].Lines > 0 ? fitting[index].Puzzle : PickAnyPiece();
    }
}
