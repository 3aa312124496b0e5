namespace Quillet.Game.SideGames;

/// <summary>Shows the icon of a reward, and its number below.</summary>
public sealed class UIRewardItem : Column
{
    private readonly Panel icon = new("Icon") { Size = (68, 68) };
    private readonly Label countText = new("Count") { TextSize = 34, Color = Theme.Ink };

    public UIRewardItem(Prize prize)
    {
        Size = (104, 150);
        Spacing = 2;
        Add(icon);
        Add(countText);
        SetSprite(prize.Icon);
        countText.SetNumber(prize.Count, "N0");
    }

    public void SetText(string count) => countText.Text = count;
    public void SetSprite(Picture picture) => icon.Picture = picture;
    public Picture? GetSprite() => icon.Picture;
}
