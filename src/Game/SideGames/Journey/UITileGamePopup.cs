using static Quillet.Engine.Anchor;

namespace Quillet.Game.SideGames;

/// <summary>A speech bubble on the map that shows what a gift contains.</summary>
public sealed class UITileGamePopup : Panel
{
    /// <summary>The maximum distance of the bubble from the middle of the map.</summary>
    private const float MaxDistance = 450;

    private const float RewardWidth = 104, Padding = 60, BubbleHeight = 150;

    /// <param name="giftX">The horizontal distance of the gift from the middle of the map.</param>
    public UITileGamePopup(IReadOnlyList<Prize> rewards, float giftX)
    {
        var width = RewardWidth * rewards.Count + Padding;
        Name = "Preview";
        Picture = "ui/tooltip";
        Color = Theme.Cream;
        Size = (width, BubbleHeight);
        Pivot = (0.5f, 0);
        X = Math.Clamp(giftX, width / 2 - MaxDistance, MaxDistance - width / 2) - giftX;
        // Near the edge of the map, the bubble moves towards the middle. Its tip still points at the gift.
        Add(new Panel("Tip")
        {
            Picture = "ui/tooltip-tip", Color = Theme.Cream, Size = (54, 30), Anchor = Bottom, Pivot = (0.5f, 1), Position = (-X, 12),
        });
        var row = Add(new Row { Anchor = Anchor.Fill, Y = 2 });
        foreach (var reward in rewards) row.Add(new UIRewardItem(reward));
    }
}
