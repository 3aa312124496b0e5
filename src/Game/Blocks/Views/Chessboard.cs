namespace Quillet.Game.Blocks;

/// <summary>The board as it is seen. Squares that were erased go one after the other, from one end of their line to the other.</summary>
public sealed class Chessboard : Node
{
    private const int Size8 = ChessboardData.CHESSBOARD_SIZE, StrongLines = 3;
    public const float BoardScale = 1.25f, CellStep = CommonConstant.CELL_INTERVAL * BoardScale;
    private const float Border = 22, WipeStep = 0.03f, GoneTime = 0.26f, GlowSize = 2.6f, FallTime = 0.75f;
    private const float Pressed = 0.8f, SpringTime = 0.1f;

    public static readonly (int X, int Y) Outside = (-1, -1);

    private readonly List<(Hit Hit, double From, bool Strong)> going = [];
    /// <summary>When a piece was laid down last.</summary>
    private double placed;
    private readonly Particles splinters = new("Splinters")
    {
        Size = (70, 30), Lifetime = (0.4f, 0.8f), Speed = (140, 520), Direction = (20, 160), Gravity = (0, -1500), StartRotation = (0, 180),
        Spin = (-500, 500), Tumble = (0.5f, 2), PieceSize = (10, 22),
        Tints = ["#d9985a", "#c98245", "#8f5a30"], ColorsOverLifetime = [Color.White, Color.White, Color.Clear], InWorld = true,
    };

    public Chessboard()
    {
        (Name, Size) = ("Chessboard", (CellStep * Size8, CellStep * Size8));
        Add(splinters);
    }

    public ChessboardData Data { get; set; } = new();

    /// <summary>The middle of a square, around that of the board.</summary>
    public static Vec2 GetCellPosition(int cell) => ((cell % Size8 - 3.5f) * CellStep, (3.5f - cell / Size8) * CellStep);

    /// <summary>The square below the upper left one of a piece that hangs over this point of the screen.</summary>
    /// <returns><see cref="Outside"/> where it would lie beside the board.</returns>
    public (int X, int Y) GetPositionInChessboard(Vec2 screen, PuzzleData puzzle)
    {
        var at = Picking.ScreenToLocal(this, screen) / BoardScale;
        const float half = CommonConstant.CELL_INTERVAL * Size8 / 2f;
        var x = at.X + half - (puzzle.Width - 1) * 0.5f * CommonConstant.CELL_INTERVAL;
        var y = half - at.Y - CommonConstant.PUZZLE_MOVE_OFFSET - (puzzle.Height - 0.5f) * CommonConstant.CELL_INTERVAL;
        var (column, row) = ((int)MathF.Floor(x / CommonConstant.CELL_INTERVAL), (int)MathF.Floor(y / CommonConstant.CELL_INTERVAL));
        return column < 0 || row < 0 || column + puzzle.Width > Size8 || row + puzzle.Height > Size8 ? Outside : (column, row);
    }

    /// <summary>Whether a point of the screen lies where that piece would lie.</summary>
    public bool IsOver(Vec2 screen, PuzzleData puzzle, (int X, int Y) place)
    {
        var at = Picking.ScreenToLocal(this, screen) / CellStep;
        var (column, row) = (at.X + Size8 / 2 - place.X, Size8 / 2 - at.Y - place.Y);
        return column >= 0 && row >= 0 && column < puzzle.Width && row < puzzle.Height;
    }

    /// <summary>The point of the screen over which a piece hangs exactly above its place.</summary>
    public Vec2 GetDropPosition(PosBlock place)
    {
        var corner = GetCellPosition(place.PosX + place.PosY * Size8);
        var (width, height) = (place.Puzzle.Width, place.Puzzle.Height);
        return Picking.LocalToScreen(this, (corner.X + (width - 1) * CellStep / 2, corner.Y - (height - 0.5f) * CellStep - CommonConstant.PUZZLE_MOVE_OFFSET * BoardScale));
    }

    /// <summary>The squares that were filled last spring into their places.</summary>
    public void ShowPlaced() => placed = Stage.Clock.Time;

