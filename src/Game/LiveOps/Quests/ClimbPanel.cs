namespace Quillet.Game;

/// <summary>Base class of the panels that show an activity as a path. An animation moves the player upwards from step to step.</summary>
public abstract class ClimbPanel(ActivityEnum kind) : GearPanel(kind)
{
    /// <summary>How fast the animation moves the player up the path, in units of height per second.</summary>
    private const float ClimbSpeed = 150;

    private ActivitysProgress progress = new();
    private float shownHeight;

    protected ClimbPath Path { get; private set; } = null!;

    /// <summary>Adds the steps of the activity to the panel.</summary>
    /// <param name="steps">The steps in rising order.</param>
    protected abstract void Build(IReadOnlyList<ActivityItemGearData> steps, ActivitysProgress progress);

    /// <summary>Shows the player at a height on the path. Called in every frame of the animation.</summary>
    protected abstract void ShowHeight(float height);

    /// <summary>Called when the animation has moved the player up to a step.</summary>
    protected abstract void ShowStepReached(ActivityItemGearData step);

    /// <summary>Returns a translated text that contains the progress needed for a step.</summary>
    protected static string FormatText(string key, ActivityItemGearData step) =>
        LanguageManager.Get(key).Replace("{0}", $"{step.TargetCount}");

    protected override void Build(ActivityItemData activity)
    {
        progress = activity.GetActivitysProgress();
        ActivityItemGearData[] steps = [.. activity.gearItems.OrderBy(static step => step.TargetCount)];
        Path = new(Array.ConvertAll(steps, static step => step.TargetCount));
        shownHeight = Path.GetHeight(progress.LastDisplayProgress);
        Build(steps, progress);
        ShowHeight(shownHeight);

        // The shown progress is stored before the animation. If the player closes the panel early, the animation isn't repeated.
        progress.LastDisplayProgress = progress.Progress;
        Activities.SaveActivityData();
    }

    protected override IEnumerator<Wait> AnimateToStep(ActivityItemGearData step)
    {
        yield return Wait.For(ClimbTo(step.TargetCount));
        ShowStepReached(step);
    }

    protected override IEnumerator<Wait> AnimateToProgress() => ClimbTo(progress.Progress);

    private IEnumerator<Wait> ClimbTo(int count)
    {
        var targetHeight = Path.GetHeight(count);
        if (shownHeight >= targetHeight) yield break;
        var duration = (targetHeight - shownHeight) / ClimbSpeed;
        yield return Wait.For(this.TweenValue(shownHeight, targetHeight, duration, OnClimbed).Ease(Ease.SineInOut));
    }

    private void OnClimbed(float height)
    {
        shownHeight = height;
        ShowHeight(height);
    }
}
