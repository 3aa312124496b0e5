/*
 * Lists the prizes from the page's parameter, and fills the grid again on each opening and
 * reopening. The Collect button closes the page and then sends an event about the changed helpers;
 * no prize is granted here.
 */
namespace Quillet.Game.SideGames;

/// <summary>Shows what the player has just received, for example from a gift or a purchase.</summary>
public sealed class UITileGameReward : PageBase
{
    private readonly RewardGrid rewards = new();

    protected override Node CreateView() => new Card("For you!", Theme.Gold)
    {
        Children = [
            new Panel { Picture = "ui/icon-gift", Size = (130, 130) },
            rewards,
            new Button(Theme.Green, "Collect") { Name = "Claim", Click = CloseButton },
        ],
    };

    public override void CloseButton()
    {
        // Ignores a second tap, which would otherwise repeat the sound and the event.
        if (!isOpen) return;
        Close();
        Sound.Instance?.Play(Sound.Tile.Tile_Prop_Gain, 1);
        EventDispatcher.TriggerEvent(GlobalEvents.E_TileGameRefreshProp);
    }

    protected override void OnBeginOpen(bool isReturning) => Show();
    protected override void OnReopen() => Show();

    private void Show()
    {
        // A missing or different parameter counts as an empty list.
        var prizes = (pageParam as TileGameRewardParam)?.Prizes ?? [];
        rewards.Show([.. prizes.Select(static prize => (Reward)prize)]);
    }
}
