namespace Quillet.Game;

/// <summary>
/// The path of the pointer over the letter wheel. During a fast swipe, there may be only one pointer position per frame. A curve replaces the missing
/// points, so that no letter on the way is missed.
/// </summary>
public sealed class PointerPath
{
    /// <summary>The greatest distance between two points of the path, in world units.</summary>
    private const float MaxStep = 0.1f;

    private readonly List<Vec2> newPoints = [];

    /// <summary>The position before <see cref="Position"/>. It shows the direction in which the path begins to curve.</summary>
    private Vec2 previousPosition;

    /// <summary>The pointer's position, in world units.</summary>
    public Vec2 Position { get; private set; }

    public void Start(Vec2 position)
    {
        Position = position;
        previousPosition = position;
    }

    /// <summary>Continues the path. Returns its new points, which are only valid until the next call.</summary>
    /// <param name="trail">The pointer's positions on the screen since the last call.</param>
    public List<Vec2> Continue(IReadOnlyList<Vec2> trail)
    {
        newPoints.Clear();
        for (var i = 0; i < trail.Count; i++)
        {
            var start = Position;
            var end = Stage.UiCamera.FromScreen(trail[i]);
            // Several positions are connected by straight lines.
            var previous = trail.Count == 1 ? previousPosition : start;
            var stepCount = Math.Max((int)MathF.Ceiling(Vec2.Distance(start, end) / MaxStep), 1);
            for (var step = 1; step <= stepCount; step++)
            {
                Position = GetPoint(previous, start, end, step / (float)stepCount);
                newPoints.Add(Position);
            }
            previousPosition = start;
        }
        return newPoints;
    }

    /// <summary>
    /// Returns a point on a smooth curve (a cubic Bézier curve) from start to end. The previous point decides in which direction the curve begins. If
    /// it is the same as the start, the curve is a straight line.
    /// </summary>
    private static Vec2 GetPoint(Vec2 previous, Vec2 start, Vec2 end, float progress)
    {
        var rest = 1 - progress;
        var startControl = start + (end - previous) / 3;
        var endControl = end - (end - start) / 3;
        return start * (rest * rest * rest) + startControl * (3 * rest * rest * progress)
            + endControl * (3 * rest * progress * progress) + end * (progress * progress * progress);
    }
}
