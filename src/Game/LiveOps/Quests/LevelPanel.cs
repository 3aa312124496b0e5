namespace Quillet.Game;

/// <summary>The level race, with the player on the way to the next step.</summary>
public sealed class LevelPanel() : ClimbPanel(ActivityEnum.Level)
{
    private RaceTrack? way;

    public static Node Create() => new LevelPanel().CreateNode();

    protected override string GetRewardTitle(ActivityItemGearData gear) => FormatText("Quest_Lv_FinishItemNotice", gear);
    protected override void Report(ActivityItemGearData gear) => ReportDataManager.PlayerFinishActivity("Levels", $"{gear.gear}");

    protected override void Build(IReadOnlyList<ActivityItemGearData> steps, ActivitysProgress progress)
    {
        // The next step is wider than the card.
        Card.Scroller.Width = 100;
        Card.Rows.Add(Countdown);
        way = Card.Rows.Add(new RaceTrack(steps, gear => progress[gear].rewarded));
    }

    protected override void ShowHeight(float hight) => way!.ShowProgress(GetStepsBelow(way.Steps.Count, hight));

    protected override void ShowStepReached(ActivityItemGearData gear) => way!.ShowStepReached(gear);

    protected override IEnumerator<Wait> AnimateToStep(ActivityItemGearData gear)
    {
        yield return Wait.For(way!.MoveToNextStep());
        yield return Wait.For(base.AnimateToStep(gear));
        yield return Wait.Seconds(RaceTrack.CheerDuration);
    }

    protected override IEnumerator<Wait> AnimateToProgress()
    {
        // The next step can't be reached any more.
        if (!IsRunning) yield break;
        yield return Wait.For(way!.MoveToNextStep());
        yield return Wait.For(base.AnimateToProgress());
    }
}
