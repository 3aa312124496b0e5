using static Quillet.Engine.Anchor;

namespace Quillet.Game;

/// <summary>
/// The row with which the player can buy the coin jar. It shows the price, the number of coins, and how many more coins these are than usual.
/// </summary>
public sealed class ShopPiggyBankItem : Panel
{
    private readonly IapItem item;

    /// <param name="buy">Called with the picture of the coins when the player clicks the price.</param>
    public ShopPiggyBankItem(IapItem item, Action<Node> buy)
    {
        this.item = item;
        Name = item.productId;
        Picture = "ui/row";
        Color = "#fff0d2";
        Size = (TallCard.InnerWidth, 106);
        var coins = Add(new Panel { Picture = CoinPile.GetPicture(Payout), Size = (148, 106), Anchor = Left, Position = (82, 0) });
        Add(new Label { Text = $"{Payout:N0}", TextSize = Theme.Heading, Color = Theme.Ink, Align = Align.Left, Anchor = Left, Position = (172, 2) });
        if (Jar.CanBeBought && ExtraPercent > 0) Add(CreateExtraPercentTag());
        if (Multiplier > 1) Add(new Badge { Text = $"×{Multiplier}", Anchor = TopLeft, Position = (52, -8) });
        var price = Add(ShopRowItem.CreatePriceButton(item.productPrice, () => buy(coins)));
        price.Interactable = Jar.CanBeBought;
    }

    private static PiggyBankData Jar => Data.PiggyBankData;

    /// <summary>The player gets the coins in the jar, multiplied by this number.</summary>
    private int Multiplier => PiggyBankData.GetMultiplier(item);

    /// <summary>How many coins the player gets.</summary>
    private int Payout => Jar.CurrencyBalance * Multiplier;

    /// <summary>How many percent more coins the player gets than for the same price in the shop.</summary>
    private int ExtraPercent
    {
        get
        {
            var regularCoins = PiggyBankData.GetRegularCoins(item);
            return regularCoins > 0 ? (int)MathF.Floor((Payout / regularCoins - 1) * 100) : 0;
        }
    }

    private Panel CreateExtraPercentTag() => new()
    {
        Picture = "ui/box-20", Color = "#dcf6d4", Size = (84, 42), Anchor = Left, Position = (326, 2),
        Children = [new Label { Text = $"+{ExtraPercent}%", TextSize = Theme.Small, Color = Theme.Green.Dark }],
    };
}
