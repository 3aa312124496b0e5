namespace Quillet.Bench;

/// <summary>Where the sprites and labels of the benchmark <see cref="Drawing"/> are in each frame, in pixels from the centre of the window.</summary>
internal static class MovingScene
{
    public const int SpriteCount = 5000, LabelCount = 300;
    public const float SpriteSize = 24, TextSize = 20;

    public static Vec2 GetSpritePosition(int i, int frame) =>
        (MathF.Sin(i + frame * 0.01f) * 340, MathF.Cos(i * 1.3f + frame * 0.01f) * 600);

    /// <summary>The labels don't move. They stand in rows of ten.</summary>
    public static Vec2 GetLabelPosition(int i) => (i % 10 * 70 - 315, i / 10 * 40 - 580);

    /// <summary>Returns the number that a label shows. It changes in each frame.</summary>
    public static int GetLabelNumber(int i, int frame) => frame * 1000 + i;
}
