namespace Quillet.Game;

/// <summary>One reward with its amount, small enough for a row of a list.</summary>
public sealed class GiftItem : Component
{
    private readonly Label giftNum = new() { TextSize = Theme.Body };

    /// <summary>Stands before the amount.</summary>
    public string gifttittle { get; set; } = "";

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

    /// <param name="fitSize">In large letters, whatever the row's scale.</param>
    public void SetText(string number, bool fitSize = false)
    {
        giftNum.Text = gifttittle + number;
        if (fitSize) (giftNum.Scale, giftNum.TextSize) = (Vec2.One, 50);
    }
}
