namespace Quillet.Game.Blocks;

/// <summary>Chooses pieces that can't all be placed: at least one of them fits nowhere, wherever the player puts the others.</summary>
public static class MustDieD
{
    private const int LargeSquareArea = 9;

    /// <summary>Returns three pieces, as many as possible of which fit. Returns null if all pieces fit on the board.</summary>
    /// <param name="heldPiece">The piece in the holder. It is never chosen as the one that fits nowhere.</param>
    public static PuzzleData[]? GetPuzzles(ulong cells, PuzzleData[] pool, PuzzleData? heldPiece, Random random)
    {
        PuzzleData[] fitting = [.. pool.Where(puzzle => SimulateData.IsCanPlace(puzzle, cells))];
        PuzzleData[] stuck = [.. pool.Where(puzzle => puzzle != heldPiece && !fitting.Contains(puzzle))];
        if (stuck.Length == 0) return null;
        // The large square would be too obvious, so it is tried last.
        var squareIndex = Array.FindIndex(stuck, static puzzle => puzzle.Area == LargeSquareArea);
        if (squareIndex >= 0) (stuck[squareIndex], stuck[^1]) = (stuck[^1], stuck[squareIndex]);
        return FindWithTwoFitting(cells, fitting, stuck, random)
            ?? FindWithOneFitting(cells, fitting, stuck, random)
            ?? [Pick(stuck, random), Pick(stuck, random), Pick(stuck, random)];
    }

    /// <summary>Returns the pieces that can't clear a line to make room for the stuck piece.</summary>
    public static IEnumerable<PuzzleData> SelectValidPuzzles(PuzzleData stuck, IEnumerable<PuzzleData> puzzles, ulong cells) =>
        puzzles.Where(puzzle => !CanMakeRoomFor(puzzle, stuck, cells));

    /// <summary>Finds two fitting pieces that can't make room for the third, wherever the player puts them.</summary>
    private static PuzzleData[]? FindWithTwoFitting(ulong cells, PuzzleData[] fitting, PuzzleData[] stuck, Random random)
    {
        foreach (var third in stuck)
        {
            PuzzleData[] valid = [.. SelectValidPuzzles(third, fitting, cells)];
            foreach (var first in valid)
            {
                var seconds = SelectSecondPieces(first, third, valid, cells);
                if (seconds.Length > 0) return [first, Pick(seconds, random), third];
            }
        }
        return null;
    }

    /// <summary>Returns the candidates that can't make room for the third piece, wherever the player puts the first one before.</summary>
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

    /// <summary>Finds a fitting piece that can't make room for the two others.</summary>
    private static PuzzleData[]? FindWithOneFitting(ulong cells, PuzzleData[] fitting, PuzzleData[] stuck, Random random)
    {
        foreach (var first in fitting)
        {
            PuzzleData[] others = [.. stuck.Where(puzzle => !CanMakeRoomFor(first, puzzle, cells))];
            if (others.Length > 0) return [first, Pick(others, random), Pick(others, random)];
        }
        return null;
    }

    /// <summary>Returns whether a piece can clear a line so that the stuck piece fits afterwards.</summary>
    private static bool CanMakeRoomFor(PuzzleData puzzle, PuzzleData stuck, ulong cells)
    {
        foreach (ref readonly var place in puzzle.Places.AsSpan())
        {
            if ((place.Cells & cells) != 0) continue;
            var after = SimulateData.FillBlock(cells, place.Cells);
            var hasClearedLine = after != (cells | place.Cells);
            if (hasClearedLine && SimulateData.IsCanPlace(stuck, after)) return true;
        }
        return false;
    }

    private static PuzzleData Pick(PuzzleData[] puzzles, Random random) => puzzles[random.Next(puzzles.Length)];
}
