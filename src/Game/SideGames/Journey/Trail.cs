namespace Quillet.Game.SideGames;

/// <summary>A curved line between two levels on the map. It is dotted until the plane has flown along it.</summary>
public sealed class Trail : Node
{
    private const int SegmentCount = 22;
    private const float LineWidth = 13, DotSize = 11, DotSpacing = 30;

    private readonly Vec2[] points = new Vec2[SegmentCount + 1];
    private readonly List<Vec2> dots = [];

    /// <summary>Calculates a cubic Bézier curve between the two levels.</summary>
    public Trail(Vec2 from, Vec2 to)
    {
        var distance = to - from;
        var control1 = from + distance * (0.42f, 0.62f);
        var control2 = to - distance * (0.5f, 0.16f);
        for (var i = 0; i <= SegmentCount; i++)
        {
            // The formula of a Bézier curve: t runs from 0 at the start to 1 at the end.
            var t = i / (float)SegmentCount;
            var s = 1 - t;
            points[i] = from * (s * s * s) + control1 * (3 * s * s * t) + control2 * (3 * s * t * t) + to * (t * t * t);
        }
        PlaceDots();
    }

    /// <summary>Whether the plane has already flown along this line.</summary>
    public bool IsFlown { get; set; }

    protected override void Draw(Painter painter, Vec2 size)
    {
        if (IsFlown)
        {
            painter.DrawStroke(points, LineWidth, Color.White.Fade(0.92f));
            return;
        }
        foreach (var dot in dots) painter.DrawPicture("ui/dot", new(dot - (DotSize / 2, DotSize / 2), (DotSize, DotSize)), Color.White.Fade(0.9f));
    }

    /// <summary>Places the dots along the line, all at the same distance from each other.</summary>
    private void PlaceDots()
    {
        // The line consists of short straight segments. This is the distance from the start of the current segment to the next dot.
        var nextDot = DotSpacing;
        for (var i = 1; i <= SegmentCount; i++)
        {
            var (from, to) = (points[i - 1], points[i]);
            var length = Vec2.Distance(from, to);
            while (nextDot < length)
            {
                dots.Add(Vec2.Lerp(from, to, nextDot / length));
                nextDot += DotSpacing;
            }
            nextDot -= length;
        }
    }
}
