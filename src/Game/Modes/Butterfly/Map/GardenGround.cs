namespace Quillet.Game;

/// <summary>
/// What lies below a garden's levels. As far as one has come the path is solid and flowers line it; beyond there are only sprouts. Each
/// level that was won has brought a butterfly.
/// </summary>
public sealed class GardenGround : Node
{
    private const int Kinds = 10, KindsHere = 5, Piece = 8;
    /// <summary>So many points behind the newest one of the path a bed has grown up.</summary>
    private const float Growing = 14;
    private const float WarmSide = 260;

    private static readonly Color Sand = "#fdebc4", Edge = "#e2bb78", Pale = "#fdf6da", Far = "#c4ea9f", Near = "#3fa05c", Warm = "#e4f79a";

    /// <summary>What stands at the sides, from far to near.</summary>
    private static readonly Thing[] things =
    [
        new("things/1_tall1", (-268, 120), 88), new("things/1_tall3", (-320, 100), 108), new("things/6_tall1", (304, 92), 100),
        new("things/6_tall1", (334, 80), 112), new("things/1_tall2", (-336, -60), 126), new("things/1_tall3", (344, -84), 140),
        new("things/1_low1", (308, -112), 46), new("gardens/fountain", (196, -142), 104), new("things/1_tall1", (-362, -340), 176),
        new("things/1_low1", (-304, -360), 56), new("things/1_tall3", (356, -586), 208), new("things/1_low1", (276, -596), 64),
    ];

    private static readonly (Vec2 Place, Color Color)[] visitors =
    [
        ((-154, -364), "#ffffff"), ((90, -344), "#ffd257"), ((316, -228), "#8fc3ff"), ((32, -130), "#ff9ec2"), ((-290, -262), "#c9a4ff"),
        ((-110, -110), "#ffffff"), ((-20, 44), "#ffd257"), ((290, -6), "#ff9ec2"), ((100, 92), "#8fc3ff"),
    ];

    private readonly GardenPath path;
    private readonly Picture[] flowers;
    private readonly Node[] butterflies;
    private float reach;

    /// <param name="garden">Each has flowers of its own; every second one is the other way round.</param>
    public GardenGround(int garden, GardenPath path)
    {
        (this.path, Scale) = (path, (GetScaleX(garden), 1));
        flowers = [.. Enumerable.Range(garden * 3, KindsHere).Select(static kind => (Picture)$"gardens/flower{kind % Kinds + 1}")];
        Add(new Drawn(DrawPath));
        Add(new Panel("Light") { Picture = "ui/glow", Color = "#fff8d0", Size = (620, 560), Position = (24, 260) });
        Add(new Panel("House") { Picture = "gardens/house", Size = (403, 297), Position = (24, 299) });
        Add(new Drawn(DrawPlants));
        butterflies = [.. visitors.Select((visitor, i) => Add(Visitor(visitor.Place, visitor.Color, i)))];
    }

    /// <summary>1, or -1 for a garden that is the other way round.</summary>
    public static int GetScaleX(int garden) => garden % 2 == 0 ? 1 : -1;

    /// <summary>One has come up to this point of the path.</summary>
    public void SetProgress(int point) => reach = point;

    /// <summary>So many butterflies live here now.</summary>
    public void ShowButterflies(int count)
    {
        for (var i = 0; i < butterflies.Length; i++) butterflies[i].Active = i < count;
    }

    /// <summary>Flowers open along the way.</summary>
    public void AnimateProgress(int point, float seconds) => this.TweenValue(reach, point, seconds, value => reach = value).Ease(Ease.SineInOut);

    private void DrawPath(Painter to)
    {
        var points = System.Runtime.InteropServices.CollectionsMarshal.AsSpan(path.Points);
        var solid = Math.Min((int)reach + 1, points.Length);
        for (var i = solid / Piece * Piece; i < points.Length - 1; i += Piece)
            Draw(i, points.Length, 50, Color.Lerp(Color.Lerp(Far, Near, (200 - points[i].Y) / 828), Pale, 0.5f), points);
        if (solid < 2) return;
        // Where it blooms, the ground is warmer.
        for (var i = 0; i < solid; i += 2 * Piece) to.Picture("ui/glow", new(points[i] - (WarmSide / 2, WarmSide / 2), (WarmSide, WarmSide)), Warm.Fade(0.3f));
        for (var i = 0; i < solid - 1; i += Piece) Draw(i, solid, 58, Edge, points);
        for (var i = 0; i < solid - 1; i += Piece) Draw(i, solid, 48, Sand, points);

        void Draw(int from, int till, float wide, Color color, ReadOnlySpan<Vec2> points) =>
            to.Stroke(points[from..Math.Min(from + Piece + 1, till)], wide * GardenPath.GetScale(points[from].Y), color);
    }

    private void DrawPlants(Painter to)
    {
        var next = 0;
        for (var i = 0; i < path.FlowerBeds.Count; i++)
        {
            var (place, at) = path.FlowerBeds[i];
            for (; next < things.Length && things[next].Foot.Y > place.Y; next++) things[next].Draw(to);
            var (size, grown) = (GardenPath.GetScale(place.Y), Math.Clamp((reach - at) / Growing, 0, 1));
            if (grown <= 0) Put(to, "gardens/sprout", place, new Vec2(52, 32) * size, 4 * size);
            else Put(to, flowers[i % flowers.Length], place, new Vec2(72, 60) * (size * Ease.BackOut(grown)), 10 * size);
        }
        for (; next < things.Length; next++) things[next].Draw(to);
    }

    /// <param name="below">How much of the picture lies below its foot.</param>
    private static void Put(Painter to, Picture picture, Vec2 foot, Vec2 size, float below) =>
        to.Picture(picture, new(foot - (size.X / 2, below), size), Color.White);

    private static Node Visitor(Vec2 place, Color color, int number)
    {
        var (left, right) = (Wing(color, 1), Wing(color, -1));
        return new Node("Visitor")
        {
            Position = place, Rotation = number % 3 * 20 - 22, Children = [left, right],
            Components = [new TimeAnimation((_, time) =>
            {
                var open = 0.78f + 0.22f * MathF.Sin(time * (2.2f + number % 4 * 0.3f) + number * 2);
                (left.Scale, right.Scale) = ((open, 1), (-open, 1));
            })],
        };
    }

    private static Panel Wing(Color color, int side) =>
        new() { Picture = "gardens/wing", Color = color, Size = (26, 48), Pivot = (1, 0.5f), Scale = (side, 1) };

    private sealed class Drawn(Action<Painter> draw) : Node
    {
        protected override void Draw(Painter to, Vec2 size) => draw(to);
    }

    private sealed record Thing(Picture Picture, Vec2 Foot, float Height)
    {
        public void Draw(Painter to) => Put(to, Picture, Foot, new Vec2(Picture.Size.X / Picture.Size.Y, 1) * Height, Height * 0.06f);
    }
}
