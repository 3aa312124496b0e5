namespace Quillet.Game.SideGames;

/// <summary>Two layers of clouds along the lower edge of the screen. They drift sideways, the front layer faster than the other.</summary>
public sealed class CloudBank : Node
{
    private static readonly Picture FarPicture = "journey/bank-far", NearPicture = "journey/bank";

    public Color FarColor { get; init; } = "#fff0f4c0";
    public Color NearColor { get; init; } = "#fffaf6";

    /// <param name="height">The height of the front layer.</param>
    public CloudBank(float height)
    {
        Anchor = Anchor.BottomRow;
        Height = height;
        Pivot = (0.5f, 0);
    }

    protected override void Draw(Painter painter, Vec2 size)
    {
        DrawLayer(painter, size, FarPicture, top: size.Y * 1.22f, speed: 5, FarColor);
        DrawLayer(painter, size, NearPicture, top: size.Y, speed: 9, NearColor);
    }

    /// <summary>Draws one layer of clouds: a row of pictures, and a gradient below them.</summary>
    /// <param name="top">The height of the layer.</param>
    /// <param name="speed">The speed to the side, in units per second.</param>
    private static void DrawLayer(Painter painter, Vec2 size, Picture picture, float top, float speed, Color color)
    {
        var (width, height) = picture.Size;
        var drift = speed * Stage.Scenes.AnimationTime % width;
        for (var x = -size.X / 2 - drift; x < size.X / 2; x += width) painter.DrawPicture(picture, new(x, top - height, width, height), color);
        painter.DrawGradient(new(-size.X / 2, 0, size.X, top - height), [(0, color), (1, color.Fade(0.9f))]);
    }
}
