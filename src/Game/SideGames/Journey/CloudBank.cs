namespace Quillet.Game.SideGames;

/// <summary>Two banks of clouds at the lower edge of the screen, however wide that is. They drift, the near one faster.</summary>
public sealed class CloudBank : Node
{
    private static readonly Picture FarHeads = "journey/bank-far", NearHeads = "journey/bank";

    /// <summary>The colours of the two banks.</summary>
    public Color FarColor { get; init; } = "#fff0f4c0";
    public Color NearColor { get; init; } = "#fffaf6";

    /// <param name="height">How far up the heads of the near ones reach.</param>
    public CloudBank(float height) => (Anchor, Height, Pivot) = (Anchor.BottomRow, height, (0.5f, 0));

    protected override void Draw(Painter to, Vec2 size)
    {
        Draw(to, size, FarHeads, size.Y * 1.22f, 5, FarColor);
        Draw(to, size, NearHeads, size.Y, 9, NearColor);
    }

    /// <summary>Only the heads have a shape; below them the cloud thins out.</summary>
    private static void Draw(Painter to, Vec2 size, Picture heads, float top, float speed, Color color)
    {
        var (wide, high) = heads.Size;
        for (var x = -size.X / 2 - speed * Stage.Scenes.AnimationTime % wide; x < size.X / 2; x += wide) to.Picture(heads, new(x, top - high, wide, high), color);
        to.Gradient(new(-size.X / 2, 0, size.X, top - high), [(0, color), (1, color.Fade(0.9f))]);
    }
}
