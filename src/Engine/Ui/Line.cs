namespace Quillet.Engine;

/// <summary>A solid or dashed line through any number of points, with round joins and ends. Dashes can move along the line.</summary>
public class Line : Node
{
    /// <summary>Points that are closer together than this are drawn as a single point.</summary>
    private const float MinDistance = 0.01f;

    private List<Vec2> points = [];

    /// <summary>The points of the dash that is being drawn. The array is used again for each dash, so that no memory is allocated.</summary>
    private Vec2[] section = [];

    public Line() { }
    public Line(string name) : base(name) { }

    /// <summary>The points of the line, relative to the node's pivot. The list may be changed at any time.</summary>
    public List<Vec2> Points { get => points; init => points = value; }

    public float Thickness { get; set; } = 12;

    /// <summary>
    /// The length of a dash, including its round ends. With 0, the line is solid. If this equals <see cref="Thickness"/>, the dashes are dots.
    /// </summary>
    public float DashLength { get; set; }

    public float GapLength { get; set; } = 12;

    /// <summary>How fast the dashes move towards the last point, in units per second.</summary>
    public float DashSpeed { get; set; }

    protected override void OnCopied()
    {
        points = [.. points];
        section = [];
    }

    protected internal override void Draw(Painter painter, Vec2 size)
    {
        if (section.Length < points.Count + 2) section = new Vec2[points.Count * 2 + 2];
        var isSolid = DashLength <= 0 || GapLength <= 0;
        if (isSolid) DrawSection(painter, start: 0, end: float.MaxValue);
        else DrawDashes(painter);
    }

    private void DrawDashes(Painter painter)
    {
        var length = GetLength();
        var period = DashLength + GapLength;
        // The length of a dash without its round ends, which are drawn in addition.
        var bodyLength = Math.Max(DashLength - Thickness, 0);
        var first = (float)(DashSpeed * Stage.Clock.Time % period);
        // The first dash may begin before the line and still reach into it.
        if (first > 0) first -= period;
        for (var start = first; start <= length; start += period)
            if (start + bodyLength >= 0) DrawSection(painter, Math.Max(start, 0), Math.Min(start + bodyLength, length));
    }

    private float GetLength()
    {
        var length = 0f;
        for (var i = 1; i < points.Count; i++) length += Vec2.Distance(points[i - 1], points[i]);
        return length;
    }

    private void DrawSection(Painter painter, float start, float end)
    {
        var count = CopySection(start, end);
        painter.DrawStroke(section.AsSpan(0, count), Thickness, Color);
    }

    /// <summary>
    /// Copies a part of the line to <see cref="section"/> and returns its number of points. Start and end are distances from the first point.
    /// </summary>
    private int CopySection(float sectionStart, float sectionEnd)
    {
        var count = 0;
        var segmentEnd = 0f;
        for (var i = 1; i < points.Count && segmentEnd <= sectionEnd; i++)
        {
            var (a, b) = (points[i - 1], points[i]);
            var length = Vec2.Distance(a, b);
            if (length < MinDistance) continue;
            var segmentStart = segmentEnd;
            segmentEnd += length;
            if (segmentEnd < sectionStart) continue;
            if (count == 0) section[count++] = Vec2.Lerp(a, b, Math.Max(sectionStart - segmentStart, 0) / length);
            var end = Vec2.Lerp(a, b, Math.Min((sectionEnd - segmentStart) / length, 1));
            if (Vec2.Distance(section[count - 1], end) > MinDistance) section[count++] = end;
        }
        return count;
    }
}
