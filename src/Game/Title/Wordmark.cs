/*
 * Builds the name picture and two sparks, whose look is recomputed from the shared animation time
 * alone.
 */
namespace Quillet.Game;

/// <summary>The game's name above the valley, with sparks that twinkle at its corners.</summary>
public static class Wordmark
{
    /// <summary>
    /// SceneCurtain sizes its own copy of the picture with this, so changes affect both.
    /// </summary>
    public static readonly Vec2 Extent = (652, 326);

    public static Node Create() => new("Wordmark")
    {
        Anchor = Anchor.At(0.5f, 0.6f), Y = 212, Size = Extent,
        Children = [
            new Panel { Picture = "title/wordmark", Size = Extent },
            CreateSpark(-292, 110, size: 44, phase: 0),
            CreateSpark(276, 96, size: 32, phase: 2),
        ],
    };

    private static Panel CreateSpark(float x, float y, float size, float phase) => new("Spark")
    {
        Picture = "ui/spark", Size = (size, size), Position = (x, y),
        Components = [new TimeAnimation((spark, time) =>
        {
            // Ranges from 0.3 to 1, so a spark shrinks and dims but never vanishes; differing
            // phases keep the two out of step.
            var brightness = 0.65f + 0.35f * MathF.Sin(time * 2.1f + phase);
            spark.Scale = Vec2.One * brightness;
            spark.Alpha = brightness;
            spark.Rotation = 12 * MathF.Sin(time + phase);
        })],
    };
}
