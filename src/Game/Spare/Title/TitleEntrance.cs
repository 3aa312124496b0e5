namespace Quillet.Game;

public static class TitleEntrance
{
    /// <summary>Fades the landscape of the title in while it shrinks to its normal size.</summary>
    public static void Appear(this LoginBgController background)
    {
        var valley = background.Image1;
        valley.Alpha = 0;
        valley.Scale = Vec2.One * 1.2f;
        valley.FadeTo(1, 0.6f);
        valley.ScaleTo(1, 1.6f);
    }
}
