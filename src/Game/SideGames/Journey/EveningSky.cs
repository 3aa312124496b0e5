namespace Quillet.Game.SideGames;

/// <summary>An evening sky with stars, shown after a lost level.</summary>
public sealed class EveningSky : Node
{
    private const int StarCount = 56;

    /// <summary>The seed for the random positions of the stars. It is fixed, so the sky always looks the same.</summary>
    private const int StarSeed = 11;

    /// <summary>The colours of the sky. Each number says how far down the colour is, from 0 at the top to 1 at the bottom.</summary>
    private static readonly (float Down, Color Color)[] Colors =
    [
        (0, "#2c2b7c"), (0.24f, "#5f4bb0"), (0.45f, "#b56fc0"), (0.62f, "#ff9d98"), (0.74f, "#ffd594"), (1, "#ffd594"),
    ];

    private static readonly Picture Dot = "ui/dot";
    private static readonly Vec2 SunPosition = (-315, -240);

    /// <summary>The stars of the sky. Their positions are shares of its width and height, from the upper left corner.</summary>
    private readonly (Vec2 Position, float Size, float TwinkleSpeed)[] stars;

    public EveningSky()
    {
        Anchor = Anchor.Fill;
        var random = new Random(StarSeed);
        stars = [.. Enumerable.Range(0, StarCount).Select(_ => CreateStar(random))];
    }

    protected override void Draw(Painter painter, Vec2 size)
    {
        var (left, top) = (-size.X / 2, size.Y / 2);
        painter.DrawGradient(new(-size / 2, size), Colors);
        foreach (var (position, starSize, twinkleSpeed) in stars)
        {
            // Add the position, so that the stars don't all twinkle at the same time.
            var brightness = 0.6f + 0.35f * MathF.Sin(Stage.Scenes.AnimationTime * twinkleSpeed + position.X * 40);
            var starRect = new Rect(left + position.X * size.X, top - position.Y * size.Y, starSize, starSize);
            painter.DrawPicture(Dot, starRect, Color.White.Fade(brightness));
        }
        painter.DrawPicture("ui/glow", CreateSquare(SunPosition, 1250), "#ffe2a0f0");
        painter.DrawPicture(Dot, CreateSquare(SunPosition, 258), "#ffe3a6");
    }

    /// <summary>Creates a star at a random position in the upper part of the sky.</summary>
    private static (Vec2 Position, float Size, float TwinkleSpeed) CreateStar(Random random)
    {
        // The product of two random numbers is usually small. So there are more stars near the top.
        var position = new Vec2(random.NextSingle(), random.NextSingle() * random.NextSingle() * 0.26f);
        var size = 3 + 4 * random.NextSingle();
        var twinkleSpeed = 0.5f + random.NextSingle();
        return (position, size, twinkleSpeed);
    }

    private static Rect CreateSquare(Vec2 center, float size) => new(center - Vec2.One * size / 2, Vec2.One * size);
}
