namespace Quillet.Game;

/// <summary>Flutters about one place, and rests there now and then.</summary>
public sealed class TitleButterfly : Node
{
    private readonly Panel left, right;
    private readonly Vec2 home;
    private readonly float size;

    public TitleButterfly(Color color, Vec2 home, float size)
    {
        (this.home, this.size) = (home, size);
        (left, right) = (Wing(color), Wing(color));
        Add(new Panel { Color = "#4a2f4f", Size = (3, 17) });
        AddComponent(new TimeAnimation(Flutter));
    }

    private Panel Wing(Color color) => Add(new Panel { Picture = "title/wing", Size = (26, 38), Pivot = (0, 0.5f), Color = color });

    private void Flutter(Node self, float time)
    {
        time += home.X;
        // 0 while it sits, 1 in full flight.
        var flight = Math.Clamp(MathF.Sin(time * 0.35f) * 2 + 1, 0, 1);
        Position = home + new Vec2(70 * MathF.Sin(time * 0.7f), 26 + 34 * MathF.Sin(time * 1.3f)) * flight;
        Rotation = -20 + 24 * MathF.Cos(time * 0.7f) * flight;
        Scale = Vec2.One * size;
        var open = 0.62f + 0.38f * MathF.Sin(time * (flight > 0 ? 17 : 2));
        (right.Scale, left.Scale) = ((open, 1), (-open, 1));
    }
}
