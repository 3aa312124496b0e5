namespace Quillet.Game;

/// <summary>
/// Calculates the path through a garden, from the lower edge of the screen to the door of the house, and the places of levels, gifts and flowers. Coordinates
/// are canvas units from the middle of the screen.
/// </summary>
public sealed class GardenPath
{
    private const int PointsPerSegment = 30;

    /// <summary>The number of points between the last level or gift on the path and the door of the house.</summary>
    private const int PointsAfterLastStop = 40;

    /// <summary>The number of points at the end of the path that have no flowers beside them, because the last gift stands there.</summary>
    private const int PointsWithoutFlowers = 66;

    /// <summary>The first level stands where the path first comes to the right of this x coordinate.</summary>
    private const float FirstStopX = -264;

    /// <summary>The height of the door of the house, where the path ends.</summary>
    private const float DoorY = 220;

    // Nearer things look larger. Their scale is DoorScale at the height of the door, and grows by ScaleGain over the distance Depth below it.
    private const float DoorScale = 0.62f, ScaleGain = 0.42f, Depth = 700;

    // The distances between flowers and the middle of the path. Flowers below the path need more space, because they reach up towards it.
    private const float DistanceAbovePath = 46, DistanceBelowPath = 58;

    private const float MinFlowerInterval = 60;

    // How far flowers stay away from the middle of the path, and from the middle of a level or gift, at scale 1.
    private const float PathClearance = 39, StopClearance = 66;

    /// <summary>How far the middle of a level or gift lies below its point on the path, at scale 1.</summary>
    private const float StopMiddleOffset = 16;

    /// <summary>No flowers grow below and to the right of this point, because the page buttons would cover them.</summary>
    private const float PagerTop = -520, PagerLeft = -170;

    private static readonly Vec2[] ControlPoints =
    [
        (-460, -950), (-420, -790), (-390, -660), (-272, -496), (-60, -460), (160, -444), (272, -344), (160, -250), (-40, -232),
        (-220, -186), (-242, -80), (-90, -24), (90, -16), (226, 34), (200, 110), (80, 140), (28, 170), (24, 200), (24, 220),
    ];

    public GardenPath(int stopCount)
    {
        PlaceStops(stopCount);
        PlaceFlowerBeds(side: -1);
        PlaceFlowerBeds(side: 1);
        FlowerBeds.Sort(static (a, b) => b.Position.Y.CompareTo(a.Position.Y));
    }

    public List<Vec2> Points { get; } = [.. CUtils.GetCurvePoints(ControlPoints, PointsPerSegment)];

    /// <summary>The places of levels and gifts on the path, as indices into <see cref="Points"/>.</summary>
    public List<int> StopIndices { get; } = [];

    /// <summary>The positions of the flowers, the farthest first, and the index of the path's point beside each of them.</summary>
    public List<(Vec2 Position, int PathPoint)> FlowerBeds { get; } = [];

    /// <summary>Returns how large things look at a height. Things farther up are farther away, so they look smaller.</summary>
    public static float GetScale(float y) => DoorScale + ScaleGain * (DoorY - y) / Depth;

    /// <summary>Places levels and gifts at equal distances on the path. Farther away, they look closer together, because of the perspective.</summary>
    private void PlaceStops(int count)
    {
        var first = Points.FindIndex(static point => point.X > FirstStopX);
        var last = Points.Count - PointsAfterLastStop;
        var totalLength = 0f;
        for (var i = first; i <= last; i++) totalLength += GetSegmentLength(i);
        var interval = totalLength / Math.Max(count - 1, 1);
        var passedLength = 0f;
        for (var i = first; StopIndices.Count < count; i++)
        {
            var isStopDue = passedLength >= interval * StopIndices.Count;
            if (isStopDue || i >= last) StopIndices.Add(Math.Min(i, last));
            passedLength += GetSegmentLength(i);
        }
    }

    /// <summary>
    /// Returns the distance between a point of the path and the previous point. Far parts of the path are drawn smaller, so their distances are enlarged here.
    /// </summary>
    private float GetSegmentLength(int point) => Vec2.Distance(Points[point], Points[point - 1]) / GetScale(Points[point].Y);

    /// <param name="side">1 for the left side of the path, -1 for the right side, seen from its beginning.</param>
    private void PlaceFlowerBeds(int side)
    {
        Vec2? previous = null;
        for (var i = 4; i < Points.Count - PointsWithoutFlowers; i++)
        {
            var point = Points[i];
            var direction = Points[i + 1] - Points[i - 1];
            var scale = GetScale(point.Y);
            var isBelowPath = side * direction.X < 0;
            var distance = (isBelowPath ? DistanceBelowPath : DistanceAbovePath) * scale;
            // The flowers are placed at a right angle to the path. Vertical distances look shorter, because of the perspective.
            var offset = new Vec2(-direction.Y, direction.X * 0.75f) * (side * distance / direction.Length);
            var position = point + offset;
            var isTooClose = previous is { } neighbour && GetDistance(position, neighbour, verticalWeight: 1.4f) < MinFlowerInterval * scale;
            if (isTooClose) continue;
            previous = position;
            if (IsFree(position)) FlowerBeds.Add((position, i));
        }
    }

    /// <summary>Returns whether flowers can grow at a position. The path, the levels, the gifts and the page buttons need their own space.</summary>
    private bool IsFree(Vec2 position)
    {
        if (position.Y < PagerTop && position.X > PagerLeft) return false;
        return !Points.Exists(IsNearPath) && !StopIndices.Exists(stop => IsNearStop(Points[stop]));

        bool IsNearPath(Vec2 point) => GetDistance(point, position, verticalWeight: 1.3f) <= PathClearance * GetScale(point.Y);

        bool IsNearStop(Vec2 stop)
        {
            var scale = GetScale(stop.Y);
            var middle = stop - (0, StopMiddleOffset * scale);
            return GetDistance(middle, position, verticalWeight: 1) <= StopClearance * scale;
        }
    }

    /// <param name="verticalWeight">How much vertical distances count compared with horizontal ones. Flowers are taller than they are wide.</param>
    private static float GetDistance(Vec2 a, Vec2 b, float verticalWeight) => new Vec2(a.X - b.X, (a.Y - b.Y) * verticalWeight).Length;
}
