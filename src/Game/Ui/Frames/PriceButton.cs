namespace Quillet.Game;

/// <summary>A button that shows a price in coins. Its click handler should be wrapped in <c>Dialog.Once</c>, so that the player pays only once.</summary>
public class PriceButton : Button
{
    private readonly Panel coinIcon = new() { Picture = "ui/icon-coin", Size = (54, 54) };
    private readonly Caption priceCaption;

    public PriceButton(Tone tone, string text, int coins) : base(tone, "")
    {
        priceCaption = new Caption("", Theme.Heading, tone);
        Add(new Row
        {
            Anchor = Anchor.Fill, Y = 2, Spacing = 10,
            Children = [new Caption(text, Theme.Heading, tone), coinIcon, priceCaption],
        });
        Coins = coins;
    }

    /// <summary>The price. A price of 0 isn't shown.</summary>
    public int Coins
    {
        get;
        set
        {
            field = value;
            priceCaption.SetNumber(value, "N0");
            priceCaption.Active = value > 0;
            coinIcon.Active = value > 0;
        }
    }
}
