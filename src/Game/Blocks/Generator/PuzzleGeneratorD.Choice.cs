namespace Quillet.Game.Blocks;

// How the three pieces of a round are chosen, once it is clear what the round is to be like.
public sealed partial class PuzzleGeneratorD
{
    private const int Count = PuzzlesRootData.PUZZLES_COUNT;

    /// <summary>Three different ones.</summary>
    private PuzzleData[] GetRandomPuzzles()
    {
        mEndBType = GenerateBType.Random;
        return Draw(pool, Count);
    }

    /// <summary>Pieces that fit and erase nothing, large ones where there is room. Now and then one of them completes a line.</summary>
    private PuzzleData[] GetHeapUpPuzzles()
    {
        var fitting = pool.Where(puzzle => SimulateData.IsCanPlace(puzzle, Cells))
            .Select(puzzle => (Puzzle: puzzle, Lines: SimulateData.PuzzleCanEraseMaxCount(puzzle, Cells, oneWay: true)))
            .OrderByDescending(static piece => piece.Lines).ToArray();
        if (fitting.Length == 0) return GetRandomPuzzles();
        var culled = mCurrentLogicConfig?.CullHeapUp() ?? [];
        var oneLine = Only(static lines => lines == 1);
        var clearing = Only(static lines => lines > 0);
        var piling = Only(static lines => lines == 0).Where(puzzle => !culled.Contains(puzzle.ID) && !IsAwkward(puzzle)).ToArray();

        var chosen = piling.Length > Count ? PileUp(piling) : Fill(piling, clearing);
        if (oneLine.Length > 0 && chance.NextDouble() < mCurrentLogicConfig?.replaceProbability) chosen[1] = Pick(oneLine);
        else (chosen[0], chosen[1]) = (chosen[1], chosen[0]);
        return chosen;

        PuzzleData[] Only(Func<int, bool> lines) => [.. fitting.Where(piece => lines(piece.Lines)).Select(static piece => piece.Puzzle)];
    }

    private PuzzleData[] PileUp(PuzzleData[] piling)
    {
        if (mMaxPlace3x3Count < 2) return [.. piling.OrderBy(static puzzle => puzzle.Area).Take(Count)];
        PuzzleData[] large = [.. piling.OrderByDescending(static puzzle => puzzle.Area)];
        return mMaxPlace3x3Count == 2 ? Draw(large.AsSpan(1), Count) : [large[chance.Next(large.Length / 2)], .. Draw(large.AsSpan(1), 2)];
    }

    private PuzzleData[] Fill(PuzzleData[] piling, PuzzleData[] clearing)
    {
        var chosen = new PuzzleData[Count];
        for (var i = 0; i < Count; i++) chosen[i] = i < piling.Length ? piling[i] : clearing.Length > 0 ? Pick(clearing) : AnyPiece();
        return chosen;
    }

    /// <summary>Shapes whose turns leave holes that nobody fills are only dealt to complete lines.</summary>
    private static bool IsAwkward(PuzzleData puzzle) => (puzzle.ID, puzzle.RotateTimes) switch
    {
        (1 or 6, _) => true,
        (9 or 16, 0 or 3) => true,
        (11, > 0) => true,
        (13, 1 or 2) => true,
        (24, 2 or 3) => true,
        _ => false,
    };

    /// <summary>Pieces that fit, and can't complete a line, the largest last.</summary>
    private PuzzleData[] GetCannotErasePuzzles()
    {
        PuzzleData[] piling = [.. pool.Where(puzzle =>
            SimulateData.IsCanPlace(puzzle, Cells) && SimulateData.PuzzleCanEraseMaxCount(puzzle, Cells, oneWay: false) == 0)];
        if (piling.Length == 0) return GetRandomPuzzles();
        if (piling.Length <= Count) return Fill(piling, []);
        PuzzleData[] large = [.. piling.OrderByDescending(static puzzle => puzzle.Area)];
        var others = Draw(large.AsSpan(1), 2);
        return [others[1], others[0], large[0]];
    }

    /// <summary>One after the other, the pieces that lie best where they fit best.</summary>
    private PuzzleData[] GetFillUpPuzzles()
    {
        var culled = mCurrentLogicConfig!.CullFillUp();
        var weight = mCurrentLogicConfig.FillUpWeight();
        var param = new WeightParam(weight[2], weight[3], weight[0], weight[1], weight[4]);
        var candidates = pool.Where(puzzle => puzzle.ID != 1 && !culled.Contains(puzzle.ID)).ToList();
        var (cells, chosen) = (Cells, new PuzzleData[Count]);
        for (var i = 0; i < Count; i++)
        {
            // One long line a round, and no third of the same kind.
            if (i == 1) candidates.RemoveAll(static puzzle => puzzle.ID is 4 or 5);
            if (i == 2 && chosen[0] == chosen[1]) candidates.Remove(chosen[0]);
            if (GetFillInfo(candidates, cells, param) is not { } best)
            {
                chosen[i] = AnyPiece();
                continue;
            }
            chosen[i] = best.Puzzle;
            cells |= best.Cells;
        }
        return [chosen[1], chosen[0], chosen[2]];
    }

    /// <summary>The best place for any of these shapes; of equal ones the uppermost, and then the leftmost.</summary>
    private static PosBlock? GetFillInfo(List<PuzzleData> candidates, ulong cells, WeightParam weight)
    {
        (PosBlock Place, int Weight)? best = null;
        foreach (var puzzle in candidates)
            foreach (ref readonly var place in puzzle.Places.AsSpan())
            {
                if ((place.Cells & cells) != 0) continue;
                var worth = weight.Of(cells | place.Cells);
                if (best is not { } known || worth > known.Weight
                    || (worth == known.Weight && (place.PosY, place.PosX).CompareTo((known.Place.PosY, known.Place.PosX)) < 0))
                {
                    best = (place, worth);
                }
            }
        return best?.Place;
    }

    private PuzzleData AnyPiece()
    {
        mEndBType = GenerateBType.Random;
        return Pick(pool);
    }

    private PuzzleData Pick(PuzzleData[] from) => from[chance.Next(from.Length)];

    private PuzzleData[] Draw(ReadOnlySpan<PuzzleData> from, int count)
    {
        var drawn = from.ToArray();
        chance.Shuffle(drawn);
        return drawn[..count];
    }
}
