namespace Quillet.Game;

/// <summary>Darkens the upper edge of the screen with a soft gradient, so that text there is readable in front of any sky.</summary>
public sealed class TopShade : VerticalGradient
{
    public TopShade(Color color, float height = 190) : base((0, color.Fade(0.9f)), (0.55f, color.Fade(0.45f)), (1, color.Fade(0)))
    {
        Anchor = Anchor.TopRow;
        Height = height;
        Y = -height / 2;
    }
}
