namespace Quillet.Game;

/// <summary>A title on a ribbon whose ends extend beyond the card.</summary>
public class Ribbon : Panel
{
    /// <summary>How much wider a ribbon is than its card.</summary>
    public const float ExtraWidth = 12;

    /// <summary>How far the text is above the middle of the ribbon.</summary>
    public const float TextY = 9;

    private readonly Caption caption;

    public Ribbon(string text, Tone tone)
    {
        Picture = tone.Ribbon;
        Size = (632, 140);
        caption = Add(new Caption(text, Theme.Title, tone) { Size = (440, 90), Y = TextY, MinTextSize = Theme.Small });
    }

    public string Text
    {
        get => caption.Text;
        set => caption.Text = value;
    }
}
