namespace Quillet.Game;

/// <summary>The panel of an activity whose steps lie on a path, one above the other. An animation moves the player's progress up the path.</summary>
public abstract class ClimbPanel(ActivityEnum kind) : GearPanel(kind)
{
    /// <summary>In units of the path's height.</summary>
    protected const float FirstStepHeight = 40, StepSpacing = 140;
    /// <summary>In units of the path's height. The last step is this far below its regular position, and the path ends at that position.</summary>
    private const float LastStepMargin = 10;
    /// <summary>In units of the path's height per second.</summary>
    private const float ClimbSpeed = 150;

    private ActivitysProgress progress = new();
    /// <summary>The counts that the steps ask for, in rising order.</summary>
    private int[] gears = [];
    private float shownHeight;

    /// <summary>Converts the player's count to a height on the path. Between two steps the height grows evenly.</summary>
    /// <param name="gears">The counts that the steps ask for, in rising order.</param>
    public static float GetHeight(IReadOnlyList<int> gears, int count)
    {
        // The path begins at 0 and ends with the first count beyond the last step.
        List<int> counts = [0, .. gears, gears[^1] + 1];
        var next = counts.FindIndex(target => target > count);
        if (next < 0) return GetStepHeight(gears.Count + 1, gears.Count);
        var share = (count - counts[next - 1]) / (float)(counts[next] - counts[next - 1]);
        return float.Lerp(GetStepHeight(next - 1, gears.Count), GetStepHeight(next, gears.Count), share);
    }

    /// <summary>Returns how many steps lie below a height, plus the share of the distance to the next step.</summary>
    public static float GetStepsBelow(int steps, float height)
    {
        for (var next = 1; next <= steps; next++)
        {
            var (previousHeight, nextHeight) = (GetStepHeight(next - 1, steps), GetStepHeight(next, steps));
            if (height < nextHeight) return next - 1 + (height - previousHeight) / (nextHeight - previousHeight);
        }
        return steps;
    }

    /// <param name="number">From 1 on. 0 is the beginning of the path, and the number after the last step is its end.</param>
    private static float GetStepHeight(int number, int stepCount)
    {
        if (number == 0) return 0;
        if (number > stepCount) return GetStepHeight(stepCount, stepCount) + LastStepMargin;
        var height = FirstStepHeight + StepSpacing * (number - 1);
        return number == stepCount ? height - LastStepMargin : height;
    }

    /// <param name="steps">In rising order.</param>
    protected abstract void Build(IReadOnlyList<ActivityItemGearData> steps, ActivitysProgress progress);
    /// <summary>Shows how far up the path the player is. Called in every frame of the animation.</summary>
    protected abstract void ShowHeight(float height);
    /// <summary>Called when the animation has reached a step.</summary>
    protected abstract void ShowStepReached(ActivityItemGearData gear);

    protected static string FormatText(string key, ActivityItemGearData gear) => LanguageManager.Get(key).Replace("{0}", $"{gear.gear}");

    protected override void Build(ActivityItemData activity)
    {
        progress = activity.GetActivitysProgress();
        ActivityItemGearData[] steps = [.. activity.gearItems.OrderBy(static gear => gear.gear)];
        gears = Array.ConvertAll(steps, static gear => gear.gear);
        shownHeight = GetHeight(gears, progress.LastDisplayProgress);
        Build(steps, progress);
        ShowHeight(shownHeight);

        // Stored before the animation, so that it isn't repeated if the player closes the panel early.
        progress.LastDisplayProgress = progress.Progress;
        Activities.SaveActivityData();
    }

    protected override IEnumerator<Wait> AnimateToStep(ActivityItemGearData gear)
    {
        yield return Wait.For(Climb(GetHeight(gears, gear.gear)));
        ShowStepReached(gear);
    }

    protected override IEnumerator<Wait> AnimateToProgress() => Climb(GetHeight(gears, progress.Progress));

    private IEnumerator<Wait> Climb(float targetHeight)
    {
        if (shownHeight >= targetHeight) yield break;
        var duration = (targetHeight - shownHeight) / ClimbSpeed;
        yield return Wait.For(this.TweenValue(shownHeight, targetHeight, duration, height =>
        {
            shownHeight = height;
            ShowHeight(height);
        }).Ease(Ease.SineInOut));
    }
}
