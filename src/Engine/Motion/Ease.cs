namespace Quillet.Engine;

/// <summary>Converts the elapsed share of a tween's duration to the share of the distance that is covered by then. Both go from 0 to 1.</summary>
public delegate float Easing(float t);

/// <summary>The usual easing functions. For any other, use a <see cref="Curve"/>: <c>.Ease(curve.Evaluate)</c>.</summary>
public static class Ease
{
    public static readonly Easing Linear = t => t;
    public static readonly Easing QuadIn = t => t * t;
    public static readonly Easing QuadOut = t => t * (2 - t);
    public static readonly Easing QuadInOut = t => t < 0.5f ? 2 * t * t : 1 - 2 * (1 - t) * (1 - t);
    public static readonly Easing CubicIn = t => t * t * t;
    public static readonly Easing CubicOut = t => 1 - MathF.Pow(1 - t, 3);
    public static readonly Easing CubicInOut = t => t < 0.5f ? 4 * t * t * t : 1 - 4 * MathF.Pow(1 - t, 3);
    public static readonly Easing SineIn = t => 1 - MathF.Cos(t * MathF.PI / 2);
    public static readonly Easing SineOut = t => MathF.Sin(t * MathF.PI / 2);
    public static readonly Easing SineInOut = t => (1 - MathF.Cos(t * MathF.PI)) / 2;
    public static readonly Easing BackIn = t => t * t * ((BackOvershoot + 1) * t - BackOvershoot);
    public static readonly Easing BackOut = t => 1 - BackIn(1 - t);
    public static readonly Easing BackInOut = t => t < 0.5f ? StrongBackIn(2 * t) / 2 : 1 - StrongBackIn(2 - 2 * t) / 2;
    public static readonly Easing ElasticOut = Elastic;
    public static readonly Easing BounceOut = Bounce;

    /// <summary>Makes the Back easings overshoot by a tenth of the distance.</summary>
    private const float BackOvershoot = 1.70158f;

    private const float StrongBackOvershoot = BackOvershoot * 1.525f;

    /// <summary>Like <see cref="BackIn"/> with a larger overshoot, because it covers only half of the distance.</summary>
    private static float StrongBackIn(float t) => t * t * ((StrongBackOvershoot + 1) * t - StrongBackOvershoot);

    /// <summary>Swings around the end value, less and less.</summary>
    private static float Elastic(float t)
    {
        if (t is <= 0 or >= 1) return t;
        return MathF.Pow(2, -10 * t) * MathF.Sin((t * 10 - 0.75f) * MathF.Tau / 3) + 1;
    }

    /// <summary>A fall and three bounces, each a parabola.</summary>
    private static float Bounce(float t)
    {
        if (t < 1 / 2.75f) return Parabola(t, 0);
        if (t < 2 / 2.75f) return Parabola(t - 1.5f / 2.75f, 0.75f);
        if (t < 2.5f / 2.75f) return Parabola(t - 2.25f / 2.75f, 0.9375f);
        return Parabola(t - 2.625f / 2.75f, 0.984375f);

        static float Parabola(float x, float vertex) => 7.5625f * x * x + vertex;
    }
}

/// <summary>A curve through given points, without corners. The points must be in order of time.</summary>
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

    /// <summary>Returns the slope of the curve at a point. It equals the slope of the line between the point's two neighbours.</summary>
    private float GetSlope(int index)
    {
        var previous = points[Math.Max(index - 1, 0)];
        var next = points[Math.Min(index + 1, points.Length - 1)];
        return (next.Value - previous.Value) / (next.Time - previous.Time);
    }
}
