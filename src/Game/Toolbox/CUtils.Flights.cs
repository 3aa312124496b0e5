namespace Quillet.Game;

// Calculates the curved paths on which letters and coins fly across the screen.
public static partial class CUtils
{
    /// <summary>Returns the control point of a curve between two points.</summary>
    /// <param name="offset">The distance from the straight line, in world units. Positive values are to the left of the direction of movement.</param>
    public static Vec2 GetMiddlePoint(Vec2 begin, Vec2 end, float offset)
    {
        var line = end - begin;
        var middle = begin + line / 2;
        return line.Length > 0 ? middle + new Vec2(-line.Y, line.X) / line.Length * offset : middle;
    }

    /// <summary>
    /// Returns points on a smooth curve through the given points. The curve begins at the second point and ends at the last but one; the outer points
    /// only affect its direction. The end point of the curve isn't returned.
    /// </summary>
    /// <param name="steps">How many points are returned for each section between two of the given points.</param>
    public static IEnumerable<Vec2> GetCurvePoints(Vec2[] points, int steps)
    {
        for (var i = 1; i < points.Length - 2; i++)
        {
            for (var step = 0; step < steps; step++)
                yield return Vec2.CatmullRom(points[i - 1], points[i], points[i + 1], points[i + 2], step / (float)steps);
        }
    }
}
