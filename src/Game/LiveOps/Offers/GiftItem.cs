namespace Quillet.Game;

/// <summary>Shows a reward's icon with the amount beside it, small enough for the rows of a list.</summary>
public sealed class GiftItem : Component
{
    private readonly Label amountLabel = new() { TextSize = Theme.Body };

    /// <summary>A text that is shown before the reward's amount.</summary>
    public string Prefix { get; set; } = "";

    public static Node Create(Picture icon, Tone tone)
    {
        var item = new GiftItem { amountLabel = { Color = tone.Dark } };
        return new Row
        {
            FitWidth = true, FitHeight = true, Spacing = 8,
            Children = [new Panel { Picture = icon, Size = (52, 52) }, item.amountLabel],
            Components = [item],
        };
    }

    /// <param name="isLarge">Whether to show the text in large letters.</param>
    public void SetText(string amount, bool isLarge = false)
    {
        amountLabel.Text = Prefix + amount;
        if (!isLarge) return;
        amountLabel.Scale = Vec2.One;
        amountLabel.TextSize = 50;
    }
}
