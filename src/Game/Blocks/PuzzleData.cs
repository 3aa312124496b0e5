using System.Globalization;
using System.Numerics;

namespace Quillet.Game.Blocks;

/// <summary>
/// A piece: a shape in one of its rotations. It contains all its possible places on the board as bit masks, so that it is fast to check where it
/// fits. All games share these objects.
/// </summary>
public sealed partial class PuzzleData
{
    private const int MaxSize = PuzzleItemData.PUZZLE_MAX_SIZE;

    private readonly bool[,] filledCells;
    private readonly PuzzleDataManager allPieces;

    /// <param name="layout">The filled cells of the piece after its rotation, by column and row.</param>
    /// <param name="rotations">How often the shape was rotated by 90° clockwise.</param>
    /// <param name="differentRotations">The number of rotations in which the shape looks different.</param>
    internal PuzzleData(PuzzleDataManager allPieces, BlockPool_Data row, bool[,] layout, int rotations, int differentRotations)
    {
        this.allPieces = allPieces;
        filledCells = layout;
        ID = row.ID;
        RotateTimes = rotations;
        TotalLayoutCount = differentRotations;
        IsAlienPuzzle = row.isAlien;
        Width = layout.GetLength(0);
        Height = layout.GetLength(1);
        Places = [.. GetAllPlaces()];
        Area = BitOperations.PopCount(Places[0].Cells);
    }

    public int ID { get; }

    /// <summary>How often the shape was rotated by 90° clockwise.</summary>
    public int RotateTimes { get; }

    public int Width { get; }
    public int Height { get; }
    public int Area { get; }

    /// <summary>The number of rotations in which the shape looks different.</summary>
    public int TotalLayoutCount { get; }

    /// <summary>Whether the shape is never chosen at random. Only levels with fixed pieces can contain it.</summary>
    public bool IsAlienPuzzle { get; }

    public bool IsBasePuzzle => RotateTimes == 0;
    public bool CanRotate => TotalLayoutCount > 1;

    /// <summary>All places where the piece fits on an empty board, row by row.</summary>
    public PosBlock[] Places { get; }

    public bool IsCellFilled(int x, int y) => x < Width && y < Height && filledCells[x, y];

    /// <summary>Returns the same shape after a number of rotations by 90° clockwise.</summary>
    public PuzzleData Rotate(int rotations) => allPieces.GetPuzzle(ID, (RotateTimes + rotations) % TotalLayoutCount)!;

    /// <summary>Parses the layout of a shape, such as "3.2.111010". Returns the filled cells by column and row, or null if the text is invalid.</summary>
    internal static bool[,]? ParseLayout(string? text)
    {
        if (text?.Split('.') is not [var widthText, var heightText, var cells]) return null;
        if (!int.TryParse(widthText, CultureInfo.InvariantCulture, out var width) || width is < 1 or > MaxSize) return null;
        if (!int.TryParse(heightText, CultureInfo.InvariantCulture, out var height) || height is < 1 or > MaxSize) return null;
        if (cells.Length != width * height || !cells.Contains('1')) return null;
        var layout = new bool[width, height];
        for (var i = 0; i < cells.Length; i++) layout[i % width, i / width] = cells[i] == '1';
        return layout;
    }

    /// <summary>Rotates a layout by 90° clockwise.</summary>
    internal static bool[,] RotateLayout(bool[,] layout)
    {
        var (width, height) = (layout.GetLength(0), layout.GetLength(1));
        var rotated = new bool[height, width];
        for (var y = 0; y < height; y++)
            for (var x = 0; x < width; x++) rotated[height - 1 - y, x] = layout[x, y];
        return rotated;
    }

    internal static bool IsSameLayout(bool[,] one, bool[,] other) =>
        one.GetLength(0) == other.GetLength(0) && one.Cast<bool>().SequenceEqual(other.Cast<bool>());

    private IEnumerable<PosBlock> GetAllPlaces()
    {
        const int size = ChessboardData.CHESSBOARD_SIZE;
        for (var y = 0; y <= size - Height; y++)
            for (var x = 0; x <= size - Width; x++) yield return new(this, x, y, GetCellsAt(x, y));
    }

    /// <summary>Returns the cells that the piece fills if its upper left corner is at this column and row.</summary>
    private ulong GetCellsAt(int x, int y)
    {
        var cells = 0ul;
        for (var row = 0; row < Height; row++)
            for (var column = 0; column < Width; column++)
            {
                var index = x + column + (y + row) * ChessboardData.CHESSBOARD_SIZE;
                if (filledCells[column, row]) cells |= 1ul << index;
            }
        return cells;
    }
}
