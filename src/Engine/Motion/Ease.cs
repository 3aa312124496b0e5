namespace Quillet.Engine;

/// <summary>Returns how far an animation has moved after a share of its duration. Both values go from 0 (start) to 1 (end).</summary>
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

    /// <summary>
    /// A stronger <see cref="BackIn"/> for each half of <see cref="BackInOut"/>. A half only covers half of the distance, so it must overshoot
    /// further to look the same.
    /// </summary>
    private static float StrongBackIn(float t) => t * t * ((StrongBackOvershoot + 1) * t - StrongBackOvershoot);

    /// <summary>Swings around the end value with decreasing strength.</summary>
    private static float Elastic(float t)
    {
        if (t is <= 0 or >= 1) return t;
        return MathF.Pow(2, -10 * t) * MathF.Sin((t * 10 - 0.75f) * MathF.Tau / 3) + 1;
    }

    /// <summary>Falls to the end value and bounces back from it three times.</summary>
    private static float Bounce(float t)
    {
        if (t < 1 / 2.75f) return Parabola(t, 0);
        if (t < 2 / 2.75f) return Parabola(t - 1.5f / 2.75f, 0.75f);
        if (t < 2.5f / 2.75f) return Parabola(t - 2.25f / 2.75f, 0.9375f);
        return Parabola(t - 2.625f / 2.75f, 0.984375f);

        static float Parabola(float x, float vertex) => 7.5625f * x * x + vertex;
    }
}
