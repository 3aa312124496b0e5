namespace Quillet.Game;

/// <summary>
/// A landscape as high as the screen. In wide windows, mirrored copies continue the ground on both sides, and a second picture ("-sides")
/// continues the horizon.
/// </summary>
public sealed class LandLayer : Panel
{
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

    /// <summary>
    /// Draws the part of the landscape between two heights in another node. The heights are shares of the whole height, measured from the top.
    /// </summary>
    public void DrawStrip(Painter painter, Vec2 size, float top, float bottom, float opacity) =>
        DrawStrip(painter, size, top, bottom, Color.Fade(opacity), opacity);

    /// <param name="opacity">How opaque the strip will be on the screen. Only used to calculate the soft edge of the side picture, because the colour or
    /// the layer already makes the strip transparent.</param>
    private void DrawStrip(Painter painter, Vec2 size, float top, float bottom, Color color, float opacity)
    {
        var strip = new LandStrip(painter, Picture!, new(-Pivot * size, size), top, bottom, color);
        var firstCopy = -(int)MathF.Ceiling(Math.Max(size.X / 2 / strip.CopyWidth - 0.5f, 0));
        for (var copy = firstCopy; copy * strip.CopyWidth - strip.CopyWidth / 2 < size.X / 2; copy++)
        {
            var isBelowSidePicture = copy != 0 && SidePicture is not null && Math.Abs(copy) * Picture!.Size.X <= SidePicture.Size.X;
            if (isBelowSidePicture) strip.DrawGroundBelow(SidePicture!, copy, opacity);
            else strip.DrawGround(copy);
        }
        if (size.X > strip.CopyWidth && SidePicture is not null) strip.DrawSides(SidePicture);
        var hasSky = top <= 0;
        if (hasSky && Sun is not null) strip.DrawSun(Sun);
    }
}
