namespace Quillet.Game;

/// <summary>A ribbon along a line, as triangles: for effects that come from the whole line.</summary>
public sealed class LineDrawerMesh : Component
{
    /// <summary>The line that the ribbon was made of.</summary>
    public Line? line { get; private set; }
    /// <summary>Two corners for each point of the line, one at each side.</summary>
    public List<Vec2> points { get; } = [];
    /// <summary>Numbers of corners, three for each triangle.</summary>
    public int[] triangles { get; private set; } = [];

    public void Begin(Line lines)
    {
        line = lines;
        points.Clear();
        var way = lines.Points;
        for (var i = 0; i < way.Count && way.Count > 1; i++)
        {
            var along = way[Math.Min(i + 1, way.Count - 1)] - way[Math.Min(i, way.Count - 2)];
            var side = new Vec2(along.Y, -along.X) * (lines.Thickness / 2 / Math.Max(Vec2.Distance(along, Vec2.Zero), 0.001f));
            points.Add(way[i] - side);
            points.Add(way[i] + side);
        }
        triangles = [.. Enumerable.Range(0, Math.Max(way.Count - 1, 0)).SelectMany(static i => Quad(2 * i))];
    }

    private static int[] Quad(int corner) => [corner, corner + 3, corner + 1, corner, corner + 2, corner + 3];
}
