namespace Quillet.Game;

/// <summary>Shows for a moment what a quest or an activity has brought. It is the player's already, and needs no further click; a tap ends it.</summary>
public sealed class ActivitysRewardDialog : Dialog
{
    /// <summary>The number of a turn of the lucky wheel.</summary>
    private const string Turn = "4";
    private const float LookTime = 0.9f;

    private readonly Card card = new(" ", Theme.Gold);
    private readonly Rewards rewards = new();
    private CoinFlight? coins;

    protected override Node View()
    {
        card.Add(rewards);
        return card;
    }

    public override void RefreshData()
    {
        List<Prize> prizes = dialogData.giftList is [var gift, ..] ? [.. gift.Prizes] : Prize.Read(dialogData.RewarDictionary);
        List<Reward> shown = [.. prizes];
        if (dialogData.RewarDictionary.TryGetValue(Turn, out var turns)) shown.Add(new("ui/icon-wheel", $"x{turns}", Theme.Purple));
        card.Title = dialogData.RewardDes ?? "";
        rewards.Show(shown);
        coins = Node.AddComponent(new CoinFlight(prizes.Where(static prize => prize.What == PrizeKind.Coins).Sum(static prize => prize.Count)));
        EventDispatcher.TriggerEvent(GlobalEvents.ActivityPanelShow, false);
        Sound.instance?.Play(Sound.Others.missionconpleted, 1);
    }

    protected override void OnClosed()
    {
        EventDispatcher.TriggerEvent(GlobalEvents.ActivityPanelShow, true);
        dialogData.ondialogclosed?.Invoke();
    }

    /// <summary>Its coins land as it goes.</summary>
    protected override void OnStep()
    {
        if (isShowing && !isAnimPlaying && Stage.Input.Down) Close();
    }

    protected override void ShowComplete() => After(LookTime, () => coins?.Fly(rewards, Close));
}
