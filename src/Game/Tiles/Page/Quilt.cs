namespace Quillet.Game.Tiles;

/// <summary>The background of the memory game's board: a quilt in a wooden frame, with a dent under each tile.</summary>
public sealed class Quilt : Node
{
    /// <summary>How far the quilt extends beyond the tiles on each side.</summary>
    public const float Margin = 40;

    private const float FrameWidth = 17, PatchSize = 114;

    /// <summary>The distance between the frame and the line of stitches.</summary>
    private const float StitchInset = 16;

    private const float StitchLength = 17, StitchWidth = 4.5f, StitchCornerRadius = 46;

    /// <summary>The size of the dent under a tile, relative to the tile.</summary>
    private static readonly Vec2 DentScale = (0.9f, 0.88f);

    private static readonly Color TopColor = "#c9f2dc", BottomColor = "#95d8bb", ThreadColor = Color.White.Fade(0.75f), ShadowColor = "#54356e70";
    private static readonly Picture ShadowPicture = "ui/glow", PatchPicture = "tiles/seams", DentPicture = "tiles/dent";

    /// <summary>The stitches of the quilt. Each has three points, because it can be curved.</summary>
    private readonly List<Vec2[]> stitches = [];

    private Rect[] dents = [];

    public Quilt() => Add(new Panel("Rim") { Picture = "ui/rim-wood", Anchor = Anchor.Fill, Size = (0, 20), Y = -10 });

    /// <summary>Adapts the quilt to the size of the board and the positions of its tiles.</summary>
    public void Fit(BlockCreate board, Vec2 tileSize)
    {
        Size = board.BoardSize + Vec2.One * (2 * Margin);
        var dentSize = tileSize * board.blockScaleInBoard * DentScale;
        dents = [.. board.TilePositions.Select(center => new Rect(center - dentSize / 2, dentSize))];
        PlaceStitches(Size / 2 - Vec2.One * (FrameWidth + StitchInset));
    }

    protected override void Draw(Painter painter, Vec2 size)
    {
        // Most of the shadow lies below the quilt.
        var shadowRect = new Rect(-size.X * 0.62f, -size.Y / 2 - 130, size.X * 1.24f, 240);
        painter.DrawPicture(ShadowPicture, shadowRect, ShadowColor);
        DrawCloth(painter, Rect.Grow(-FrameWidth));
        foreach (var dent in dents) painter.DrawPicture(DentPicture, dent, Color.White);
        foreach (var stitch in stitches) painter.DrawStroke(stitch, StitchWidth, ThreadColor);
    }

    /// <summary>Fills the quilt with square patches, starting at the lower left.</summary>
    private static void DrawCloth(Painter painter, Rect cloth)
    {
        painter.DrawGradient(cloth, [(0, TopColor), (1, BottomColor)]);
        for (var x = cloth.X; x < cloth.Max.X; x += PatchSize)
        {
            for (var y = cloth.Y; y < cloth.Max.Y; y += PatchSize)
            {
                var visibleSize = new Vec2(Math.Min(PatchSize, cloth.Max.X - x), Math.Min(PatchSize, cloth.Max.Y - y));
                var pictureSize = visibleSize / PatchSize * PatchPicture.Size;
                // At the right and upper edges of the quilt, only the lower left part of a patch is visible. In pictures, y points down, so this part has the
                // largest y.
                var pictureY = PatchPicture.Size.Y - pictureSize.Y;
                painter.DrawPart(PatchPicture, new(0, pictureY, pictureSize.X, pictureSize.Y), new((x, y), visibleSize), Color.White);
            }
        }
    }

    /// <summary>Places the stitches along the edge of the quilt, which has rounded corners.</summary>
    private void PlaceStitches(Vec2 halfSize)
    {
        var outline = new RoundedRectangle(halfSize, StitchCornerRadius);
        // The gaps are about as long as the stitches.
        var count = (int)(outline.Length / (2 * StitchLength));
        stitches.Clear();
        for (var i = 0; i < count; i++)
        {
            var start = outline.Length * i / count;
            stitches.Add([outline.GetPoint(start), outline.GetPoint(start + StitchLength / 2), outline.GetPoint(start + StitchLength)]);
        }
    }
}
