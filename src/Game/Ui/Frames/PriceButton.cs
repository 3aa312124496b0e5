namespace Quillet.Game;

/// <summary>A button that says what it costs in coins. What it does belongs into <c>Once(..)</c> of its dialog.</summary>
public class PriceButton : Button
{
    private readonly Panel coin = new() { Picture = "ui/icon-coin", Size = (54, 54) };
    private readonly Caption price;

    public PriceButton(Tone tone, string text, int coins) : base(tone, "")
    {
        Add(new Row
        {
            Anchor = Anchor.Fill, Y = 2, Spacing = 10,
            Children = [
                new Caption(text, Theme.Heading, tone),
                coin,
                price = new Caption("", Theme.Heading, tone),
            ],
        });
        Coins = coins;
    }

    /// <summary>What is free names no price.</summary>
    public int Coins
    {
        get;
        set
        {
            field = value;
            price.SetNumber(value, "N0");
            coin.Active = price.Active = value > 0;
        }
    }
}
