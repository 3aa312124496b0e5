namespace Quillet.Game.Blocks;

/// <summary>
/// Chooses the three pieces of a round when its type has been decided. They are returned in the order of their slots, from left to right.
/// </summary>
/// <param name="pool">All pieces that the player can get.</param>
/// <param name="cells">The filled cells of the board, as a bit mask.</param>
public sealed partial class PieceChooser(PuzzleData[] pool, ulong cells, Random random)
{
    /// <summary>The id of the shape with five cells in a line.</summary>
    public const int LineOfFive = 5;

    private const int SingleCell = 1, LineOfFour = 4;
    private const int PiecesPerRound = PuzzlesRootData.PUZZLES_COUNT;

    /// <summary>Whether any piece was chosen at random, because too few suitable ones fit on the board.</summary>
    public bool HasRandomPieces { get; private set; }

    /// <summary>Chooses the pieces for a type of round. Not for the two hardest types, see <see cref="RiddleD"/> and <see cref="MustDieD"/>.</summary>
    public PuzzleData[] Choose(GenerateBType type, BlockGenerateLogic_Data settings) => type switch
    {
        GenerateBType.CannotErase => ChooseCannotErasePieces(),
        GenerateBType.HeapUp => ChooseHeapUpPieces(settings),
        _ => ChooseFillUpPieces(settings),
    };

    /// <summary>Returns pieces that fit well on the board. Each piece is chosen as if the previous ones had already been placed.</summary>
    public PuzzleData[] ChooseFillUpPieces(BlockGenerateLogic_Data settings)
    {
        var excludedIds = settings.CullFillUp();
        var weights = GetWeights(settings);
        var candidates = pool.Where(piece => piece.ID != SingleCell && !excludedIds.Contains(piece.ID)).ToList();
        var filledCells = cells;
        var chosen = new PuzzleData[PiecesPerRound];
        for (var i = 0; i < PiecesPerRound; i++)
        {
            // Only the first piece may be a long line, and the three pieces must not all be the same.
            if (i == 1) candidates.RemoveAll(static piece => piece.ID is LineOfFour or LineOfFive);
            if (i == 2 && chosen[0] == chosen[1]) candidates.Remove(chosen[0]);
            if (FindBestPlace(candidates, filledCells, weights) is { } best)
            {
                chosen[i] = best.Piece;
                filledCells |= best.Cells;
            }
            else chosen[i] = PickOneOfAll();
        }
        return PutIntoSlots(chosen[0], chosen[1], chosen[2]);
    }

    /// <summary>
    /// Returns pieces that fit on the board but complete no line, so that the board fills up. Prefers large pieces if there is enough space.
    /// Sometimes one piece can complete a line.
    /// </summary>
    private PuzzleData[] ChooseHeapUpPieces(BlockGenerateLogic_Data settings)
    {
        var fitting = pool.Where(piece => SimulateData.IsCanPlace(piece, cells))
            .Select(piece => (Piece: piece, Lines: SimulateData.PuzzleCanEraseMaxCount(piece, cells, onlyOneDirection: true)))
            .OrderByDescending(static piece => piece.Lines).ToArray();
        if (fitting.Length == 0) return PickThreeOfAll();

        var excludedIds = settings.CullHeapUp();
        var clearing = SelectByLines(static lines => lines > 0);
        var clearingOneLine = SelectByLines(static lines => lines == 1);
        var nonClearing = SelectByLines(static lines => lines == 0);
        nonClearing = [.. nonClearing.Where(piece => !excludedIds.Contains(piece.ID) && !LeavesHoles(piece))];

        var chosen = nonClearing.Length > PiecesPerRound ? PickByRoom(nonClearing) : TakeInOrder(nonClearing, clearing);
        var shouldClearLine = clearingOneLine.Length > 0 && random.NextDouble() < settings.replaceProbability;
        return shouldClearLine
            ? PutIntoSlots(PickOne(clearingOneLine), chosen[0], chosen[2])
            : PutIntoSlots(chosen[0], chosen[1], chosen[2]);

        PuzzleData[] SelectByLines(Func<int, bool> isWanted) => [.. fitting.Where(piece => isWanted(piece.Lines)).Select(static piece => piece.Piece)];
    }

