namespace Quillet.Game.SideGames;

/// <summary>The way through the air from one level to the next: a white trail where the plane has been, dots ahead.</summary>
public sealed class Trail : Node
{
    private const int Pieces = 22;
    private const float Solid = 13, Dot = 11, Between = 30;

    private readonly Vec2[] points = new Vec2[Pieces + 1];
    private readonly List<Vec2> dots = [];

    /// <summary>Off towards the middle and up, in again from below.</summary>
    public Trail(Vec2 from, Vec2 to)
    {
        var way = to - from;
        var (off, into) = (from + way * (0.42f, 0.62f), to - way * (0.5f, 0.16f));
        for (var i = 0; i <= Pieces; i++)
        {
            var (t, s) = (i / (float)Pieces, 1 - i / (float)Pieces);
            points[i] = from * (s * s * s) + off * (3 * s * s * t) + into * (3 * s * t * t) + to * (t * t * t);
        }
        Sow();
    }

    public bool IsFlown { get; set; }

    protected override void Draw(Painter to, Vec2 size)
    {
        if (IsFlown) to.Stroke(points, Solid, Color.White.Fade(0.92f));
        else
            foreach (var dot in dots) to.Picture("ui/dot", new(dot - (Dot / 2, Dot / 2), (Dot, Dot)), Color.White.Fade(0.9f));
    }

    /// <summary>Dots at equal distances.</summary>
    private void Sow()
    {
        var left = Between;
        for (var i = 1; i <= Pieces; i++)
        {
            var (from, to) = (points[i - 1], points[i]);
            var length = Vec2.Distance(from, to);
            for (; left < length; left += Between) dots.Add(Vec2.Lerp(from, to, left / length));
            left -= length;
        }
    }
}
