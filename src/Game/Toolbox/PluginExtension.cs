using System.Runtime.InteropServices;

namespace Quillet.Game;

public static class PluginExtension
{
    /// <summary>Turns the node so that its upper side faces the point.</summary>
    public static void LookAt2D(this Node node, Vec2 target, float angleOffset = 0)
    {
        var way = target - node.WorldPosition;
        node.WorldRotation = MathF.Atan2(way.Y, way.X) * (180 / MathF.PI) + angleOffset - 90;
    }

    public static void LookAt2D(this Node node, Node target, float angleOffset = 0) => node.LookAt2D(target.WorldPosition, angleOffset);

    public static void Times(this int count, Action action)
    {
        for (var i = 0; i < count; i++) action();
    }

    /// <summary>The value, off by up to the spread in either direction.</summary>
    public static float Delta(this float value, float spread) => value + Stage.Random.Between(-spread, spread);
    public static float DeltaPercent(this float value, float fraction) => value.Delta(value * fraction);

    /// <summary>The same seed gives the same order.</summary>
    public static void Shuffle<T>(this List<T> list, int? seed = null)
    {
        var items = CollectionsMarshal.AsSpan(list);
        if (seed is { } known) new Random(known).Shuffle(items);
        else Stage.Random.Shuffle(items);
    }
}