    /// <summary>Returns pieces that fit on the board but can't complete a line. The largest piece comes last.</summary>
    private PuzzleData[] ChooseCannotErasePieces()
    {
        PuzzleData[] nonClearing = [.. pool.Where(piece =>
            SimulateData.IsCanPlace(piece, cells) && SimulateData.PuzzleCanEraseMaxCount(piece, cells, onlyOneDirection: false) == 0)];
        if (nonClearing.Length == 0) return PickThreeOfAll();
        if (nonClearing.Length <= PiecesPerRound) return TakeInOrder(nonClearing, substitutes: []);

        PuzzleData[] largestFirst = [.. nonClearing.OrderByDescending(static piece => piece.Area)];
        var others = PickDifferent(largestFirst.AsSpan(1), 2);
        return PutIntoSlots(others[0], others[1], largestFirst[0]);
    }

    /// <summary>Returns the pieces in the order of their slots. The first piece goes into the middle slot.</summary>
    private static PuzzleData[] PutIntoSlots(PuzzleData first, PuzzleData second, PuzzleData third) => [second, first, third];

    /// <summary>Picks small pieces if the board has little free space, and larger pieces otherwise.</summary>
    private PuzzleData[] PickByRoom(PuzzleData[] pieces)
    {
        var freeSquares = SimulateData.GetMaxPlace3x3Count(cells);
        if (freeSquares < 2) return [.. pieces.OrderBy(static piece => piece.Area).Take(PiecesPerRound)];

        PuzzleData[] largestFirst = [.. pieces.OrderByDescending(static piece => piece.Area)];
        var withoutLargest = largestFirst.AsSpan(1);
        if (freeSquares == 2) return PickDifferent(withoutLargest, PiecesPerRound);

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
            else chosen[i] = PickOneOfAll();
        }
        return chosen;
    }

    /// <summary>
    /// Whether a piece tends to leave holes on the board that no other piece can fill. The player only gets such a piece if it can complete a line.
    /// </summary>
    private static bool LeavesHoles(PuzzleData piece) => (piece.ID, piece.RotateTimes) switch
    {
        (SingleCell, _) => true,
        (6, _) => true, // A corner of three cells
        (9, 0 or 3) => true, // A line of three cells with a fourth one beside its end
        (13, 1 or 2) => true, // The mirror image of shape 9
        (11, > 0) => true, // A large corner of five cells
        (16, 0 or 3) => true, // The letter U
        (24, 2 or 3) => true, // A square of four cells with a fifth one
        _ => false,
    };

    private static WeightParam GetWeights(BlockGenerateLogic_Data settings)
    {
        var weights = settings.FillUpWeight();
        return new(
            RowTransitions: weights[0],
            ColumnTransitions: weights[1],
            DeadEnds: weights[2],
            EmptyRegions: weights[3],
            FullLines: weights[4]);
    }

    /// <summary>Returns the best place on the board for any of the pieces. Of equally good places, returns the uppermost and then the leftmost.</summary>
    private static PosBlock? FindBestPlace(List<PuzzleData> candidates, ulong filledCells, WeightParam weights)
    {
        PosBlock? best = null;
        var bestRating = 0;
        foreach (var piece in candidates)
            foreach (ref readonly var place in piece.Places.AsSpan())
            {
                var isFree = (place.Cells & filledCells) == 0;
                if (!isFree) continue;
                var rating = weights.Rate(filledCells | place.Cells);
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

    /// <summary>Picks three different pieces, because no suitable piece fits on the board.</summary>
    private PuzzleData[] PickThreeOfAll()
    {
        HasRandomPieces = true;
        return PickDifferent(pool, PiecesPerRound);
    }

    /// <summary>Picks any piece, because no suitable one is left.</summary>
    private PuzzleData PickOneOfAll()
    {
        HasRandomPieces = true;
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
