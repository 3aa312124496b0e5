namespace Quillet.Game;

/// <summary>
/// A land that goes on in wide windows. Beside the picture that all of them see lies another one, "-sides", that begins where it ends
/// and ends where it begins; only wide windows read it.
/// </summary>
public sealed class WideLand(string name)
{
    private readonly Picture middle = name, sides = name + "-sides";

    public float Height => middle.Size.Y;

    /// <summary>Makes it ready for a window that shows so much of it to each side.</summary>
    public void ReadAhead(float reach)
    {
        Stage.Pictures.ReadAhead(name);
        if (IsWide(reach)) Stage.Pictures.ReadAhead(name + "-sides");
    }

    /// <param name="foot">Where the middle of its lower edge lies.</param>
    /// <param name="reach">How far from there one sees to each side.</param>
    public void Draw(Painter to, Vec2 foot, float reach, Color color)
    {
        Draw(to, middle, foot, color);
        if (!IsWide(reach)) return;
        var step = (middle.Size.X + sides.Size.X) / 2;
        for (var i = 1; ; i++)
        {
            var next = i % 2 == 0 ? middle : sides;
            if (i * step - next.Size.X / 2 >= reach) return;
            Draw(to, next, foot + (i * step, 0), color);
            Draw(to, next, foot - (i * step, 0), color);
        }
    }

    private bool IsWide(float reach) => reach > middle.Size.X / 2;

    private static void Draw(Painter to, Picture picture, Vec2 foot, Color color) =>
        to.Picture(picture, new(foot - (picture.Size.X / 2, 0), picture.Size), color);
}
