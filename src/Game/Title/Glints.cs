namespace Quillet.Game;

/// <summary>The reflection of the sun on the lake: short horizontal strokes that light up and fade.</summary>
public sealed class Glints : Node
{
    private const int StrokeCount = 46;

    private readonly (Rect Rect, float Phase)[] strokes = new (Rect, float)[StrokeCount];

    public Glints()
    {
        // With a fixed seed, the random strokes look the same each time.
        var random = new Random(7);
        for (var i = 0; i < StrokeCount; i++)
        {
            // 0 is at the far shore, 1 at the near shore. Near strokes are larger and spread more widely.
            var nearness = random.NextSingle();
            var width = (16 + 44 * random.NextSingle()) * (0.5f + nearness);
            var height = 2 + 3 * nearness;
            var centerX = (random.NextSingle() * 2 - 1) * (26 + 70 * nearness);
            strokes[i] = (new Rect(centerX - width / 2, 56 - 84 * nearness, width, height), random.NextSingle() * 7);
        }
    }

    protected override void Draw(Painter painter, Vec2 size)
    {
        var time = Stage.Scenes.AnimationTime;
        foreach (var (rect, phase) in strokes)
        {
            var brightness = 0.5f + 0.5f * MathF.Sin(time * 1.4f + phase);
            var drift = 3 * MathF.Sin(time * 0.5f + phase);
            painter.DrawRectangle(rect with { X = rect.X + drift }, new Color(1, 0.95f, 0.77f, 0.12f + 0.7f * brightness));
        }
    }
}
