using System.Numerics;

namespace Quillet.Game.Blocks;

/// <summary>
/// Boards to try things on: a bit for each filled square, row by row. Nothing here is kept, so that thousands of moves can be tried in
/// a moment, by the generator as by players who think ahead.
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

    /// <summary>The place of a shape that fits in one place only.</summary>
    public static PosBlock? GetOnlyPlace(PuzzleData puzzle, ulong cells)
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

    /// <summary>Lays a piece down, and takes away all lines that are full then.</summary>
    public static ulong FillBlock(ulong cells, ulong piece)
    {
        cells |= piece;
        return cells & ~(FullRows(cells) * FirstRow | FullColumns(cells) * FirstColumn);
    }

    /// <summary>How many rows and columns are full.</summary>
    public static (int Rows, int Columns) GetEraseCount(ulong cells) => (BitOperations.PopCount(FullRows(cells)), BitOperations.PopCount(FullColumns(cells)));

    /// <summary>The most lines that the shape can complete.</summary>
    /// <param name="oneWay">Only rows or only columns, whichever are more.</param>
    public static int PuzzleCanEraseMaxCount(PuzzleData puzzle, ulong cells, bool oneWay)
    {
        var most = 0;
        foreach (ref readonly var place in puzzle.Places.AsSpan())
        {
            if ((place.Cells & cells) != 0) continue;
            var (rows, columns) = GetEraseCount(cells | place.Cells);
            most = Math.Max(most, oneWay ? Math.Max(rows, columns) : rows + columns);
        }
        return most;
    }

    /// <summary>How many squares of three by three find room, laid one after the other from the upper left.</summary>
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

    // ---- how a board looks ----

    /// <summary>Regions of empty squares.</summary>
    public static int GetHoleCount(ulong cells)
    {
        var (left, count) = (~cells, 0);
        for (; left != 0; count++)
        {
            var (region, before) = (left & (~left + 1), 0ul);
            while (region != before)
            {
                before = region;
                region |= Sides(region) & left;
            }
            left &= ~region;
        }
        return count;
    }

    /// <summary>Dead ends: empty squares that are open to one side only.</summary>
    public static int GetUCount(ulong cells)
    {
        var empty = ~cells;
        var (up, down, left, right) = (empty << Size, empty >> Size, (empty & NotLastColumn) << 1, (empty & NotFirstColumn) >> 1);
        // One or three of them, but not two.
        var odd = up ^ down ^ left ^ right;
        var several = (up & down) | (left & right) | ((up | down) & (left | right));
        return BitOperations.PopCount(empty & odd & ~several);
    }

    /// <summary>How often filled and empty squares meet along the rows, and along the columns.</summary>
    public static int RowTransitions(ulong cells) => BitOperations.PopCount((cells ^ cells >> 1) & NotLastColumn);
    public static int ColumnTransitions(ulong cells) => BitOperations.PopCount((cells ^ cells >> Size) & ~0ul >> Size);

    /// <summary>The first square of each.</summary>
    private static ulong FullRows(ulong cells)
    {
        cells &= cells >> 1;
        cells &= cells >> 2;
        return cells & cells >> 4 & FirstColumn;
    }

    private static ulong FullColumns(ulong cells)
    {
        cells &= cells >> 8;
        cells &= cells >> 16;
        return cells & cells >> 32 & FirstRow;
    }

    private static ulong Sides(ulong cells) => cells << Size | cells >> Size | (cells & NotLastColumn) << 1 | (cells & NotFirstColumn) >> 1;
}

/// <summary>What counts for and against a place, when pieces are chosen that fit well.</summary>
public readonly record struct WeightParam(int weightUCount, int weightHoleCount, int weightRowTransitions, int weightColumnTransitions, int weightEraseCount)
{
    public int Evaluate(ulong cells)
    {
        var (rows, columns) = SimulateData.GetEraseCount(cells);
        return SimulateData.GetHoleCount(cells) * weightHoleCount + SimulateData.GetUCount(cells) * weightUCount
            + SimulateData.RowTransitions(cells) * weightRowTransitions + SimulateData.ColumnTransitions(cells) * weightColumnTransitions
            + (rows + columns) * weightEraseCount;
    }
}
