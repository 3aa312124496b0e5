namespace Quillet.Game;

/// <summary>Shows the price before a discount, crossed out. Invisible if the text is empty.</summary>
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
            stroke.Width = TextExtent.X + 14;
            stroke.Active = value != "";
        }
    }
}
