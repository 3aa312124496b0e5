namespace Quillet.Game;

/// <summary>
/// The path through a garden, from the lower edge of the screen to the door of the house, with places for levels and gifts. Coordinates are canvas units
/// from the middle of the screen.
/// </summary>
public sealed class GardenPath
{
    private const int PointsPerSegment = 30;

    /// <summary>The number of points between the last level or gift on the path and the door of the house.</summary>
    private const int PointsAfterLastStop = 40;

    /// <summary>The first level stands where the path first comes to the right of this x coordinate.</summary>
    private const float FirstStopX = -264;

    /// <summary>The height of the door of the house, where the path ends.</summary>
    private const float DoorY = 220;

    // Nearer things look larger. Their scale is DoorScale at the height of the door, and grows by ScaleGain over the distance Depth below it.
    private const float DoorScale = 0.62f, ScaleGain = 0.42f, Depth = 700;

    private static readonly Vec2[] ControlPoints =
    [
        (-460, -950), (-420, -790), (-390, -660), (-272, -496), (-60, -460), (160, -444), (272, -344), (160, -250), (-40, -232),
        (-220, -186), (-242, -80), (-90, -24), (90, -16), (226, 34), (200, 110), (80, 140), (28, 170), (24, 200), (24, 220),
    ];

    /// <param name="stopCount">The number of levels and gifts.</param>
    public GardenPath(int stopCount) => PlaceStops(stopCount);

    public List<Vec2> Points { get; } = [.. CUtils.GetCurvePoints(ControlPoints, PointsPerSegment)];

    /// <summary>The places of levels and gifts on the path, as indices into <see cref="Points"/>.</summary>
    public List<int> StopIndices { get; } = [];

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
}
