namespace Quillet.Game.SideGames;

/// <summary>Shows the icon of a reward, and its number below.</summary>
public sealed partial class UIRewardItem : Column
{
    public UIRewardItem(Prize prize)
    {
        Size = (104, 150);
        Spacing = 2;
        Add(new Panel("Icon") { Size = (68, 68), Picture = prize.Icon });
        Add(new Label("Count") { TextSize = 34, Color = Theme.Ink }).SetNumber(prize.Count, "N0");
    }
}
