namespace Quillet.Game.Blocks;

/// <summary>Draws the cells of the board and of the pieces.</summary>
public static class Cell
{
    /// <summary>The size of a cell divided by the distance from one cell to the next.</summary>
    private const float SizeRatio = CommonConstant.CELL_SIZE / (float)CommonConstant.CELL_INTERVAL;

    /// <summary>The opacity of a gem if its piece doesn't fit anywhere on the board.</summary>
    private const float UnusableGemAlpha = 0.45f;

    private static readonly GemCount CountCaption = new();

    // The names of the pictures: cells by colour, gems by kind, and covers by the number of hits that they still need
    private static readonly string[] CellPictures = GetPictureNames("cell", 7), LitPictures = GetPictureNames("lit", 7);
    private static readonly string[] GemPictures = GetPictureNames("gem", 7), CoverPictures = GetPictureNames("batten", 4);

    public static string GetCellSprite(int colorId) => CellPictures[colorId];
    public static string GetCoverSprite(int hits) => CoverPictures[Math.Clamp(hits, 1, CoverPictures.Length - 1)];
    public static string GetGemSprite(CellAnnexe gem) => GemPictures[(int)gem];

    /// <param name="step">The distance from one cell to the next.</param>
    public static void Draw(Painter painter, CellData cell, Vec2 center, float step)
    {
        if (cell.IsFilled) DrawFilled(painter, cell, center, step);
        else if (cell.HasState(CellState.PlacePreview)) DrawPlacePreview(painter, cell, center, step);
        else if (cell.HasState(CellState.OnlyToPlace))
        {
            var alpha = Pulsate(0.55f, range: 0.2f, speed: 6);
            Put(painter, LitPictures[cell.PreviewColorID], center, step, alpha);
        }
    }

    /// <summary>Draws a picture in the size of a cell.</summary>
    public static void Put(Painter painter, string picture, Vec2 center, float step, float alpha = 1)
    {
        var size = step * SizeRatio;
        painter.DrawPicture(picture, new(center.X - size / 2, center.Y - size / 2, size, size), Color.White.Fade(alpha));
    }

    private static void DrawFilled(Painter painter, CellData cell, Vec2 center, float step)
    {
        var isGrey = cell.HasState(CellState.CannotPlace);
        if (isGrey) Put(painter, "blocks/grey", center, step);
        if (cell.HasAnnexe) DrawGem(painter, cell, center, step, isGrey ? UnusableGemAlpha : 1);
        else if (!isGrey)
        {
            var picture = cell.HasState(CellState.ErasePreview) ? LitPictures[cell.PreviewColorID] : CellPictures[cell.OriginalColorID];
            Put(painter, picture, center, step);
        }
        if (cell.AnnexeCount > 1) CountCaption.DrawCount(painter, cell.AnnexeCount, center, step);
        if (cell.HasOverlay) Put(painter, GetCoverSprite(cell.OverlayCount), center, step);
    }

    /// <summary>Draws the gem of a cell. If the dragged piece would collect the gem, it is highlighted and pulsates.</summary>
    private static void DrawGem(Painter painter, CellData cell, Vec2 center, float step, float alpha)
    {
        var isHighlighted = cell.HasState(CellState.ErasePreview);
        var gemStep = isHighlighted ? step * Pulsate(1.06f, range: 0.08f, speed: 9) : step;
        Put(painter, GemPictures[(int)cell.AnnexeID], center, gemStep, alpha);
        if (isHighlighted) Put(painter, LitPictures[cell.PreviewColorID], center, gemStep, 0.35f);
    }

    /// <summary>Draws a preview of the dragged piece in a cell. The preview is brighter if the piece would complete a line.</summary>
    private static void DrawPlacePreview(Painter painter, CellData cell, Vec2 center, float step)
    {
        if (cell.HasState(CellState.ErasePreview)) Put(painter, LitPictures[cell.PreviewColorID], center, step, 0.75f);
        else Put(painter, CellPictures[cell.PreviewColorID], center, step, 0.45f);
    }

    /// <summary>Returns a value that swings regularly between middle - range and middle + range.</summary>
    private static float Pulsate(float middle, float range, float speed) => middle + range * MathF.Sin(Stage.Scenes.AnimationTime * speed);

    private static string[] GetPictureNames(string kind, int count) => [.. Enumerable.Range(0, count).Select(number => $"blocks/{kind}-{number}")];

    /// <summary>Draws the number of gems in the lower half of a cell.</summary>
    private sealed class GemCount() : Caption("", 1, Theme.Blue)
    {
        public void DrawCount(Painter painter, int count, Vec2 center, float step)
        {
            Span<char> text = stackalloc char[16];
            text.TryWrite($"x {count}", out var length);
            SetText(text[..length]);
            TextSize = step * 0.34f;
            OutlineWidth = step * 0.03f;
            // This label has no parent node that could position it. Its pivot is set instead, so that the text appears in the lower half of the cell.
            Pivot = Vec2.One / 2 - (center - new Vec2(0, step * 0.24f)) / step;
            Draw(painter, (step, step));
        }
    }
}
