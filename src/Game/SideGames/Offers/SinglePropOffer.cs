using static Quillet.Engine.Anchor;

namespace Quillet.Game.SideGames;

/// <summary>A pack with only one kind of helper, such as undo. It is shown large, alone on a page.</summary>
public sealed class SinglePropOffer : UITileShopItem
{
    /// <param name="sceneName">The name of the page that offers the pack, for reports.</param>
    public SinglePropOffer(TileShopConfig_Data pack, string sceneName) : base(pack, sceneName)
    {
        var prop = Props[0];
        Color = Color.Clear;
        Size = (TallCard.InnerWidth, 470);
        Add(new Panel { Picture = "ui/glow", Color = "#ffe9a3e8", Size = (420, 420), Y = 92 });
        Add(new Panel
        {
            Picture = "ui/rays", Color = "#ffcf6a66", Size = (500, 500), Y = 92,
            Components = [new Rotate { degreesPerSecond = 4 }],
        });
        Add(new Panel("Prop")
        {
            Picture = prop.Icon, Size = (224, 224), Y = 108,
            Children = [
                CreateSpark((-108, 60), 44),
                CreateSpark((110, 34), 34),
                CreateSpark((-84, -66), 28),
                CreateSpark((86, -74), 46),
            ],
        });
        Add(new Caption($"×{prop.Count:N0}", 70, Theme.Purple) { Y = -50 });
        AddBonusBadge(Center, (110, -52));
        AddAt(RemainingText, Center, (-120, -52));
        RemainingText.Color = Theme.SoftInk;
        AddAt(CreateBuyButton((336, 118), 54, Theme.Green.Button), Center, (0, -164));
    }

    private static Panel CreateSpark(Vec2 position, float size) => new() { Picture = "ui/spark", Size = (size, size), Position = position };
}
