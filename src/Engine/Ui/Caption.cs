namespace Quillet.Engine;

/// <summary>White letters with a dark edge, as they stand on buttons, ribbons and landscapes.</summary>
public class Caption : Label
{
    public Caption(string text, float size, Tone tone)
    {
        (Text, TextSize) = (text, size);
        Outline = tone.Dark;
        OutlineWidth = 1.5f + size * 0.045f;
    }

    protected internal override void Draw(Painter to, Vec2 size)
    {
        var outline = Outline;
        if (Parent is Button { LooksDisabled: true }) Outline = Theme.Grey.Dark;
        base.Draw(to, size);
        Outline = outline;
    }
}
