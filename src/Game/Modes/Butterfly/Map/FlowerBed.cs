namespace Quillet.Game;

/// <summary>A place beside the path of a garden where flowers grow.</summary>
/// <param name="PathPoint">The index of the path's point beside the flowers.</param>
public sealed record FlowerBed(Vec2 Position, int PathPoint)
{
    // The parts at both ends of the path that have no flowers beside them, in points. At the upper end, the last gift needs the space.
    private const int PointsWithoutFlowersAtStart = 4, PointsWithoutFlowersAtEnd = 66;

    // The distances between flowers and the middle of the path. Flowers below the path need more space, because they reach up towards it.
    private const float DistanceAbovePath = 46, DistanceBelowPath = 58;

    /// <summary>Vertical distances look shorter, because of the perspective.</summary>
    private const float VerticalShortening = 0.75f;

    private const float MinInterval = 60;

    // How far flowers stay away from the middle of the path, and from the middle of a level or gift, at scale 1.
    private const float PathClearance = 39, StopClearance = 66;

    /// <summary>How far the middle of a level or gift lies below its point on the path, at scale 1.</summary>
    private const float StopMiddleOffset = 16;

    // No flowers grow below and to the right of this point, because the page buttons would cover them.
    private const float PagerTop = -520, PagerLeft = -170;

    /// <summary>Places flowers along both sides of a path. Returns the farthest ones first.</summary>
    public static List<FlowerBed> PlaceAlong(GardenPath path)
    {
        List<FlowerBed> beds = [.. PlaceOnSide(path, -1), .. PlaceOnSide(path, 1)];
        beds.Sort(static (a, b) => b.Position.Y.CompareTo(a.Position.Y));
        return beds;
    }

    /// <param name="side">1 for the left side of the path, -1 for the right side, seen from its beginning.</param>
    private static IEnumerable<FlowerBed> PlaceOnSide(GardenPath path, int side)
    {
        Vec2? previous = null;
        for (var i = PointsWithoutFlowersAtStart; i < path.Points.Count - PointsWithoutFlowersAtEnd; i++)
        {
            var position = GetPositionBeside(path, i, side);
            var minInterval = MinInterval * GardenPath.GetScale(path.Points[i].Y);
            var isTooClose = previous is { } neighbour && GetDistance(position, neighbour, verticalWeight: 1.4f) < minInterval;
            if (isTooClose) continue;
            previous = position;
            if (IsFree(path, position)) yield return new(position, i);
        }
    }

    /// <summary>Returns the position for flowers beside a point of the path, at a right angle to the path.</summary>
    private static Vec2 GetPositionBeside(GardenPath path, int index, int side)
    {
        var point = path.Points[index];
        var direction = path.Points[index + 1] - path.Points[index - 1];
        var isBelowPath = side * direction.X < 0;
        var distance = (isBelowPath ? DistanceBelowPath : DistanceAbovePath) * GardenPath.GetScale(point.Y);
        var perpendicular = new Vec2(-direction.Y, direction.X * VerticalShortening);
        return point + perpendicular * (side * distance / direction.Length);
    }

    /// <summary>Returns whether flowers can grow at a position. The path, the levels, the gifts and the page buttons need their own space.</summary>
    private static bool IsFree(GardenPath path, Vec2 position)
    {
        if (position.Y < PagerTop && position.X > PagerLeft) return false;
        return !path.Points.Exists(IsNearPath) && !path.StopIndices.Exists(stop => IsNearStop(path.Points[stop]));

        bool IsNearPath(Vec2 point) => GetDistance(point, position, verticalWeight: 1.3f) <= PathClearance * GardenPath.GetScale(point.Y);

        bool IsNearStop(Vec2 stop)
        {
            var scale = GardenPath.GetScale(stop.Y);
            var middle = stop - (0, StopMiddleOffset * scale);
            return GetDistance(middle, position, verticalWeight: 1) <= StopClearance * scale;
        }
    }

    /// <param name="verticalWeight">How much vertical distances count compared with horizontal ones. Flowers are taller than they are wide.</param>
    private static float GetDistance(Vec2 a, Vec2 b, float verticalWeight) => new Vec2(a.X - b.X, (a.Y - b.Y) * verticalWeight).Length;
}
