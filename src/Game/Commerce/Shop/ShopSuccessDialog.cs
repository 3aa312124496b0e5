/*
 * Fills the dialog with the purchased item's rewards when RefreshData runs, and plays a sound.
 * GetPurchaseView turns the item into reward tiles and a text; without an item, the view stays as
 * it was. Closing triggers ClaimCoinDialogClose and then lets HolidayQuestNotice show its store
 * task item.
 */
namespace Quillet.Game;

/// <summary>Shows what the player has just bought. The contents have already been credited.</summary>
public sealed class ShopSuccessDialog : Dialog
{
    private readonly RewardGrid rewards = new();
    private readonly Paragraph description = new("") { Active = false };

    protected override Node CreateView() => new Card("Thank you!", Theme.Gold)
    {
        Children = [rewards, description, new Button(Theme.Green, "Great!") { Name = "Collect", Click = ClickClose }],
    };

    public override void RefreshData()
    {
        if (dialogData.Item is not { } item) return;
        var (rewardList, descriptionText) = GetPurchaseView(item);
        rewards.Show(rewardList);
        description.Text = descriptionText;
        description.Active = descriptionText != "";
        Sound.Instance?.Play(Sound.Others.missionconpleted, 1);
    }

    protected override void OnClosed()
    {
        EventDispatcher.TriggerEvent(GlobalEvents.ClaimCoinDialogClose);
        HolidayQuestNotice.Instance?.ShowStoreTaskItem();
    }

    private static (List<Reward> Rewards, string Description) GetPurchaseView(IapItem item)
    {
        // ConvertAll creates a new list, so adding the no-ads tile leaves item.Contents unchanged.
        var rewardList = item.Contents.ConvertAll(static prize => (Reward)prize);
        if (item.RemovesAds) rewardList.Add(new("ui/icon-no-ads", "No ads", Theme.Coral));
        // The first match wins: a subscription that also removes ads gets the Premium text, though
        // its list still has the no-ads tile.
        return (rewardList, item switch
        {
            { IsSubscription: true } => "Premium is yours: sparkles are half price, and up to four a day are free.",
            { RemovesAds: true } => "No more ads between levels. You can still watch videos for rewards.",
            _ => "",
        });
    }
}
