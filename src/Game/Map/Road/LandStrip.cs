namespace Quillet.Game;

/// <summary>
/// Draws a horizontal strip of a landscape. All heights are shares of the whole landscape's height, measured from the top.
/// </summary>
/// <param name="Area">The rectangle of the whole landscape.</param>
internal readonly record struct LandStrip(Painter Painter, Picture Picture, Rect Area, float Top, float Bottom, Color Color)
{
    /// <summary>The number of steps that form a gradient from opaque to transparent.</summary>
    public const int FadeSteps = 16;

    /// <summary>
    /// The opaque upper part of the picture that shows the horizon beside the main picture, as a share of its height. Below that part, the picture
    /// fades out.
    /// </summary>
    private const float OpaqueSideShare = 390 / 430f;

    /// <summary>The width at which a copy of the picture is drawn.</summary>
    public float CopyWidth => Picture.Size.X * Scale;

    private float Scale => Math.Max(Area.Height / Picture.Size.Y, 1e-3f);

    /// <summary>Returns the edges and the opacity of one step of a gradient from opaque to transparent.</summary>
    /// <param name="step">The index of the step, less than <see cref="FadeSteps"/>.</param>
    public static (float Top, float Bottom, float Opacity) GetFadeStep(int step, float fadeStart, float fadeEnd) => (
        Top: float.Lerp(fadeStart, fadeEnd, step / (float)FadeSteps),
        Bottom: float.Lerp(fadeStart, fadeEnd, (step + 1f) / FadeSteps),
        Opacity: 1 - (step + 0.5f) / FadeSteps);

    /// <summary>Draws the strip in one of the copies of the picture that stand side by side.</summary>
    /// <param name="copy">0 is the main picture. Negative numbers are on its left, positive ones on its right.</param>
    public void DrawGround(int copy) => DrawGround(copy, Top, Bottom, opacity: 1);

    /// <summary>
    /// Draws the ground beside the main picture, but not under the opaque part of the side picture, where it would shine through during a fade. Where the side
    /// picture fades out, the ground fades in step by step, so that both together are as opaque as the rest of the landscape.
    /// </summary>
    /// <param name="landOpacity">How opaque the landscape will be on the screen.</param>
    public void DrawGroundBelow(Picture sidePicture, int copy, float landOpacity)
    {
        var fadeStart = sidePicture.Size.Y * OpaqueSideShare / Picture.Size.Y;
        var fadeEnd = sidePicture.Size.Y / Picture.Size.Y;
        for (var step = 0; step < FadeSteps; step++)
        {
            var (stepTop, stepBottom, sideOpacity) = GetFadeStep(step, fadeStart, fadeEnd);
            // The solution of 1 - (1 - landOpacity * sideOpacity) * (1 - landOpacity * groundOpacity) = landOpacity.
            var groundOpacity = (1 - sideOpacity) / (1 - landOpacity * sideOpacity);
            DrawGround(copy, stepTop, stepBottom, groundOpacity);
        }
        DrawGround(copy, fadeEnd, 1, opacity: 1);
    }

    /// <summary>Draws the horizon on both sides of the main picture.</summary>
    public void DrawSides(Picture sidePicture)
    {
        var sourceTop = Picture.Size.Y * Top;
        var sourceHeight = Math.Min(Picture.Size.Y * Bottom, sidePicture.Size.Y) - sourceTop;
        if (sourceHeight <= 0) return;
        var source = new Rect(0, sourceTop, sidePicture.Size.X, sourceHeight);
        for (var side = -1; side <= 1; side += 2)
        {
            var left = Area.Center.X + (side * (Picture.Size.X + sidePicture.Size.X) - sidePicture.Size.X) / 2 * Scale;
            var lowerEdge = Area.Max.Y - (sourceTop + sourceHeight) * Scale;
            Painter.DrawPart(sidePicture, source, new(left, lowerEdge, sidePicture.Size.X * Scale, sourceHeight * Scale), Color);
        }
    }

    public void DrawSun(LandscapeData.SunOrMoon sun)
    {
        var center = new Vec2(Area.Center.X + (sun.X - Picture.Size.X / 2) * Scale, Area.Max.Y - sun.Y * Scale);
        DrawCentered("bgeffect/halo", center, sun.HaloRadius * 2 * Scale, sun.HaloTint * Color);
        DrawCentered(sun.DiscPicture, center, sun.DiscPictureSize * Scale, (Color)sun.Color * Color);
    }

    /// <summary>Draws the ground between two heights, as far as they are in the strip.</summary>
    private void DrawGround(int copy, float top, float bottom, float opacity)
    {
        top = Math.Max(top, Top);
        bottom = Math.Min(bottom, Bottom);
        if (top >= bottom) return;
        var height = bottom - top;
        // Every second copy is mirrored, so that neighbouring edges match.
        var isMirrored = copy % 2 != 0;
        var (sourceX, sourceWidth) = isMirrored ? (Picture.Size.X, -Picture.Size.X) : (0, Picture.Size.X);
        var source = new Rect(sourceX, Picture.Size.Y * top, sourceWidth, Picture.Size.Y * height);
        var target = new Rect(Area.Center.X + (copy - 0.5f) * CopyWidth, Area.Max.Y - Area.Height * bottom, CopyWidth, Area.Height * height);
        Painter.DrawPart(Picture, source, target, Color.Fade(opacity));
    }

    private void DrawCentered(Picture picture, Vec2 center, float size, Color color) =>
        Painter.DrawPicture(picture, new(center - Vec2.One * (size / 2), Vec2.One * size), color);
}
