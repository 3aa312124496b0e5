using static Quillet.Engine.Anchor;

namespace Quillet.Game;

/// <summary>Base class for the rows of the inbox. Each row has a button that collects its gifts or its reward.</summary>
public abstract class InboxCard : Panel
{
    protected static readonly Color AmountColor = "#94500a";

    /// <summary>The position of the prize's icon, measured from the left edge of the row.</summary>
    protected static readonly Vec2 PrizePosition = (146, -22);

    protected InboxCard(string title, float height)
    {
        Picture = "ui/row";
        Color = "#fff0d2";
        Size = (TallCard.InnerWidth, height);
        Button = Add(new Button
        {
            Name = "Collect", Picture = Theme.Green.Small, Size = (152, 76), Anchor = Right, X = -84,
            Children = [new Caption("Collect", Theme.Small + 4, Theme.Green) { Y = 2 }],
        });
        Add(new Label
        {
            Text = title, TextSize = Theme.Body, Color = Theme.Ink, Align = Align.Left,
            Anchor = Left, Pivot = (0, 0.5f), Position = (130, 20), Size = (270, 44), MinTextSize = 20,
        });
    }

    protected Button Button { get; }

    protected void ShowPrize(Prize prize, string text)
    {
        Add(new Panel { Picture = prize.Icon, Size = (32, 32), Anchor = Left, Position = PrizePosition });
        Add(new Label
        {
            Text = text, TextSize = Theme.Small + 2, Color = AmountColor, Align = Align.Left,
            Anchor = Left, Pivot = (0, 0.5f), Position = PrizePosition + (22, 0),
        });
    }
}
