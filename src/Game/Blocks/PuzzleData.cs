using System.Globalization;
using System.Numerics;

namespace Quillet.Game.Blocks;

/// <summary>
/// A shape in one of its turns. All games share it, with every place that it can have on a board, so that whether it fits somewhere
/// is a matter of single instructions.
/// </summary>
public sealed class PuzzleData
{
    private const int Largest = PuzzleItemData.PUZZLE_MAX_SIZE;

    private readonly bool[,] mLayout;
    private readonly PuzzleDataManager puzzles;

    /// <param name="layout">From <see cref="Read"/>.</param>
    internal PuzzleData(PuzzleDataManager puzzles, BlockPool_Data row, bool[,] layout, int turns, int turnsInAll)
    {
        (this.puzzles, mLayout, ID, RotateTimes, TotalLayoutCount) = (puzzles, layout, row.ID, turns, turnsInAll);
        (StyleID, ScoreMultiple, Perimeter, IsAlienPuzzle) = (row.styleID, row.scoreMultiple, row.puzzlePerimeter, row.isAlien);
        (Width, Height) = (layout.GetLength(0), layout.GetLength(1));
        Places = [.. AllPlaces()];
        Area = BitOperations.PopCount(Places[0].Cells);
    }

    public int ID { get; }
    public int RotateTimes { get; }
    public int UniqueID => PuzzleDataManager.AllPuzzlesKey(ID, RotateTimes);
    public int StyleID { get; }
    public float ScoreMultiple { get; }
    public int Width { get; }
    public int Height { get; }
    public int Area { get; }
    public int Perimeter { get; }
    /// <summary>How many of its turns look different.</summary>
    public int TotalLayoutCount { get; }
    public bool IsAlienPuzzle { get; }
    public bool IsBasePuzzle => RotateTimes == 0;
    public bool CanRotate => TotalLayoutCount > 1;

    /// <summary>Every place on an empty board, row by row.</summary>
    public PosBlock[] Places { get; }

    public bool IsCellFilled(int x, int y) => x < Width && y < Height && mLayout[x, y];

    /// <summary>The same shape, turned to the right.</summary>
    public PuzzleData Rotate(int turns) => puzzles.GetPuzzle(ID, (RotateTimes + turns) % TotalLayoutCount)!;

    /// <summary>The cells, or null where the text doesn't tell them.</summary>
    internal static bool[,]? Read(string? text)
    {
        if (text?.Split('.') is not [var wide, var high, var cells]
            || !int.TryParse(wide, CultureInfo.InvariantCulture, out var width)
            || !int.TryParse(high, CultureInfo.InvariantCulture, out var height)) return null;
        if (width is < 1 or > Largest || height is < 1 or > Largest || cells.Length != width * height || !cells.Contains('1')) return null;
        var layout = new bool[width, height];
        for (var i = 0; i < cells.Length; i++) layout[i % width, i / width] = cells[i] == '1';
        return layout;
    }

    internal static bool[,] RotateLayout(bool[,] layout)
    {
        var (width, height) = (layout.GetLength(0), layout.GetLength(1));
        var turned = new bool[height, width];
        for (var y = 0; y < height; y++)
            for (var x = 0; x < width; x++) turned[height - 1 - y, x] = layout[x, y];
        return turned;
    }

    internal static bool IsSameLayout(bool[,] one, bool[,] other) =>
        one.GetLength(0) == other.GetLength(0) && one.Cast<bool>().SequenceEqual(other.Cast<bool>());

    private IEnumerable<PosBlock> AllPlaces()
    {
        const int size = ChessboardData.CHESSBOARD_SIZE;
        for (var y = 0; y <= size - Height; y++)
            for (var x = 0; x <= size - Width; x++)
            {
                var cells = 0ul;
                for (var row = 0; row < Height; row++)
                    for (var column = 0; column < Width; column++)
                        if (mLayout[column, row]) cells |= 1ul << x + column + (y + row) * size;
                yield return new(this, x, y, cells);
            }
    }
}

/// <summary>A shape at a place: its upper left corner, and a bit for each cell of the board that it covers.</summary>
public readonly record struct PosBlock(PuzzleData Puzzle, int PosX, int PosY, ulong Cells);
