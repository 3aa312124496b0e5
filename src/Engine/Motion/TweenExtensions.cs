namespace Quillet.Engine;

/// <summary>Creates tweens for nodes: <c>card.ScaleTo(1, 0.3f).Ease(Ease.BackOut).Then(Open);</c></summary>
public static class TweenExtensions
{
    public static Tween MoveTo(this Node node, Vec2 position, float seconds) =>
        TweenTo(node, seconds, static node => node.Position, static (node, value) => node.Position = value, position);

    public static Tween MoveXTo(this Node node, float x, float seconds) =>
        TweenTo(node, seconds, static node => node.X, static (node, value) => node.X = value, x);

    public static Tween MoveYTo(this Node node, float y, float seconds) =>
        TweenTo(node, seconds, static node => node.Y, static (node, value) => node.Y = value, y);

    public static Tween MoveInWorldTo(this Node node, Vec2 position, float seconds) =>
        TweenTo(node, seconds, static node => node.WorldPosition, static (node, value) => node.WorldPosition = value, position);

    public static Tween ScaleTo(this Node node, float scale, float seconds) => ScaleTo(node, (scale, scale), seconds);

    public static Tween ScaleTo(this Node node, Vec2 scale, float seconds) =>
        TweenTo(node, seconds, static node => node.Scale, static (node, value) => node.Scale = value, scale);

    public static Tween RotateTo(this Node node, float degrees, float seconds) =>
        TweenTo(node, seconds, static node => node.Rotation, static (node, value) => node.Rotation = value, degrees);

    /// <summary>Animates <see cref="Node.Alpha"/>, which also applies to everything below the node.</summary>
    public static Tween FadeTo(this Node node, float alpha, float seconds) =>
        TweenTo(node, seconds, static node => node.Alpha, static (node, value) => node.Alpha = value, alpha);

    public static Tween ColorTo(this Node node, Color color, float seconds)
    {
        var start = node.Color;
        return new(node, seconds, () => start = node.Color, t => node.Color = Color.Lerp(start, color, t));
    }

    /// <summary>Moves the node from where it is through all points, which are values of <see cref="Node.Position"/>.</summary>
    /// <param name="smooth">Whether the path is a curve. Otherwise it has a corner at each point.</param>
    public static Tween FollowPath(this Node node, IReadOnlyList<Vec2> points, float seconds, bool smooth = true) =>
        TweenAlong(node, points, seconds, smooth, static node => node.Position, static (node, value) => node.Position = value);

    /// <summary>Like <see cref="FollowPath"/>, with points in world coordinates.</summary>
    public static Tween FollowPathInWorld(this Node node, IReadOnlyList<Vec2> points, float seconds, bool smooth = true) =>
        TweenAlong(node, points, seconds, smooth, static node => node.WorldPosition, static (node, value) => node.WorldPosition = value);

    /// <summary>Animates any other number, such as a counter or a volume.</summary>
    public static Tween TweenValue(this EngineObject owner, float from, float to, float seconds, Action<float> set) =>
        new(owner, seconds, readStartValue: null, t => set(from + (to - from) * t));

    public static void KillTweens(this EngineObject target, bool finish = false) => Stage.Tweens.Kill(target, finish);

    private static Tween TweenTo(Node node, float seconds, Func<Node, float> get, Action<Node, float> set, float to)
    {
        var start = get(node);
        return new(node, seconds, () => start = get(node), t => set(node, start + (to - start) * t));
    }

    private static Tween TweenTo(Node node, float seconds, Func<Node, Vec2> get, Action<Node, Vec2> set, Vec2 to)
    {
        var start = get(node);
        return new(node, seconds, () => start = get(node), t => set(node, Vec2.Lerp(start, to, t)));
    }

    private static Tween TweenAlong(Node node, IReadOnlyList<Vec2> points, float seconds, bool smooth, Func<Node, Vec2> get, Action<Node, Vec2> set)
    {
        // The path begins at the node's own position, which is only known when the tween starts.
        var path = new Vec2[points.Count + 1];
        for (var i = 0; i < points.Count; i++) path[i + 1] = points[i];
        return new(node, seconds, () => path[0] = get(node), t => set(node, GetPoint(path, t, smooth)));
    }

    /// <summary>
    /// Returns the point of a path that is reached after a share of the time. The path takes the same time from each point to the next, however far
    /// apart they are.
    /// </summary>
    private static Vec2 GetPoint(Vec2[] path, float share, bool smooth)
    {
        var progress = Math.Clamp(share, 0, 1) * (path.Length - 1);
        var i = Math.Min((int)progress, path.Length - 2);
        var t = progress - i;
        if (!smooth) return Vec2.Lerp(path[i], path[i + 1], t);
        var (before, after) = (path[Math.Max(i - 1, 0)], path[Math.Min(i + 2, path.Length - 1)]);
        return Vec2.CatmullRom(before, path[i], path[i + 1], after, t);
    }
}
