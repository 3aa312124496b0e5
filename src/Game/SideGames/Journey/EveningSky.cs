namespace Quillet.Game.SideGames;

/// <summary>The sky when the lamps are lit: stars above, and the sun on its way down.</summary>
public sealed class EveningSky : Node
{
    private const int Stars = 56;

    private static readonly (float Down, Color Color)[] colors = [
        (0, "#2c2b7c"), (0.24f, "#5f4bb0"), (0.45f, "#b56fc0"), (0.62f, "#ff9d98"), (0.74f, "#ffd594"), (1, "#ffd594"),
    ];

    private static readonly Picture Dot = "ui/dot";

    private readonly (Vec2 Place, float Size, float Pace)[] stars;

    public EveningSky()
    {
        Anchor = Anchor.Fill;
        var chance = new Random(11);
        stars = [.. Enumerable.Range(0, Stars).Select(_ =>
            (new Vec2(chance.NextSingle(), chance.NextSingle() * chance.NextSingle() * 0.26f), 3 + 4 * chance.NextSingle(), 0.5f + chance.NextSingle()))];
    }

    protected override void Draw(Painter to, Vec2 size)
    {
        var (left, top) = (-size.X / 2, size.Y / 2);
        to.Gradient(new(-size / 2, size), colors);
        foreach (var (place, star, pace) in stars)
        {
            var light = 0.6f + 0.35f * MathF.Sin(Stage.Scenes.AnimationTime * pace + place.X * 40);
            to.Picture(Dot, new(left + place.X * size.X, top - place.Y * size.Y, star, star), Color.White.Fade(light));
        }
        to.Picture("ui/glow", Around((-315, -240), 1250), "#ffe2a0f0");
        to.Picture(Dot, Around((-315, -240), 258), "#ffe3a6");
    }

    private static Rect Around(Vec2 middle, float size) => new(middle - Vec2.One * size / 2, Vec2.One * size);
}
