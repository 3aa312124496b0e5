namespace Quillet.Game.Blocks;

// Chooses the three pieces of a round, once its type has been decided. "pool" contains all pieces that players can get, and "logic" the
// probabilities for the current score. Puzzles are the pieces that the player places on the board.
public sealed partial class PuzzleGeneratorD
{
    private const int PiecesPerRound = PuzzlesRootData.PUZZLES_COUNT;

    // IDs from the table of shapes.
    private const int SingleCell = 1, LineOfFour = 4, LineOfFive = 5;

    /// <summary>Returns three different pieces, whether they fit on the board or not.</summary>
    private PuzzleData[] GetRandomPuzzles()
    {
        actualType = GenerateBType.Random;
        return PickDifferent(pool, PiecesPerRound);
    }

    /// <summary>Returns pieces that fit but complete no line, large ones if there is room. Sometimes one of them can complete a line.</summary>
    private PuzzleData[] GetHeapUpPuzzles()
    {
        var fitting = pool.Where(puzzle => SimulateData.IsCanPlace(puzzle, Cells))
            .Select(puzzle => (Puzzle: puzzle, Lines: SimulateData.PuzzleCanEraseMaxCount(puzzle, Cells, onlyOneDirection: true)))
            .OrderByDescending(static piece => piece.Lines).ToArray();
        if (fitting.Length == 0) return GetRandomPuzzles();

        var excludedIds = logic?.CullHeapUp() ?? [];
        var clearing = SelectByLines(static lines => lines > 0);
        var clearingOneLine = SelectByLines(static lines => lines == 1);
        var nonClearing = SelectByLines(static lines => lines == 0).Where(puzzle => !excludedIds.Contains(puzzle.ID) && !LeavesHoles(puzzle)).ToArray();

        var chosen = nonClearing.Length > PiecesPerRound ? PickByRoom(nonClearing) : TakeInOrder(nonClearing, clearing);
        var shouldClearLine = clearingOneLine.Length > 0 && random.NextDouble() < logic?.replaceProbability;
        if (shouldClearLine) chosen[1] = PickOne(clearingOneLine);
        else (chosen[0], chosen[1]) = (chosen[1], chosen[0]);
        return chosen;

        PuzzleData[] SelectByLines(Func<int, bool> isWanted) => [.. fitting.Where(piece => isWanted(piece.Lines)).Select(static piece => piece.Puzzle)];
    }

    /// <summary>Picks small pieces if the board has hardly any room for squares of 3×3 cells, and larger ones otherwise.</summary>
    private PuzzleData[] PickByRoom(PuzzleData[] pieces)
    {
        if (freeSquareCount < 2) return [.. pieces.OrderBy(static puzzle => puzzle.Area).Take(PiecesPerRound)];

        PuzzleData[] largestFirst = [.. pieces.OrderByDescending(static puzzle => puzzle.Area)];
        var withoutLargest = largestFirst.AsSpan(1);
        if (freeSquareCount == 2) return PickDifferent(withoutLargest, PiecesPerRound);

        var large = largestFirst[random.Next(largestFirst.Length / 2)];
        return [large, .. PickDifferent(withoutLargest, 2)];
    }

    /// <summary>Takes the first pieces, and fills the round up with random ones: from the second list, or from all pieces if it is empty.</summary>
    private PuzzleData[] TakeInOrder(PuzzleData[] pieces, PuzzleData[] substitutes)
    {
        var chosen = new PuzzleData[PiecesPerRound];
        for (var i = 0; i < PiecesPerRound; i++)
        {
            if (i < pieces.Length) chosen[i] = pieces[i];
            else if (substitutes.Length > 0) chosen[i] = PickOne(substitutes);
            else chosen[i] = PickAnyPiece();
        }
        return chosen;
    }

