using System.Numerics;

namespace Quillet.Game.Blocks;

/// <summary>Finds a way through rounds whose pieces are all known: for whoever makes such levels, and whoever plays them by themselves.</summary>
public static class BlockSolver
{
    private const int Thoughts = 60, Patience = 30_000;

    private static readonly ulong[] lines = [
        .. Enumerable.Range(0, ChessboardData.CHESSBOARD_SIZE).SelectMany(static i => new[] { SimulateData.GetRowMask(i), SimulateData.GetColumnMask(i) }),
    ];
    /// <summary>A line takes 8 squares, two that cross take 15; no lines add up to these.</summary>
    private static readonly int[] never = [1, 2, 3, 4, 5, 6, 7, 9, 10, 11, 12, 13, 14, 17, 18, 19, 20, 21, 25, 26, 27, 33, 35, 41];

    /// <param name="rounds">What is on offer together.</param>
    /// <returns>The moves of the best way that was found. Pieces are counted through all rounds.</returns>
    public static (int Erased, IReadOnlyList<(int Piece, PosBlock Place)> Moves) Solve(ulong cells, IEnumerable<PuzzleData[]> rounds)
    {
        var plans = new List<Plan> { new(cells, 0, []) };
        var (best, first) = (plans[0], 0);
        foreach (var round in rounds)
        {
            foreach (var _ in round)
            {
                plans = [.. plans.SelectMany(plan => Next(plan, round, first))
                    .DistinctBy(static plan => (plan.Cells, plan.Erased, plan.Moves.Sum(static move => 1 << move.Piece)))
                    .OrderByDescending(static plan => plan.Worth).Take(Thoughts)];
                if (plans.Count == 0) return (best.Erased, best.Moves);
                if (plans.MaxBy(static plan => plan.Erased) is { } next && next.Erased > best.Erased) best = next;
            }
            first += round.Length;
        }
        return (best.Erased, best.Moves);
    }

    /// <summary>
    /// Whether so many squares can go, with the pieces in any order and turned in any way. A no is sure; what would take long to find
    /// out counts as a yes.
    /// </summary>
    public static bool CanErase(ulong cells, PuzzleData[] pieces, int squares)
    {
        var patience = Patience;
        return CanErase(cells, pieces, squares, ref patience);
    }

    private static bool CanErase(ulong cells, PuzzleData[] pieces, int squares, ref int patience)
    {
        if (squares <= 0 || patience-- <= 0) return true;
        if (MostErased(cells, pieces.Sum(static piece => piece.Area)) < squares) return false;
        for (var i = 0; i < pieces.Length; i++)
        {
            if (Array.IndexOf(pieces, pieces[i]) < i) continue;
            PuzzleData[] others = [.. pieces[..i], .. pieces[(i + 1)..]];
            for (var turns = 0; turns < pieces[i].TotalLayoutCount; turns++)
                foreach (var place in pieces[i].Rotate(turns).Places)
                {
                    if ((place.Cells & cells) != 0) continue;
                    var after = SimulateData.FillBlock(cells, place.Cells);
                    if (CanErase(after, others, squares - BitOperations.PopCount((cells | place.Cells) & ~after), ref patience)) return true;
                }
        }
        // A bomb makes room.
        return cells != 0 && CanErase(0, pieces, squares, ref patience);
    }

    /// <summary>With so many squares more, wherever they are laid. What lies beside all lines that they could fill stays.</summary>
    private static int MostErased(ulong cells, int more)
    {
        var reached = 0ul;
        foreach (var line in lines)
            if (BitOperations.PopCount(line & ~cells) <= more) reached |= line;
        if (reached == 0) return 0;
        var most = BitOperations.PopCount(cells & reached) + more;
        while (never.Contains(most)) most--;
        return most;
    }

    private static IEnumerable<Plan> Next(Plan plan, PuzzleData[] round, int first)
    {
        for (var i = 0; i < round.Length; i++)
        {
            var piece = first + i;
            if (plan.Moves.Exists(move => move.Piece == piece)) continue;
            foreach (var place in round[i].Places)
            {
                if ((place.Cells & plan.Cells) != 0) continue;
                var full = plan.Cells | place.Cells;
                var after = SimulateData.FillBlock(plan.Cells, place.Cells);
                yield return new(after, plan.Erased + BitOperations.PopCount(full & ~after), [.. plan.Moves, (piece, place)]);
            }
        }
    }

    private sealed record Plan(ulong Cells, int Erased, List<(int Piece, PosBlock Place)> Moves)
    {
        private static readonly WeightParam snug = new(-3, -4, -2, -2, 0);

        public double Worth { get; } = Erased * 2 + snug.Evaluate(Cells);
    }
}
