using System.Numerics;

namespace Quillet.Game.Blocks;

/// <summary>
/// Fast calculations with boards as bit masks, which have a bit for each filled cell, row by row. They make it possible to try thousands of moves
/// when pieces are chosen, and for computer players.
/// </summary>
public static class SimulateData
{
    private const int Size = ChessboardData.CHESSBOARD_SIZE;
    private const ulong FirstRow = 0xff, FirstColumn = 0x0101010101010101, NotFirstColumn = ~FirstColumn, NotLastColumn = ~(FirstColumn << 7);

    public static ulong GetRowMask(int y) => FirstRow << y * Size;
    public static ulong GetColumnMask(int x) => FirstColumn << x;
    public static bool IsRowFull(ulong cells, int y) => (~cells & GetRowMask(y)) == 0;
    public static bool IsColumnFull(ulong cells, int x) => (~cells & GetColumnMask(x)) == 0;

    public static bool IsCanPlace(PuzzleData puzzle, ulong cells)
    {
        foreach (ref readonly var place in puzzle.Places.AsSpan())
            if ((place.Cells & cells) == 0) return true;
        return false;
    }

    /// <summary>Returns the place of a piece if there is exactly one, or null.</summary>
    public static PosBlock? FindOnlyPlace(PuzzleData puzzle, ulong cells)
    {
        PosBlock? only = null;
        foreach (ref readonly var place in puzzle.Places.AsSpan())
        {
            if ((place.Cells & cells) != 0) continue;
            if (only is not null) return null;
            only = place;
        }
        return only;
    }

    /// <summary>Returns the board after a piece was placed and full lines were cleared.</summary>
    public static ulong FillBlock(ulong cells, ulong piece)
    {
        cells |= piece;
        return cells & ~(GetFullRows(cells) * FirstRow | GetFullColumns(cells) * FirstColumn);
    }

    /// <summary>Returns the numbers of full rows and columns.</summary>
    public static (int Rows, int Columns) GetFullLineCounts(ulong cells) =>
        (BitOperations.PopCount(GetFullRows(cells)), BitOperations.PopCount(GetFullColumns(cells)));

    /// <summary>Returns the maximum number of lines that a piece can complete.</summary>
    /// <param name="onlyOneDirection">Whether to count only rows or only columns, whichever are more, instead of both.</param>
    public static int PuzzleCanEraseMaxCount(PuzzleData puzzle, ulong cells, bool onlyOneDirection)
    {
        var maxCount = 0;
        foreach (ref readonly var place in puzzle.Places.AsSpan())
        {
            if ((place.Cells & cells) != 0) continue;
            var (rows, columns) = GetFullLineCounts(cells | place.Cells);
            maxCount = Math.Max(maxCount, onlyOneDirection ? Math.Max(rows, columns) : rows + columns);
        }
        return maxCount;
    }

    /// <summary>Returns how many squares of 3×3 cells fit on the board if they are placed one after the other from the upper left.</summary>
    public static int GetMaxPlace3x3Count(ulong cells)
    {
        const ulong square = 0x070707;
        var count = 0;
        for (var y = 0; y <= Size - 3; y++)
            for (var x = 0; x <= Size - 3; x++)
            {
                var place = square << x + y * Size;
                if ((cells & place) != 0) continue;
                cells |= place;
                count++;
            }
        return count;
    }

    // ---- how well a board can be used ----

    /// <summary>Returns the number of separate regions of empty cells.</summary>
    public static int GetEmptyRegionCount(ulong cells)
    {
        var remaining = ~cells;
        var count = 0;
        while (remaining != 0)
        {
            // Starts with the lowest empty cell, and adds neighbours until the region doesn't grow any more.
            var region = remaining & (~remaining + 1);
            var previousRegion = 0ul;
            while (region != previousRegion)
            {
                previousRegion = region;
                region |= GetNeighbours(region) & remaining;
            }
            remaining &= ~region;
            count++;
        }
        return count;
    }

    /// <summary>Returns the number of dead ends, which are empty cells with exactly one empty neighbour.</summary>
    public static int GetDeadEndCount(ulong cells)
    {
        var empty = ~cells;
        var (up, down, left, right) = (empty << Size, empty >> Size, (empty & NotLastColumn) << 1, (empty & NotFirstColumn) >> 1);
        var hasOneOrThree = up ^ down ^ left ^ right;
        var hasSeveral = (up & down) | (left & right) | ((up | down) & (left | right));
        return BitOperations.PopCount(empty & hasOneOrThree & ~hasSeveral);
    }

    // How often a filled cell is next to an empty one, within rows and within columns.
    public static int GetRowTransitionCount(ulong cells) => BitOperations.PopCount((cells ^ cells >> 1) & NotLastColumn);
    public static int GetColumnTransitionCount(ulong cells) => BitOperations.PopCount((cells ^ cells >> Size) & ~0ul >> Size);

    /// <summary>Returns the first cell of each full row.</summary>
    private static ulong GetFullRows(ulong cells)
    {
        // After each step, a bit means that twice as many neighbouring cells are filled: two, four, and finally all eight.
        cells &= cells >> 1;
        cells &= cells >> 2;
        return cells & cells >> 4 & FirstColumn;
    }

    /// <summary>Returns the first cell of each full column.</summary>
    private static ulong GetFullColumns(ulong cells)
    {
        cells &= cells >> 8;
        cells &= cells >> 16;
        return cells & cells >> 32 & FirstRow;
    }

    private static ulong GetNeighbours(ulong cells) => cells << Size | cells >> Size | (cells & NotLastColumn) << 1 | (cells & NotFirstColumn) >> 1;
}

/// <summary>The weights for rating a board when pieces are chosen that fit well.</summary>
public readonly record struct WeightParam(int DeadEnds, int EmptyRegions, int RowTransitions, int ColumnTransitions, int FullLines)
{
    /// <summary>Returns the rating of a board with a new piece whose full lines weren't cleared yet.</summary>
    public int Rate(ulong cells)
    {
        var (rows, columns) = SimulateData.GetFullLineCounts(cells);
        return SimulateData.GetEmptyRegionCount(cells) * EmptyRegions + SimulateData.GetDeadEndCount(cells) * DeadEnds
            + SimulateData.GetRowTransitionCount(cells) * RowTransitions + SimulateData.GetColumnTransitionCount(cells) * ColumnTransitions
            + (rows + columns) * FullLines;
    }
}
