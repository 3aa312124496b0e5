namespace Quillet.Game.Blocks;

/// <summary>The board with its cells, and the rules for clearing them.</summary>
public sealed partial class ChessboardData
{
    public const int CHESSBOARD_SIZE = 8;
    public const int CELLS_TOTAL_COUNT = CHESSBOARD_SIZE * CHESSBOARD_SIZE;

    private readonly CellData[] boardCells;

    public ChessboardData()
    {
        boardCells = new CellData[CELLS_TOTAL_COUNT];
        for (var i = 0; i < CELLS_TOTAL_COUNT; i++) boardCells[i] = new(i % CHESSBOARD_SIZE, i / CHESSBOARD_SIZE);
    }

    public IReadOnlyList<CellData> CellsData => boardCells;

    /// <summary>
    /// The filled cells as a bit mask, with one bit for each cell of the board. The methods of <see cref="SimulateData"/> use such values.
    /// </summary>
    public ulong FilledCells { get; private set; }

    /// <summary>
    /// The number of filled cells, calculated from the placed pieces and the cleared lines. Cells whose cover was only hit are subtracted like cleared
    /// ones, so on boards with covers the number can be too low.
    /// </summary>
    public int FilledCellsCount { get; private set; }

    /// <summary>The cells that were filled by the last piece.</summary>
    public List<CellData> FinallyPlaceCellData { get; } = [];

    /// <summary>The colour of the piece that the player has dragged last. After loading, a colour of the loaded board.</summary>
    public int ColorsId { get; set; }

    /// <summary>The lines and cells that the last piece or the last bomb has cleared.</summary>
    public EraseInfo Erased { get; } = new();

    public CellData this[int x, int y] => boardCells[x + y * CHESSBOARD_SIZE];

    public bool IsAllCellsEmpty() => FilledCells == 0;

    /// <summary>Whether any cell of the board has a cover.</summary>
    public bool HasCoveredCells => Array.Exists(boardCells, static cell => cell.HasOverlay);

    public bool IsPuzzleCanPlace(PuzzleData piece) => SimulateData.IsCanPlace(piece, FilledCells);

    /// <summary>Returns the cells that a piece would fill with its upper left corner at this column and row. Null if it doesn't fit there.</summary>
    public PosBlock? GetCanPlaceCells(int x, int y, PuzzleData piece)
    {
        if (x < 0 || y < 0 || x + piece.Width > CHESSBOARD_SIZE || y + piece.Height > CHESSBOARD_SIZE) return null;
        var place = piece.Places[x + y * (CHESSBOARD_SIZE - piece.Width + 1)];
        return (place.Cells & FilledCells) == 0 ? place : null;
    }

    /// <summary>Returns how many cells contain a gem of each kind. The index is the <see cref="CellAnnexe"/>.</summary>
    public int[] GetChessboardGEMCount()
    {
        var counts = new int[CellData.ANNEXE_TYPE_COUNT + 1];
        foreach (var cell in boardCells) counts[(int)cell.AnnexeID]++;
        return counts;
    }

    public void Reset()
    {
        foreach (var cell in boardCells) cell.SetState(CellState.Empty);
        FilledCells = 0;
        FilledCellsCount = 0;
        tutorialCells = 0;
        ClearMarks();
    }

    /// <summary>Places a piece with its gems on the board, and clears the lines that it completes.</summary>
    /// <param name="place">Where to place the piece, as returned by <see cref="GetCanPlaceCells"/>.</param>
    public void PlacePuzzle(PuzzleItemData slot, PosBlock place)
    {
        tutorialCells = 0;
        ClearMarks();
        FinallyPlaceCellData.Clear();
        foreach (var cell in slot.CellsData)
        {
            if (!cell.IsFilled) continue;
            var target = this[place.PosX + cell.PositionX, place.PosY + cell.PositionY];
            target.SetCellData(cell);
            target.RemoveState(CellState.CannotPlace | CellState.ErasePreview);
            FinallyPlaceCellData.Add(target);
        }
        FilledCells |= place.Cells;
        TryEraseCells(place);
        FilledCellsCount += place.Piece.Area - Erased.eraseCellsCount;
    }

    /// <summary>Clears the board with a bomb. Every filled cell is hit once, and cells that had a cover are hit again.</summary>
    public void EraseAll()
    {
        ClearMarks();
        Erased.Reset();
        HitFilledCells(isHorizontal: true);
        HitFilledCells(isHorizontal: false);
        UpdateFilledCells();
        FilledCellsCount = 0;
    }

    private void HitFilledCells(bool isHorizontal)
    {
        for (var line = 0; line < CHESSBOARD_SIZE; line++)
            for (var i = 0; i < CHESSBOARD_SIZE; i++)
            {
                var cell = isHorizontal ? this[i, line] : this[line, i];
                if (!cell.IsFilled) continue;
                Hit(cell, isHorizontal);
                Erased.eraseAllCount++;
            }
    }

    /// <summary>Clears full rows and columns. Only those that contain cells of the new piece can have become full.</summary>
    private void TryEraseCells(PosBlock place)
    {
        Erased.Reset();
        for (var y = place.PosY; y < place.PosY + place.Piece.Height; y++)
            if (SimulateData.IsRowFull(FilledCells, y)) Erased.eraseLinesHorizontal.Add(y);
        for (var x = place.PosX; x < place.PosX + place.Piece.Width; x++)
            if (SimulateData.IsColumnFull(FilledCells, x)) Erased.eraseLinesVertical.Add(x);
        if (Erased.eraseLinesCount == 0) return;
        foreach (var y in Erased.eraseLinesHorizontal)
            for (var x = 0; x < CHESSBOARD_SIZE; x++) Hit(this[x, y], isHorizontal: true);
        // A cell in a full row and a full column was already cleared with the row, unless it had a cover.
        foreach (var x in Erased.eraseLinesVertical)
            for (var y = 0; y < CHESSBOARD_SIZE; y++)
                if (this[x, y].IsFilled) Hit(this[x, y], isHorizontal: false);
        UpdateFilledCells();
    }

    /// <summary>Clears a cell and collects its gem. If the cell has a cover, only hits the cover.</summary>
    private void Hit(CellData cell, bool isHorizontal)
    {
        var color = cell.OriginalColorID;
        var gem = cell.HasOverlay ? CellAnnexe.Empty : cell.AnnexeID;
        var coverHits = cell.HasOverlay ? cell.OverlayCount : 0;
        if (gem != CellAnnexe.Empty) Erased.eraseAnnexesCount[(int)gem] += cell.AnnexeCount;
        cell.Erase();
        Erased.Hits.Add(new(cell.Index, isHorizontal, color, gem, coverHits));
    }

    private void UpdateFilledCells()
    {
        FilledCells = 0;
        foreach (var cell in boardCells)
            if (cell.IsFilled) FilledCells |= 1ul << cell.Index;
    }
}
