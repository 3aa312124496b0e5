/*
 * Builds tweens that move, scale, turn, tint, punch or shake a node. Most public methods only pick
 * a property and hand its getter and setter to Way or Path. A property tween gets two lambdas that
 * share a captured variable: the first reads the start value when the tween starts, the second
 * writes the value for a share t of the way.
 */
namespace Quillet.Engine;

/// <summary>The tweens of nodes: <c>card.ScaleTo(1, 0.3f).Ease(Ease.BackOut).Then(Open);</c></summary>
public static class Tweening
{
    public static Tween MoveTo(this Node node, Vec2 position, float seconds) =>
        Way(node, seconds, static n => n.Position, static (n, v) => n.Position = v, position);

    /// <summary>
    /// Setting X keeps the current Y, so this can run together with MoveYTo.
    /// </summary>
    public static Tween MoveXTo(this Node node, float x, float seconds) =>
        Way(node, seconds, static n => n.X, static (n, v) => n.X = v, x);

    public static Tween MoveYTo(this Node node, float y, float seconds) =>
        Way(node, seconds, static n => n.Y, static (n, v) => n.Y = v, y);

    /// <summary>
    /// The setter converts through the parent's current matrix at each step, so the target stays
    /// fixed in the world while the parent moves.
    /// </summary>
    public static Tween MoveInWorldTo(this Node node, Vec2 position, float seconds) =>
        Way(node, seconds, static n => n.WorldPosition, static (n, v) => n.WorldPosition = v, position);

    public static Tween ScaleTo(this Node node, float scale, float seconds) => ScaleTo(node, (scale, scale), seconds);

    public static Tween ScaleTo(this Node node, Vec2 scale, float seconds) =>
        Way(node, seconds, static n => n.Scale, static (n, v) => n.Scale = v, scale);

    /// <summary>
    /// Degrees are blended as plain numbers, not the shorter way round: from 350 to 10 the node
    /// turns back through 180.
    /// </summary>
    public static Tween RotateTo(this Node node, float degrees, float seconds) =>
        Way(node, seconds, static n => n.Rotation, static (n, v) => n.Rotation = v, degrees);

    /// <summary>The node and all below it.</summary>
    public static Tween FadeTo(this Node node, float alpha, float seconds) =>
        Way(node, seconds, static n => n.Alpha, static (n, v) => n.Alpha = v, alpha);

    public static Tween ColorTo(this Node node, Color color, float seconds)
    {
        var from = node.Color;
        return new(node, seconds, () => from = node.Color, t => node.Color = Color.Lerp(from, color, t));
    }

    /// <summary>Along points in the parent's units, straight from one to the next or on a smooth line.</summary>
    public static Tween FollowPath(this Node node, IReadOnlyList<Vec2> points, float seconds, bool smooth = true) =>
        Path(node, points, seconds, smooth, static n => n.Position, static (n, v) => n.Position = v);

    public static Tween FollowPathInWorld(this Node node, IReadOnlyList<Vec2> points, float seconds, bool smooth = true) =>
        Path(node, points, seconds, smooth, static n => n.WorldPosition, static (n, v) => n.WorldPosition = v);

    /// <summary>A blow that swings back: <paramref name="by"/> is how far the first swing goes.</summary>
    public static Tween PunchPosition(this Node node, Vec2 by, float seconds, int swings = 5, float elasticity = 1)
    {
        var rest = Vec2.Zero;
        // Each step is computed from the rest value, so offsets don't add up. Easing is linear
        // because Swing shapes the motion itself and ends at 0, back at rest.
        return new Tween(node, seconds, () => rest = node.PunchRest.Position.Begin(node.Position),
            t => node.Position = node.PunchRest.Position.Show(rest + by * Swing(t, swings, elasticity))).Ease(Ease.Linear);
    }

    /// <summary>
    /// The punch is added to the scale, not multiplied with it.
    /// </summary>
    public static Tween PunchScale(this Node node, Vec2 by, float seconds, int swings = 5, float elasticity = 1)
    {
        var rest = Vec2.Zero;
        return new Tween(node, seconds, () => rest = node.PunchRest.Scale.Begin(node.Scale),
            t => node.Scale = node.PunchRest.Scale.Show(rest + by * Swing(t, swings, elasticity))).Ease(Ease.Linear);
    }

