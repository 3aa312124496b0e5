using static Quillet.Engine.Anchor;

namespace Quillet.Game;

/// <summary>The jar for money: what it pays, how much more than usual that is, and its price.</summary>
public sealed class ShopPiggyBankItem : Panel
{
    private readonly IapItem item;

    public ShopPiggyBankItem(IapItem item, Action<Node> buy)
    {
        this.item = item;
        (Name, Picture, Color, Size) = (item.productId, "ui/row", "#fff0d2", (TallCard.InnerWidth, 106));
        var coins = Add(new Panel { Picture = CoinPile.GetPicture(Payout), Size = (148, 106), Anchor = Left, Position = (82, 0) });
        Add(new Label { Text = $"{Payout:N0}", TextSize = Theme.Heading, Color = Theme.Ink, Align = Align.Left, Anchor = Left, Position = (172, 2) });
        if (Jar.IsBargain && More > 0)
        {
            Add(new Panel
            {
                Picture = "ui/box-20", Color = "#dcf6d4", Size = (84, 42), Anchor = Left, Position = (326, 2),
                Children = [new Label { Text = $"+{More}%", TextSize = Theme.Small, Color = Theme.Green.Dark }],
            });
        }
        if (PiggyBankData.GetMultiplier(item) > 1) Add(new Badge { Text = $"×{PiggyBankData.GetMultiplier(item)}", Anchor = TopLeft, Position = (52, -8) });
        var price = Add(ShopRowItem.CreatePriceButton(item.productPrice, () => buy(coins)));
        price.Interactable = Jar.IsBargain;
    }

    private static PiggyBankData Jar => Data.PiggyBankData;

    private int Payout => Jar.CurrencyBalance * PiggyBankData.GetMultiplier(item);

    /// <summary>In percent, against what so much money buys in the shop without any bargain: the measure of its other labels.</summary>
    public int More
    {
        get
        {
            var usual = PiggyBankData.GetRegularCoins(item);
            return usual > 0 ? (int)MathF.Floor((Payout / usual - 1) * 100) : 0;
        }
    }
}

/// <summary>The jar for nothing: when it is full, and some time after the last one. A video can shorten that time.</summary>
public sealed class ShopPiggyBankClaimItem : Panel
{
    private readonly Label text = new("Clock") { TextSize = Theme.Small, Color = Theme.SoftInk, Align = Align.Left, Anchor = Left, Position = (172, -18) };
    private readonly Button claimButton;
    private readonly Caption claim = new("Open", 34, Theme.Green);
    private readonly Panel video = new() { Picture = "ui/video", Size = (40, 40) };

    public ShopPiggyBankClaimItem(Action press)
    {
        (Name, Picture, Color, Size) = ("Claim", "ui/row", "#e2f2ff", (TallCard.InnerWidth, 104));
        Add(new Panel { Picture = "ui/icon-gift", Size = (78, 78), Anchor = Left, Position = (82, 2) });
        Add(new Label { Text = "For free", TextSize = 34, Color = Theme.Ink, Align = Align.Left, Anchor = Left, Position = (172, 19) });
        Add(text);
        claimButton = Add(new Button { Name = "Open", Size = (188, 80), Anchor = Right, Position = (-102, 2), Click = press });
        claimButton.Add(new Row { Anchor = Anchor.Fill, Y = 2, Spacing = 8, Children = [video, claim] });
    }

    private static PiggyBankData Jar => Data.PiggyBankData;

    /// <param name="looksForVideo">Whether to ask again if there is a video to watch.</param>
    public void Refresh(bool looksForVideo)
    {
        var (wait, isFull) = (Jar.TimeUntilFreeClaim, Jar.IsFull);
        var waits = wait > TimeSpan.Zero;
        text.Text = waits ? $"{new CountDownTime((int)Math.Ceiling(wait.TotalSeconds))}" : isFull ? "Now!" : "When it is full";
        if (!waits || !isFull) claimButton.Interactable = isFull;
        else if (looksForVideo) claimButton.Interactable = AppFacade.Instance.GetAdManager.PiggyBankVideoIsAvailable();
        video.Active = waits && claimButton.Interactable;
        claimButton.Name = video.Active ? "Video" : "Open";
        var tone = video.Active ? Theme.Purple : isFull && !waits ? Theme.Green : Theme.Grey;
        (claimButton.Picture, claim.Outline) = (tone.Small, tone.Dark);
    }
}
