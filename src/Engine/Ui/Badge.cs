namespace Quillet.Engine;

/// <summary>A short text, usually a count, at the upper right corner of its parent. The badge is hidden while the text is empty.</summary>
public class Badge : Panel
{
    private const float MinWidth = 48, TextMargin = 16;

    public Badge(string text = "")
    {
        Picture = "ui/badge";
        Anchor = Anchor.TopRight;
        Position = (-14, -14);
        Add(new Label { TextSize = Theme.Small });
        Text = text;
    }

    public string Text
    {
        get => Label.Text;
        set
        {
            Label.Text = value;
            Size = (Math.Max(Label.TextExtent.X + 2 * TextMargin, MinWidth), 46);
            Active = value != "";
        }
    }

    private Label Label => (Label)Children[0];
}
