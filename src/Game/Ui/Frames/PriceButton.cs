namespace Quillet.Game;

/// <summary>A button that says what it costs in coins. What it does belongs into <c>Once(..)</c> of its dialog.</summary>
public class PriceButton : Button
{
    private readonly Caption price;

    public PriceButton(Tone tone, string text, int coins) : base(tone, "")
    {
        Add(new Row
        {
            Anchor = Anchor.Fill, Y = 2, Spacing = 10,
            Children = [
                new Caption(text, Theme.Heading, tone),
                new Panel { Picture = "ui/icon-coin", Size = (54, 54) },
                price = new Caption("", Theme.Heading, tone),
            ],
        });
        Coins = coins;
    }

    public int Coins
    {
        get;
        set
        {
            field = value;
            price.SetNumber(value, "N0");
        }
    }
}
