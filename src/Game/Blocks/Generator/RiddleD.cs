namespace Quillet.Game.Blocks;

/// <summary>
/// Chooses three pieces that form a riddle. One piece doesn't fit on the board at first. The player must place the two others correctly to make room
/// for it. Neither of them can do that alone.
/// </summary>
public static class RiddleD
{
    /// <summary>The search for a riddle stops after this number of boards. This takes less than a millisecond.</summary>
    private const int MaxTries = 20_000;

    /// <summary>Returns the piece that doesn't fit yet, then the two others in the order of the solution. Returns null if no riddle was found.</summary>
    public static PuzzleData[]? GetPuzzlesHard(ulong cells, PuzzleData[] pool, Random random)
    {
        const int singleCell = 1;
        PuzzleData[] fitting = [.. pool.Where(piece => piece.ID != singleCell && SimulateData.IsCanPlace(piece, cells))];
        PuzzleData[] stuckPieces = [.. pool.Where(piece => piece.ID != singleCell && !fitting.Contains(piece))];
        random.Shuffle(fitting);
        var tries = 0;
        foreach (var stuck in stuckPieces)
        {
            // A riddle needs both pieces, so neither of them may make room alone.
            PuzzleData[] candidates = [.. MustDieD.SelectValidPuzzles(stuck, fitting, cells)];
            foreach (var first in candidates)
            {
                if (FindSecondPuzzle(stuck, first, candidates, cells, ref tries) is { } second) return [stuck, first, second];
                if (tries > MaxTries) return null;
            }
        }
        return null;
    }

    /// <summary>
    /// Finds the second piece of a riddle. After the first piece was placed, the second one can clear a line and so make room for the stuck piece,
    /// which didn't fit before.
    /// </summary>
    private static PuzzleData? FindSecondPuzzle(PuzzleData stuck, PuzzleData first, PuzzleData[] candidates, ulong cells, ref int tries)
    {
        foreach (ref readonly var place in first.Places.AsSpan())
        {
            if ((place.Cells & cells) != 0) continue;
            var afterFirst = SimulateData.FillBlock(cells, place.Cells);
            foreach (var second in candidates)
            {
                foreach (ref readonly var secondPlace in second.Places.AsSpan())
                {
                    if ((secondPlace.Cells & afterFirst) != 0) continue;
                    tries++;
                    if (tries > MaxTries) return null;
                    var afterSecond = SimulateData.FillBlock(afterFirst, secondPlace.Cells);
                    var hasClearedLine = afterSecond != (afterFirst | secondPlace.Cells);
                    if (hasClearedLine && SimulateData.IsCanPlace(stuck, afterSecond)) return second;
                }
            }
        }
        return null;
    }
}
