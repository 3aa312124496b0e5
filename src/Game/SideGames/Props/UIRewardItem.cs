namespace Quillet.Game.SideGames;

/// <summary>Shows a reward: its icon, and the number below.</summary>
public sealed class UIRewardItem : Column
{
    private readonly Panel rewardIcon = new("Icon") { Size = (68, 68) };
    private readonly Label rewardCount = new("Count") { TextSize = 34, Color = Theme.Ink };

    public UIRewardItem(Prize prize)
    {
        (Size, Spacing) = ((104, 150), 2);
        Add(rewardIcon);
        Add(rewardCount);
        SetSprite(prize.Icon);
        rewardCount.SetNumber(prize.Count, "N0");
    }

    public void SetText(string count) => rewardCount.Text = count;
    public void SetSprite(Picture sprite) => rewardIcon.Picture = sprite;
    public Picture? GetSprite() => rewardIcon.Picture;
}
