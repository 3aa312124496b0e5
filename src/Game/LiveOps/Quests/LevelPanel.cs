namespace Quillet.Game;

/// <summary>The panel of the level race, an activity that rewards won levels. It shows the player on a race track with the rewards.</summary>
public sealed class LevelPanel() : ClimbPanel(ActivityEnum.Level)
{
    private RaceTrack? track;

    public static Node Create() => new LevelPanel().CreateNode();

    protected override string GetRewardTitle(ActivityItemGearData step) => FormatText("Quest_Lv_FinishItemNotice", step);

    protected override void Report(ActivityItemGearData step) =>
        ReportDataManager.PlayerFinishActivity("Levels", $"{step.TargetCount}");

    protected override void Build(IReadOnlyList<ActivityItemGearData> steps, ActivitysProgress progress)
    {
        // The next reward is shown on a golden plate that is wider than the card, so the card needs a wider scroll area.
        Card.Scroller.Width = 100;
        Card.Rows.Add(Countdown);
        track = Card.Rows.Add(new RaceTrack(steps, step => progress[step].IsClaimed));
    }

    protected override void ShowHeight(float height) => track!.ShowProgress(Path.GetStepsBelow(height));

    protected override void ShowStepReached(ActivityItemGearData step) => track!.ShowStepReached(step);

    protected override IEnumerator<Wait> AnimateToStep(ActivityItemGearData step)
    {
        yield return Wait.For(track!.MoveToNextStep());
        yield return Wait.For(base.AnimateToStep(step));
        yield return Wait.Seconds(RaceTrack.CheerDuration);
    }

    protected override IEnumerator<Wait> AnimateToProgress()
    {
        // When the activity is over, the player can't reach the next reward any more.
        if (!IsRunning) yield break;
        yield return Wait.For(track!.MoveToNextStep());
        yield return Wait.For(base.AnimateToProgress());
    }
}
