namespace Quillet.Game;

/// <summary>The lamps on the rim of the lucky wheel. They blink, faster while the wheel turns. While the prize is shown, all lamps are lit.</summary>
internal sealed class WheelLamps() : Node("Lamps")
{
    private const int Count = 16;
    private const float Radius = 292, GlowSize = 64, DotSize = 18;

    /// <summary>How many times a second the lamps switch on or off.</summary>
    private const double BlinkRate = 1.5, FastBlinkRate = 6;

    public bool IsFast { get; set; }
    public bool AreAllLit { get; set; }

    protected override void Draw(Painter painter, Vec2 size)
    {
        var blinkCount = (int)(Stage.Clock.Time * (IsFast ? FastBlinkRate : BlinkRate));
        for (var i = 0; i < Count; i++)
        {
            var isLit = AreAllLit || (i + blinkCount) % 2 == 0;
            if (isLit) DrawLamp(painter, i);
        }
    }

    private static void DrawLamp(Painter painter, int index)
    {
        var (sin, cos) = MathF.SinCos((index + 0.5f) * MathF.Tau / Count);
        var centre = new Vec2(sin, cos) * Radius;
        painter.DrawPicture("ui/glow", GetSquare(centre, GlowSize), Color.White);
        painter.DrawPicture("ui/dot", GetSquare(centre, DotSize), "#fffdf0");
    }

    private static Rect GetSquare(Vec2 centre, float size) => new(centre - (size / 2, size / 2), (size, size));
}
