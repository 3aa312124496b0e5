using static Quillet.Engine.Anchor;

namespace Quillet.Game.SideGames;

/// <summary>A reward on a progress bar. It is available, collected, or can't be reached any more.</summary>
public sealed class UITileGameRewardItem : Panel
{
    private const float GrayAlpha = 0.35f;

    private readonly Panel checkMark = new("Get") { Picture = "ui/check", Size = (34, 34), Color = Theme.Green, Active = false };
    private readonly Panel star = new("Star") { Picture = "ui/icon-star", Size = (30, 30), Anchor = TopRight, Position = (-6, -6), Active = false };
    private readonly Panel icon = new("Icon") { Size = (46, 46) };

    public UITileGameRewardItem(Prize prize) : base("Reward")
    {
        Picture = "ui/disc-white";
        Size = (66, 66);
        icon.Picture = prize.Icon;
        Add(icon);
        Add(new Label("Count") { Text = $"×{prize.Count}", TextSize = 26, Color = Theme.Ink, Anchor = Bottom, Y = -18 });
        Add(checkMark);
        Add(star);
    }

    /// <summary>Whether the player can't reach the reward any more.</summary>
    public bool IsGray
    {
        get => Alpha < 1;
        set => Alpha = value ? GrayAlpha : 1;
    }

    /// <summary>Whether the player has collected the reward.</summary>
    public bool IsGet
    {
        get => checkMark.Active;
        set
        {
            checkMark.Active = value;
            icon.Active = !value;
        }
    }

    public void ShowStar() => star.Active = true;
}
