namespace Quillet.Game;

public static class TitleEntrance
{
    /// <summary>The title's landscape comes nearer out of the haze, and then goes on living by itself.</summary>
    public static void Appear(this LoginBgController background)
    {
        var valley = background.Image1;
        (valley.Alpha, valley.Scale) = (0, Vec2.One * 1.2f);
        valley.FadeTo(1, 0.6f);
        valley.ScaleTo(1, 1.6f);
    }
}
