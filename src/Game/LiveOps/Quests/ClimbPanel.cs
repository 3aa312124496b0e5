namespace Quillet.Game;

/// <summary>
/// Base class of the panels of activities whose steps lie on a path, one above the other. An animation shows how the player moves up the path.
/// </summary>
public abstract class ClimbPanel(ActivityEnum kind) : GearPanel(kind)
{
    /// <summary>Heights on the path, in units that the derived panels scale.</summary>
    protected const float FirstStepHeight = 40, StepSpacing = 140;

    /// <summary>
    /// In units of the path's height. The last step is this much lower than the regular spacing, and the path ends this far above it.
    /// </summary>
    private const float LastStepMargin = 10;

    /// <summary>In units of the path's height per second.</summary>
    private const float ClimbSpeed = 150;

    private ActivitysProgress progress = new();

    /// <summary>The progress that completes each step, in rising order.</summary>
    private int[] targets = [];

    private float shownHeight;

    /// <summary>Converts the player's progress to a height on the path. Between two steps, the height grows evenly.</summary>
    /// <param name="targets">The counts that the steps ask for, in rising order.</param>
    public static float GetHeight(IReadOnlyList<int> targets, int count)
    {
        // The progress at the beginning of the path, at each step, and at the end of the path.
        List<int> counts = [0, .. targets, targets[^1] + 1];
        var next = counts.FindIndex(target => target > count);
        if (next < 0) return GetStepHeight(targets.Count + 1, targets.Count);
        var share = (count - counts[next - 1]) / (float)(counts[next] - counts[next - 1]);
        return float.Lerp(GetStepHeight(next - 1, targets.Count), GetStepHeight(next, targets.Count), share);
    }

    /// <summary>Returns how many steps lie below a height, plus the share of the distance to the next step.</summary>
    public static float GetStepsBelow(int stepCount, float height)
    {
        for (var next = 1; next <= stepCount; next++)
        {
            var previousHeight = GetStepHeight(next - 1, stepCount);
            var nextHeight = GetStepHeight(next, stepCount);
            if (height < nextHeight) return next - 1 + (height - previousHeight) / (nextHeight - previousHeight);
        }
        return stepCount;
    }

    /// <summary>Adds the steps to the panel.</summary>
    /// <param name="steps">In rising order.</param>
    protected abstract void Build(IReadOnlyList<ActivityItemGearData> steps, ActivitysProgress progress);

    /// <summary>Shows how far up the path the player is. Called in every frame of the animation.</summary>
    protected abstract void ShowHeight(float height);

    /// <summary>Called when the animation has reached a step.</summary>
    protected abstract void ShowStepReached(ActivityItemGearData step);

    /// <summary>Returns a translated text that contains the step's count.</summary>
    protected static string FormatText(string key, ActivityItemGearData step) => LanguageManager.Get(key).Replace("{0}", $"{step.TargetCount}");

    protected override void Build(ActivityItemData activity)
    {
        progress = activity.GetActivitysProgress();
        ActivityItemGearData[] steps = [.. activity.gearItems.OrderBy(static step => step.TargetCount)];
        targets = Array.ConvertAll(steps, static step => step.TargetCount);
        shownHeight = GetHeight(targets, progress.LastDisplayProgress);
        Build(steps, progress);
        ShowHeight(shownHeight);

        // Stored before the animation. If the player closes the panel early, the animation isn't repeated.
        progress.LastDisplayProgress = progress.Progress;
        Activities.SaveActivityData();
    }

    protected override IEnumerator<Wait> AnimateToStep(ActivityItemGearData step)
    {
        yield return Wait.For(Climb(GetHeight(targets, step.TargetCount)));
        ShowStepReached(step);
    }

    protected override IEnumerator<Wait> AnimateToProgress() => Climb(GetHeight(targets, progress.Progress));

    /// <param name="stepNumber">1 for the first step. 0 stands for the beginning of the path, and the number after the last step for its end.</param>
    private static float GetStepHeight(int stepNumber, int stepCount)
    {
        if (stepNumber == 0) return 0;
        if (stepNumber > stepCount) return GetStepHeight(stepCount, stepCount) + LastStepMargin;
        var height = FirstStepHeight + StepSpacing * (stepNumber - 1);
        return stepNumber == stepCount ? height - LastStepMargin : height;
    }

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
