namespace Quillet.Engine;

/// <summary>A smooth curve through the given points, which must be in order of time.</summary>
public sealed class Curve(params (float Time, float Value)[] points)
{
    public float Evaluate(float t)
    {
        if (t <= points[0].Time) return points[0].Value;
        for (var i = 1; i < points.Length; i++)
            if (t <= points[i].Time) return Interpolate(i - 1, i, t);
        return points[^1].Value;
    }

    /// <summary>Returns the value between two neighbouring points, by cubic Hermite interpolation.</summary>
    private float Interpolate(int startIndex, int endIndex, float t)
    {
        var (start, end) = (points[startIndex], points[endIndex]);
        var duration = end.Time - start.Time;
        var s = (t - start.Time) / duration;
        var (s2, s3) = (s * s, s * s * s);
        var startWeight = 2 * s3 - 3 * s2 + 1;
        var startSlopeWeight = s3 - 2 * s2 + s;
        var endWeight = 3 * s2 - 2 * s3;
        var endSlopeWeight = s3 - s2;
        return startWeight * start.Value + startSlopeWeight * duration * GetSlope(startIndex)
            + endWeight * end.Value + endSlopeWeight * duration * GetSlope(endIndex);
    }

    /// <summary>Returns the slope of the curve at a point. It is the slope of a straight line between the two neighbours of the point.</summary>
    private float GetSlope(int index)
    {
        var previous = points[Math.Max(index - 1, 0)];
        var next = points[Math.Min(index + 1, points.Length - 1)];
        return (next.Value - previous.Value) / (next.Time - previous.Time);
    }
}
