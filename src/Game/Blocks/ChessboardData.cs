namespace Quillet.Game.Blocks;

/// <summary>The board: eight by eight squares, and what erases them.</summary>
public sealed partial class ChessboardData
{
    public const int CHESSBOARD_SIZE = 8;
    public const int CELLS_TOTAL_COUNT = CHESSBOARD_SIZE * CHESSBOARD_SIZE;

    private readonly CellData[] mCellsData;

    public ChessboardData()
    {
        mCellsData = new CellData[CELLS_TOTAL_COUNT];
        for (var i = 0; i < CELLS_TOTAL_COUNT; i++) mCellsData[i] = new(i % CHESSBOARD_SIZE, i / CHESSBOARD_SIZE);
    }

    public IReadOnlyList<CellData> CellsData => mCellsData;
    /// <summary>A bit for each filled square.</summary>
    public ulong FilledCells { get; private set; }
    public int FilledCellsCount { get; private set; }
    /// <summary>The squares that were filled last.</summary>
    public List<CellData> FinallyPlaceCellData { get; } = [];
    /// <summary>The colour of the moment: that of the piece in hand, or of a board that was loaded.</summary>
    public int ColorsId { get; set; }
    /// <summary>What the last placement or bomb has erased.</summary>
    public EraseInfo Erased { get; } = new();

    public CellData this[int x, int y] => mCellsData[x + y * CHESSBOARD_SIZE];

    public bool IsAllCellsEmpty() => FilledCells == 0;
    /// <summary>Whether it has more to hit than is seen.</summary>
    public bool HasBattens => Array.Exists(mCellsData, static cell => cell.HasOverlay);

    public bool IsPuzzleCanPlace(PuzzleData puzzle) => SimulateData.IsCanPlace(puzzle, FilledCells);

    /// <summary>The shape at these coordinates; none where it doesn't fit.</summary>
    public PosBlock? GetCanPlaceCells(int x, int y, PuzzleData puzzle)
    {
        if (x < 0 || y < 0 || x + puzzle.Width > CHESSBOARD_SIZE || y + puzzle.Height > CHESSBOARD_SIZE) return null;
        var place = puzzle.Places[x + y * (CHESSBOARD_SIZE - puzzle.Width + 1)];
        return (place.Cells & FilledCells) == 0 ? place : null;
    }

    /// <summary>How many gems of each kind lie on it.</summary>
    public int[] GetChessboardGEMCount()
    {
        var counts = new int[CellData.ANNEXE_TYPE_COUNT + 1];
        foreach (var cell in mCellsData) counts[(int)cell.AnnexeID]++;
        return counts;
    }

    public void Reset()
    {
        foreach (var cell in mCellsData) cell.SetState(CellState.Empty);
        (FilledCells, FilledCellsCount, taught) = (0, 0, 0);
        ForgetDrag();
    }

    /// <summary>Lays a piece down, gems and all, and erases the lines that it completes.</summary>
    /// <param name="place">Where there is room for it.</param>
    public void PlacePuzzle(PuzzleItemData item, PosBlock place)
    {
        taught = 0;
        ForgetDrag();
        FinallyPlaceCellData.Clear();
        foreach (var cell in item.CellsData)
        {
            if (!cell.IsFilled) continue;
            var target = this[place.PosX + cell.PositionX, place.PosY + cell.PositionY];
            target.SetCellData(cell);
            target.RemoveState(CellState.CannotPlace | CellState.ErasePreview);
            FinallyPlaceCellData.Add(target);
        }
        FilledCells |= place.Cells;
        TryEraseCells(place);
        FilledCellsCount += place.Puzzle.Area - Erased.eraseCellsCount;
    }

    /// <summary>A bomb: hits every filled square as if all rows and then all columns were full.</summary>
    public void EraseAll()
    {
        ForgetDrag();
        Erased.Reset();
        foreach (var horizontal in new[] { true, false })
            for (var line = 0; line < CHESSBOARD_SIZE; line++)
                for (var i = 0; i < CHESSBOARD_SIZE; i++)
                {
                    var cell = horizontal ? this[i, line] : this[line, i];
                    if (!cell.IsFilled) continue;
                    Hit(cell, horizontal);
                    Erased.eraseAllCount++;
                }
        Recount();
        FilledCellsCount = 0;
    }

    /// <summary>Only the lines that the piece touches can have become full.</summary>
    private void TryEraseCells(PosBlock place)
    {
        Erased.Reset();
        for (var y = place.PosY; y < place.PosY + place.Puzzle.Height; y++)
            if (SimulateData.IsRowFull(FilledCells, y)) Erased.eraseLinesHorizontal.Add(y);
        for (var x = place.PosX; x < place.PosX + place.Puzzle.Width; x++)
            if (SimulateData.IsColumnFull(FilledCells, x)) Erased.eraseLinesVertical.Add(x);
        if (Erased.eraseLinesCount == 0) return;
        foreach (var y in Erased.eraseLinesHorizontal)
            for (var x = 0; x < CHESSBOARD_SIZE; x++) Hit(this[x, y], true);
        // Where two lines meet, the square has gone with its row.
        foreach (var x in Erased.eraseLinesVertical)
            for (var y = 0; y < CHESSBOARD_SIZE; y++)
                if (this[x, y].IsFilled) Hit(this[x, y], false);
        Recount();
    }

    /// <summary>A gem under a cover stays where it is.</summary>
    private void Hit(CellData cell, bool horizontal)
    {
        var gem = cell.HasOverlay ? CellAnnexe.Empty : cell.AnnexeID;
        Erased.eraseAnnexesCount[(int)gem] += gem == CellAnnexe.Empty ? 0 : cell.AnnexeCount;
        var (color, cover) = (cell.OriginalColorID, cell.HasOverlay ? cell.OverlayCount : 0);
        cell.Erase();
        Erased.Hits.Add(new(cell.Index, horizontal, color, gem, cover));
    }

    private void Recount()
    {
        FilledCells = 0;
        foreach (var cell in mCellsData)
            if (cell.IsFilled) FilledCells |= 1ul << cell.Index;
    }
}
