using System.Numerics;

namespace Quillet.Game.Blocks;

/// <summary>Finds a way through rounds whose pieces are all known: for whoever makes such levels, and whoever plays them by themselves.</summary>
public static class Foresight
{
    private const int Thoughts = 60;

    /// <param name="rounds">What is on offer together.</param>
    /// <param name="turning">Whether pieces may be turned first.</param>
    /// <returns>The moves of the best way that was found. Pieces are counted through all rounds.</returns>
    public static (int Erased, IReadOnlyList<(int Piece, PosBlock Place)> Moves) Solve(ulong cells, IEnumerable<PuzzleData[]> rounds, bool turning = false)
    {
        var plans = new List<Plan> { new(cells, 0, []) };
        var (best, first) = (plans[0], 0);
        foreach (var round in rounds)
        {
            foreach (var _ in round)
            {
                plans = [.. plans.SelectMany(plan => Next(plan, round, first, turning)).DistinctBy(static plan => (plan.Cells, plan.Erased, plan.Moves.Sum(static move => 1 << move.Piece)))
                    .OrderByDescending(static plan => plan.Worth).Take(Thoughts)];
                if (plans.Count == 0) return (best.Erased, best.Moves);
                if (plans.MaxBy(static plan => plan.Erased) is { } next && next.Erased > best.Erased) best = next;
            }
            first += round.Length;
        }
        return (best.Erased, best.Moves);
    }

    private static IEnumerable<Plan> Next(Plan plan, PuzzleData[] round, int first, bool turning)
    {
        for (var i = 0; i < round.Length; i++)
        {
            var piece = first + i;
            if (plan.Moves.Exists(move => move.Piece == piece)) continue;
            foreach (var place in turning ? Enumerable.Range(0, round[i].TotalLayoutCount).SelectMany(turns => round[i].Rotate(turns).Places) : round[i].Places)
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

        public double Worth { get; } = Erased * 2 + snug.Of(Cells);
    }
}
