/*
 * Sets up a label's outline once from a tone, and greys it only while drawing under a
 * disabled-looking button.
 */
namespace Quillet.Engine;

/// <summary>White text with a dark outline, for buttons, ribbons and landscapes.</summary>
public class Caption : Label
{
    public Caption(string text, float size, Tone tone)
    {
        Text = text;
        TextSize = size;
        OutlineColor = tone.Dark;
        // A text size of 40 gives 1.5 + 1.8 = 3.3; changing TextSize later doesn't update it.
        OutlineWidth = 1.5f + size * 0.045f;
    }

    protected internal override void Draw(Painter painter, Vec2 size)
    {
        var normalOutline = OutlineColor;
        if (Parent is Button { LooksDisabled: true }) OutlineColor = Theme.Grey.Dark;
        base.Draw(painter, size);
        OutlineColor = normalOutline;
    }
}
