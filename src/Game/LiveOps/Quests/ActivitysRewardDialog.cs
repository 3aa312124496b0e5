namespace Quillet.Game;

/// <summary>Shows for a moment what a quest or an activity has brought. It is the player's already, and needs no further click; a tap ends it.</summary>
public sealed class ActivitysRewardDialog : Dialog
{
    private const float LookTime = 0.9f;

    private readonly Card card = new(" ", Theme.Gold);
    private readonly RewardGrid rewards = new();
    private CoinFlight? coins;

    protected override Action? TapAction => Close;

    protected override Node CreateView()
    {
        card.Add(rewards);
        return card;
    }

    public override void RefreshData()
    {
        List<Prize> prizes = dialogData switch
        {
            { gift: { } holiday } => [.. holiday.GetPrizes()],
            { giftList: [var step, ..] } => [.. step.Prizes],
            _ => Prize.Parse(dialogData.RewarDictionary),
        };
        List<Reward> shown = [.. prizes];
        if (dialogData.gift is { WheelTimes: > 0 and var turns }) shown.Add(new("ui/icon-wheel", $"x{turns}", Theme.Purple));
        card.Title = dialogData.RewardDes ?? "";
        rewards.Show(shown);
        coins = Node.AddComponent(new CoinFlight(prizes.Where(static prize => prize.Kind == PrizeKind.Coins).Sum(static prize => prize.Count)));
        EventDispatcher.TriggerEvent(GlobalEvents.ActivityPanelShow, false);
        Sound.instance?.Play(Sound.Others.missionconpleted, 1);
    }

    protected override void OnClosed()
    {
        EventDispatcher.TriggerEvent(GlobalEvents.ActivityPanelShow, true);
        dialogData.ondialogclosed?.Invoke();
    }

    protected override void ShowComplete() => After(LookTime, () => coins?.Fly(rewards, Close));
}
