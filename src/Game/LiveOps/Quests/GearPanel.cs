namespace Quillet.Game;

/// <summary>
/// Base class of the panels of activities with several steps. When the panel opens, it credits all unclaimed rewards. Then it shows them step by
/// step, and closes.
/// </summary>
public abstract class GearPanel(ActivityEnum kind) : ActivityPanel(ActivityLook.Get(kind).Title, ActivityLook.Get(kind).Tone)
{
    /// <summary>The pauses before and after the animation, in seconds.</summary>
    private const float StartDelay = 0.5f, CloseDelay = 1;

    protected ActivityEnum Kind => kind;
    protected static CurrentActivityData Activities => Data.CurrentActivityData;

    /// <summary>Whether the shown activity is still running. The panel also shows an ended activity if it has unclaimed rewards.</summary>
    protected bool IsRunning { get; private set; }

    protected CountdownDisplay Countdown { get; private set; } = null!;

    /// <summary>Shows the activity with the progress that the player saw last.</summary>
    protected abstract void Build(ActivityItemData activity);

    /// <summary>Animates the shown progress until it reaches a step.</summary>
    protected abstract IEnumerator<Wait> AnimateToStep(ActivityItemGearData step);

    /// <summary>Animates the shown progress until it reaches the player's present progress. Called after all steps.</summary>
    protected abstract IEnumerator<Wait> AnimateToProgress();

    /// <summary>Returns the title of the dialog that shows the step's reward.</summary>
    protected abstract string GetRewardTitle(ActivityItemGearData step);

    protected abstract void Report(ActivityItemGearData step);

    /// <summary>Opens the part of the game in which the player can make progress: usually the newest level.</summary>
    protected virtual void Go() => CUtils.GoToNewestLevel();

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
        if (IsRunning) Card.Footer = new Button(Theme.Green, ActivityLook.Get(kind).ButtonText) { Name = "Go", Size = (300, 106), Click = GoOnce };
        Build(activity);
        var claimedSteps = Activities.ClaimRewards(activity);
        var hiddenCoins = claimedSteps.ConvertAll(step => Node.AddComponent(CoinFlight.Create(step.Gift.Prizes)));
        StartCoroutine(ShowRewards(claimedSteps, hiddenCoins));
    }

    /// <param name="hiddenCoins">The coins of each step. The displayed balance leaves them out until the animation has reached the step.</param>
    private IEnumerator<Wait> ShowRewards(List<ActivityItemGearData> claimedSteps, List<CoinFlight> hiddenCoins)
    {
        yield return Wait.Seconds(StartDelay);
        foreach (var (step, coins) in claimedSteps.Zip(hiddenCoins))
        {
            yield return Wait.For(AnimateToStep(step));
            Report(step);
            coins.Destroy();
            var isClosed = false;
            DialogController.Instance?.ShowDialog(DialogType.ActivityReward, DialogShow.STACK,
                new DialogData([step.Gift], GetRewardTitle(step), () => isClosed = true, (int)PropStatisticsData.RewardLocation.activity_level));
            // If another reward is being shown, this dialog never opens, and its callback isn't called.
            yield return Wait.Until(() => isClosed || DialogController.Instance?.Current is null);
        }
        yield return Wait.For(AnimateToProgress());
        if (claimedSteps.Count == 0 && !WasOpenedAutomatically) yield break;
        yield return Wait.Seconds(CloseDelay);
        CloseButton();
    }

    private void GoOnce()
    {
        if (IsClosing) return;
        CloseButton();
        Go();
    }
}
