using System.Numerics;

namespace Quillet.Game.Blocks;

/// <summary>
/// Finds solutions for levels with fixed pieces. Used to check levels, to decide whether a bomb would help, and by test programs that play the game.
/// </summary>
public static class BlockSolver
{
    /// <summary>After each piece, the solver continues only with this number of the best plans.</summary>
    private const int MaxPlans = 60;

    /// <summary>The solver gives up after trying this number of boards.</summary>
    private const int MaxTries = 30_000;

    private static readonly ulong[] Lines = [
        .. Enumerable.Range(0, ChessboardData.CHESSBOARD_SIZE).SelectMany(static i => new[] { SimulateData.GetRowMask(i), SimulateData.GetColumnMask(i) }),
    ];

    /// <summary>
    /// Numbers of cells that no series of moves can clear exactly. If a move clears r rows and c columns, these are 8r + 8c - rc cells, because the lines
    /// cross. No sum of such numbers is 9, for example.
    /// </summary>
    private static readonly int[] ImpossibleSums = [1, 2, 3, 4, 5, 6, 7, 9, 10, 11, 12, 13, 14, 17, 18, 19, 20, 21, 25, 26, 27, 33, 35, 41];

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

    /// <summary>
    /// Returns false if the pieces certainly can't clear this number of cells, in any order and rotation, even with a bomb. Returns true if they can, or if
    /// the search takes too long.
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
                    var (after, erased) = Play(cells, place);
                    if (CanErase(after, others, count - erased, ref triesLeft)) return true;
                }
        }
        // Tries again with an empty board, because the player could clear it with a bomb.
        return cells != 0 && CanErase(0, pieces, count, ref triesLeft);
    }

    /// <summary>Returns the number of cells that could be cleared in the best case.</summary>
    /// <param name="newCells">The number of cells of all remaining pieces. Each cell is treated as if it could be placed anywhere.</param>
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
                var (after, erased) = Play(plan.Cells, place);
                yield return new(after, plan.Erased + erased, [.. plan.Moves, (piece, place)]);
            }
        }
    }

    /// <summary>Places a piece and clears full lines. Returns the new board, and the number of cleared cells.</summary>
    private static (ulong Cells, int Erased) Play(ulong cells, PosBlock place)
    {
        var filled = cells | place.Cells;
        var after = SimulateData.FillBlock(cells, place.Cells);
        return (after, BitOperations.PopCount(filled & ~after));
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
