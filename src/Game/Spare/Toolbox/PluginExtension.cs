namespace Quillet.Game;

// Extension methods for nodes and numbers.
public static partial class PluginExtension
{
    /// <summary>Rotates a node so that its upper side points to a target.</summary>
    /// <param name="angleOffset">An additional rotation in degrees.</param>
    public static void LookAt2D(this Node node, Vec2 target, float angleOffset = 0)
    {
        var direction = target - node.WorldPosition;
        node.WorldRotation = MathF.Atan2(direction.Y, direction.X) * (180 / MathF.PI) + angleOffset - 90;
    }

    public static void LookAt2D(this Node node, Node target, float angleOffset = 0) => node.LookAt2D(target.WorldPosition, angleOffset);

    public static void Repeat(this int count, Action action)
    {
        for (var i = 0; i < count; i++) action();
    }

    /// <summary>Adds a random number between -<paramref name="spread"/> and <paramref name="spread"/> to a value.</summary>
    public static float Vary(this float value, float spread) => value + Stage.Random.Between(-spread, spread);

    public static float VaryByShare(this float value, float fraction) => value.Vary(value * fraction);
}
