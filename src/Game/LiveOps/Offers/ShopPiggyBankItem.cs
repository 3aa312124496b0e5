using static Quillet.Engine.Anchor;

namespace Quillet.Game;

/// <summary>
/// The row with which the player can buy the coin jar. It shows the price, the number of coins, and how many more coins these are than usual.
/// </summary>
public sealed class ShopPiggyBankItem : Panel
{
    private readonly IapItem item;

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
    public int ExtraPercent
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

/// <summary>
/// The row with which the player gets a full coin jar for free. If the player still has to wait for the next free jar, a video shortens the wait.
/// </summary>
public sealed class ShopPiggyBankClaimItem : Panel
{
    private readonly Label statusText = new("Clock")
    {
        TextSize = Theme.Small, Color = Theme.SoftInk, Align = Align.Left, Anchor = Left, Position = (172, -18),
    };
    private readonly Button claimButton;
    private readonly Caption buttonText = new("Open", 34, Theme.Green);
    private readonly Panel videoIcon = new() { Picture = "ui/video", Size = (40, 40) };

    public ShopPiggyBankClaimItem(Action click)
    {
        Name = "Claim";
        Picture = "ui/row";
        Color = "#e2f2ff";
        Size = (TallCard.InnerWidth, 104);
        Add(new Panel { Picture = "ui/icon-gift", Size = (78, 78), Anchor = Left, Position = (82, 2) });
        Add(new Label { Text = "For free", TextSize = 34, Color = Theme.Ink, Align = Align.Left, Anchor = Left, Position = (172, 19) });
        Add(statusText);
        claimButton = Add(new Button { Name = "Open", Size = (188, 80), Anchor = Right, Position = (-102, 2), Click = click });
        claimButton.Add(new Row { Anchor = Anchor.Fill, Y = 2, Spacing = 8, Children = [videoIcon, buttonText] });
    }

    private static PiggyBankData Jar => Data.PiggyBankData;

    /// <param name="checksVideo">Whether to check if a video is available now. If false, the result of the last check is used.</param>
    public void Refresh(bool checksVideo)
    {
        var timeLeft = Jar.TimeUntilFreeClaim;
        var mustWait = timeLeft > TimeSpan.Zero;
        statusText.Text = mustWait ? $"{new CountDownTime((int)Math.Ceiling(timeLeft.TotalSeconds))}" : GetReadyText();

        var canVideoHelp = mustWait && Jar.IsFull;
        if (!canVideoHelp) claimButton.Interactable = Jar.IsFull;
        else if (checksVideo) claimButton.Interactable = AppFacade.Instance.GetAdManager.PiggyBankVideoIsAvailable();

        UpdateButton(offersVideo: mustWait && claimButton.Interactable, canClaim: Jar.IsFull && !mustWait);
    }

    /// <summary>Updates the button's colour and icon.</summary>
    private void UpdateButton(bool offersVideo, bool canClaim)
    {
        videoIcon.Active = offersVideo;
        claimButton.Name = offersVideo ? "Video" : "Open";
        var tone = Theme.Grey;
        if (offersVideo) tone = Theme.Purple;
        else if (canClaim) tone = Theme.Green;
        claimButton.Picture = tone.Small;
        buttonText.OutlineColor = tone.Dark;
    }

    /// <summary>Returns the text that replaces the countdown if the player doesn't have to wait for the next free jar.</summary>
    private static string GetReadyText() => Jar.IsFull ? "Now!" : "When it is full";
}
