namespace Quillet.Game.Blocks;

/// <summary>Riddles: a piece that fits nowhere, and two that make room for it together, in the right places, though neither does alone.</summary>
public static class RiddleD
{
    /// <summary>Boards that are tried before the riddle is given up. That takes less than a millisecond.</summary>
    private const int MostTries = 20_000;

    /// <summary>The stuck piece, and then the two in their order. None where no riddle was found.</summary>
    public static PuzzleData[]? GetPuzzlesHard(ulong cells, PuzzleData[] pool, Random chance)
    {
        const int single = 1;
        PuzzleData[] fitting = [.. pool.Where(puzzle => puzzle.ID != single && SimulateData.IsCanPlace(puzzle, cells))];
        PuzzleData[] stuck = [.. pool.Where(puzzle => puzzle.ID != single && !fitting.Contains(puzzle))];
        chance.Shuffle(fitting);
        var tries = 0;
        foreach (var last in stuck)
        {
            PuzzleData[] valid = [.. MustDieD.SelectValidPuzzles(last, fitting, cells)];
            foreach (var first in valid)
            {
                if (GetSecondPuzzleHard(last, first, valid, cells, ref tries) is { } second) return [last, first, second];
                if (tries > MostTries) return null;
            }
        }
        return null;
    }

    /// <summary>Only a second piece that completes a line can help.</summary>
    private static PuzzleData? GetSecondPuzzleHard(PuzzleData stuck, PuzzleData first, PuzzleData[] candidates, ulong cells, ref int tries)
    {
        foreach (ref readonly var place in first.Places.AsSpan())
        {
            if ((place.Cells & cells) != 0) continue;
            var between = SimulateData.FillBlock(cells, place.Cells);
            foreach (var second in candidates)
            {
                foreach (ref readonly var next in second.Places.AsSpan())
                {
                    if ((next.Cells & between) != 0) continue;
                    if (++tries > MostTries) return null;
                    var after = SimulateData.FillBlock(between, next.Cells);
                    if (after != (between | next.Cells) && SimulateData.IsCanPlace(stuck, after)) return second;
                }
            }
        }
        return null;
    }
}
