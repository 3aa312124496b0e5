namespace Quillet.Game;

/// <summary>A reward's icon and amount, small enough for the rows of a list.</summary>
public sealed class GiftItem : Component
{
    private readonly Label giftNum = new() { TextSize = Theme.Body };

    /// <summary>The text before the amount.</summary>
    public string Prefix { get; set; } = "";

    public static Node Create(Picture icon, Tone tone)
    {
        var item = new GiftItem { giftNum = { Color = tone.Dark } };
        return new Row
        {
            FitWidth = true, FitHeight = true, Spacing = 8,
            Children = [new Panel { Picture = icon, Size = (52, 52) }, item.giftNum],
            Components = [item],
        };
    }

    /// <param name="fitSize">Whether to show the text in large letters.</param>
    public void SetText(string number, bool fitSize = false)
    {
        giftNum.Text = Prefix + number;
        if (!fitSize) return;
        giftNum.Scale = Vec2.One;
        giftNum.TextSize = 50;
    }
}
