/*
 * Lays out a row from plain texts, a picture and a color instead of an IapItem, so the caller
 * chooses the wording and remembers which item is sold. The price button is built by a static
 * method that ShopNormalItem calls too, so changing it alters both rows.
 */
using static Quillet.Engine.Anchor;

namespace Quillet.Game;

/// <summary>A row of the shop for a permanent product or a subscription: its name, a description, and the price.</summary>
public sealed class ShopRowItem : Panel
{
    public ShopRowItem(string name, string description, string price, Picture icon, Color color, Action<Node> buy, string badgeText = "")
    {
        Picture = "ui/row";
        Color = color;
        Size = (TallCard.InnerWidth, 98);
        var sign = Add(new Panel { Picture = icon, Size = (78, 78), Anchor = Anchor.Left, Position = (78, 2) });
        Add(new Label { Text = name, TextSize = 34, Color = Theme.Ink, Align = Align.Left, Anchor = Anchor.Left, Position = (162, 19) });
        Add(new Label { Text = description, TextSize = Theme.Small, Color = Theme.SoftInk, Align = Align.Left, Anchor = Anchor.Left, Position = (162, -18) });
        Add(new Badge(badgeText) { Anchor = TopLeft, Position = (322, -4) });
        // The button's callback takes no argument, so the lambda adds this row's icon as the node
        // that buy receives.
        Add(CreatePriceButton(price, () => buy(sign)));
    }

    public static Button CreatePriceButton(string price, Action buy) => new()
    {
        Name = "Buy", Picture = Theme.Green.Small, DisabledPicture = Theme.Grey.Small, Size = (188, 80), Anchor = Anchor.Right,
        Position = (-102, 2), Click = buy,
        Children = [new Caption(price, 34, Theme.Green) { Size = (138, 50), MinTextSize = 18, Y = 2 }],
    };
}
