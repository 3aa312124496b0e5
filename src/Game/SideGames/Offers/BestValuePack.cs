using static Quillet.Engine.Anchor;

namespace Quillet.Game.SideGames;

/// <summary>The highlighted pack at the top of the shop for helpers, such as undo.</summary>
public sealed class BestValuePack : UITileShopItem
{
    /// <param name="sceneName">The name of the page that offers the pack, for reports.</param>
    public BestValuePack(TileShopConfig_Data pack, string sceneName) : base(pack, sceneName)
    {
        Color = Color.Clear;
        Size = (TallCard.InnerWidth, 300);
        Add(new PackPlate(Coins, "Best value", Props.ConvertAll(static prop => (prop.Icon, $"×{prop.Count:N0}"))));
        AddBonusBadge(TopLeft, (280, -241));
        AddAt(RemainingText, TopLeft, (394, -196));
        AddAt(CreateBuyButton((212, 94), 44, Theme.Green.Button), TopLeft, (454, -241));
    }
}
