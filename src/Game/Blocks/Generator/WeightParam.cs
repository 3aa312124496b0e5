using System.Numerics;

namespace Quillet.Game.Blocks;

/// <summary>The weights for rating how good a board is. Used to find pieces that fit well.</summary>
/// <param name="DeadEnds">The weight of each empty cell that has exactly one empty neighbour.</param>
/// <param name="EmptyRegions">The weight of each separate region of empty cells.</param>
/// <param name="RowTransitions">The weight of each place where a filled cell is next to an empty one in its row.</param>
/// <param name="ColumnTransitions">The weight of each place where a filled cell is next to an empty one in its column.</param>
/// <param name="FullLines">The weight of each full row and column.</param>
public readonly record struct WeightParam(int DeadEnds, int EmptyRegions, int RowTransitions, int ColumnTransitions, int FullLines)
{
    private const int Size = ChessboardData.CHESSBOARD_SIZE;
    private const ulong NotFirstColumn = ~SimulateData.FirstColumn, NotLastColumn = ~(SimulateData.FirstColumn << (Size - 1));
    private const ulong NotLastRow = ~0ul >> Size;

    /// <summary>Returns the rating of a board. The new piece is already placed, but full lines aren't cleared yet.</summary>
    /// <param name="cells">The filled cells, as a bit mask like those of <see cref="SimulateData"/>.</param>
    public int Rate(ulong cells)
    {
        var (fullRows, fullColumns) = SimulateData.GetFullLineCounts(cells);
        var rowTransitions = BitOperations.PopCount((cells ^ (cells >> 1)) & NotLastColumn);
        var columnTransitions = BitOperations.PopCount((cells ^ (cells >> Size)) & NotLastRow);
        return CountDeadEnds(~cells) * DeadEnds
            + CountRegions(~cells) * EmptyRegions
            + rowTransitions * RowTransitions
            + columnTransitions * ColumnTransitions
            + (fullRows + fullColumns) * FullLines;
    }

    private static int CountDeadEnds(ulong empty)
    {
        // Each of these masks contains the cells that have an empty neighbour on one side.
        var up = empty << Size;
        var down = empty >> Size;
        var left = (empty & NotLastColumn) << 1;
        var right = (empty & NotFirstColumn) >> 1;
        var hasOneOrThree = up ^ down ^ left ^ right;
        var hasSeveral = (up & down) | (left & right) | ((up | down) & (left | right));
        return BitOperations.PopCount(empty & hasOneOrThree & ~hasSeveral);
    }

    private static int CountRegions(ulong empty)
    {
        var count = 0;
        for (var remaining = empty; remaining != 0; count++)
        {
            // The region starts with one empty cell. Its empty neighbours are added until it no longer grows.
            var region = remaining & (~remaining + 1);
            var previousRegion = 0ul;
            while (region != previousRegion)
            {
                previousRegion = region;
                region |= GetNeighbours(region) & remaining;
            }
            remaining &= ~region;
        }
        return count;
    }

    private static ulong GetNeighbours(ulong cells) =>
        (cells << Size) | (cells >> Size) | ((cells & NotLastColumn) << 1) | ((cells & NotFirstColumn) >> 1);
}
