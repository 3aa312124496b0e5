namespace Quillet.Game;

/// <summary>What something costs otherwise, crossed out. Without a text there is nothing to see.</summary>
public sealed class OriginalPriceLabel : Label
{
    private readonly Panel stroke;

    public OriginalPriceLabel(string price = "")
    {
        stroke = Add(new Panel { Picture = "ui/pill", Color = "#ff8f9b", Height = 5, Rotation = 5 });
        Price = price;
    }

    public string Price
    {
        set
        {
            Text = value;
            (stroke.Width, stroke.Active) = (TextExtent.X + 14, value != "");
        }
    }
}