    /// <summary>Shows what the last placement or bomb took away.</summary>
    public void ShowErased(EraseInfo erased)
    {
        var strong = erased.eraseLinesCount >= StrongLines || erased.eraseAllCount > 0;
        foreach (var hit in erased.Hits)
        {
            var delay = WipeStep * (hit.IsHorizontal ? hit.CellIndex % Size8 : hit.CellIndex / Size8);
            if (hit.IsCoverOnly) BreakOff(hit, delay);
            else going.Add((hit, Stage.Clock.Time + delay, strong));
        }
    }

    public void StopAnimation() => going.Clear();

    protected override void Draw(Painter to, Vec2 size)
    {
        var (width, height) = (size.X + Border * 2, size.Y + Border * 2 + 8);
        to.Picture("blocks/board", new(-width / 2, -height / 2 - 4, width, height), Color.White);
        foreach (var cell in Data.CellsData)
            if (cell.HasState(CellState.ErasePreview))
                Glow(to, GetCellPosition(cell.Index), Color.Lerp(CellData.GetCellColor(cell.PreviewColorID), Color.White, 0.4f).Fade(0.7f));
        var spring = (float)Math.Min((Stage.Clock.Time - placed) / SpringTime, 1);
        foreach (var cell in Data.CellsData)
            Cell.Draw(to, cell, GetCellPosition(cell.Index), spring < 1 && Data.FinallyPlaceCellData.Contains(cell) ? CellStep * float.Lerp(Pressed, 1, spring) : CellStep);
        foreach (var cell in Data.CellsData)
            if (cell.HasState(CellState.ErasePreview)) Twinkle(to, cell.Index);
        DrawGoing(to);
    }

    /// <summary>Now and then a spark at a corner, at each square in its own time.</summary>
    private static void Twinkle(Painter to, int cell)
    {
        var light = MathF.Sin(Stage.Scenes.AnimationTime * 4 + cell * 2.4f);
        if (light <= 0) return;
        var (middle, size) = (GetCellPosition(cell) + new Vec2(0.4f, 0.4f) * (cell % 2 == 0 ? -CellStep : CellStep), CellStep * 0.5f * light);
        to.Picture("ui/spark", new(middle.X - size / 2, middle.Y - size / 2, size, size), Color.White.Fade(light));
    }

    private void DrawGoing(Painter to)
    {
        var now = Stage.Clock.Time;
        for (var i = going.Count - 1; i >= 0; i--)
        {
            var (hit, from, strong) = going[i];
            var (middle, share) = (GetCellPosition(hit.CellIndex), (float)((now - from) / GoneTime));
            if (share >= 1) going.RemoveAt(i);
            else
            {
                var picture = hit.Gem == CellAnnexe.Empty ? Cell.GetCellSprite(hit.ColorId) : Cell.GetGemSprite(hit.Gem);
                var grown = share <= 0 ? 0 : strong ? share * 0.9f : share * 0.25f;
                Cell.Put(to, picture, middle, CellStep * (1 + grown), Math.Min(1, 1 - share));
                if (share > 0) Glow(to, middle, CellData.GetCellColor(hit.ColorId).Fade((1 - share) * (strong ? 0.9f : 0.5f)));
            }
        }
    }

    /// <summary>A batten splinters and falls.</summary>
    private void BreakOff(Hit hit, float delay)
    {
        var place = GetCellPosition(hit.CellIndex);
        var batten = Add(new Panel("Batten") { Picture = Cell.GetBattenSprite(hit.CoverHits), Size = (CellStep, CellStep), Position = place });
        new Sequence(batten)
            .Insert(delay, () =>
            {
                splinters.Position = place;
                splinters.Burst(12);
            })
            .Insert(delay, batten.MoveYTo(place.Y - 3 * CellStep, FallTime).Ease(Ease.BackIn))
            .Insert(delay, batten.RotateTo(hit.CellIndex % 2 == 0 ? 100 : -100, FallTime))
            .Insert(delay + FallTime * 0.6f, batten.FadeTo(0, FallTime * 0.4f))
            .Then(batten.Destroy);
    }

    private static void Glow(Painter to, Vec2 middle, Color color)
    {
        const float size = CellStep * GlowSize;
        to.Picture("ui/glow", new(middle.X - size / 2, middle.Y - size / 2, size, size), color);
    }
}
