namespace Quillet.Game.SideGames;

/// <summary>
/// Shows a pack of helpers, such as undo or shuffle, with a button to buy it. The derived classes arrange this for an ordinary row of the shop, for its
/// highlighted first row, and for a page with a single offer.
/// </summary>
public abstract class UITileShopItem : Panel
{
    /// <summary>If the player can buy the pack fewer times than this, the pack shows how often.</summary>
    private const int LowStockLimit = 10;

    private readonly TileShopConfig_Data pack;
    private readonly string sceneName;

    /// <param name="sceneName">The name of the page that offers the pack, for reports.</param>
    protected UITileShopItem(TileShopConfig_Data pack, string sceneName)
    {
        this.pack = pack;
        this.sceneName = sceneName;
        Name = pack.ProductID;
        var prizes = TileRewardItemData.ParsePrizes(pack.PropString);
        Coins = prizes.Where(static prize => prize.Kind == PrizeKind.Coins).Sum(static prize => prize.Count);
        Props = prizes.FindAll(static prize => prize.Kind != PrizeKind.Coins);
        UpdateItem();
    }

    /// <summary>How many coins the pack contains.</summary>
    protected int Coins { get; }

    /// <summary>The helpers in the pack.</summary>
    protected List<Prize> Props { get; }

    /// <summary>Shows how often the player can still buy the pack, if it is nearly sold out.</summary>
    protected Label RemainingText { get; } = new("Remaining") { TextSize = Theme.Small };

    /// <summary>Updates how often the player can still buy the pack. Hides the pack if it is sold out.</summary>
    public void UpdateItem()
    {
        var remaining = TileStore.GetRemainingCount(pack);
        RemainingText.Text = remaining < LowStockLimit ? $"{remaining} left" : "";
        Active = remaining > 0;
    }

    /// <summary>Adds a badge such as "+59%" if the pack is worth more than the coins that the player could buy for the same price.</summary>
    protected void AddBonusBadge(Anchor anchor, Vec2 position)
    {
        var bonusPercent = (TileStore.GetValuePercent(pack) ?? 0) - 100;
        if (bonusPercent <= 0) return;
        var badge = new Panel("Discount")
        {
            Picture = "ui/box-20", Color = "#dcf6d4", Size = (92, 42),
            Children = [new Label { Text = $"+{bonusPercent}%", TextSize = Theme.Small + 1, Color = Theme.Green.Dark }],
        };
        AddAt(badge, anchor, position);
    }

    protected Button CreateBuyButton(Vec2 size, float textSize, Picture picture)
    {
        var price = new Caption(TileStore.FormatPrice(pack), textSize, Theme.Green) { Size = size - (50, 30), MinTextSize = 18, Y = 2 };
        return new() { Name = "Buy", Picture = picture, Size = size, Click = ClickBuy, Children = [price] };
    }

    protected void AddAt(Node child, Anchor anchor, Vec2 position)
    {
        child.Anchor = anchor;
        child.Position = position;
        Add(child);
    }

    private void ClickBuy()
    {
        Sound.Instance?.Play(Sound.Tile.Tile_Buy, 1);
        if (TileStore.IsForSale(pack)) AppFacade.Instance.AdditionalGameManager.Get<TileStore>()!.Buy(pack, sceneName);
        else Toast.Instance?.ShowMessage("This can't be bought now.");
    }
}
