namespace Quillet.Game;

public static partial class CUtils
{
    /// <summary>
    /// Where a curved flight bends: off the middle of the way by so much, in world units, to the left for who looks along it.
    /// </summary>
    public static Vec2 GetMiddlePoint(Vec2 begin, Vec2 end, float delta)
    {
        var way = end - begin;
        var middle = begin + way / 2;
        return way.Length > 0 ? middle + new Vec2(-way.Y, way.X) / way.Length * delta : middle;
    }

    /// <summary>A point on a smooth way through four others, between the second and the third of them.</summary>
    public static Vec2 Curve(ReadOnlySpan<Vec2> p, float t) =>
        (p[1] * 2 + (p[2] - p[0]) * t + (p[0] * 2 - p[1] * 5 + p[2] * 4 - p[3]) * (t * t) + (p[1] * 3 - p[0] - p[2] * 3 + p[3]) * (t * t * t)) * 0.5f;
}
