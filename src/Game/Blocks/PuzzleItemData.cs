namespace Quillet.Game.Blocks;

/// <summary>A gem that rides on a piece.</summary>
public sealed class AnnexeData(CellAnnexe annexe, int x, int y)
{
    public CellAnnexe AnnexeID => annexe;
    public (int X, int Y) OriginalPosition { get; } = (x, y);
    public int PositionX { get; private set; } = x;
    public int PositionY { get; private set; } = y;
    public bool IsRotate => (PositionX, PositionY) != OriginalPosition;

    public void RecoverOriginal() => (PositionX, PositionY) = OriginalPosition;

    /// <summary>Turns with a shape of that size.</summary>
    public void Rotate(int width, int height)
    {
        if (PositionX < width && PositionY < height) (PositionX, PositionY) = (height - 1 - PositionY, PositionX);
    }
}

/// <summary>A place for one piece: one of the three on offer, or the holder.</summary>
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
    /// <summary>Five by five squares, row by row; the shape lies at their upper left.</summary>
    public CellData[] CellsData { get; }
    /// <summary>As it is turned now; none where the place is empty.</summary>
    public PuzzleData? PuzzleData { get; private set; }
    /// <summary>As it was dealt.</summary>
    public PuzzleData? OriginalPuzzle { get; private set; }
    public List<AnnexeData> AnnexeDatas { get; } = [];
    public int PuzzleColorId { get; set; }
    /// <summary>The only place on the board that a lesson lets it have.</summary>
    public (int X, int Y) LimitPosition { get; set; } = UnlimitPosition;
    /// <summary>Whether the board has room for it.</summary>
    public bool CanPlace { get; private set; }

    public bool IsEmpty => PuzzleData is null;
    /// <summary>A piece that looks the same in all turns can still carry a gem around.</summary>
    public bool CanRotate => PuzzleData is { } puzzle && (puzzle.CanRotate || AnnexeDatas.Count > 0);
    public bool IsRotate => PuzzleData != OriginalPuzzle || AnnexeDatas.Exists(static gem => gem.IsRotate);

    public bool IsAllowedAt(int x, int y) => LimitPosition == UnlimitPosition || LimitPosition == (x, y);

    public void SetItemData(PuzzleData puzzle, int colorId)
    {
        AnnexeDatas.Clear();
        (OriginalPuzzle, PuzzleColorId) = (puzzle, colorId);
        Show(puzzle);
    }

    public void SetEmpty()
    {
        AnnexeDatas.Clear();
        (PuzzleData, OriginalPuzzle, CanPlace) = (null, null, false);
        foreach (var cell in CellsData) cell.SetState(CellState.Empty);
    }

    public void AddAnnexe(AnnexeData gem)
    {
        AnnexeDatas.Add(gem);
        Show(PuzzleData!);
    }

    /// <summary>A quarter to the right, gems and all.</summary>
    public void Rotate()
    {
        if (!CanRotate) return;
        foreach (var gem in AnnexeDatas) gem.Rotate(PuzzleData!.Width, PuzzleData.Height);
        Show(PuzzleData!.Rotate(1));
    }

    /// <summary>As it was dealt.</summary>
    public void ResetRotation()
    {
        if (OriginalPuzzle is null) return;
        foreach (var gem in AnnexeDatas) gem.RecoverOriginal();
        Show(OriginalPuzzle);
    }

    public void CheckPuzzleCanPlace(ChessboardData board)
    {
        CanPlace = PuzzleData is { } puzzle && board.IsPuzzleCanPlace(puzzle);
        foreach (var cell in CellsData)
        {
            if (CanPlace || !cell.IsFilled) cell.RemoveState(CellState.CannotPlace);
            else cell.AddState(CellState.CannotPlace);
        }
    }

    private void Show(PuzzleData puzzle)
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
