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
}
