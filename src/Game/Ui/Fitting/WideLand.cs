namespace Quillet.Game;

/// <summary>
/// Draws a land that goes on in wide windows. Beside a picture that all of them see lies another one, "-sides", that begins where it
/// ends and ends where it begins; only wide windows read it.
/// </summary>
public static class WideLand
{
    private const string Sides = "-sides";

    /// <param name="foot">Where the middle of its lower edge lies.</param>
    /// <param name="reach">How far from there one sees to each side.</param>
    public static void Draw(Painter to, string name, Vec2 foot, float reach, Color color)
    {
        Picture middle = name;
        Put(middle, 0);
        if (reach <= middle.Size.X / 2) return;
        Picture sides = name + Sides;
        for (var (i, between) = (1, (middle.Size.X + sides.Size.X) / 2); i * between - (i % 2 == 0 ? middle : sides).Size.X / 2 < reach; i++)
        {
            Put(i % 2 == 0 ? middle : sides, i * between);
            Put(i % 2 == 0 ? middle : sides, -i * between);
        }

        void Put(Picture picture, float x) => to.Picture(picture, new(foot + (x - picture.Size.X / 2, 0), picture.Size), color);
    }

    /// <summary>Begins to read what a window of this width will show.</summary>
    public static void ReadAhead(string name, float reach)
    {
        Stage.Pictures.ReadAhead(name);
        if (reach > Stage.Pictures[name].Size.X / 2) Stage.Pictures.ReadAhead(name + Sides);
    }
}
