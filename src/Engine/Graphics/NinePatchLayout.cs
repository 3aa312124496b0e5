namespace Quillet.Engine;

/// <summary>
/// Divides a panel and its picture into nine pieces. The corners keep their shape, while the pieces between them are stretched.
/// </summary>
internal static class NinePatchLayout
{
    /// <summary>The smallest scale of the borders. It isn't 0, because callers divide by the scale.</summary>
    private const float MinBorderScale = 0.001f;

    /// <summary>
    /// Returns the scale at which a picture's borders fit into a panel. All borders get the same scale, so that round corners stay round.
    /// </summary>
    public static float GetBorderScale(in Borders borders, Vec2 size)
    {
        var horizontal = GetScaleToFit(size.X, borders.Left + borders.Right);
        var vertical = GetScaleToFit(size.Y, borders.Top + borders.Bottom);
        return Math.Clamp(Math.Min(horizontal, vertical), MinBorderScale, 1);
    }

    /// <summary>Calculates the four coordinates that limit the three pieces along one axis, in the panel and in the picture.</summary>
    /// <param name="lowBorder">The left or lower border.</param>
    /// <param name="highBorder">The right or upper border.</param>
    public static void CalculateStops(float start, float length, float lowBorder, float highBorder, float borderScale, float pictureLength,
        Span<float> panelStops, Span<float> pictureStops)
    {
        panelStops[0] = start;
        panelStops[1] = start + lowBorder * borderScale;
        panelStops[2] = start + length - highBorder * borderScale;
        panelStops[3] = start + length;

        pictureStops[0] = 0;
        pictureStops[1] = lowBorder;
        pictureStops[2] = pictureLength - highBorder;
        pictureStops[3] = pictureLength;
    }

    private static float GetScaleToFit(float length, float borders) => borders > 0 ? length / borders : 1;
}
