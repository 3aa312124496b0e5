namespace Quillet.Game.Blocks;

/// <summary>A gem on a piece.</summary>
public sealed class AnnexeData(CellAnnexe annexe, int x, int y)
{
    public CellAnnexe AnnexeID => annexe;
    public (int X, int Y) OriginalPosition { get; } = (x, y);
    public int PositionX { get; private set; } = x;
    public int PositionY { get; private set; } = y;
    public bool IsRotated => (PositionX, PositionY) != OriginalPosition;

    public void ResetRotation() => (PositionX, PositionY) = OriginalPosition;

    /// <summary>Moves the gem when its piece is rotated by 90° clockwise.</summary>
    /// <param name="width">The piece's width before the rotation.</param>
    /// <param name="height">The piece's height before the rotation.</param>
    public void Rotate(int width, int height)
    {
        if (PositionX < width && PositionY < height) (PositionX, PositionY) = (height - 1 - PositionY, PositionX);
    }
}

/// <summary>A slot for a piece: one of the three of a round, or the holder.</summary>
public sealed class PuzzleItemData
{
    public const int PUZZLE_MAX_SIZE = 5;
    public static readonly (int X, int Y) UnlimitPosition = (-1, -1);

    public PuzzleItemData(int number)
    {
        PuzzleItemNumber = number;
        CellsData = new CellData[PUZZLE_MAX_SIZE * PUZZLE_MAX_SIZE];
        for (var i = 0; i < CellsData.Length; i++) CellsData[i] = new(i % PUZZLE_MAX_SIZE, i / PUZZLE_MAX_SIZE);
    }

    public int PuzzleItemNumber { get; }

    /// <summary>A grid of 5×5 cells, row by row, with the piece in its upper left corner.</summary>
    public CellData[] CellsData { get; }

    /// <summary>The piece in its current rotation. Null if the slot is empty.</summary>
    public PuzzleData? PuzzleData { get; private set; }

    /// <summary>The piece in its original rotation.</summary>
    public PuzzleData? OriginalPuzzle { get; private set; }

    /// <summary>The gems on the piece.</summary>
    public List<AnnexeData> AnnexeDatas { get; } = [];

    public int PuzzleColorId { get; set; }

    /// <summary>The only position on the board where the tutorial allows the piece, or <see cref="UnlimitPosition"/>.</summary>
    public (int X, int Y) LimitPosition { get; set; } = UnlimitPosition;

    /// <summary>Whether the piece fits anywhere on the board in its current rotation.</summary>
    public bool CanPlace { get; private set; }

    public bool IsEmpty => PuzzleData is null;

    /// <summary>Whether rotating changes anything. A piece that looks the same in all rotations can still have a gem that moves.</summary>
    public bool CanRotate => PuzzleData is { } puzzle && (puzzle.CanRotate || AnnexeDatas.Count > 0);

    /// <summary>Whether the piece or one of its gems isn't in its original rotation.</summary>
    public bool IsRotate => PuzzleData != OriginalPuzzle || AnnexeDatas.Exists(static gem => gem.IsRotated);

    public bool IsAllowedAt(int x, int y) => LimitPosition == UnlimitPosition || LimitPosition == (x, y);

    public void SetItemData(PuzzleData puzzle, int colorId)
    {
        AnnexeDatas.Clear();
        OriginalPuzzle = puzzle;
        PuzzleColorId = colorId;
        SetPuzzle(puzzle);
    }

    public void SetEmpty()
    {
        AnnexeDatas.Clear();
        PuzzleData = null;
        OriginalPuzzle = null;
        CanPlace = false;
        foreach (var cell in CellsData) cell.SetState(CellState.Empty);
    }

    public void AddAnnexe(AnnexeData gem)
    {
        AnnexeDatas.Add(gem);
        SetPuzzle(PuzzleData!);
    }

    /// <summary>Rotates the piece and its gems by 90° clockwise.</summary>
    public void Rotate()
    {
        if (!CanRotate) return;
        foreach (var gem in AnnexeDatas) gem.Rotate(PuzzleData!.Width, PuzzleData.Height);
        SetPuzzle(PuzzleData!.Rotate(1));
    }

    /// <summary>Restores the original rotation.</summary>
    public void ResetRotation()
    {
        if (OriginalPuzzle is null) return;
        foreach (var gem in AnnexeDatas) gem.ResetRotation();
        SetPuzzle(OriginalPuzzle);
    }

    /// <summary>Updates <see cref="CanPlace"/>, and marks the cells of a piece that doesn't fit.</summary>
    public void CheckPuzzleCanPlace(ChessboardData board)
    {
        CanPlace = PuzzleData is { } puzzle && board.IsPuzzleCanPlace(puzzle);
        foreach (var cell in CellsData)
        {
            if (CanPlace || !cell.IsFilled) cell.RemoveState(CellState.CannotPlace);
            else cell.AddState(CellState.CannotPlace);
        }
    }

    /// <summary>Sets the piece in its current rotation, and updates the cells.</summary>
    private void SetPuzzle(PuzzleData puzzle)
    {
        PuzzleData = puzzle;
        foreach (var cell in CellsData)
        {
            cell.OriginalColorID = PuzzleColorId;
            cell.SetState(puzzle.IsCellFilled(cell.PositionX, cell.PositionY) ? CellState.Filled : CellState.Empty);
        }
        foreach (var gem in AnnexeDatas) CellsData[gem.PositionX + gem.PositionY * PUZZLE_MAX_SIZE].SetAnnexe(gem.AnnexeID, 1);
    }
}
