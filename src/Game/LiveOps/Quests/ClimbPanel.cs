namespace Quillet.Game;

/// <summary>
/// Base class of the panels that show an activity as a path. The activity's steps lie on the path, one above the other, and an animation moves the player
/// upwards.
/// </summary>
public abstract class ClimbPanel(ActivityEnum kind) : GearPanel(kind)
{
    /// <summary>The height of the first step on the path, and the distance between two steps. Derived panels scale these units.</summary>
    protected const float FirstStepHeight = 40, StepSpacing = 140;

    /// <summary>
    /// The last step of the path is this much lower than it would be with the regular distance between steps. The path ends this much above the last step.
    /// </summary>
    private const float LastStepMargin = 10;

    /// <summary>How fast the animation moves the player up the path, in units of height per second.</summary>
    private const float ClimbSpeed = 150;

    private ActivitysProgress progress = new();

    /// <summary>The progress that the player needs for each step of the activity, in rising order.</summary>
    private int[] targets = [];

    private float shownHeight;

    /// <summary>Converts the player's progress in the activity to a height on the path.</summary>
    /// <param name="targets">The progress that the player needs for each step, in rising order.</param>
    public static float GetHeight(IReadOnlyList<int> targets, int count)
    {
        // The progress at the beginning of the path, at each step, and at the end.
        List<int> counts = [0, .. targets, targets[^1] + 1];
        var next = counts.FindIndex(target => target > count);
        if (next < 0) return GetStepHeight(targets.Count + 1, targets.Count);
        var previousCount = counts[next - 1];
        var nextCount = counts[next];
        var share = (count - previousCount) / (float)(nextCount - previousCount);
        return float.Lerp(GetStepHeight(next - 1, targets.Count), GetStepHeight(next, targets.Count), share);
    }

    /// <summary>Converts a height on the path to a number of steps. For example, 2.5 is halfway between the second and the third step.</summary>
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

    /// <summary>Adds the steps of the activity to the panel.</summary>
    /// <param name="steps">The steps in rising order.</param>
    protected abstract void Build(IReadOnlyList<ActivityItemGearData> steps, ActivitysProgress progress);

    /// <summary>Shows the player at a height on the path. Called in every frame of the animation.</summary>
    protected abstract void ShowHeight(float height);

    /// <summary>Called when the animation has moved the player up to a step.</summary>
    protected abstract void ShowStepReached(ActivityItemGearData step);

    /// <summary>Returns a translated text that contains the progress needed for a step.</summary>
    protected static string FormatText(string key, ActivityItemGearData step) => LanguageManager.Get(key).Replace("{0}", $"{step.TargetCount}");

    protected override void Build(ActivityItemData activity)
    {
        progress = activity.GetActivitysProgress();
        ActivityItemGearData[] steps = [.. activity.gearItems.OrderBy(static step => step.TargetCount)];
        targets = Array.ConvertAll(steps, static step => step.TargetCount);
        shownHeight = GetHeight(targets, progress.LastDisplayProgress);
        Build(steps, progress);
        ShowHeight(shownHeight);

        // The shown progress is stored before the animation. If the player closes the panel early, the animation isn't repeated.
        progress.LastDisplayProgress = progress.Progress;
        Activities.SaveActivityData();
    }

    protected override IEnumerator<Wait> AnimateToStep(ActivityItemGearData step)
    {
        yield return Wait.For(Climb(GetHeight(targets, step.TargetCount)));
        ShowStepReached(step);
    }

    protected override IEnumerator<Wait> AnimateToProgress() => Climb(GetHeight(targets, progress.Progress));

    /// <param name="stepNumber">The first step is 1. 0 stands for the beginning of the path, and the number after the last step for its end.</param>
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
