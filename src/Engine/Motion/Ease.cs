namespace Quillet.Engine;

/// <summary>Turns the share of time that has passed into the share of the way.</summary>
public delegate float Easing(float t);

/// <summary>The usual easings. A <see cref="Curve"/> gives any other: <c>.Ease(curve.At)</c>.</summary>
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
    public static readonly Easing BackIn = t => t * t * ((Over + 1) * t - Over);
    public static readonly Easing BackOut = t => 1 - BackIn(1 - t);
    public static readonly Easing BackInOut = t => t < 0.5f ? Swing(2 * t) / 2 : 1 - Swing(2 - 2 * t) / 2;
    public static readonly Easing ElasticOut = t =>
        t is <= 0 or >= 1 ? t : MathF.Pow(2, -10 * t) * MathF.Sin((t * 10 - 0.75f) * MathF.Tau / 3) + 1;
    public static readonly Easing BounceOut = Bounce;

    private const float Over = 1.70158f;

    private static float Swing(float t) => t * t * ((Over * 1.525f + 1) * t - Over * 1.525f);

    private static float Bounce(float t)
    {
        const float n = 7.5625f;
        if (t < 1 / 2.75f) return n * t * t;
        if (t < 2 / 2.75f) return n * (t -= 1.5f / 2.75f) * t + 0.75f;
        if (t < 2.5f / 2.75f) return n * (t -= 2.25f / 2.75f) * t + 0.9375f;
        return n * (t -= 2.625f / 2.75f) * t + 0.984375f;
    }
}

/// <summary>A free curve through points, smooth at each of them.</summary>
public sealed class Curve(params (float Time, float Value)[] points)
{
    public float Evaluate(float t)
    {
        if (t <= points[0].Time) return points[0].Value;
        for (var i = 1; i < points.Length; i++)
        {
            if (t > points[i].Time) continue;
            var (a, b) = (points[i - 1], points[i]);
            var width = b.Time - a.Time;
            var k = (t - a.Time) / width;
            var (k2, k3) = (k * k, k * k * k);
            return (2 * k3 - 3 * k2 + 1) * a.Value + (k3 - 2 * k2 + k) * width * Slope(i - 1)
                + (3 * k2 - 2 * k3) * b.Value + (k3 - k2) * width * Slope(i);
        }
        return points[^1].Value;
    }

    private float Slope(int i)
    {
        var (a, b) = (points[Math.Max(i - 1, 0)], points[Math.Min(i + 1, points.Length - 1)]);
        return (b.Value - a.Value) / (b.Time - a.Time);
    }
}
