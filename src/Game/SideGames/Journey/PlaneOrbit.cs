namespace Quillet.Game.SideGames;

/// <summary>
/// A plane that circles around an island, and its dotted path. This draws only the half behind the island, or the half in front of it.
/// </summary>
internal sealed class PlaneOrbit : Node
{
    // The path of the plane is an ellipse with these radii.
    private const float RadiusX = 474, RadiusY = 144;

    /// <summary>How long the plane takes to circle the island once, in seconds.</summary>
    private const float OrbitDuration = 14;

    private const float DotSpacing = 28, DotSize = 13;

    private readonly Vec2[] dots;
    private readonly bool isBehind;

    /// <param name="isBehind">Whether this is the half behind the island.</param>
    public PlaneOrbit(bool isBehind) : base("Orbit")
    {
        this.isBehind = isBehind;
        dots = [.. CalculateDots()];
        Add(new Plane(castsShadow: false) { Components = [new TimeAnimation(Fly)] });
    }

    protected override void Draw(Painter painter, Vec2 size)
    {
        var dotSize = isBehind ? DotSize * 0.75f : DotSize;
        var color = Color.White.Fade(isBehind ? 0.5f : 0.95f);
        foreach (var center in dots)
            painter.DrawPicture("ui/dot", new(center - (dotSize / 2, dotSize / 2), (dotSize, dotSize)), color);
    }

    private void Fly(Node node, float time)
    {
        var plane = (Plane)node;
        var (sin, cos) = MathF.SinCos(time * MathF.Tau / OrbitDuration);
        var isPlaneBehind = sin > 0;
        plane.Alpha = isPlaneBehind == isBehind ? 1 : 0;
        plane.Position = (cos * RadiusX, sin * RadiusY);
        // Shrink the plane while it is behind the island, because it is further away.
        var relativeDistance = (sin + 1) / 2;
        plane.Scale = Vec2.One * float.Lerp(1, 0.7f, relativeDistance);
        // The plane points in the direction in which it flies. The vertical part of this direction is exaggerated, so that the nose goes up and down a
        // little further.
        var left = sin * RadiusX;
        var up = cos * RadiusY * 1.6f;
        plane.Heading = MathF.Atan2(left, up) * (180 / MathF.PI);
    }

    /// <summary>Returns the positions of the dots that mark the plane's path. They are at equal distances.</summary>
    private IEnumerable<Vec2> CalculateDots()
    {
        var side = isBehind ? 1 : -1;
        var angle = 0f;
        while (angle <= MathF.PI)
        {
            var (sin, cos) = MathF.SinCos(angle);
            yield return (cos * RadiusX, side * sin * RadiusY);
            // On an ellipse, equal angles cover different lengths. Correct the angle, so that all dots are at the same distance.
            var lengthPerRadian = MathF.Sqrt(sin * sin * RadiusX * RadiusX + cos * cos * RadiusY * RadiusY);
            angle += DotSpacing / lengthPerRadian;
        }
    }
}
