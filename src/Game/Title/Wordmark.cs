namespace Quillet.Game;

/// <summary>The game's name over the valley, with sparks that twinkle at its corners.</summary>
public static class Wordmark
{
    public static readonly Vec2 Extent = (652, 326);

    /// <summary>Higher up where the window is tall.</summary>
    public static Node Create() => new("Wordmark")
    {
        Anchor = Anchor.At(0.5f, 0.6f), Y = 212, Size = Extent,
        Children = [new Panel { Picture = "title/wordmark", Size = Extent }, Spark(-292, 110, 44, 0), Spark(276, 96, 32, 2)],
    };

    private static Panel Spark(float x, float y, float size, float phase) => new("Spark")
    {
        Picture = "ui/spark", Size = (size, size), Position = (x, y),
        Components = [new TimeAnimation((spark, time) =>
        {
            var light = 0.65f + 0.35f * MathF.Sin(time * 2.1f + phase);
            (spark.Scale, spark.Alpha, spark.Rotation) = (Vec2.One * light, light, 12 * MathF.Sin(time + phase));
        })],
    };
}