    /// <summary>
    /// Whether a piece tends to leave holes that no other piece fills; this depends on its shape and its rotation. Such a piece is only dealt
    /// if it can complete a line.
    /// </summary>
    private static bool LeavesHoles(PuzzleData puzzle) => (puzzle.ID, puzzle.RotateTimes) switch
    {
        (1 or 6, _) => true,
        (9 or 16, 0 or 3) => true,
        (11, > 0) => true,
        (13, 1 or 2) => true,
        (24, 2 or 3) => true,
        _ => false,
    };

    /// <summary>Returns pieces that fit but can't complete a line, the largest last.</summary>
    private PuzzleData[] GetCannotErasePuzzles()
    {
        PuzzleData[] nonClearing = [.. pool.Where(puzzle =>
            SimulateData.IsCanPlace(puzzle, Cells) && SimulateData.PuzzleCanEraseMaxCount(puzzle, Cells, onlyOneDirection: false) == 0)];
        if (nonClearing.Length == 0) return GetRandomPuzzles();
        if (nonClearing.Length <= PiecesPerRound) return TakeInOrder(nonClearing, substitutes: []);

        PuzzleData[] largestFirst = [.. nonClearing.OrderByDescending(static puzzle => puzzle.Area)];
        var others = PickDifferent(largestFirst.AsSpan(1), 2);
        return [others[1], others[0], largestFirst[0]];
    }

    /// <summary>Returns pieces that fit well together: each has the best possible place on the board, with the previous ones already placed.</summary>
    private PuzzleData[] GetFillUpPuzzles()
    {
        var excludedIds = logic!.CullFillUp();
        var values = logic.FillUpWeight();
        var weights = new WeightParam(
            RowTransitions: values[0],
            ColumnTransitions: values[1],
            DeadEnds: values[2],
            EmptyRegions: values[3],
            FullLines: values[4]);
        var candidates = pool.Where(puzzle => puzzle.ID != SingleCell && !excludedIds.Contains(puzzle.ID)).ToList();
        var cells = Cells;
        var chosen = new PuzzleData[PiecesPerRound];
        for (var i = 0; i < PiecesPerRound; i++)
        {
            // Only the first piece may be a long line, and no piece comes three times.
            if (i == 1) candidates.RemoveAll(static puzzle => puzzle.ID is LineOfFour or LineOfFive);
            if (i == 2 && chosen[0] == chosen[1]) candidates.Remove(chosen[0]);
            if (FindBestPlace(candidates, cells, weights) is not { } best)
            {
                chosen[i] = PickAnyPiece();
                continue;
            }
            chosen[i] = best.Puzzle;
            cells |= best.Cells;
        }
        return [chosen[1], chosen[0], chosen[2]];
    }

    /// <summary>Returns the free place with the highest rating for any of the pieces; of equal ones the uppermost, then the leftmost.</summary>
    private static PosBlock? FindBestPlace(List<PuzzleData> candidates, ulong cells, WeightParam weights)
    {
        PosBlock? best = null;
        var bestRating = 0;
        foreach (var puzzle in candidates)
            foreach (ref readonly var place in puzzle.Places.AsSpan())
            {
                var isFree = (place.Cells & cells) == 0;
                if (!isFree) continue;
                var rating = weights.Rate(cells | place.Cells);
                if (best is { } known && !IsBetter(place, rating, known, bestRating)) continue;
                best = place;
                bestRating = rating;
            }
        return best;
    }

    private static bool IsBetter(in PosBlock place, int rating, in PosBlock other, int otherRating)
    {
        if (rating != otherRating) return rating > otherRating;
        return place.PosY != other.PosY ? place.PosY < other.PosY : place.PosX < other.PosX;
    }

    /// <summary>Picks any piece because none of the wanted kind is left, and marks the round as random.</summary>
    private PuzzleData PickAnyPiece()
    {
        actualType = GenerateBType.Random;
        return PickOne(pool);
    }

    private PuzzleData PickOne(PuzzleData[] pieces) => pieces[random.Next(pieces.Length)];

    private PuzzleData[] PickDifferent(ReadOnlySpan<PuzzleData> pieces, int count)
    {
        var shuffled = pieces.ToArray();
        random.Shuffle(shuffled);
        return shuffled[..count];
    }
}
