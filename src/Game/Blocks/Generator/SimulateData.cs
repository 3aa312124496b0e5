using System.Numerics;

namespace Quillet.Game.Blocks;

/// <summary>
/// Fast calculations with the board as a bit mask: each bit stands for a filled cell, row by row. This makes it possible to try thousands of moves.
/// </summary>
public static class SimulateData
{
    public const ulong FirstColumn = 0x0101010101010101;

    private const ulong FirstRow = 0xff;
    private const int Size = ChessboardData.CHESSBOARD_SIZE;

    // Rows are numbered from the top, and columns from the left.
    public static ulong GetRowMask(int y) => FirstRow << (y * Size);
    public static ulong GetColumnMask(int x) => FirstColumn << x;
    public static bool IsRowFull(ulong cells, int y) => (~cells & GetRowMask(y)) == 0;
    public static bool IsColumnFull(ulong cells, int x) => (~cells & GetColumnMask(x)) == 0;

    public static bool IsCanPlace(PuzzleData piece, ulong cells)
    {
        foreach (ref readonly var place in piece.Places.AsSpan())
            if ((place.Cells & cells) == 0) return true;
        return false;
    }

    /// <summary>Returns the place where a piece fits on the board, if there is exactly one. Otherwise returns null.</summary>
    public static PosBlock? FindOnlyPlace(PuzzleData piece, ulong cells)
    {
        PosBlock? only = null;
        foreach (ref readonly var place in piece.Places.AsSpan())
        {
            if ((place.Cells & cells) != 0) continue;
            if (only is not null) return null;
            only = place;
        }
        return only;
    }

    /// <summary>Places a piece on a board and clears full lines. Returns the new board.</summary>
    public static ulong FillBlock(ulong cells, ulong placedCells)
    {
        cells |= placedCells;
        // GetFullRows and GetFullColumns return only the first cell of each full line. The multiplication adds the other cells of these lines.
        var fullRows = GetFullRows(cells) * FirstRow;
        var fullColumns = GetFullColumns(cells) * FirstColumn;
        return cells & ~(fullRows | fullColumns);
    }

    /// <summary>Places a piece and clears full lines. Returns the new board, and the number of cleared cells.</summary>
    public static (ulong Cells, int Erased) PlacePiece(ulong cells, PosBlock place)
    {
        var filled = cells | place.Cells;
        var after = FillBlock(cells, place.Cells);
        return (after, BitOperations.PopCount(filled & ~after));
    }

    /// <summary>Returns how many rows and how many columns of the board are full.</summary>
    public static (int Rows, int Columns) GetFullLineCounts(ulong cells) =>
        (BitOperations.PopCount(GetFullRows(cells)), BitOperations.PopCount(GetFullColumns(cells)));

    /// <summary>Returns how many lines a piece can complete at the best place on the board.</summary>
    /// <param name="onlyOneDirection">True to count either rows or columns, whichever are more. False to count both.</param>
    public static int PuzzleCanEraseMaxCount(PuzzleData piece, ulong cells, bool onlyOneDirection)
    {
        var maxCount = 0;
        foreach (ref readonly var place in piece.Places.AsSpan())
        {
            if ((place.Cells & cells) != 0) continue;
            var (rows, columns) = GetFullLineCounts(cells | place.Cells);
            var count = onlyOneDirection ? Math.Max(rows, columns) : rows + columns;
            maxCount = Math.Max(maxCount, count);
        }
        return maxCount;
    }

    /// <summary>Returns how many squares of 3×3 cells fit on the board next to each other. The search begins in the upper left corner.</summary>
    public static int GetMaxPlace3x3Count(ulong cells)
    {
        const ulong square = 0x070707;
        var count = 0;
        for (var y = 0; y <= Size - 3; y++)
            for (var x = 0; x <= Size - 3; x++)
            {
                var place = square << (x + y * Size);
                if ((cells & place) != 0) continue;
                cells |= place;
                count++;
            }
        return count;
    }

    /// <summary>Returns a bit mask with the first cell of each full row.</summary>
    private static ulong GetFullRows(ulong cells)
    {
        // After the first statement, a set bit means that two neighbouring cells are filled. The next ones extend this to four and to all eight cells.
        cells &= cells >> 1;
        cells &= cells >> 2;
        return cells & (cells >> 4) & FirstColumn;
    }

    /// <summary>Returns a bit mask with the first cell of each full column.</summary>
    private static ulong GetFullColumns(ulong cells)
    {
        cells &= cells >> 8;
        cells &= cells >> 16;
        return cells & (cells >> 32) & FirstRow;
    }
}
