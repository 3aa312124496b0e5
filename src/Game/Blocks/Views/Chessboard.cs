namespace Quillet.Game.Blocks;

/// <summary>Displays the board. When a line is cleared, its cells disappear one after the other.</summary>
public sealed class Chessboard : Node
{
    private const int BoardSize = ChessboardData.CHESSBOARD_SIZE;

    /// <summary>The column and the row of the board's centre. The centre is between two cells, so this isn't a whole number.</summary>
    private const float Middle = (BoardSize - 1) / 2f;

    /// <summary>How much larger the board is displayed than the sizes in <see cref="CommonConstant"/>.</summary>
    public const float BoardScale = 1.25f;

    /// <summary>The distance from one cell of the displayed board to the next.</summary>
    public const float CellStep = CommonConstant.CELL_INTERVAL * BoardScale;

    private const float Border = 22;

    private const float PlaceDuration = 0.1f;

    /// <summary>The scale of a cell when a piece is placed. The cell then grows to its normal size.</summary>
    private const float PlacedCellScale = 0.8f;

    /// <summary>Stands for the position of a dragged piece that is partly or completely outside the board.</summary>
    public static readonly (int X, int Y) Outside = (-1, -1);

    private readonly DisappearingCells disappearingCells = new();
    private readonly BrokenCovers brokenCovers;
    private double lastPlaceTime;

    public Chessboard()
    {
        Name = "Chessboard";
        Size = (CellStep * BoardSize, CellStep * BoardSize);
        brokenCovers = new(this);
    }

    public ChessboardData Data { get; set; } = new();

    /// <summary>Returns the position of a cell's centre, relative to the centre of the board.</summary>
    public static Vec2 GetCellPosition(int cell) => ((cell % BoardSize - Middle) * CellStep, (Middle - cell / BoardSize) * CellStep);

    /// <summary>Returns where on the board a dragged piece is while the pointer is at this point of the screen.</summary>
    /// <returns>The column and row of the piece's upper left corner, or <see cref="Outside"/> if the piece isn't completely on the board.</returns>
    public (int X, int Y) GetPositionInChessboard(Vec2 screenPosition, PuzzleData piece)
    {
        const int step = CommonConstant.CELL_INTERVAL;
        const float halfBoard = step * BoardSize / 2f;
        var pointer = Picking.ScreenToLocal(this, screenPosition) / BoardScale;
        // The dragged piece is above the pointer. Calculates the position of the piece's upper left cell, measured from the board's upper left corner.
        var cellX = pointer.X + halfBoard - (piece.Width - 1) * 0.5f * step;
        var cellY = halfBoard - pointer.Y - CommonConstant.PUZZLE_MOVE_OFFSET - (piece.Height - 0.5f) * step;
        var column = (int)MathF.Floor(cellX / step);
        var row = (int)MathF.Floor(cellY / step);
        var isInside = column >= 0 && row >= 0 && column + piece.Width <= BoardSize && row + piece.Height <= BoardSize;
        return isInside ? (column, row) : Outside;
    }

    /// <summary>Returns whether a point of the screen is in the area that a piece would cover at this position on the board.</summary>
    public bool IsOver(Vec2 screenPosition, PuzzleData piece, (int X, int Y) position)
    {
        var point = Picking.ScreenToLocal(this, screenPosition) / CellStep;
        var (column, row) = (point.X + BoardSize / 2 - position.X, BoardSize / 2 - point.Y - position.Y);
        return column >= 0 && row >= 0 && column < piece.Width && row < piece.Height;
    }

    /// <summary>Returns where the pointer must be on the screen, so that the dragged piece is exactly above this place on the board.</summary>
    public Vec2 GetDropPosition(PosBlock place)
    {
        var corner = GetCellPosition(place.PosX + place.PosY * BoardSize);
        var (width, height) = (place.Piece.Width, place.Piece.Height);
        return Picking.LocalToScreen(this,
            (corner.X + (width - 1) * CellStep / 2, corner.Y - (height - 0.5f) * CellStep - CommonConstant.PUZZLE_MOVE_OFFSET * BoardScale));
    }

    /// <summary>Animates the cells of the piece that the player has just placed.</summary>
    public void AnimatePlacedCells() => lastPlaceTime = Stage.Clock.Time;

    /// <summary>Animates the cells that a piece or a bomb has just cleared.</summary>
    public void AnimateErasedCells(EraseInfo erased)
    {
        disappearingCells.Add(erased);
        foreach (var hit in erased.Hits)
            if (hit.IsCoverOnly) brokenCovers.Add(hit);
    }

    public void StopAnimation() => disappearingCells.Clear();

    /// <summary>Draws a glow around a cell.</summary>
    public static void DrawGlow(Painter painter, Vec2 center, Color color)
    {
        const float size = CellStep * 2.6f;
        painter.DrawPicture("ui/glow", new(center.X - size / 2, center.Y - size / 2, size, size), color);
    }

    protected override void Draw(Painter painter, Vec2 size)
    {
        var (width, height) = (size.X + Border * 2, size.Y + Border * 2 + 8);
        painter.DrawPicture("blocks/board", new(-width / 2, -height / 2 - 4, width, height), Color.White);
        foreach (var cell in Data.CellsData)
            if (cell.HasState(CellState.ErasePreview)) DrawEraseGlow(painter, cell);
        DrawCells(painter);
        foreach (var cell in Data.CellsData)
            if (cell.HasState(CellState.ErasePreview)) DrawSpark(painter, cell.Index);
        disappearingCells.Draw(painter);
    }

    private void DrawCells(Painter painter)
    {
        var placeProgress = (float)Math.Min((Stage.Clock.Time - lastPlaceTime) / PlaceDuration, 1);
        foreach (var cell in Data.CellsData)
        {
            var isGrowing = placeProgress < 1 && Data.FinallyPlaceCellData.Contains(cell);
            var step = isGrowing ? CellStep * float.Lerp(PlacedCellScale, 1, placeProgress) : CellStep;
            Cell.Draw(painter, cell, GetCellPosition(cell.Index), step);
        }
    }

    /// <summary>Draws a glow behind a cell that the dragged piece would clear.</summary>
    private static void DrawEraseGlow(Painter painter, CellData cell)
    {
        var color = Color.Lerp(CellData.GetCellColor(cell.PreviewColorID), Color.White, 0.4f);
        DrawGlow(painter, GetCellPosition(cell.Index), color.Fade(0.7f));
    }

    /// <summary>Draws a twinkling spark at a corner of a cell. The sparks of different cells twinkle at different times.</summary>
    private static void DrawSpark(Painter painter, int cell)
    {
        var brightness = MathF.Sin(Stage.Scenes.AnimationTime * 4 + cell * 2.4f);
        if (brightness <= 0) return;
        var center = GetCellPosition(cell) + new Vec2(0.4f, 0.4f) * (cell % 2 == 0 ? -CellStep : CellStep);
        var size = CellStep * 0.5f * brightness;
        painter.DrawPicture("ui/spark", new(center.X - size / 2, center.Y - size / 2, size, size), Color.White.Fade(brightness));
    }
}
