namespace Quillet.Game.Blocks;

/// <summary>
/// Finds solutions for levels with fixed pieces. Used to create levels, to decide whether a lost level can still be won, and by test programs that play the
/// game. <see cref="TargetCheck"/> shows the opposite: that there is certainly no solution.
/// </summary>
public static class BlockSolver
{
    /// <summary>After each piece, the solver continues only with this number of the best plans.</summary>
    private const int MaxPlans = 60;

    /// <summary>Finds moves that clear as many cells as possible. There may be even better moves.</summary>
    /// <param name="rounds">The pieces of each round. Within a round, they can be placed in any order.</param>
    /// <returns>The number of cleared cells, and the moves. The pieces of all rounds are numbered from 0.</returns>
    public static (int Erased, IReadOnlyList<(int Piece, PosBlock Place)> Moves) Solve(ulong cells, IEnumerable<PuzzleData[]> rounds)
    {
        var plans = new List<Plan> { new(cells, 0, []) };
        var best = plans[0];
        var firstPiece = 0;
        foreach (var round in rounds)
        {
            // Each pass adds one more piece of this round to every plan.
            foreach (var _ in round)
            {
                var nextPlans = plans.SelectMany(plan => GetNextPlans(plan, round, firstPiece))
                    .DistinctBy(static plan => (plan.Cells, plan.Erased, plan.UsedPieces));
                plans = [.. nextPlans.OrderByDescending(static plan => plan.Rating).Take(MaxPlans)];
                if (plans.Count == 0) return (best.Erased, best.Moves);
                var next = plans.MaxBy(static plan => plan.Erased)!;
                if (next.Erased > best.Erased) best = next;
            }
            firstPiece += round.Length;
        }
        return (best.Erased, best.Moves);
    }

    /// <summary>Returns the plans that result from adding one more move to a plan.</summary>
    private static IEnumerable<Plan> GetNextPlans(Plan plan, PuzzleData[] round, int firstPiece)
    {
        for (var i = 0; i < round.Length; i++)
        {
            var piece = firstPiece + i;
            if (plan.Moves.Exists(move => move.Piece == piece)) continue;
            foreach (var place in round[i].Places)
            {
                if ((place.Cells & plan.Cells) != 0) continue;
                var (after, erased) = SimulateData.PlacePiece(plan.Cells, place);
                yield return new(after, plan.Erased + erased, [.. plan.Moves, (piece, place)]);
            }
        }
    }

    /// <summary>A series of moves and the board that they lead to.</summary>
    /// <param name="Cells">The filled cells after the moves, as a bit mask.</param>
    /// <param name="Erased">The number of cells that the moves have cleared.</param>
    private sealed record Plan(ulong Cells, int Erased, List<(int Piece, PosBlock Place)> Moves)
    {
        private static readonly WeightParam Weights = new(
            DeadEnds: -3,
            EmptyRegions: -4,
            RowTransitions: -2,
            ColumnTransitions: -2,
            FullLines: 0);

        public double Rating { get; } = Erased * 2 + Weights.Rate(Cells);

        /// <summary>The pieces that are already placed, as a bit mask with one bit for each piece.</summary>
        public int UsedPieces { get; } = Moves.Sum(static move => 1 << move.Piece);
    }
}
