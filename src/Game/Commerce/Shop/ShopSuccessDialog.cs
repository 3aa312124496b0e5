namespace Quillet.Game;

/// <summary>Says thanks, and tells what was bought. It is the player's already.</summary>
public sealed class ShopSuccessDialog : Dialog
{
    private readonly RewardGrid rewards = new();
    private readonly Paragraph about = new("") { Active = false };

    protected override Node CreateView() => new Card("Thank you!", Theme.Gold)
    {
        Children = [rewards, about, new Button(Theme.Green, "Great!") { Name = "Collect", Click = ClickClose }],
    };

    public override void RefreshData()
    {
        if (dialogData.iapitem is not { } item) return;
        var (things, text) = Bought(item);
        rewards.Show(things);
        (about.Text, about.Active) = (text, text != "");
        Sound.instance?.Play(Sound.Others.missionconpleted, 1);
    }

    protected override void OnClosed()
    {
        EventDispatcher.TriggerEvent(GlobalEvents.ClaimCoinDialogClose);
        HolidayQuestNotice.instance?.ShowStoreTaskItem();
    }

    private static (List<Reward> Things, string About) Bought(IapItem item)
    {
        var things = item.Contents.ConvertAll(static prize => (Reward)prize);
        if (item.RemovesAds) things.Add(new("ui/icon-no-ads", "No ads", Theme.Coral));
        return (things, item switch
        {
            { IsSubscription: true } => "Premium is yours: sparkles are half price, and up to four a day are free.",
            { RemovesAds: true } => "No more ads between levels. You can still watch videos for rewards.",
            _ => "",
        });
    }
}
