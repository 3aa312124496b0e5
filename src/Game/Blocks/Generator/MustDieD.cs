namespace Quillet.Game.Blocks;

/// <summary>Chooses three pieces that can't all be placed. Wherever the player puts the others, at least one piece doesn't fit.</summary>
public static class MustDieD
{
    private const int LargeSquareArea = 9;

    /// <summary>Returns three pieces that can't all be placed. As many of them as possible fit. Returns null if every piece fits on the board.</summary>
    /// <param name="heldPiece">The piece that the player keeps for later. It is never chosen as the piece that doesn't fit.</param>
    public static PuzzleData[]? GetPuzzles(ulong cells, PuzzleData[] pool, PuzzleData? heldPiece, Random random)
    {
        PuzzleData[] fitting = [.. pool.Where(piece => SimulateData.IsCanPlace(piece, cells))];
        PuzzleData[] stuckPieces = [.. pool.Where(piece => piece != heldPiece && !fitting.Contains(piece))];
        if (stuckPieces.Length == 0) return null;
        // Players would notice at once that the large square doesn't fit. It comes last, so that other pieces are preferred.
        var squareIndex = Array.FindIndex(stuckPieces, static piece => piece.Area == LargeSquareArea);
        if (squareIndex >= 0) (stuckPieces[squareIndex], stuckPieces[^1]) = (stuckPieces[^1], stuckPieces[squareIndex]);
        return FindWithTwoFitting(cells, fitting, stuckPieces, random)
            ?? FindWithOneFitting(cells, fitting, stuckPieces, random)
            ?? [Pick(stuckPieces, random), Pick(stuckPieces, random), Pick(stuckPieces, random)];
    }

    /// <summary>
    /// Returns the pieces that can't make room for the stuck piece, which doesn't fit on the board. Wherever they are placed, it still doesn't fit.
    /// </summary>
    public static IEnumerable<PuzzleData> SelectValidPuzzles(PuzzleData stuckPiece, IEnumerable<PuzzleData> pieces, ulong cells) =>
        pieces.Where(piece => !CanMakeRoomFor(piece, stuckPiece, cells));

    /// <summary>Finds two pieces that fit, and a third one that doesn't fit wherever the player places the first two.</summary>
    private static PuzzleData[]? FindWithTwoFitting(ulong cells, PuzzleData[] fitting, PuzzleData[] stuckPieces, Random random)
    {
        foreach (var third in stuckPieces)
        {
            PuzzleData[] unhelpful = [.. SelectValidPuzzles(third, fitting, cells)];
            foreach (var first in unhelpful)
            {
                var seconds = SelectSecondPieces(first, third, unhelpful, cells);
                if (seconds.Length > 0) return [first, Pick(seconds, random), third];
            }
        }
        return null;
    }

    /// <summary>
    /// Returns the possible second pieces of a round whose first and third piece are already chosen. Wherever the player places the first and the
    /// second piece, the third one must not fit.
    /// </summary>
    private static PuzzleData[] SelectSecondPieces(PuzzleData first, PuzzleData third, PuzzleData[] candidates, ulong cells)
    {
        var seconds = candidates;
        foreach (var place in first.Places)
        {
            if ((place.Cells & cells) != 0) continue;
            seconds = [.. SelectValidPuzzles(third, seconds, SimulateData.FillBlock(cells, place.Cells))];
            if (seconds.Length == 0) break;
        }
        return seconds;
    }

    /// <summary>Finds one piece that fits, and two pieces that don't fit wherever the player places the first one.</summary>
    private static PuzzleData[]? FindWithOneFitting(ulong cells, PuzzleData[] fitting, PuzzleData[] stuckPieces, Random random)
    {
        foreach (var first in fitting)
        {
            PuzzleData[] others = [.. stuckPieces.Where(other => !CanMakeRoomFor(first, other, cells))];
            if (others.Length > 0) return [first, Pick(others, random), Pick(others, random)];
        }
        return null;
    }

    /// <summary>
    /// Returns whether the player can clear a line with a piece, so that there is room for the stuck piece, which doesn't fit on the board yet.
    /// </summary>
    private static bool CanMakeRoomFor(PuzzleData piece, PuzzleData stuckPiece, ulong cells)
    {
        foreach (ref readonly var place in piece.Places.AsSpan())
        {
            if ((place.Cells & cells) != 0) continue;
            var after = SimulateData.FillBlock(cells, place.Cells);
            var hasClearedLine = after != (cells | place.Cells);
            if (hasClearedLine && SimulateData.IsCanPlace(stuckPiece, after)) return true;
        }
        return false;
    }

    private static PuzzleData Pick(PuzzleData[] pieces, Random random) => pieces[random.Next(pieces.Length)];
}
