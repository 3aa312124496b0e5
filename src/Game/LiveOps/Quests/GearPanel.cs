namespace Quillet.Game;

/// <summary>
/// Base class of the panels that show an activity with several steps. When the panel opens, the player gets the unclaimed rewards of all completed steps.
/// An animation then shows these rewards one after the other.
/// </summary>
public abstract class GearPanel(ActivityEnum kind) : ActivityPanel(ActivityLook.Get(kind).Title, ActivityLook.Get(kind).Tone)
{
    /// <summary>The pauses before and after the animation, in seconds.</summary>
    private const float StartDelay = 0.5f, CloseDelay = 1;

    protected ActivityEnum Kind => kind;
    protected static CurrentActivityData Activities => Data.CurrentActivityData;

    /// <summary>Whether the activity is still running. An activity that is over is also shown if it has unclaimed rewards.</summary>
    protected bool IsRunning { get; private set; }

    protected CountdownDisplay Countdown { get; private set; } = null!;

    /// <summary>Creates the content of the panel, with the progress that the player saw last.</summary>
    protected abstract void Build(ActivityItemData activity);

    /// <summary>Animates the player's progress until it reaches a completed step.</summary>
    protected abstract IEnumerator<Wait> AnimateToStep(ActivityItemGearData step);

    /// <summary>Animates the rest of the player's progress, after the last completed step.</summary>
    protected abstract IEnumerator<Wait> AnimateToProgress();

    /// <summary>Returns the title of the dialog that shows the reward for a step.</summary>
    protected abstract string GetRewardTitle(ActivityItemGearData step);

    protected abstract void Report(ActivityItemGearData step);

    /// <summary>Opens the part of the game where the player can make progress in the activity. This is usually the newest level.</summary>
    protected virtual void Go() => CUtils.GoToNewestLevel();

    protected override void OnStart()
    {
        if (Activities.Find(kind) is not { gearItems.Count: > 0 } activity)
        {
            CloseButton();
            return;
        }
        IsRunning = activity.SelfProgress.showIcon;
        Countdown = new(() => IsRunning ? Activities.GetSecondsLeft(kind) : 0);
        Card.Add(new HelpButton(() => ActivitysHelpDialog.Open(activity.activeRuleTittle, activity.activeRule)));
        if (IsRunning)
            Card.Footer = new Button(Theme.Green, ActivityLook.Get(kind).ButtonText) { Name = "Go", Size = (300, 106), Click = GoOnce };
        Build(activity);

        var claimedSteps = Activities.ClaimRewards(activity);
        var hiddenCoins = claimedSteps.ConvertAll(step => Node.AddComponent(CoinFlight.Create(step.Gift.Prizes)));
        StartCoroutine(ShowRewards(claimedSteps, hiddenCoins));
    }

    /// <param name="hiddenCoins">The coins of each step. The displayed balance doesn't include them until the animation has reached the step.</param>
    private IEnumerator<Wait> ShowRewards(List<ActivityItemGearData> claimedSteps, List<CoinFlight> hiddenCoins)
    {
        yield return Wait.Seconds(StartDelay);
        foreach (var (step, coins) in claimedSteps.Zip(hiddenCoins))
        {
            yield return Wait.For(AnimateToStep(step));
            Report(step);
            // From now on, the displayed balance includes the step's coins.
            coins.Destroy();
            yield return Wait.For(ShowReward(step));
        }
        yield return Wait.For(AnimateToProgress());
        if (claimedSteps.Count == 0 && !WasOpenedAutomatically) yield break;
        yield return Wait.Seconds(CloseDelay);
        CloseButton();
    }

    /// <summary>Shows the reward for a step in a dialog, and waits until the player has closed it.</summary>
    private IEnumerator<Wait> ShowReward(ActivityItemGearData step)
    {
        var isClosed = false;
        DialogController.Instance?.ShowDialog(DialogType.ActivityReward, DialogShow.STACK,
            new DialogData { giftList = [step.Gift], RewardDes = GetRewardTitle(step), OnClosed = () => isClosed = true });
        // If another dialog was already showing a reward, this one never opens, and its callback isn't called. The wait then ends with the other dialog.
        yield return Wait.Until(() => isClosed || DialogController.Instance?.Current is null);
    }

    private void GoOnce()
    {
        if (IsClosing) return;
        CloseButton();
        Go();
    }
}
