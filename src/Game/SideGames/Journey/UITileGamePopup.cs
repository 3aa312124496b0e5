using static Quillet.Engine.Anchor;

namespace Quillet.Game.SideGames;

/// <summary>A bubble over a gift that tells what is in it.</summary>
public sealed class UITileGamePopup : Panel
{
    /// <summary>How far it reaches to either side of the map's middle.</summary>
    private const float Room = 450;
    private const float Cell = 104, Edge = 60, High = 150, TipAt = 0;

    /// <param name="place">Where the gift stands on the map, from its middle.</param>
    public UITileGamePopup(IReadOnlyList<Prize> rewards, float place)
    {
        var width = Cell * rewards.Count + Edge;
        (Name, Picture, Color, Size, Pivot) = ("Preview", "ui/tooltip", Theme.Cream, (width, High), (0.5f, 0));
        X = Math.Clamp(place, width / 2 - Room, Room - width / 2) - place;
        Add(new Panel("Tip")
        {
            Picture = "ui/tooltip-tip", Color = Theme.Cream, Size = (54, 30), Anchor = Bottom, Pivot = (0.5f, 1), Position = (TipAt - X, 12),
        });
        var row = Add(new Row { Anchor = Anchor.Fill, Y = 2 });
        foreach (var reward in rewards) row.Add(new UIRewardItem(reward));
    }
}
