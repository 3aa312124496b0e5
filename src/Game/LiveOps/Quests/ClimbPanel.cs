namespace Quillet.Game;

/// <summary>The panel of an activity whose steps follow each other. What the player has done climbs from one to the next.</summary>
public abstract class ClimbPanel(ActivityEnum kind) : GearPanel(kind)
{
    /// <summary>Units of the way for a second.</summary>
    private const float Speed = 150, Last = 10;
    protected const float FirstStepHeight = 40, StepSpacing = 140;

    private ActivitysProgress progress = new();
    private int[] gears = [];
    private float hight;

    /// <summary>How high a count stands, with the steps in rising order: it grows evenly between two of them.</summary>
    public static float GetProgressBarHight(IReadOnlyList<int> gears, int count)
    {
        var (counts, steps) = ((List<int>)[0, .. gears, gears[^1] + 1], gears.Count);
        var next = counts.FindIndex(mark => mark > count);
        return next < 0
            ? Mark(steps + 1, steps)
            : float.Lerp(Mark(next - 1, steps), Mark(next, steps), (count - counts[next - 1]) / (float)(counts[next] - counts[next - 1]));
    }

    /// <summary>How many steps lie below a hight, and what share of the way to the next one.</summary>
    public static float GetStepsBelow(int steps, float hight)
    {
        for (var next = 1; next <= steps; next++)
            if (hight < Mark(next, steps)) return next - 1 + (hight - Mark(next - 1, steps)) / (Mark(next, steps) - Mark(next - 1, steps));
        return steps;
    }

    private static float Mark(int number, int steps) =>
        number == 0 ? 0 : number > steps ? Mark(steps, steps) + Last : FirstStepHeight + StepSpacing * (number - 1) - (number == steps ? Last : 0);

    /// <summary>Shows the steps, in rising order.</summary>
    protected abstract void Build(IReadOnlyList<ActivityItemGearData> steps, ActivitysProgress progress);
    protected abstract void ShowHeight(float hight);
    /// <summary>A step was reached.</summary>
    protected abstract void ShowStepReached(ActivityItemGearData gear);

    protected static string FormatText(string key, ActivityItemGearData gear) => LanguageManager.Get(key).Replace("{0}", $"{gear.gear}");

    protected override void Build(ActivityItemData activity)
    {
        progress = activity.GetActivitysProgress();
        ActivityItemGearData[] steps = [.. activity.gearItems.OrderBy(static gear => gear.gear)];
        gears = Array.ConvertAll(steps, static gear => gear.gear);
        hight = GetProgressBarHight(gears, progress.LastDisplayProgress);
        Build(steps, progress);
        ShowHeight(hight);

        // The way is shown once, however early the player leaves.
        progress.LastDisplayProgress = progress.Progress;
        Activities.SaveActivityData();
    }

    protected override IEnumerator<Wait> AnimateToStep(ActivityItemGearData gear)
    {
        yield return Wait.For(Climb(GetProgressBarHight(gears, gear.gear)));
        ShowStepReached(gear);
    }

    protected override IEnumerator<Wait> AnimateToProgress() => Climb(GetProgressBarHight(gears, progress.Progress));

    private IEnumerator<Wait> Climb(float to)
    {
        if (hight >= to) yield break;
        yield return Wait.For(this.TweenValue(hight, to, (to - hight) / Speed, value => ShowHeight(hight = value)).Ease(Ease.SineInOut));
    }
}
