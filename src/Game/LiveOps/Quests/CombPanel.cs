/*
 * Shows one row per combo step, with a bar that moves from the progress shown last time to the
 * current one. Build creates the rows and files them by step, and both animations look them up
 * there, so it has to run first. The bars keep the old values as their starting points, which lets
 * Build mark the new progress as shown before anything moves.
 */
namespace Quillet.Game;

/// <summary>The panel of the combo activity, which rewards combos. It has a row for each length of combo.</summary>
public sealed class CombPanel() : GearPanel(ActivityEnum.Combo)
{
    private const float FillDuration = 0.6f, ScrollDuration = 0.5f;

    private readonly Dictionary<ActivityItemGearData, QuestRow> rows = [];
    private ActivitysProgress progress = new();

    public static Node Create() => new CombPanel().CreateNode();

    protected override string GetRewardTitle(ActivityItemGearData step) => GetText("FinishItemNotice", step);

    protected override void Report(ActivityItemGearData step) =>
        ReportDataManager.PlayerFinishActivity("Combos", $"{step.ComboName}-{step.gearType}");

    protected override void Build(ActivityItemData activity)
    {
        progress = activity.GetActivitysProgress();
        Card.Rows.Add(Countdown);
        // Runs from the highest combo value down, so Outstanding is at the top. A combo without a
        // step in this activity gets no row.
        for (var size = ComboTypeName.Outstanding; size >= ComboTypeName.Good; size--)
        {
            if (activity.FindComboStep((int)size) is not { } step) continue;
            rows[step] = CreateRow(step);
            Card.Rows.Add(rows[step]);
        }
        // The shown progress is stored before the animation. If the player closes the panel early, the animation isn't repeated.
        foreach (var stepProgress in progress.GearDictionary.Values)
            stepProgress.LastDisplayProgress = stepProgress.Progress;
        Activities.SaveActivityData();
    }

    protected override IEnumerator<Wait> AnimateToStep(ActivityItemGearData step)
    {
        // A step without a row ends the animation at once.
        if (!rows.TryGetValue(step, out var row)) yield break;
        Card.Scroller.ScrollTo(row, ScrollDuration);
        yield return Wait.Seconds(ScrollDuration);
        // Waits until the bar is full, so that the check mark doesn't appear early.
        yield return Wait.For(row.Bar.TweenValue(row.Bar.Value, 1, FillDuration, value => row.Bar.Value = value));
        row.ShowCheckMark();
    }

    protected override IEnumerator<Wait> AnimateToProgress()
    {
        foreach (var (step, row) in rows)
        {
            var share = progress[step].Progress / (float)step.TargetCount;
            // The tween isn't awaited here, so all bars fill together and one wait covers them.
            row.Bar.TweenValue(row.Bar.Value, share, FillDuration, value => row.Bar.Value = value);
        }
        yield return Wait.Seconds(FillDuration);
    }

    private QuestRow CreateRow(ActivityItemGearData step)
    {
        var stepProgress = progress[step];
        Picture icon = $"{Const.ActivitysBundleFolder}/{step.ComboName}";
        var row = new QuestRow(new(icon, GetText("Des", step), stepProgress.Progress, step.TargetCount)
        {
            Rewards = step.Gift.RewardCounts, IsClaimed = stepProgress.IsClaimed,
        });
        // Must run before Build overwrites LastDisplayProgress, or the bar would start at its
        // final value. The cast keeps the fraction: 3 of 5 gives 0.6.
        row.Bar.Value = stepProgress.LastDisplayProgress / (float)step.TargetCount;
        return row;
    }

    /// <param name="kind">"Des" for the description of a step, or "FinishItemNotice" for the notice that the step is complete.</param>
    private static string GetText(string kind, ActivityItemGearData step) =>
        LanguageManager.Get($"Quest_Cb_{kind}{(int)step.ComboName + 1}").Replace("{0}", $"{step.TargetCount}");
}
