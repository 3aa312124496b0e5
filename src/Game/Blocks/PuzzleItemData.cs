namespace Quillet.Game.Blocks;

/// <summary>A slot for one of the player's pieces. There are three slots, and a holder where the player can keep a piece for later.</summary>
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

    /// <summary>The cells of the slot: a grid of 5×5, row by row. The piece is in the upper left corner.</summary>
    public CellData[] CellsData { get; }

    /// <summary>The piece in this slot, as the player has rotated it. Null if the slot is empty.</summary>
    public PuzzleData? PuzzleData { get; private set; }

    /// <summary>The piece in this slot before the player has rotated it.</summary>
    public PuzzleData? OriginalPuzzle { get; private set; }

    /// <summary>The gems on the piece.</summary>
    public List<AnnexeData> AnnexeDatas { get; } = [];

    public int PuzzleColorId { get; private set; }

    /// <summary>The only position where the tutorial lets the player place the piece. <see cref="UnlimitPosition"/> allows all positions.</summary>
    public (int X, int Y) LimitPosition { get; set; } = UnlimitPosition;

    /// <summary>Whether the piece fits anywhere on the board without being rotated further.</summary>
    public bool CanPlace { get; private set; }

    public bool IsEmpty => PuzzleData is null;

    /// <summary>Whether rotating the piece changes anything. Even if its shape stays the same, its gems can move.</summary>
    public bool CanRotate => PuzzleData is not null && (PuzzleData.CanRotate || AnnexeDatas.Count > 0);

    /// <summary>Whether the piece or one of its gems isn't in its original rotation.</summary>
    public bool IsRotate => PuzzleData != OriginalPuzzle || AnnexeDatas.Exists(static gem => gem.IsRotated);

    public bool IsAllowedAt(int x, int y) => LimitPosition == UnlimitPosition || LimitPosition == (x, y);

    public void SetItemData(PuzzleData piece, int colorId)
    {
        AnnexeDatas.Clear();
        OriginalPuzzle = piece;
        PuzzleColorId = colorId;
        SetPiece(piece);
    }

    public void SetEmpty()
    {
        AnnexeDatas.Clear();
        PuzzleData = null;
        OriginalPuzzle = null;
        CanPlace = false;
        foreach (var cell in CellsData) cell.SetState(CellState.Empty);
    }

    public void AddGem(AnnexeData gem)
    {
        AnnexeDatas.Add(gem);
        SetPiece(PuzzleData!);
    }

    /// <summary>Rotates the piece and its gems by 90° clockwise.</summary>
    public void Rotate()
    {
        if (!CanRotate) return;
        foreach (var gem in AnnexeDatas) gem.Rotate(PuzzleData!.Width, PuzzleData.Height);
        SetPiece(PuzzleData!.Rotate(1));
    }

    /// <summary>Undoes all rotations by the player.</summary>
    public void ResetRotation()
    {
        if (OriginalPuzzle is null) return;
        foreach (var gem in AnnexeDatas) gem.ResetRotation();
        SetPiece(OriginalPuzzle);
    }

    /// <summary>Checks whether the piece fits anywhere on the board. If it doesn't, its cells are displayed differently.</summary>
    public void CheckPuzzleCanPlace(ChessboardData board)
    {
        CanPlace = PuzzleData is not null && board.IsPuzzleCanPlace(PuzzleData);
        foreach (var cell in CellsData)
        {
            if (CanPlace || !cell.IsFilled) cell.RemoveState(CellState.CannotPlace);
            else cell.AddState(CellState.CannotPlace);
        }
    }

    /// <summary>Sets the piece of this slot, and updates the slot's cells.</summary>
    private void SetPiece(PuzzleData piece)
    {
        PuzzleData = piece;
        foreach (var cell in CellsData)
        {
            cell.OriginalColorID = PuzzleColorId;
            cell.SetState(piece.IsCellFilled(cell.PositionX, cell.PositionY) ? CellState.Filled : CellState.Empty);
        }
        foreach (var gem in AnnexeDatas) CellsData[gem.PositionX + gem.PositionY * PUZZLE_MAX_SIZE].SetAnnexe(gem.AnnexeID, 1);
    }
}
