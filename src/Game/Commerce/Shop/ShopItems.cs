using static Quillet.Engine.Anchor;

namespace Quillet.Game;

/// <summary>A pack of several things. The first one is the shop's one loud offer; others lie as quietly as all else.</summary>
public sealed class ShopSaleItem : Panel
{
    private const float ContentsTop = -132, Left = 116;
    /// <summary>A pack heaps its coins higher than they would lie in their row.</summary>
    private const int More = 4;
    private static readonly (Vec2 Place, float Width)[] sparks = [((-54, 48), 30), ((56, 72), 40), ((80, -6), 22)];

    /// <param name="buy">Told from where the coins fly.</param>
    public ShopSaleItem(IapItem item, Action<Node> buy, bool isLoud = true)
    {
        (Picture, Size) = (isLoud ? "shop/sale" : "ui/row", (TallCard.Inside, 300));
        if (!isLoud) Color = "#efe6ff";
        Label Text(string text, float size) => isLoud ? new Caption(text, size, Theme.Purple) : new Label { Text = text, TextSize = size, Color = Theme.Purple.Dark };
        var coins = Add(new Panel { Picture = CoinPile.Of(item.Coins * More), Size = (218, 156), Anchor = TopLeft, Position = (Left, -122) });
        if (isLoud)
            foreach (var (place, width) in sparks) coins.Add(new Panel { Picture = "ui/spark", Size = (width, width), Position = place });
        var count = Add(Text($"{item.Coins:N0}", 56));
        (count.Anchor, count.Position, count.Size, count.BestFitFrom) = (TopLeft, (Left, -244), (210, 70), 30);
        var name = Add(Text(item.Offer is not null ? "Gift pack" : item.RemovesAds ? "No more ads" : "Special offer", 38));
        (name.Anchor, name.Position) = (TopLeft, (394, -42));

        if (item.Offer is { } offer) Add(new OfferClock(() => offer.Time) { Anchor = TopLeft, Position = (Left, -36), Scale = (0.8f, 0.8f) });

        var contents = item.Contents.Where(static prize => prize.What != PrizeKind.Coins).Select(static prize => (prize.Icon, prize.Text.Replace("+", "×")));
        if (item.RemovesAds) contents = contents.Prepend(("ui/icon-no-ads", "No ads"));
        var plates = contents.ToList();
        var (size, gap) = plates.Count > 3 ? (74f, 8f) : (96f, 12f);
        var row = Add(new Row { Anchor = TopLeft, Position = (394, ContentsTop), FitWidth = true, FitHeight = true, Spacing = gap });
        foreach (var (icon, text) in plates)
        {
            row.Add(new Panel
            {
                Picture = "ui/box-28", Color = isLoud ? "#35157d61" : "#ffffffa0", Size = (size, 114),
                Children = [
                    new Panel { Picture = icon, Size = (size * 0.68f, size * 0.68f), Y = 16 },
                    new Label { Text = text, TextSize = 28, Color = isLoud ? Color.White : Theme.Ink, Size = (size - 8, 34), BestFitFrom = 14, Y = -36 },
                ],
            });
        }

        Add(new UsualPrice { TextSize = 32, Price = item.GetOriginPrice(), Color = isLoud ? "#efe6ff" : Theme.SoftInk, Anchor = TopLeft, Position = (288, -241) });
        Add(new Button(Theme.Green, item.productPrice, 44) { Name = "Buy", Size = (212, 94), Anchor = TopLeft, Position = (454, -241), Click = () => buy(coins) });
    }
}

/// <summary>Coins: how many, how much more than usual, and the price, each in a column.</summary>
public sealed class ShopNormalItem : Panel
{
    public ShopNormalItem(IapItem item, Action<Node> buy)
    {
        (Picture, Color, Size) = ("ui/row", "#fff0d2", (TallCard.Inside, 102));
        var coins = Add(new Panel { Picture = CoinPile.Of(item.Coins), Size = (143, 102), Anchor = Anchor.Left, Position = (78, 0) });
        Add(new Label { Text = $"{item.Coins:N0}", TextSize = Theme.Heading, Color = Theme.Ink, Align = Align.Left, Anchor = Anchor.Left, Position = (215, 2), Size = (106, 50), BestFitFrom = 30 });
        if (item.percentMore != "")
        {
            Add(new Panel
            {
                Picture = "ui/box-20", Color = "#dcf6d4", Size = (84, 42), Anchor = Anchor.Left, Position = (326, 2),
                Children = [new Label { Text = $"+{item.percentMore.TrimStart('+')}", TextSize = Theme.Small, Color = Theme.Green.Dark }],
            });
        }
        if (item.isBestIap == "1" || item.isPopularIap == "1")
            Add(new Badge { Text = item.isBestIap == "1" ? "Best value" : "Popular", Anchor = TopLeft, Position = (218, -4) });
        if (item.RemovesAds) coins.Add(new Panel { Picture = "ui/icon-no-ads", Size = (48, 48), Anchor = BottomRight, Position = (-16, 22) });
        Add(ShopRowItem.Price(item.productPrice, () => buy(coins)));
    }
}

/// <summary>Something that lasts: its name, what it is, and the price.</summary>
public sealed class ShopRowItem : Panel
{
    public ShopRowItem(string name, string about, string price, Picture icon, Color color, Action<Node> buy)
    {
        (Picture, Color, Size) = ("ui/row", color, (TallCard.Inside, 98));
        var sign = Add(new Panel { Picture = icon, Size = (78, 78), Anchor = Anchor.Left, Position = (78, 2) });
        Add(new Label { Text = name, TextSize = 34, Color = Theme.Ink, Align = Align.Left, Anchor = Anchor.Left, Position = (162, 19) });
        Add(new Label { Text = about, TextSize = Theme.Small, Color = Theme.SoftInk, Align = Align.Left, Anchor = Anchor.Left, Position = (162, -18) });
        Add(Price(price, () => buy(sign)));
    }

    public static Button Price(string price, Action buy) => new()
    {
        Name = "Buy", Picture = Theme.Green.Small, DisabledPicture = Theme.Grey.Small, Size = (188, 80), Anchor = Anchor.Right, Position = (-102, 2), Click = buy,
        Children = [new Caption(price, 34, Theme.Green) { Size = (138, 50), BestFitFrom = 18, Y = 2 }],
    };
}

/// <summary>Pictures of coins: the more, the higher.</summary>
public static class CoinPile
{
    private static readonly int[] steps = [0, 600, 1500, 3000, 8000];

    public static Picture Of(int coins) => $"shop/coins-{steps.Count(step => coins >= step)}";
}
