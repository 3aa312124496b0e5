namespace Quillet.Game;

/// <summary>A butterfly that flutters around a point and sits down there from time to time.</summary>
public sealed class TitleButterfly : Node
{
    private readonly Panel leftWing;
    private readonly Panel rightWing;
    private readonly Vec2 home;
    private readonly float sizeFactor;

    public TitleButterfly(Color color, Vec2 home, float sizeFactor)
    {
        this.home = home;
        this.sizeFactor = sizeFactor;
        leftWing = AddWing(color);
        rightWing = AddWing(color);
        Add(new Panel { Color = "#4a2f4f", Size = (3, 17) });
        AddComponent(new TimeAnimation(Flutter));
    }

    private Panel AddWing(Color color) => Add(new Panel { Picture = "title/wing", Size = (26, 38), Pivot = (0, 0.5f), Color = color });

    private void Flutter(Node butterfly, float time)
    {
        // Each butterfly starts at a different time, so that several of them don't move in the same way.
        time += home.X;
        // 0 while the butterfly sits, 1 while it flies.
        var flight = Math.Clamp(MathF.Sin(time * 0.35f) * 2 + 1, 0, 1);
        Position = home + new Vec2(70 * MathF.Sin(time * 0.7f), 26 + 34 * MathF.Sin(time * 1.3f)) * flight;
        Rotation = -20 + 24 * MathF.Cos(time * 0.7f) * flight;
        Scale = Vec2.One * sizeFactor;
        var wingSpeed = flight > 0 ? 17 : 2;
        var wingWidth = 0.62f + 0.38f * MathF.Sin(time * wingSpeed);
        rightWing.Scale = (wingWidth, 1);
        leftWing.Scale = (-wingWidth, 1);
    }
}
