using static Quillet.Engine.Anchor;

namespace Quillet.Game.SideGames;

/// <summary>How to show a pack: as an ordinary row of the shop, as its highlighted first row, or alone on a page.</summary>
public enum PackLayout { Row, BestValue, Single }

/// <summary>Shows a pack of helpers, such as undo or shuffle, with its contents and a button to buy it.</summary>
public sealed class UITileShopItem : Panel
{
    /// <summary>If the player can buy the pack fewer times than this, the row shows how often.</summary>
    private const int LowStockLimit = 10;

    private readonly TileShopConfig_Data pack;
    private readonly Label remainingText = new("Remaining") { TextSize = Theme.Small };
    private readonly string sceneName;

    /// <param name="sceneName">The name of the page that offers the pack, for reports.</param>
    public UITileShopItem(TileShopConfig_Data pack, string sceneName, PackLayout layout = PackLayout.Row)
    {
        this.pack = pack;
        this.sceneName = sceneName;
        Name = pack.ProductID;
        var prizes = TileRewardItemData.ParsePrizes(pack.PropString);
        var coins = prizes.Where(static prize => prize.Kind == PrizeKind.Coins).Sum(static prize => prize.Count);
        var props = prizes.FindAll(static prize => prize.Kind != PrizeKind.Coins);
        if (layout == PackLayout.Single) AddSingleProp(props[0]);
        else if (layout == PackLayout.BestValue) AddBestValuePack(coins, props);
        else AddRow(coins, props);
        UpdateItem();
    }

    /// <summary>Shows how often the player can still buy the pack. Hides the pack if it is sold out.</summary>
    public void UpdateItem()
    {
        var remaining = TileStore.GetRemainingCount(pack);
        remainingText.Text = remaining < LowStockLimit ? $"{remaining} left" : "";
        Active = remaining > 0;
    }

    private void AddBestValuePack(int coins, List<Prize> props)
    {
        Color = Color.Clear;
        Size = (TallCard.InnerWidth, 300);
        Add(new PackPlate(coins, "Best value", props.ConvertAll(static prop => (prop.Icon, $"×{prop.Count:N0}"))));
        AddBonusBadge(TopLeft, (280, -241));
        AddAt(remainingText, TopLeft, (394, -196));
        AddAt(CreateBuyButton((212, 94), 44, Theme.Green.Button), TopLeft, (454, -241));
    }

    private void AddRow(int coins, List<Prize> props)
    {
        Picture = "ui/row";
        Color = "#fff0d2";
        Size = (TallCard.InnerWidth, 140);
        Add(new Panel { Picture = CoinPile.GetPicture(coins * 3 / 2), Size = (112, 80), Anchor = Anchor.Left, Position = (76, 20) });
        Add(CreateNumber($"{coins:N0}", 76, 100));
        var columnWidth = props.Count > 3 ? 57f : 76f;
        foreach (var (index, prop) in props.Index())
        {
            var x = 258 + CenteredRow.GetX(index, props.Count, columnWidth);
            Add(new Panel { Picture = prop.Icon, Size = Vec2.One * Math.Min(68, columnWidth - 4), Anchor = Anchor.Left, Position = (x, 20) });
            Add(CreateNumber($"×{prop.Count:N0}", x, columnWidth - 6));
        }
        AddBonusBadge(Anchor.Right, (-102, 42));
        AddAt(remainingText, Anchor.Right, (-196, 42));
        remainingText.Color = Theme.SoftInk;
        AddAt(CreateBuyButton((188, 80), 34, Theme.Green.Small), BottomRight, (-102, 46));

        static Label CreateNumber(string text, float x, float maxWidth) => new()
        {
            Text = text, TextSize = 30, Color = Theme.Ink, Size = (maxWidth, 40), MinTextSize = 16, Anchor = Anchor.Left, Position = (x, -40),
        };
    }

    private void AddSingleProp(Prize prop)
    {
        Color = Color.Clear;
        Size = (TallCard.InnerWidth, 470);
        Add(new Panel { Picture = "ui/glow", Color = "#ffe9a3e8", Size = (420, 420), Y = 92 });
        Add(new Panel { Picture = "ui/rays", Color = "#ffcf6a66", Size = (500, 500), Y = 92, Components = [new Rotate { degreesPerSecond = 4 }] });
        Add(new Panel("Prop")
        {
            Picture = prop.Icon, Size = (224, 224), Y = 108,
            Children = [CreateSpark((-108, 60), 44), CreateSpark((110, 34), 34), CreateSpark((-84, -66), 28), CreateSpark((86, -74), 46)],
        });
        Add(new Caption($"×{prop.Count:N0}", 70, Theme.Purple) { Y = -50 });
        AddBonusBadge(Center, (110, -52));
        AddAt(remainingText, Center, (-120, -52));
        remainingText.Color = Theme.SoftInk;
        AddAt(CreateBuyButton((336, 118), 54, Theme.Green.Button), Center, (0, -164));

        static Panel CreateSpark(Vec2 position, float size) => new() { Picture = "ui/spark", Size = (size, size), Position = position };
    }

    /// <summary>Adds a badge such as "+59%" if the pack is worth more than the coins that the player could buy for the same price.</summary>
    private void AddBonusBadge(Anchor anchor, Vec2 position)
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

    private Button CreateBuyButton(Vec2 size, float textSize, Picture picture) => new()
    {
        Name = "Buy", Picture = picture, Size = size, Click = ClickBuy,
        Children = [new Caption(TileStore.FormatPrice(pack), textSize, Theme.Green) { Size = size - (50, 30), MinTextSize = 18, Y = 2 }],
    };

    private void AddAt(Node child, Anchor anchor, Vec2 position)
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
