/*
 * Builds a coin row once, in the constructor, from the values the item has at that moment. The
 * price button comes from ShopRowItem, so both kinds of row share its look.
 */
using static Quillet.Engine.Anchor;

namespace Quillet.Game;

/// <summary>A row of the shop that sells coins. Shows their number, the bonus and the price.</summary>
public sealed class ShopNormalItem : Panel
{
    public ShopNormalItem(IapItem item, Action<Node> buy)
    {
        Picture = "ui/row";
        Color = "#fff0d2";
        Size = (TallCard.InnerWidth, 102);
        // Kept in a variable because it is also the parent of the no-ads icon and the node passed
        // to the buy callback. For 1500 coins, three steps (0, 600, 1500) are reached, which gives
        // "shop/coins-3".
        var coins = Add(new Panel { Picture = CoinPile.GetPicture(item.Coins), Size = (143, 102), Anchor = Anchor.Left, Position = (78, 0) });
        Add(new Label
        {
            Text = $"{item.Coins:N0}", TextSize = Theme.Heading, Color = Theme.Ink, Align = Align.Left, Anchor = Anchor.Left,
            Position = (215, 2), Size = (106, 50), MinTextSize = 30,
        });
        // The sign is trimmed and added again, so "20" and "+20" both appear as "+20".
        if (item.percentMore != "")
        {
            Add(new Panel
            {
                Picture = "ui/box-20", Color = "#dcf6d4", Size = (84, 42), Anchor = Anchor.Left, Position = (326, 2),
                Children = [new Label { Text = $"+{item.percentMore.TrimStart('+')}", TextSize = Theme.Small, Color = Theme.Green.Dark }],
            });
        }
        Add(new Badge(item.BadgeText) { Anchor = TopLeft, Position = (218, -4) });
        if (item.RemovesAds) coins.Add(new Panel { Picture = "ui/icon-no-ads", Size = (48, 48), Anchor = BottomRight, Position = (-16, 22) });
        Add(ShopRowItem.CreatePriceButton(item.productPrice, () => buy(coins)));
    }
}
