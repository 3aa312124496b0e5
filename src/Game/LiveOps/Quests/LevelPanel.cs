namespace Quillet.Game;

/// <summary>The panel of the level race. It shows the player on a track through the steps.</summary>
public sealed class LevelPanel() : ClimbPanel(ActivityEnum.Level)
{
    private RaceTrack? track;

    public static Node Create() => new LevelPanel().CreateNode();

    protected override string GetRewardTitle(ActivityItemGearData gear) => FormatText("Quest_Lv_FinishItemNotice", gear);
    protected override void Report(ActivityItemGearData gear) => ReportDataManager.PlayerFinishActivity("Levels", $"{gear.gear}");

    protected override void Build(IReadOnlyList<ActivityItemGearData> steps, ActivitysProgress progress)
    {
        // The plate of the next step is wider than the card, so it needs a wider scroll area.
        Card.Scroller.Width = 100;
        Card.Rows.Add(Countdown);
        track = Card.Rows.Add(new RaceTrack(steps, gear => progress[gear].rewarded));
    }

    protected override void ShowHeight(float height) => track!.ShowProgress(GetStepsBelow(track.Steps.Count, height));

    protected override void ShowStepReached(ActivityItemGearData gear) => track!.ShowStepReached(gear);

    protected override IEnumerator<Wait> AnimateToStep(ActivityItemGearData gear)
    {
        yield return Wait.For(track!.MoveToNextStep());
        yield return Wait.For(base.AnimateToStep(gear));
        yield return Wait.Seconds(RaceTrack.CheerDuration);
    }

    protected override IEnumerator<Wait> AnimateToProgress()
    {
        // Once the activity is over, the next step can't be reached any more.
        if (!IsRunning) yield break;
        yield return Wait.For(track!.MoveToNextStep());
        yield return Wait.For(base.AnimateToProgress());
    }
}
