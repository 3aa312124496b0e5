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

    /// <summary>A smooth way from the second point to the last but one, in so many steps from each to the next. The last step is left out.</summary>
    public static IEnumerable<Vec2> GetCurvePoints(Vec2[] way, int steps)
    {
        for (var i = 1; i < way.Length - 2; i++)
            for (var step = 0; step < steps; step++) yield return Vec2.CatmullRom(way[i - 1], way[i], way[i + 1], way[i + 2], step / (float)steps);
    }
}
