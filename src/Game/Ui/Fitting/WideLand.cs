namespace Quillet.Game;

/// <summary>Draws a land that goes on in wide windows: its picture in the middle, and mirror images at both sides.</summary>
public static class WideLand
{
    /// <param name="top">Where the strip of the picture begins that is drawn, and how high that is.</param>
    /// <param name="foot">Where the middle of its lower edge lies.</param>
    /// <param name="reach">How far from there one sees to each side.</param>
    public static void Draw(Painter to, Picture picture, (float From, float High) top, Vec2 foot, float scale, float reach, Color color)
    {
        var (own, wide, high) = (picture.Size.X, picture.Size.X * scale, top.High * scale);
        for (var i = -(int)MathF.Ceiling(Math.Max(reach / wide - 0.5f, 0)); i * wide - wide / 2 < reach; i++)
        {
            var mirrored = i % 2 != 0;
            to.Part(picture, new(mirrored ? own : 0, top.From, mirrored ? -own : own, top.High), new(foot.X + (i - 0.5f) * wide, foot.Y, wide, high), color);
        }
    }
}
