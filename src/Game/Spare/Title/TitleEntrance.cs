namespace Quillet.Game;

public static class TitleEntrance
{
    /// <summary>Fades the landscape of the title in while it shrinks to its normal size.</summary>
    public static void Appear(this LoginBgController background)
    {
        var landscape = background.Image1;
        landscape.Alpha = 0;
        landscape.Scale = Vec2.One * 1.2f;
        landscape.FadeTo(1, 0.6f);
        landscape.ScaleTo(1, 1.6f);
    }
}
