namespace Quillet.Game;

/// <summary>What the first login brings; there until it was taken.</summary>
public sealed class LoginRewardBadge : Row
{
    private readonly Caption coins = new("", Theme.Small, Theme.Coral);

    public LoginRewardBadge()
    {
        (Name, Picture, Color, FitWidth, FitHeight, Padding, Spacing) = ("Reward", "ui/pill", Theme.Coral, true, true, (12, 4, 16, 4), 4);
        Add(new Panel { Picture = "ui/icon-coin", Size = (32, 32) });
        Add(coins);
    }

    /// <summary>Whether signing in still brings something.</summary>
    public static bool IsAvailable => !Data.PlayerData.FbLoginGiftClaimed && !AppFacade.Instance.GetFaceBookManager.IsFacebookLoggedIn();
    public static string Text => $"+{FBLoginGiftDialog.rewardCoin}";

    protected override void OnActiveChanged(bool alive)
    {
        if (alive) (coins.Text, Alpha) = (Text, IsAvailable ? 1 : 0);
        base.OnActiveChanged(alive);
    }
}
