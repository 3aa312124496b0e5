namespace Quillet.Game;

/// <summary>The level race, with the player on the way to the next step.</summary>
public sealed class LevelPanel() : ClimbPanel(ActivityEnum.Level)
{
    private RaceWay? way;

    public static Node Make() => new LevelPanel().Show();

    protected override string Title(ActivityItemGearData gear) => Text("Quest_Lv_FinishItemNotice", gear);
    protected override void Report(ActivityItemGearData gear) => ReportDataManager.PlayerFinishActivity("Levels", $"{gear.gear}");

    protected override void Build(IReadOnlyList<ActivityItemGearData> steps, ActivitysProgress progress)
    {
        // The next step is wider than the card.
        Card.Scroller.Width = 100;
        Card.Rows.Add(Clock);
        way = Card.Rows.Add(new RaceWay(steps, gear => progress[gear].rewarded));
    }

    protected override void ShowHight(float hight) => way!.Show(StepsBelow(way.Steps.Count, hight));

    protected override void Tick(ActivityItemGearData gear) => way!.Tick(gear);

    protected override IEnumerator<Wait> Reach(ActivityItemGearData gear)
    {
        yield return Wait.For(way!.Turn());
        yield return Wait.For(base.Reach(gear));
        yield return Wait.Seconds(RaceWay.Cheer);
    }

    protected override IEnumerator<Wait> GoOn()
    {
        // The next step can't be reached any more.
        if (!Runs) yield break;
        yield return Wait.For(way!.Turn());
        yield return Wait.For(base.GoOn());
    }
}
