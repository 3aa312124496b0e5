namespace Quillet.Engine;

/// <summary>Where the nine pieces of a stretched picture lie: the corners keep their shape, the rest gives way.</summary>
internal static class NinePatchLayout
{
    /// <summary>How much the borders must shrink to fit, the same for all so that round corners stay round.</summary>
    public static float GetBorderScale(in Borders borders, Vec2 size) => Math.Clamp(Math.Min(
        Share(size.X, borders.Left + borders.Right), Share(size.Y, borders.Top + borders.Bottom)), 0.001f, 1);

    /// <summary>The four lines that part one direction of the panel, and those of the picture.</summary>
    public static void GetStops(float start, float length, float low, float high, float shrink, float pictureLength, Span<float> to, Span<float> from)
    {
        (to[0], to[1], to[2], to[3]) = (start, start + low * shrink, start + length - high * shrink, start + length);
        (from[0], from[1], from[2], from[3]) = (0, low, pictureLength - high, pictureLength);
    }

    private static float Share(float length, float borders) => borders > 0 ? length / borders : 1;
}
