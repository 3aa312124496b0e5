namespace Quillet.Game;

/// <summary>A row for each length of combo, with the step that counts now.</summary>
public sealed class CombPanel() : GearPanel(ActivityEnum.Combo)
{
    private const float FillTime = 0.6f, RollTime = 0.5f;

    private readonly Dictionary<ActivityItemGearData, QuestRow> rows = [];
    private ActivitysProgress progress = new();

    public static Node Create() => new CombPanel().CreateNode();

    protected override string GetRewardTitle(ActivityItemGearData gear) => Text("FinishItemNotice", gear);
    protected override void Report(ActivityItemGearData gear) => ReportDataManager.PlayerFinishActivity("Combos", $"{gear.ComboName}-{gear.gearType}");

    protected override void Build(ActivityItemData activity)
    {
        progress = activity.GetActivitysProgress();
        Card.Rows.Add(Countdown);
        for (var size = ComboTypeName.Outstanding; size >= ComboTypeName.Good; size--)
            if (activity.FindComboStep((int)size) is { } gear) Card.Rows.Add(rows[gear] = Row(gear));
        foreach (var step in progress.GearDictionary.Values) step.LastDisplayProgress = step.progress;
        Activities.SaveActivityData();
    }

    protected override IEnumerator<Wait> AnimateToStep(ActivityItemGearData gear)
    {
        if (!rows.TryGetValue(gear, out var row)) yield break;
        Card.Scroller.ScrollTo(row, RollTime);
        yield return Wait.Seconds(RollTime);
        yield return Wait.For(row.Bar.TweenValue(row.Bar.Value, 1, FillTime, value => row.Bar.Value = value));
        row.ShowCheckMark();
    }

    protected override IEnumerator<Wait> AnimateToProgress()
    {
        foreach (var (gear, row) in rows) row.Bar.TweenValue(row.Bar.Value, progress[gear].progress / (float)gear.gear, FillTime, value => row.Bar.Value = value);
        yield return Wait.Seconds(FillTime);
    }

    private QuestRow Row(ActivityItemGearData gear)
    {
        var step = progress[gear];
        var row = new QuestRow(new($"{Const.ActivitysBundleFolder}/{gear.ComboName}", Text("Des", gear), step.progress, gear.gear)
        {
            Rewards = gear.Gift.RewardCounts, IsClaimed = step.rewarded,
        });
        row.Bar.Value = step.LastDisplayProgress / (float)gear.gear;
        return row;
    }

    private static string Text(string kind, ActivityItemGearData gear) =>
        LanguageManager.Get($"Quest_Cb_{kind}{(int)gear.ComboName + 1}").Replace("{0}", $"{gear.gear}");
}
