using static Quillet.Engine.Anchor;

namespace Quillet.Game.SideGames;

/// <summary>A reward on a bar that leads to it: still to be had, out of reach, or collected.</summary>
public sealed class UITileGameRewardItem : Panel
{
    private const float Lost = 0.35f;

    private readonly Panel get = new("Get") { Picture = "ui/check", Size = (34, 34), Color = Theme.Green, Active = false };
    private readonly Panel star = new("Star") { Picture = "ui/icon-star", Size = (30, 30), Anchor = TopRight, Position = (-6, -6), Active = false };
    private readonly Panel icon = new("Icon") { Size = (46, 46) };

    public UITileGameRewardItem(Prize prize) : base("Reward")
    {
        (Picture, Size, icon.Picture) = ("ui/disc-white", (66, 66), prize.Icon);
        Add(icon);
        Add(new Label("Count") { Text = $"×{prize.Count}", TextSize = 26, Color = Theme.Ink, Anchor = Bottom, Y = -18 });
        Add(get);
        Add(star);
    }

    /// <summary>Out of reach.</summary>
    public bool IsGray
    {
        get => Alpha < 1;
        set => Alpha = value ? Lost : 1;
    }

    /// <summary>Collected.</summary>
    public bool IsGet
    {
        get => get.Active;
        set => (get.Active, icon.Active) = (value, !value);
    }

    public void ShowStar() => star.Active = true;
}
