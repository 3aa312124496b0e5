namespace Quillet.Game.Blocks;

/// <summary>How a square looks: on the board, on a piece, and on its way to the targets.</summary>
public static class Cell
{
    private const float Gap = CommonConstant.CELL_SIZE / (float)CommonConstant.CELL_INTERVAL;

    /// <summary>How much is seen of a gem on a piece that fits nowhere.</summary>
    private const float Dimmed = 0.45f;

    private static readonly GemCount count = new();
    private static readonly string[] filled = Names("cell", 0, 7), lit = Names("lit", 0, 7), gems = Names("gem", 0, 7), battens = Names("batten", 0, 4);

    public static string GetCellSprite(int colorId) => filled[colorId];
    public static string GetBattenSprite(int hits) => battens[Math.Clamp(hits, 1, battens.Length - 1)];
    public static string GetGemSprite(CellAnnexe gem) => gems[(int)gem];

    /// <param name="step">From one square to the next.</param>
    public static void Draw(Painter to, CellData cell, Vec2 middle, float step)
    {
        if (cell.IsFilled) DrawFilled(to, cell, middle, step);
        else if (cell.HasState(CellState.PlacePreview)) DrawGhost(to, cell, middle, step);
        else if (cell.HasState(CellState.OnlyToPlace)) Put(to, lit[cell.PreviewColorID], middle, step, 0.55f + 0.2f * MathF.Sin(Stage.Scenes.AnimationTime * 6));
    }

    public static void Put(Painter to, string picture, Vec2 middle, float step, float alpha = 1)
    {
        var size = step * Gap;
        to.Picture(picture, new(middle.X - size / 2, middle.Y - size / 2, size, size), Color.White.Fade(alpha));
    }

    private static void DrawFilled(Painter to, CellData cell, Vec2 middle, float step)
    {
        var isGrey = cell.HasState(CellState.CannotPlace);
        if (isGrey) Put(to, "blocks/grey", middle, step);
        if (cell.HasAnnexe) DrawGem(to, cell, middle, step, isGrey ? Dimmed : 1);
        else if (!isGrey) Put(to, cell.HasState(CellState.ErasePreview) ? lit[cell.PreviewColorID] : filled[cell.OriginalColorID], middle, step);
        if (cell.AnnexeCount > 1) count.Write(to, cell.AnnexeCount, middle, step);
        if (cell.HasOverlay) Put(to, GetBattenSprite(cell.OverlayCount), middle, step);
    }

    /// <summary>One that would be collected is lit, and eager to go.</summary>
    private static void DrawGem(Painter to, CellData cell, Vec2 middle, float step, float alpha)
    {
        var goes = cell.HasState(CellState.ErasePreview);
        if (goes) step *= 1.06f + 0.08f * MathF.Sin(Stage.Scenes.AnimationTime * 9);
        Put(to, gems[(int)cell.AnnexeID], middle, step, alpha);
        if (goes) Put(to, lit[cell.PreviewColorID], middle, step, 0.35f);
    }

    /// <summary>The piece with its light turned down, or lit where it completes a line.</summary>
    private static void DrawGhost(Painter to, CellData cell, Vec2 middle, float step)
    {
        if (cell.HasState(CellState.ErasePreview)) Put(to, lit[cell.PreviewColorID], middle, step, 0.75f);
        else Put(to, filled[cell.PreviewColorID], middle, step, 0.45f);
    }

    private static string[] Names(string kind, int from, int count) => [.. Enumerable.Range(from, count).Select(number => $"blocks/{kind}-{number}")];

    /// <summary>What a gem counts, in the lower half of its square.</summary>
    private sealed class GemCount() : Caption("", 1, Theme.Blue)
    {
        public void Write(Painter to, int gems, Vec2 middle, float step)
        {
            Span<char> text = stackalloc char[16];
            text.TryWrite($"x {gems}", out var length);
            SetText(text[..length]);
            (TextSize, OutlineWidth) = (step * 0.34f, step * 0.03f);
            Pivot = Vec2.One / 2 - (middle - new Vec2(0, step * 0.24f)) / step;
            Draw(to, (step, step));
        }
    }
}
