namespace Quillet.Game;

/// <summary>
/// The panel of an activity whose steps bring something. What was reached is paid in the moment in which it opens; then it shows that
/// step by step, and closes.
/// </summary>
public abstract class GearPanel(ActivityEnum kind) : ActivityPanel(ActivityLook.For(kind).Title, ActivityLook.For(kind).Tone)
{
    private const float Before = 0.5f, Rest = 1;

    protected ActivityEnum Kind => kind;
    protected static CurrentActivityData Activities => Data.CurrentActivityData;
    /// <summary>Whether the one that it shows still runs. It may be over and only pay, while another of its kind does.</summary>
    protected bool IsRunning { get; private set; }
    protected CountdownDisplay Countdown { get; private set; } = null!;

    /// <summary>Shows the activity as it was when the player saw it last.</summary>
    protected abstract void Build(ActivityItemData activity);
    /// <summary>Moves on to a step that was reached.</summary>
    protected abstract IEnumerator<Wait> AnimateToStep(ActivityItemGearData gear);
    /// <summary>And then to where the player stands now.</summary>
    protected abstract IEnumerator<Wait> AnimateToProgress();

    /// <summary>What the reward is for.</summary>
    protected abstract string GetRewardTitle(ActivityItemGearData gear);
    protected abstract void Report(ActivityItemGearData gear);

    /// <summary>To the newest level.</summary>
    protected virtual void Go() => CUtils.Go(0);

    protected override void OnStart()
    {
        if (Activities.Find(kind) is not { gearItems.Count: > 0 } activity)
        {
            CloseButton();
            return;
        }
        Card.Add(new HelpButton(() => ActivitysHelpDialog.Open(activity.activeRuleTittle, activity.activeRule)));
        IsRunning = activity.SelfProgress.showIcon;
        Countdown = new(() => IsRunning ? Activities.GetSecondsLeft(kind) : 0);
        if (IsRunning) Card.Footer = new Button(Theme.Green, ActivityLook.For(kind).ButtonText) { Name = "Go", Size = (300, 106), Click = GoOnce };
        Build(activity);
        var owed = Activities.ClaimRewards(activity);
        StartCoroutine(Show(owed, owed.ConvertAll(gear => Node.AddComponent(new CoinFlight(Coins(gear))))));
    }

    private static int Coins(ActivityItemGearData gear) =>
        gear.Gift.Prizes.Where(static prize => prize.Kind == PrizeKind.Coins).Sum(static prize => prize.Count);

    /// <param name="held">Coins that the balance doesn't show before their step is reached.</param>
    private IEnumerator<Wait> Show(List<ActivityItemGearData> owed, List<CoinFlight> held)
    {
        yield return Wait.Seconds(Before);
        foreach (var (gear, coins) in owed.Zip(held))
        {
            yield return Wait.For(AnimateToStep(gear));
            Report(gear);
            coins.Destroy();
            var closed = false;
            DialogController.instance?.ShowDialog(DialogType.ActivityReward, DialogShow.STACK,
                new DialogData([gear.Gift], GetRewardTitle(gear), () => closed = true, (int)PropStatisticsData.RewardLocation.activity_level));
            // Another reward may have been quicker, and this one never shown.
            yield return Wait.Until(() => closed || DialogController.instance?.current is null);
        }
        yield return Wait.For(AnimateToProgress());
        if (owed.Count == 0 && !WasOpenedAutomatically) yield break;
        yield return Wait.Seconds(Rest);
        CloseButton();
    }

    private void GoOnce()
    {
        if (IsClosing) return;
        CloseButton();
        Go();
    }
}
