namespace Quillet.Game.Blocks;

/// <summary>Rounds that can't be survived: at least one piece fits nowhere, whatever is done with the others.</summary>
public static class MustDieD
{
    private const int Square = 9;

    /// <param name="held">The piece in the holder is never the one that is stuck.</param>
    public static PuzzleData[]? GetPuzzles(ulong cells, PuzzleData[] pool, PuzzleData? held, Random chance)
    {
        PuzzleData[] fitting = [.. pool.Where(puzzle => SimulateData.IsCanPlace(puzzle, cells))];
        PuzzleData[] stuck = [.. pool.Where(puzzle => puzzle != held && !fitting.Contains(puzzle))];
        if (stuck.Length == 0) return null;
        // The large square would give it away, so it comes last.
        var square = Array.FindIndex(stuck, static puzzle => puzzle.Area == Square);
        if (square >= 0) (stuck[square], stuck[^1]) = (stuck[^1], stuck[square]);
        return With2CanPlace(cells, fitting, stuck, chance)
            ?? With1CanPlace(cells, fitting, stuck, chance)
            ?? [Pick(stuck, chance), Pick(stuck, chance), Pick(stuck, chance)];
    }

    /// <summary>The shapes that can't make room for the stuck one in one move.</summary>
    public static IEnumerable<PuzzleData> SelectValidPuzzles(PuzzleData stuck, IEnumerable<PuzzleData> puzzles, ulong cells) =>
        puzzles.Where(puzzle => !Frees(puzzle, stuck, cells));

    private static PuzzleData[]? With2CanPlace(ulong cells, PuzzleData[] fitting, PuzzleData[] stuck, Random chance)
    {
        foreach (var last in stuck)
        {
            PuzzleData[] valid = [.. SelectValidPuzzles(last, fitting, cells)];
            foreach (var first in valid)
            {
                var rest = valid;
                foreach (var place in first.Places)
                {
                    if ((place.Cells & cells) != 0) continue;
                    rest = [.. SelectValidPuzzles(last, rest, SimulateData.FillBlock(cells, place.Cells))];
                    if (rest.Length == 0) break;
                }
                if (rest.Length > 0) return [first, Pick(rest, chance), last];
            }
        }
        return null;
    }

    private static PuzzleData[]? With1CanPlace(ulong cells, PuzzleData[] fitting, PuzzleData[] stuck, Random chance)
    {
        foreach (var first in fitting)
        {
            PuzzleData[] rest = [.. stuck.Where(puzzle => !Frees(first, puzzle, cells))];
            if (rest.Length > 0) return [first, Pick(rest, chance), Pick(rest, chance)];
        }
        return null;
    }

    private static bool Frees(PuzzleData puzzle, PuzzleData stuck, ulong cells)
    {
        foreach (ref readonly var place in puzzle.Places.AsSpan())
        {
            if ((place.Cells & cells) != 0) continue;
            var after = SimulateData.FillBlock(cells, place.Cells);
            if (after != (cells | place.Cells) && SimulateData.IsCanPlace(stuck, after)) return true;
        }
        return false;
    }

    private static PuzzleData Pick(PuzzleData[] from, Random chance) => from[chance.Next(from.Length)];
}
