namespace Quillet.Game;

/// <summary>The sun's way across the lake: short strokes of light that come and go.</summary>
public sealed class Glints : Node
{
    private const int Count = 46;

    private readonly (Rect Place, float Phase)[] strokes = new (Rect, float)[Count];

    public Glints()
    {
        // The same ones each time.
        var chance = new Random(7);
        for (var i = 0; i < Count; i++)
        {
            var near = chance.NextSingle();
            var (width, height) = ((16 + 44 * chance.NextSingle()) * (0.5f + near), 2 + 3 * near);
            var x = (chance.NextSingle() * 2 - 1) * (26 + 70 * near);
            strokes[i] = (new Rect(x - width / 2, 56 - 84 * near, width, height), chance.NextSingle() * 7);
        }
    }

    protected override void Draw(Painter to, Vec2 size)
    {
        var time = Stage.Scenes.AnimationTime;
        foreach (var (place, phase) in strokes)
        {
            var light = 0.5f + 0.5f * MathF.Sin(time * 1.4f + phase);
            to.Box(place with { X = place.X + 3 * MathF.Sin(time * 0.5f + phase) }, new Color(1, 0.95f, 0.77f, 0.12f + 0.7f * light));
        }
    }
}
