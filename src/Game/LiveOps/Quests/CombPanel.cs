namespace Quillet.Game;

/// <summary>The panel of the combo activity. It has a row for each length of combo, with the step that counts at present.</summary>
public sealed class CombPanel() : GearPanel(ActivityEnum.Combo)
{
    private const float FillDuration = 0.6f, ScrollDuration = 0.5f;

    private readonly Dictionary<ActivityItemGearData, QuestRow> rows = [];
    private ActivitysProgress progress = new();

    public static Node Create() => new CombPanel().CreateNode();

    protected override string GetRewardTitle(ActivityItemGearData gear) => GetText("FinishItemNotice", gear);
    protected override void Report(ActivityItemGearData gear) => ReportDataManager.PlayerFinishActivity("Combos", $"{gear.ComboName}-{gear.gearType}");

    protected override void Build(ActivityItemData activity)
    {
        progress = activity.GetActivitysProgress();
        Card.Rows.Add(Countdown);
        for (var size = ComboTypeName.Outstanding; size >= ComboTypeName.Good; size--)
        {
            if (activity.FindComboStep((int)size) is not { } gear) continue;
            rows[gear] = CreateRow(gear);
            Card.Rows.Add(rows[gear]);
        }
        // Stored before the animation, so that it isn't repeated if the player closes the panel early.
        foreach (var step in progress.GearDictionary.Values) step.LastDisplayProgress = step.progress;
        Activities.SaveActivityData();
    }

    protected override IEnumerator<Wait> AnimateToStep(ActivityItemGearData gear)
    {
        if (!rows.TryGetValue(gear, out var row)) yield break;
        Card.Scroller.ScrollTo(row, ScrollDuration);
        yield return Wait.Seconds(ScrollDuration);
        yield return Wait.For(row.Bar.TweenValue(row.Bar.Value, 1, FillDuration, value => row.Bar.Value = value));
        row.ShowCheckMark();
    }

    protected override IEnumerator<Wait> AnimateToProgress()
    {
        foreach (var (gear, row) in rows)
        {
            var share = progress[gear].progress / (float)gear.gear;
            row.Bar.TweenValue(row.Bar.Value, share, FillDuration, value => row.Bar.Value = value);
        }
        yield return Wait.Seconds(FillDuration);
    }

    private QuestRow CreateRow(ActivityItemGearData gear)
    {
        var step = progress[gear];
        var row = new QuestRow(new($"{Const.ActivitysBundleFolder}/{gear.ComboName}", GetText("Des", gear), step.progress, gear.gear)
        {
            Rewards = gear.Gift.RewardCounts, IsClaimed = step.rewarded,
        });
        row.Bar.Value = step.LastDisplayProgress / (float)gear.gear;
        return row;
    }

    private static string GetText(string kind, ActivityItemGearData gear) =>
        LanguageManager.Get($"Quest_Cb_{kind}{(int)gear.ComboName + 1}").Replace("{0}", $"{gear.gear}");
}