    public static Tween PunchRotation(this Node node, float degrees, float seconds, int swings = 5, float elasticity = 1)
    {
        var rest = 0f;
        return new Tween(node, seconds, () => rest = node.PunchRest.Rotation.Begin(node.Rotation),
            t => node.Rotation = node.PunchRest.Rotation.Show(rest + degrees * Swing(t, swings, elasticity))).Ease(Ease.Linear);
    }

    public static Tween ShakePosition(this Node node, float strength, float seconds)
    {
        var from = node.Position;
        // The random offset shrinks with time: strength 10 at t = 0.75 gives at most 2.5 per axis.
        // The last step writes the exact start position.
        return new Tween(node, seconds, () => from = node.Position, t => node.Position = t >= 1 ? from : from
            + (Stage.Random.Between(-1f, 1f) * strength * (1 - t), Stage.Random.Between(-1f, 1f) * strength * (1 - t))).Ease(Ease.Linear);
    }

    /// <summary>Any number: counters, volumes, fills.</summary>
    public static Tween TweenValue(this EngineObject owner, float from, float to, float seconds, Action<float> set) =>
        new(owner, seconds, null, t => set(from + (to - from) * t));

    /// <summary>
    /// Only tweens whose target is this very object are killed, not those of its children.
    /// </summary>
    public static void KillTweens(this EngineObject target, bool finish = false) => Stage.Tweens.Kill(target, finish);

    private static Tween Way(Node node, float seconds, Func<Node, float> get, Action<Node, float> set, float to)
    {
        // The start lambda overwrites this value, so a delayed or chained tween begins where the
        // node is by then.
        var from = get(node);
        return new(node, seconds, () => from = get(node), t => set(node, from + (to - from) * t));
    }

    private static Tween Way(Node node, float seconds, Func<Node, Vec2> get, Action<Node, Vec2> set, Vec2 to)
    {
        var from = get(node);
        return new(node, seconds, () => from = get(node), t => set(node, Vec2.Lerp(from, to, t)));
    }

    private static Tween Path(Node node, IReadOnlyList<Vec2> points, float seconds, bool smooth, Func<Node, Vec2> get, Action<Node, Vec2> set)
    {
        // Slot 0 is kept for the node's own position. The points are copied, so later changes to
        // the list have no effect. At least one point is needed.
        var all = new Vec2[points.Count + 1];
        for (var i = 0; i < points.Count; i++) all[i + 1] = points[i];
        return new(node, seconds, () => all[0] = get(node), t => set(node, Along(all, t, smooth)));
    }

    private static Vec2 Along(Vec2[] p, float t, bool smooth)
    {
        // Every segment takes equal time. With three points, t = 0.5 gives at = 1.5, halfway from
        // p[1] to p[2]. Clamping stops an overshooting ease at the path's ends.
        var at = Math.Clamp(t, 0, 1) * (p.Length - 1);
        // At t = 1 this keeps i on the last segment, with k = 1.
        var i = Math.Min((int)at, p.Length - 2);
        var k = at - i;
        // The curve also needs a neighbour on either side; at the ends, the end point itself is
        // used.
        return smooth ? Vec2.CatmullRom(p[Math.Max(i - 1, 0)], p[i], p[i + 1], p[Math.Min(i + 2, p.Length - 1)], k) : Vec2.Lerp(p[i], p[i + 1], k);
    }

    private static float Swing(float t, int swings, float elasticity)
    {
        // Each swing is half a sine wave, fading linearly. With 5 swings, the first peak is 0.9 at
        // t = 0.1 and the next -0.7 at t = 0.3.
        var wave = MathF.Sin(t * MathF.PI * Math.Max(swings, 1)) * (1 - t);
        // Elasticity scales only the swings to the opposite side; 0 removes them.
        return wave < 0 ? wave * elasticity : wave;
    }
}
