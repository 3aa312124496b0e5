using System.Numerics;

namespace Quillet.Game.Blocks;

/// <summary>Solves levels with fixed pieces. It is used to check such levels, to offer a bomb only if it helps, and by computer players.</summary>
public static class BlockSolver
{
    /// <summary>How many of the best plans are followed after each piece.</summary>
    private const int MaxPlans = 60;

    /// <summary>The number of boards to try before <see cref="CanErase(ulong, PuzzleData[], int)"/> gives up.</summary>
    private const int MaxTries = 30_000;

    private static readonly ulong[] Lines = [
        .. Enumerable.Range(0, ChessboardData.CHESSBOARD_SIZE).SelectMany(static i => new[] { SimulateData.GetRowMask(i), SimulateData.GetColumnMask(i) }),
    ];

    /// <summary>
    /// Numbers of cells that can't be cleared. A line has 8 cells, and two lines that cross have 15; no combination of lines has one of these sums.
    /// </summary>
    private static readonly int[] ImpossibleSums = [1, 2, 3, 4, 5, 6, 7, 9, 10, 11, 12, 13, 14, 17, 18, 19, 20, 21, 25, 26, 27, 33, 35, 41];

    /// <summary>Finds moves that clear as many cells as possible. The result isn't always the best one.</summary>
    /// <param name="rounds">The pieces of each round. The player can choose their order within a round.</param>
    /// <returns>The number of cleared cells, and the moves. The pieces of all rounds are numbered consecutively from 0 on.</returns>
    public static (int Erased, IReadOnlyList<(int Piece, PosBlock Place)> Moves) Solve(ulong cells, IEnumerable<PuzzleData[]> rounds)
    {
        var plans = new List<Plan> { new(cells, 0, []) };
        var best = plans[0];
        var firstPiece = 0;
        foreach (var round in rounds)
        {
            // Each pass adds one more piece of the round to all plans.
            foreach (var _ in round)
            {
                plans = [.. plans.SelectMany(plan => GetNextPlans(plan, round, firstPiece))
                    .DistinctBy(static plan => (plan.Cells, plan.Erased, plan.UsedPieces))
                    .OrderByDescending(static plan => plan.Rating).Take(MaxPlans)];
                if (plans.Count == 0) return (best.Erased, best.Moves);
                if (plans.MaxBy(static plan => plan.Erased) is { } next && next.Erased > best.Erased) best = next;
            }
            firstPiece += round.Length;
        }
        return (best.Erased, best.Moves);
    }

    /// <summary>
    /// Returns false if it is certainly impossible to clear so many cells, with the pieces in any order and rotation and with bombs. If finding out
    /// would take too long, returns true.
    /// </summary>
    public static bool CanErase(ulong cells, PuzzleData[] pieces, int count)
    {
        var triesLeft = MaxTries;
        return CanErase(cells, pieces, count, ref triesLeft);
    }

    private static bool CanErase(ulong cells, PuzzleData[] pieces, int count, ref int triesLeft)
    {
        if (count <= 0 || triesLeft <= 0) return true;
        triesLeft--;
        if (GetMaxErased(cells, pieces.Sum(static piece => piece.Area)) < count) return false;
        for (var i = 0; i < pieces.Length; i++)
        {
            var wasEqualPieceTried = Array.IndexOf(pieces, pieces[i]) < i;
            if (wasEqualPieceTried) continue;
            PuzzleData[] others = [.. pieces[..i], .. pieces[(i + 1)..]];
            for (var rotations = 0; rotations < pieces[i].TotalLayoutCount; rotations++)
                foreach (var place in pieces[i].Rotate(rotations).Places)
                {
                    if ((place.Cells & cells) != 0) continue;
                    var after = SimulateData.FillBlock(cells, place.Cells);
                    var erased = BitOperations.PopCount((cells | place.Cells) & ~after);
                    if (CanErase(after, others, count - erased, ref triesLeft)) return true;
                }
        }
        // Tries again with a bomb, which clears the board.
        return cells != 0 && CanErase(0, pieces, count, ref triesLeft);
    }

    /// <summary>Returns an upper limit for the number of cells that can be cleared.</summary>
    /// <param name="newCells">The number of cells of all pieces, which are treated as if each cell could be placed anywhere.</param>
    private static int GetMaxErased(ulong cells, int newCells)
    {
        var clearable = 0ul;
        foreach (var line in Lines)
            if (BitOperations.PopCount(line & ~cells) <= newCells) clearable |= line;
        if (clearable == 0) return 0;
        var max = BitOperations.PopCount(cells & clearable) + newCells;
        while (ImpossibleSums.Contains(max)) max--;
        return max;
    }

    /// <summary>Returns a new plan for each move that can follow.</summary>
    private static IEnumerable<Plan> GetNextPlans(Plan plan, PuzzleData[] round, int firstPiece)
    {
        for (var i = 0; i < round.Length; i++)
        {
            var piece = firstPiece + i;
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

    /// <summary>The moves that lead to a board.</summary>
    /// <param name="Cells">The filled cells after the moves.</param>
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

        /// <summary>The placed pieces, with a bit for each of them.</summary>
        public int UsedPieces { get; } = Moves.Sum(static move => 1 << move.Piece);
    }
}
