using static Quillet.Engine.Anchor;

namespace Quillet.Game.SideGames;

/// <summary>An ordinary row of the shop for helpers, such as undo. It shows the coins and the helpers of a pack side by side.</summary>
public sealed class PackRow : UITileShopItem
{
    // The horizontal positions of the coins, and of the middle of the helpers.
    private const float CoinsX = 76, PropsX = 258;

    private const float MaxIconSize = 68;

    /// <param name="sceneName">The name of the page that offers the pack, for reports.</param>
    public PackRow(TileShopConfig_Data pack, string sceneName) : base(pack, sceneName)
    {
        Picture = "ui/row";
        Color = "#fff0d2";
        Size = (TallCard.InnerWidth, 140);
        AddAt(new Panel { Picture = CoinPile.GetPicture(Coins * 3 / 2), Size = (112, 80) }, Left, (CoinsX, 20));
        AddNumber($"{Coins:N0}", CoinsX, maxWidth: 100);
        AddProps();
        AddBonusBadge(Right, (-102, 42));
        AddAt(RemainingText, Right, (-196, 42));
        RemainingText.Color = Theme.SoftInk;
        AddAt(CreateBuyButton((188, 80), 34, Theme.Green.Small), BottomRight, (-102, 46));
    }

    private void AddProps()
    {
        var columnWidth = Props.Count > 3 ? 57f : 76f;
        foreach (var (index, prop) in Props.Index())
        {
            var x = PropsX + CenteredRow.GetX(index, Props.Count, columnWidth);
            AddAt(new Panel { Picture = prop.Icon, Size = Vec2.One * Math.Min(MaxIconSize, columnWidth - 4) }, Left, (x, 20));
            AddNumber($"×{prop.Count:N0}", x, maxWidth: columnWidth - 6);
        }
    }

    private void AddNumber(string text, float x, float maxWidth)
    {
        var label = new Label { Text = text, TextSize = 30, Color = Theme.Ink, Size = (maxWidth, 40), MinTextSize = 16 };
        AddAt(label, Left, (x, -40));
    }
}
