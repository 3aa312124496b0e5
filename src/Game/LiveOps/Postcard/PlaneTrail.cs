namespace Quillet.Game.Postcards;

/// <summary>The white trail behind the circling <see cref="GoldPigMapPlane"/>. It gets fainter towards its end.</summary>
internal sealed class PlaneTrail(GoldPigMapPlane plane) : Node("Trail")
{
    private const int SegmentCount = 24, ShadeCount = 6;

    /// <summary>The length of a segment of the trail, and its distance from the plane. Both are angles on the plane's circle, in degrees.</summary>
    private const float SegmentAngle = 11, StartAngle = 20;

    protected override void Draw(Painter painter, Vec2 size)
    {
        if (!plane.IsCircling) return;
        Span<Vec2> points = stackalloc Vec2[SegmentCount + 1];
        for (var i = 0; i <= SegmentCount; i++) points[i] = GetPoint(i);
        // Transparent lines of different lengths are drawn on top of each other, so that the trail is brightest near the plane.
        for (var shade = 1; shade <= ShadeCount; shade++)
        {
            var segments = SegmentCount * shade / ShadeCount;
            painter.DrawStroke(points[..(segments + 1)], 8, Color.White.Fade(0.17f));
        }
    }

    /// <summary>
    /// Returns a point of the trail, relative to the plane. The trail rotates with the plane, so the centre of the circle is always on the left.
    /// </summary>
    private static Vec2 GetPoint(int index)
    {
        var (sin, cos) = MathF.SinCos(-(index * SegmentAngle + StartAngle) * (MathF.PI / 180));
        return new(GoldPigMapPlane.Radius * (cos - 1), GoldPigMapPlane.Radius * sin);
    }
}
