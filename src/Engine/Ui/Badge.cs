namespace Quillet.Engine;

/// <summary>A count at the upper right corner of what it lies on, as wide as it needs. With nothing to say it hides.</summary>
public class Badge : Panel
{
    public Badge(string text = "")
    {
        (Picture, Anchor, Position) = ("ui/badge", Anchor.TopRight, (-14, -14));
        Add(new Label { TextSize = Theme.Small });
        Text = text;
    }

    public string Text
    {
        get => Label.Text;
        set
        {
            Label.Text = value;
            Size = (Math.Max(Label.TextExtent.X + 32, 48), 46);
            Active = value != "";
        }
    }

    private Label Label => (Label)Children[0];
}
