using static Quillet.Engine.Anchor;

namespace Quillet.Game;

/// <summary>A row of the shop that sells a pack of coins and hints.</summary>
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
