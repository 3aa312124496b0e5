namespace Quillet.Game.Blocks;

// A round with pieces that can complete lines. No configuration uses it.
public sealed partial class PieceChooser
{
    /// <summary>Returns pieces that can complete lines, if there are enough. The last one can complete the most lines.</summary>
    public PuzzleData[] ChooseClearingPieces()
    {
        var candidates = pool.Where(piece => SimulateData.IsCanPlace(piece, cells))
            .Select(piece => (Piece: piece, Lines: SimulateData.PuzzleCanEraseMaxCount(piece, cells, onlyOneDirection: false)))
            .OrderByDescending(static piece => piece.Lines).ToList();
        if (candidates.Count == 0) return PickThreeOfAll();
        var mostLines = candidates[0].Lines;
        if (mostLines == 0) return [PickOneOfAll(), PickOneOfAll(), PickOneOfAll()];
        PuzzleData[] bestPieces = [.. candidates.Where(piece => piece.Lines == mostLines).Select(static piece => piece.Piece)];
        // Only the last piece is one of the best, unless no others complete lines.
        if (CompletesLines(bestPieces.Length)) candidates.RemoveRange(0, bestPieces.Length);
        return [GetClearingPiece(2), GetClearingPiece(1), PickOne(bestPieces)];

        bool CompletesLines(int index) => index < candidates.Count && candidates[index].Lines > 0;
        PuzzleData GetClearingPiece(int index) => CompletesLines(index) ? candidates[index].Piece : PickOneOfAll();
    }
}
