namespace Quillet.Game;

/// <summary>Shows how many coins the player gets for signing in for the first time. Invisible if the player can't get them any more.</summary>
public sealed class LoginRewardBadge : Row
{
    private readonly Caption coins = new("", Theme.Small, Theme.Coral);

    public LoginRewardBadge()
    {
        Name = "Reward";
        Picture = "ui/pill";
        Color = Theme.Coral;
        FitWidth = true;
        FitHeight = true;
        Padding = (12, 4, 16, 4);
        Spacing = 4;
        Add(new Panel { Picture = "ui/icon-coin", Size = (32, 32) });
        Add(coins);
    }

    /// <summary>Whether the player would get coins for signing in now.</summary>
    public static bool IsAvailable => !Data.PlayerData.FbLoginGiftClaimed && !AppFacade.Instance.GetFaceBookManager.IsFacebookLoggedIn();

    public static string Text => $"+{FBLoginGiftDialog.rewardCoin}";

    protected override void OnActiveChanged(bool isActive)
    {
        if (isActive)
        {
            coins.Text = Text;
            Alpha = IsAvailable ? 1 : 0;
        }
        base.OnActiveChanged(isActive);
    }
}
