namespace Quillet.Engine;

/// <summary>A line through points around the own pivot, with round joins and ends, unbroken or in dashes that can run.</summary>
public class Line : Node
{
    private List<Vec2> points = [];
    private Vec2[] piece = [];

    public Line() { }
    public Line(string name) : base(name) { }

    /// <summary>May be changed at any time.</summary>
    public List<Vec2> Points { get => points; init => points = value; }
    public float Thickness { get; set; } = 12;

    /// <summary>The length of a dash with its round ends; a dash as long as the line is wide is a dot. 0 for an unbroken line.</summary>
    public float Dash { get; set; }
    public float Gap { get; set; } = 12;
    /// <summary>How far the dashes run in a second, towards the last point.</summary>
    public float DashSpeed { get; set; }

    protected override void OnCopied() => (points, piece) = ([.. points], []);

    protected internal override void Draw(Painter to, Vec2 size)
    {
        if (piece.Length < points.Count + 2) piece = new Vec2[points.Count * 2 + 2];
        if (Dash <= 0 || Gap <= 0) to.Stroke(piece.AsSpan(0, Cut(0, float.MaxValue)), Thickness, Color);
        else DrawDashes(to);
    }

    private void DrawDashes(Painter to)
    {
        var length = 0f;
        for (var i = 1; i < points.Count; i++) length += Vec2.Distance(points[i - 1], points[i]);
        var (period, body) = (Dash + Gap, Math.Max(Dash - Thickness, 0));
        var first = (float)(DashSpeed * Stage.Clock.Time % period);
        for (var at = first > 0 ? first - period : first; at <= length; at += period)
            if (at + body >= 0) to.Stroke(piece.AsSpan(0, Cut(Math.Max(at, 0), Math.Min(at + body, length))), Thickness, Color);
    }

    /// <summary>Copies what lies between two distances along the line, without points that fall together.</summary>
    private int Cut(float from, float till)
    {
        var (count, start) = (0, 0f);
        for (var i = 1; i < points.Count && start <= till; i++)
        {
            var (a, b) = (points[i - 1], points[i]);
            var length = Vec2.Distance(a, b);
            if (length < 0.01f) continue;
            if (start + length >= from)
            {
                if (count == 0) piece[count++] = Vec2.Lerp(a, b, Math.Max(from - start, 0) / length);
                var end = Vec2.Lerp(a, b, Math.Min((till - start) / length, 1));
                if (Vec2.Distance(piece[count - 1], end) > 0.01f) piece[count++] = end;
            }
            start += length;
        }
        return count;
    }
}
