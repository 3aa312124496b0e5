using static Quillet.Engine.Anchor;

namespace Quillet.Game.SideGames;

/// <summary>How a pack is offered.</summary>
public enum PackLayout { Row, BestValue, Single }

/// <summary>A pack of helpers. In a shop coins, helpers and price have a column each, and only the best value is loud; a single article is large.</summary>
public sealed class UITileShopItem : Panel
{
    /// <summary>From so many on it isn't said how many are left.</summary>
    private const int Plenty = 10;

    private readonly TileShopConfig_Data pack;
    private readonly Label remainingText = new("Remaining") { TextSize = Theme.Small };
    private readonly string sceneName;

    /// <param name="sceneName">Where it is offered, for reports.</param>
    public UITileShopItem(TileShopConfig_Data pack, string sceneName, PackLayout form = PackLayout.Row)
    {
        (this.pack, this.sceneName, Name) = (pack, sceneName, pack.ProductID);
        var prizes = TileRewardItemData.ParsePrizes(pack.PropString);
        var coins = prizes.Where(static prize => prize.Kind == PrizeKind.Coins).Sum(static prize => prize.Count);
        var helpers = prizes.FindAll(static prize => prize.Kind != PrizeKind.Coins);
        if (form == PackLayout.Single) ShowAlone(helpers[0]);
        else if (form == PackLayout.BestValue) ShowLoud(coins, helpers);
        else ShowRow(coins, helpers);
        UpdateItem();
    }

    /// <summary>How much more is in it than its price buys in the coin shop: "+59%". Without more there is nothing to say.</summary>
    public static Panel? CreateBonusBadge(TileShopConfig_Data pack) => TileStore.GetValuePercent(pack) - 100 is > 0 and var percent
        ? new Panel("Discount")
        {
            Picture = "ui/box-20", Color = "#dcf6d4", Size = (92, 42),
            Children = [new Label { Text = $"+{percent}%", TextSize = Theme.Small + 1, Color = Theme.Green.Dark }],
        }
        : null;

    /// <summary>Sold out, it goes.</summary>
    public void UpdateItem()
    {
        var remaining = TileStore.GetRemainingCount(pack);
        (remainingText.Text, Active) = (remaining < Plenty ? $"{remaining} left" : "", remaining > 0);
    }

    private void ShowLoud(int coins, List<Prize> helpers)
    {
        (Color, Size) = (Color.Clear, (TallCard.InnerWidth, 300));
        Add(new PackPlate(coins, "Best value", helpers.ConvertAll(static helper => (helper.Icon, $"×{helper.Count:N0}"))));
        if (CreateBonusBadge(pack) is { } more) Place(more, TopLeft, (280, -241));
        Place(remainingText, TopLeft, (394, -196));
        Place(Price((212, 94), 44, Theme.Green.Button), TopLeft, (454, -241));
    }

    private void ShowRow(int coins, List<Prize> helpers)
    {
        (Picture, Color, Size) = ("ui/row", "#fff0d2", (TallCard.InnerWidth, 140));
        Add(new Panel { Picture = CoinPile.GetPicture(coins * 3 / 2), Size = (112, 80), Anchor = Anchor.Left, Position = (76, 20) });
        Add(Number($"{coins:N0}", 76, 100));
        var way = helpers.Count > 3 ? 57f : 76f;
        foreach (var (index, helper) in helpers.Index())
        {
            var x = 258 + (index - (helpers.Count - 1) / 2f) * way;
            Add(new Panel { Picture = helper.Icon, Size = Vec2.One * Math.Min(68, way - 4), Anchor = Anchor.Left, Position = (x, 20) });
            Add(Number($"×{helper.Count:N0}", x, way - 6));
        }
        if (CreateBonusBadge(pack) is { } more) Place(more, Anchor.Right, (-102, 42));
        Place(remainingText, Anchor.Right, (-196, 42));
        remainingText.Color = Theme.SoftInk;
        Place(Price((188, 80), 34, Theme.Green.Small), BottomRight, (-102, 46));

        static Label Number(string text, float x, float room) => new()
        {
            Text = text, TextSize = 30, Color = Theme.Ink, Size = (room, 40), MinTextSize = 16, Anchor = Anchor.Left, Position = (x, -40),
        };
    }

    private void ShowAlone(Prize helper)
    {
        (Color, Size) = (Color.Clear, (TallCard.InnerWidth, 470));
        Add(new Panel { Picture = "ui/glow", Color = "#ffe9a3e8", Size = (420, 420), Y = 92 });
        Add(new Panel { Picture = "ui/rays", Color = "#ffcf6a66", Size = (500, 500), Y = 92, Components = [new Rotate { degreesPerSecond = 4 }] });
        var article = Add(new Panel("Prop") { Picture = helper.Icon, Size = (224, 224), Y = 108 });
        foreach (var (place, width) in new (Vec2, float)[] { ((-108, 60), 44), ((110, 34), 34), ((-84, -66), 28), ((86, -74), 46) })
            article.Add(new Panel { Picture = "ui/spark", Size = (width, width), Position = place });
        Add(new Caption($"×{helper.Count:N0}", 70, Theme.Purple) { Y = -50 });
        if (CreateBonusBadge(pack) is { } more) Place(more, Center, (110, -52));
        Place(remainingText, Center, (-120, -52));
        remainingText.Color = Theme.SoftInk;
        Place(Price((336, 118), 54, Theme.Green.Button), Center, (0, -164));
    }

    private Button Price(Vec2 size, float letters, Picture picture) => new()
    {
        Name = "Buy", Picture = picture, Size = size, Click = buyProduct,
        Children = [new Caption(TileStore.FormatPrice(pack), letters, Theme.Green) { Size = size - (50, 30), MinTextSize = 18, Y = 2 }],
    };

    private void Place(Node part, Anchor anchor, Vec2 position)
    {
        (part.Anchor, part.Position) = (anchor, position);
        Add(part);
    }

    private void buyProduct()
    {
        Sound.instance?.Play(Sound.Tile.Tile_Buy, 1);
        if (TileStore.IsForSale(pack)) AppFacade.Instance.AdditionalGameManager.Get<TileStore>()!.Buy(pack, sceneName);
        else Toast.instance?.ShowMessage("This can't be bought now.");
    }
}
