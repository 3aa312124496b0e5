namespace Quillet.Game;

/// <summary>What the first login brings; there until it was taken.</summary>
public sealed class LoginReward : Row
{
    public LoginReward()
    {
        (Name, Picture, Color, FitWidth, FitHeight, Padding, Spacing) = ("Reward", "ui/pill", Theme.Coral, true, true, (12, 4, 16, 4), 4);
        Add(new Panel { Picture = "ui/icon-coin", Size = (32, 32) });
        Add(new Label { Text = $"+{FBLoginGiftDialog.rewardCoin}", TextSize = Theme.Small });
        Active = !Data.PlayerData.FbLoginGiftClaimed;
    }
}
