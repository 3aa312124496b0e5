namespace Quillet.Game;

/// <summary>
/// A landscape that continues to both sides in wide windows. There, the picture alternates with a second one, whose name ends in "-sides" and whose
/// edges match those of the first. Only wide windows load the second picture.
/// </summary>
public sealed class WideLandscape(string name)
{
    private readonly Picture middle = name;
    private readonly Picture sides = name + "-sides";

    public float Height => middle.Size.Y;

    /// <summary>Loads the pictures before they are shown.</summary>
    /// <param name="visibleHalfWidth">How far the land is visible to each side of its middle.</param>
    public void ReadAhead(float visibleHalfWidth)
    {
        Stage.Pictures.ReadAhead(name);
        if (IsWide(visibleHalfWidth)) Stage.Pictures.ReadAhead(name + "-sides");
    }

    /// <param name="bottomCenter">The middle of the land's lower edge.</param>
    /// <param name="visibleHalfWidth">How far the land is visible to each side of its middle.</param>
    public void Draw(Painter painter, Vec2 bottomCenter, float visibleHalfWidth, Color color)
    {
        Draw(painter, middle, bottomCenter, color);
        if (!IsWide(visibleHalfWidth)) return;
        // The distance between the centres of neighbouring pictures.
        var step = (middle.Size.X + sides.Size.X) / 2;
        for (var i = 1; ; i++)
        {
            var picture = i % 2 == 0 ? middle : sides;
            if (i * step - picture.Size.X / 2 >= visibleHalfWidth) return;
            Draw(painter, picture, bottomCenter + (i * step, 0), color);
            Draw(painter, picture, bottomCenter - (i * step, 0), color);
        }
    }

    private bool IsWide(float visibleHalfWidth) => visibleHalfWidth > middle.Size.X / 2;

    private static void Draw(Painter painter, Picture picture, Vec2 bottomCenter, Color color) =>
        painter.DrawPicture(picture, new(bottomCenter - (picture.Size.X / 2, 0), picture.Size), color);
}
