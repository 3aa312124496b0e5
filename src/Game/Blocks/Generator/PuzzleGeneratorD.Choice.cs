namespace Quillet.Game.Blocks;

// Chooses the three pieces of a round. The type of the round has already been decided. `pool` contains all pieces that the player can get, and
// `logic` the probabilities for the current score.
public sealed partial class PuzzleGeneratorD
{
    private const int PiecesPerRound = PuzzlesRootData.PUZZLES_COUNT;

    // The ids of some shapes
    private const int SingleCell = 1, LineOfFour = 4, LineOfFive = 5;

    /// <summary>Returns three different random pieces. They may not fit on the board.</summary>
    private PuzzleData[] GetRandomPuzzles()
    {
        actualType = GenerateBType.Random;
        return PickDifferent(pool, PiecesPerRound);
    }

    /// <summary>
    /// Returns pieces that fit on the board but complete no line, so that the board fills up. Prefers large pieces if there is enough space.
    /// Sometimes one piece can complete a line.
    /// </summary>
    private PuzzleData[] GetHeapUpPuzzles()
    {
        var fitting = pool.Where(puzzle => SimulateData.IsCanPlace(puzzle, Cells))
            .Select(puzzle => (Puzzle: puzzle, Lines: SimulateData.PuzzleCanEraseMaxCount(puzzle, Cells, onlyOneDirection: true)))
            .OrderByDescending(static piece => piece.Lines).ToArray();
        if (fitting.Length == 0) return GetRandomPuzzles();

        var excludedIds = logic?.CullHeapUp() ?? [];
        var clearing = SelectByLines(static lines => lines > 0);
        var clearingOneLine = SelectByLines(static lines => lines == 1);
        var nonClearing = SelectByLines(static lines => lines == 0);
        nonClearing = [.. nonClearing.Where(puzzle => !excludedIds.Contains(puzzle.ID) && !LeavesHoles(puzzle))];

        var chosen = nonClearing.Length > PiecesPerRound ? PickByRoom(nonClearing) : TakeInOrder(nonClearing, clearing);
        var shouldClearLine = clearingOneLine.Length > 0 && random.NextDouble() < logic?.replaceProbability;
        if (shouldClearLine) chosen[1] = PickOne(clearingOneLine);
        else (chosen[0], chosen[1]) = (chosen[1], chosen[0]);
        return chosen;

        PuzzleData[] SelectByLines(Func<int, bool> isWanted) => [.. fitting.Where(piece => isWanted(piece.Lines)).Select(static piece => piece.Puzzle)];
    }

    /// <summary>Picks small pieces if the board has little free space, and larger pieces otherwise.</summary>
    private PuzzleData[] PickByRoom(PuzzleData[] pieces)
    {
        if (freeSquareCount < 2) return [.. pieces.OrderBy(static puzzle => puzzle.Area).Take(PiecesPerRound)];

        PuzzleData[] largestFirst = [.. pieces.OrderByDescending(static puzzle => puzzle.Area)];
        var withoutLargest = largestFirst.AsSpan(1);
        if (freeSquareCount == 2) return PickDifferent(withoutLargest, PiecesPerRound);

        var large = largestFirst[random.Next(largestFirst.Length / 2)];
        return [large, .. PickDifferent(withoutLargest, 2)];
    }

    /// <summary>Takes the first three pieces of a list. Missing pieces are chosen at random from the substitutes, or from all pieces.</summary>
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
    /// Whether a piece tends to leave holes on the board that no other piece can fill. The player only gets such a piece if it can complete a line.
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

    /// <summary>Returns pieces that fit on the board but can't complete a line. The largest piece comes last.</summary>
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

    /// <summary>Returns pieces that fit well on the board. Each piece is chosen as if the previous ones had already been placed.</summary>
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
            // Only the first piece may be a long line, and the three pieces must not all be the same.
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

    /// <summary>Returns the best place on the board for any of the pieces. Of equally good places, returns the uppermost and then the leftmost.</summary>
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

    /// <summary>Picks any piece at random, because no suitable piece is left. Also changes the type of the round to random.</summary>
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
