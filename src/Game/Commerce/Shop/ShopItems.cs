using static Quillet.Engine.Anchor;

namespace Quillet.Game;

/// <summary>A row of the shop for a pack of several things. Only the shop's first offer is highlighted.</summary>
public sealed class ShopSaleItem : PackPlate
{
    /// <param name="buy">Called when the player clicks the price, with the node that the coins should fly from.</param>
    public ShopSaleItem(IapItem item, Action<Node> buy, bool isHighlighted = true) : base(item.Coins, GetTitle(item), GetContents(item), isHighlighted)
    {
        if (item.Offer is { } offer) Add(new CountdownDisplay(() => offer.Time) { Anchor = TopLeft, Position = (LeftColumnX, -36), Scale = (0.8f, 0.8f) });
        Add(new OriginalPriceLabel
        {
            TextSize = 32, Price = item.GetOriginPrice(), Color = isHighlighted ? "#efe6ff" : Theme.SoftInk, Anchor = TopLeft, Position = (288, -241),
        });
        Add(new Button(Theme.Green, item.productPrice, 44)
        {
            Name = "Buy", Size = (212, 94), Anchor = TopLeft, Position = (454, -241), Click = () => buy(CoinPicture),
        });
    }

    private static string GetTitle(IapItem item)
    {
        if (item.Offer is not null) return "Gift pack";
        return item.RemovesAds ? "No more ads" : "Special offer";
    }

    private static List<(Picture, string)> GetContents(IapItem item)
    {
        var contents = new List<(Picture, string)>();
        if (item.RemovesAds) contents.Add(("ui/icon-no-ads", "No ads"));
        foreach (var prize in item.Contents)
            if (prize.Kind != PrizeKind.Coins) contents.Add((prize.Icon, prize.Text.Replace("+", "×")));
        return contents;
    }
}

/// <summary>A row of the shop that sells coins. Shows their number, the bonus and the price.</summary>
public sealed class ShopNormalItem : Panel
{
    public ShopNormalItem(IapItem item, Action<Node> buy)
    {
        Picture = "ui/row";
        Color = "#fff0d2";
        Size = (TallCard.InnerWidth, 102);
        var coins = Add(new Panel { Picture = CoinPile.GetPicture(item.Coins), Size = (143, 102), Anchor = Anchor.Left, Position = (78, 0) });
        Add(new Label
        {
            Text = $"{item.Coins:N0}", TextSize = Theme.Heading, Color = Theme.Ink, Align = Align.Left, Anchor = Anchor.Left,
            Position = (215, 2), Size = (106, 50), MinTextSize = 30,
        });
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
        Add(CreatePriceButton(price, () => buy(sign)));
    }

    public static Button CreatePriceButton(string price, Action buy) => new()
    {
        Name = "Buy", Picture = Theme.Green.Small, DisabledPicture = Theme.Grey.Small, Size = (188, 80), Anchor = Anchor.Right,
        Position = (-102, 2), Click = buy,
        Children = [new Caption(price, 34, Theme.Green) { Size = (138, 50), MinTextSize = 18, Y = 2 }],
    };
}

/// <summary>Pictures of piles of coins. The more coins, the higher the pile.</summary>
public static class CoinPile
{
    /// <summary>The smallest number of coins for each picture.</summary>
    private static readonly int[] Steps = [0, 600, 1500, 3000, 8000];

    public static Picture GetPicture(int coins) => $"shop/coins-{Steps.Count(step => coins >= step)}";
}
