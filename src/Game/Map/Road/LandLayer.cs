namespace Quillet.Game;

/// <summary>
/// A landscape as high as the screen. In wide windows, mirrored copies continue the ground on both sides, and a second picture ("-sides")
/// continues the horizon.
/// </summary>
public sealed class LandLayer : Panel
{
    /// <summary>The number of strips that form a gradient from opaque to transparent.</summary>
    public const int FadeSteps = 16;

    /// <summary>
    /// The opaque upper part of the picture that shows the horizon beside the main picture, as a share of its height. Below that part, the picture
    /// fades out.
    /// </summary>
    private const float OpaqueSideShare = 390 / 430f;

    public LandLayer() : base("Land") => Anchor = Anchor.Fill;

    /// <summary>
    /// The horizon on both sides of the main picture. Its left end continues the right edge of the main picture, and its right end continues the left
    /// edge.
    /// </summary>
    public Picture? SidePicture { get; set; }

    /// <summary>The sun or moon. It is drawn only over the main picture, so that there is only one in the sky.</summary>
    public LandscapeData.SunOrMoon? Sun { get; set; }

    protected override void Draw(Painter painter, Vec2 size)
    {
        // The overlay for the horizon draws everything above this strip. The two overlap a little, so that there is no gap.
        if (Picture is not null) DrawStrip(painter, size, 0.98f - MapPerspective.Horizon, 1, Color, Alpha);
    }

    /// <summary>Draws the part of the landscape between two heights. These are shares of the whole height, measured from the top.</summary>
    /// <param name="opacity">How opaque the strip will be on the screen. Only used to calculate the soft edge of the side picture, because the colour or
    /// the layer already makes the strip transparent.</param>
    public void DrawStrip(Painter painter, Vec2 size, float top, float bottom, Color color, float opacity)
    {
        var picture = Picture!;
        var rect = new Rect(-Pivot * size, size);
        var scale = Math.Max(size.Y / picture.Size.Y, 1e-3f);
        var pictureWidth = picture.Size.X;
        var width = pictureWidth * scale;
        // Copy 0 is the main picture. Copies with negative numbers are on its left, those with positive numbers on its right.
        var firstCopy = -(int)MathF.Ceiling(Math.Max(size.X / 2 / width - 0.5f, 0));
        for (var copy = firstCopy; copy * width - width / 2 < size.X / 2; copy++)
        {
            if (copy != 0 && SidePicture is { } side && Math.Abs(copy) * pictureWidth <= side.Size.X) DrawGroundBelow(side, copy);
            else DrawGround(copy, top, bottom, 1);
        }
        if (size.X > width) DrawSides(painter, rect, scale, top, bottom, color);
        var hasSky = top <= 0;
        if (hasSky) DrawSun(painter, rect, scale, color);

        // Draws the ground beside the main picture, but not under the opaque part of the side picture, where it would shine through during a fade.
        // Where the side picture fades out, the ground fades in step by step, so that both together are as opaque as the rest of the landscape.
        void DrawGroundBelow(Picture side, int copy)
        {
            var fadeStart = side.Size.Y * OpaqueSideShare / picture.Size.Y;
            var fadeEnd = side.Size.Y / picture.Size.Y;
            for (var step = 0; step < FadeSteps; step++)
            {
                var sideOpacity = 1 - (step + 0.5f) / FadeSteps;
                var groundOpacity = (1 - sideOpacity) / (1 - opacity * sideOpacity);
                var stepTop = float.Lerp(fadeStart, fadeEnd, step / (float)FadeSteps);
                var stepBottom = float.Lerp(fadeStart, fadeEnd, (step + 1f) / FadeSteps);
                DrawGround(copy, stepTop, stepBottom, groundOpacity);
            }
            DrawGround(copy, fadeEnd, 1, 1);
        }

        void DrawGround(int copy, float groundTop, float groundBottom, float groundOpacity)
        {
            groundTop = Math.Max(groundTop, top);
            groundBottom = Math.Min(groundBottom, bottom);
            if (groundTop >= groundBottom) return;
            var height = groundBottom - groundTop;
            // Every second copy is mirrored, so that neighbouring edges match.
            var isMirrored = copy % 2 != 0;
            var (sourceX, sourceWidth) = isMirrored ? (pictureWidth, -pictureWidth) : (0, pictureWidth);
            var source = new Rect(sourceX, picture.Size.Y * groundTop, sourceWidth, picture.Size.Y * height);
            var target = new Rect(rect.Center.X + (copy - 0.5f) * width, rect.Max.Y - size.Y * groundBottom, width, size.Y * height);
            painter.DrawPart(picture, source, target, color.Fade(groundOpacity));
        }
    }

    private void DrawSides(Painter painter, Rect rect, float scale, float top, float bottom, Color color)
    {
        if (SidePicture is not { } sides) return;
        var picture = Picture!;
        var sourceTop = picture.Size.Y * top;
        var sourceHeight = Math.Min(picture.Size.Y * bottom, sides.Size.Y) - sourceTop;
        if (sourceHeight <= 0) return;
        var source = new Rect(0, sourceTop, sides.Size.X, sourceHeight);
        for (var side = -1; side <= 1; side += 2)
        {
            var left = rect.Center.X + (side * (picture.Size.X + sides.Size.X) - sides.Size.X) / 2 * scale;
            var lowerEdge = rect.Max.Y - (sourceTop + sourceHeight) * scale;
            painter.DrawPart(sides, source, new(left, lowerEdge, sides.Size.X * scale, sourceHeight * scale), color);
        }
    }

    private void DrawSun(Painter painter, Rect rect, float scale, Color color)
    {
        if (Sun is not { } sun) return;
        var center = new Vec2(rect.Center.X + (sun.X - Picture!.Size.X / 2) * scale, rect.Max.Y - sun.Y * scale);
        DrawCentered(painter, "bgeffect/halo", center, sun.HaloRadius * 2 * scale, sun.HaloTint * color);
        DrawCentered(painter, sun.DiscPicture, center, sun.DiscPictureSize * scale, (Color)sun.Color * color);
    }

    private static void DrawCentered(Painter painter, Picture picture, Vec2 center, float size, Color color) =>
        painter.DrawPicture(picture, new(center - Vec2.One * (size / 2), Vec2.One * size), color);
}
