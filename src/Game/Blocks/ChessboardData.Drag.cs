namespace Quillet.Game.Blocks;

// The previews while the player drags a piece: where the piece would be placed, and which lines it would complete. Also highlights the place that the
// player should use. Values of the type ulong have one bit for each cell of the board.
public sealed partial class ChessboardData
{
    private const CellState Previews = CellState.PlacePreview | CellState.ErasePreview;

    /// <summary>The cells that the tutorial highlights until the player places a piece there. Each bit stands for a cell.</summary>
    private ulong tutorialCells;

    /// <summary>Where the dragged piece would be placed if the player dropped it now. Null if it doesn't fit there.</summary>
    public PosBlock? Preview { get; private set; }

    public void OnPuzzleItemBeginDrag(PuzzleItemData slot)
    {
        ClearMarks();
        ColorsId = slot.PuzzleColorId;
        var isTutorial = slot.LimitPosition != PuzzleItemData.UnlimitPosition;
        if (isTutorial) ShowTutorialPlace(slot, slot.LimitPosition);
        else HighlightOnlyPlace(slot);
    }

    /// <summary>Updates the preview when the dragged piece has moved to this column and row of the board.</summary>
    public void OnPuzzleItemDrag(PuzzleItemData slot, int x, int y)
    {
        var newPreview = FindAllowedPlace(slot, x, y);
        if (newPreview == Preview) return;
        ClearPreview();
        ClearPreview(slot);
        Preview = newPreview;
        if (newPreview is not { } place) return;
        Mark(place.Cells, CellState.PlacePreview);
        MarkFullLines(slot, place);
    }

    /// <summary>Removes the preview. Called when the player has dropped the piece, or the drag was cancelled.</summary>
    public void OnPuzzleItemEndDrag(PuzzleItemData slot)
    {
        ClearPreview(slot);
        ClearMarks();
    }

    /// <summary>Highlights the cells where the player should place a piece in the tutorial.</summary>
    public void ShowTutorialPlace(PuzzleItemData slot, (int X, int Y) position)
    {
        ColorsId = slot.PuzzleColorId;
        if (slot.PuzzleData is not { } piece || GetCanPlaceCells(position.X, position.Y, piece) is not { } place) return;
        tutorialCells = place.Cells;
        ClearMarks();
        Mark(tutorialCells, CellState.OnlyToPlace);
    }

    /// <summary>If the piece fits in exactly one place on the board, highlights this place.</summary>
    private void HighlightOnlyPlace(PuzzleItemData slot)
    {
        if (slot.PuzzleData is null) return;
        var onlyPlace = SimulateData.FindOnlyPlace(slot.PuzzleData, FilledCells);
        if (onlyPlace is { } place) Mark(place.Cells, CellState.OnlyToPlace);
    }

    private PosBlock? FindAllowedPlace(PuzzleItemData slot, int x, int y)
    {
        if (slot.PuzzleData is null || !slot.IsAllowedAt(x, y)) return null;
        return GetCanPlaceCells(x, y, slot.PuzzleData);
    }

    private void ClearPreview()
    {
        Preview = null;
        foreach (var cell in boardCells) cell.RemoveState(Previews);
    }

    /// <summary>Removes the preview from the cells of the dragged piece.</summary>
    private static void ClearPreview(PuzzleItemData slot)
    {
        foreach (var cell in slot.CellsData) cell.RemoveState(Previews);
    }

    /// <summary>Removes the preview and all highlights from the board, except for those of the tutorial.</summary>
    private void ClearMarks()
    {
        ClearPreview();
        foreach (var cell in boardCells)
            if (!Contains(tutorialCells, cell)) cell.RemoveState(CellState.OnlyToPlace);
    }

    /// <summary>Returns whether a bit mask contains a cell of the board.</summary>
    private static bool Contains(ulong cells, CellData cell) => ((cells >> cell.Index) & 1) != 0;

    private void Mark(ulong cells, CellState state)
    {
        foreach (var cell in boardCells)
        {
            if (!Contains(cells, cell)) continue;
            cell.PreviewColorID = ColorsId;
            cell.AddState(state);
        }
    }

    /// <summary>Highlights all lines that the dragged piece would complete.</summary>
    private void MarkFullLines(PuzzleItemData slot, PosBlock place)
    {
        var filled = FilledCells | place.Cells;
        for (var row = place.PosY; row < place.PosY + place.Piece.Height; row++)
            if (SimulateData.IsRowFull(filled, row)) MarkFullLine(slot, place, SimulateData.GetRowMask(row));
        for (var column = place.PosX; column < place.PosX + place.Piece.Width; column++)
            if (SimulateData.IsColumnFull(filled, column)) MarkFullLine(slot, place, SimulateData.GetColumnMask(column));
    }

    /// <summary>Highlights a line that the dragged piece would complete, both on the board and on the piece.</summary>
    private void MarkFullLine(PuzzleItemData slot, PosBlock place, ulong line)
    {
        Mark(line, CellState.ErasePreview);
        foreach (var cell in slot.CellsData)
        {
            if (!cell.IsFilled || !Contains(line, this[place.PosX + cell.PositionX, place.PosY + cell.PositionY])) continue;
            cell.PreviewColorID = ColorsId;
            cell.AddState(CellState.ErasePreview);
        }
    }
}
