using static Quillet.Engine.Anchor;

namespace Quillet.Game.SideGames;

/// <summary>A pack of props: what is in it, how much that is for the money, and its price.</summary>
public sealed class UITileShopItem : Panel
{
    private const float High = 236;

    private readonly TileShopConfig_Data pack;
    private readonly Label remainingText = new() { TextSize = Theme.Small, Color = Theme.SoftInk, Anchor = Bottom, Y = 26 };
    private readonly string sceneName;

    /// <param name="sceneName">Where it is offered, for reports.</param>
    public UITileShopItem(TileShopConfig_Data pack, string sceneName)
    {
        (this.pack, this.sceneName) = (pack, sceneName);
        (Name, Picture, Color, Size) = (pack.ProductID, "ui/row", "#fff0d2", (TallCard.Inside, High));
        var prizes = TileRewardItemData.Prizes(pack.PropString);
        var props = Add(new Row { Name = "Props", FitWidth = true, FitHeight = true, Spacing = 10, Anchor = TopLeft, Pivot = (0, 1), Position = (22, -22) });
        var width = Math.Min(104, (TallCard.Inside - 34) / Math.Max(prizes.Count, 1) - 10);
        foreach (var prize in prizes) props.Add(Slot(prize, width));
        if (TileStore.Percent(pack) is > 100 and var percent)
            Add(new Badge { Name = "Discount", Text = $"{percent}%", Anchor = TopRight, Position = (-34, -6) });
        Add(remainingText);
        remainingText.Anchor = BottomLeft;
        remainingText.Position = (130, 46);
        Add(new Button(Theme.Green, TileStore.PriceOf(pack), 40) { Name = "Buy", Size = (216, 92), Anchor = BottomRight, Position = (-126, 50), Sound = "", Click = buyProduct });
        UpdateItem();
    }

    /// <summary>Sold out, it goes.</summary>
    public void UpdateItem()
    {
        var remaining = TileStore.Remaining(pack);
        (remainingText.Text, Active) = ($"REMAINING:{remaining}", remaining > 0);
    }

    private void buyProduct()
    {
        Sound.instance?.Play(Sound.Tile.Tile_Buy, 1);
        if (TileStore.Remaining(pack) < 1) Toast.instance?.ShowMessage("This can't be bought now.");
        else AppFacade.Instance.AdditionalGameManager.Get<TileStore>()!.Buy(pack, sceneName);
    }

    private static Panel Slot(Prize prize, float width) => new()
    {
        Picture = "ui/box-20", Color = "#ffffffb0", Size = (width, 116),
        Children = [new Panel { Picture = prize.Icon, Size = (68, 68), Y = 16 }, new Label { Text = $"×{prize.Count:N0}", TextSize = 26, Color = Theme.Ink, Size = (width - 8, 32), BestFitFrom = 14, Y = -38 }],
    };
}
