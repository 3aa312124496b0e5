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

    /// <summary>Calculates the four coordinates that limit the three pieces along one axis.</summary>
    /// <param name="lowBorder">The left or lower border.</param>
    /// <param name="highBorder">The right or upper border.</param>
    public static void CalculateStops(Span<float> stops, float start, float length, float lowBorder, float highBorder)
    {
        stops[0] = start;
        stops[1] = start + lowBorder;
        stops[2] = start + length - highBorder;
        stops[3] = start + length;
    }

    /// <summary>Returns the piece in a row and a column, given the stops along both axes.</summary>
    public static Rect GetPiece(ReadOnlySpan<float> x, ReadOnlySpan<float> y, int column, int row) =>
        new(x[column], y[row], x[column + 1] - x[column], y[row + 1] - y[row]);

    private static float GetScaleToFit(float length, float borders) => borders > 0 ? length / borders : 1;
}
