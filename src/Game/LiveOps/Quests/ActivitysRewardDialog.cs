namespace Quillet.Game;

/// <summary>Shows a reward that the player has already received. The dialog closes by itself, or when the player taps.</summary>
public sealed class ActivitysRewardDialog : Dialog
{
    /// <summary>How many seconds the reward is shown before its coins fly to the balance.</summary>
    private const float CoinFlightDelay = 0.9f;

    private readonly Card card = new("", Theme.Gold);
    private readonly RewardGrid rewardGrid = new();
    private CoinFlight? coinFlight;

    protected override Action? TapAction => Close;

    protected override Node CreateView()
    {
        card.Add(rewardGrid);
        return card;
    }

    public override void RefreshData()
    {
        List<Prize> prizes = dialogData switch
        {
            { HolidayGift: { } holidayGift } => [.. holidayGift.GetPrizes()],
            { giftList: [var activityGift, ..] } => [.. activityGift.Prizes],
            _ => Prize.Parse(dialogData.RewarDictionary),
        };
        List<Reward> shownRewards = [.. prizes];
        if (dialogData.HolidayGift is { WheelTimes: > 0 and var spins })
            shownRewards.Add(new("ui/icon-wheel", $"x{spins}", Theme.Purple));
        card.Title = dialogData.RewardDes ?? "";
        rewardGrid.Show(shownRewards);
        coinFlight = Node.AddComponent(CoinFlight.Create(prizes));
        EventDispatcher.TriggerEvent(GlobalEvents.ActivityPanelShow, false);
        Sound.Instance?.Play(Sound.Others.missionconpleted, 1);
    }

    protected override void OnClosed()
    {
        EventDispatcher.TriggerEvent(GlobalEvents.ActivityPanelShow, true);
        dialogData.OnClosed?.Invoke();
    }

    protected override void OnAppeared() => After(CoinFlightDelay, () => coinFlight?.Fly(rewardGrid, Close));
}
