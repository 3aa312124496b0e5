namespace Quillet.Game.Blocks;

// What the board shows of a piece that hangs over it: where it would fall, and the lines that it would complete.
public sealed partial class ChessboardData
{
    private const CellState Marks = CellState.PlacePreview | CellState.ErasePreview;

    /// <summary>The squares that a lesson marks, until a piece lies there.</summary>
    private ulong taught;

    /// <summary>Where the piece in hand would fall; none while it wouldn't.</summary>
    public PosBlock? Preview { get; private set; }

    public void OnPuzzleItemBeginDrag(PuzzleItemData item)
    {
        ForgetDrag();
        ColorsId = item.PuzzleColorId;
        if (item.LimitPosition != PuzzleItemData.UnlimitPosition) ShowLesson(item, item.LimitPosition);
        else if (item.PuzzleData is { } puzzle && SimulateData.GetOnlyPlace(puzzle, FilledCells) is { } only) Mark(only.Cells, CellState.OnlyToPlace);
    }

    /// <summary>The piece hangs over these coordinates.</summary>
    public void OnPuzzleItemDrag(PuzzleItemData item, int x, int y)
    {
        var place = item.PuzzleData is { } puzzle && item.IsAllowedAt(x, y) ? GetCanPlaceCells(x, y, puzzle) : null;
        if (place == Preview) return;
        ClearPreview(item);
        Preview = place;
        if (place is not { } there) return;
        Mark(there.Cells, CellState.PlacePreview);
        var filled = FilledCells | there.Cells;
        for (var row = there.PosY; row < there.PosY + there.Puzzle.Height; row++)
            if (SimulateData.IsRowFull(filled, row)) MarkErased(item, there, SimulateData.GetRowMask(row));
        for (var column = there.PosX; column < there.PosX + there.Puzzle.Width; column++)
            if (SimulateData.IsColumnFull(filled, column)) MarkErased(item, there, SimulateData.GetColumnMask(column));
    }

    /// <summary>The piece was let go, or its drag was broken off.</summary>
    public void OnPuzzleItemEndDrag(PuzzleItemData item)
    {
        ClearPreview(item);
        ForgetDrag();
    }

    /// <summary>The pulsing marks of a lesson.</summary>
    public void ShowLesson(PuzzleItemData item, (int X, int Y) at)
    {
        ColorsId = item.PuzzleColorId;
        if (item.PuzzleData is not { } puzzle || GetCanPlaceCells(at.X, at.Y, puzzle) is not { } place) return;
        taught = place.Cells;
        ForgetDrag();
        Mark(taught, CellState.OnlyToPlace);
    }

    private void ClearPreview(PuzzleItemData item)
    {
        Preview = null;
        foreach (var cell in mCellsData) cell.RemoveState(Marks);
        foreach (var cell in item.CellsData) cell.RemoveState(Marks);
    }

    private void ForgetDrag()
    {
        Preview = null;
        foreach (var cell in mCellsData) cell.RemoveState((taught >> cell.Index & 1) == 0 ? Marks | CellState.OnlyToPlace : Marks);
    }

    private void Mark(ulong cells, CellState state)
    {
        foreach (var cell in mCellsData)
        {
            if ((cells >> cell.Index & 1) == 0) continue;
            cell.PreviewColorID = ColorsId;
            cell.AddState(state);
        }
    }

    /// <summary>On the board, and on those squares of the piece that would go with the line.</summary>
    private void MarkErased(PuzzleItemData item, PosBlock place, ulong line)
    {
        Mark(line, CellState.ErasePreview);
        foreach (var cell in item.CellsData)
        {
            if (!cell.IsFilled || (line >> this[place.PosX + cell.PositionX, place.PosY + cell.PositionY].Index & 1) == 0) continue;
            cell.PreviewColorID = ColorsId;
            cell.AddState(CellState.ErasePreview);
        }
    }
}
