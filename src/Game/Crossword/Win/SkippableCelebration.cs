namespace Quillet.Game;

/// <summary>Base class of components that play animations one after the other. A click finishes the running ones at once, and all that follow.</summary>
public abstract class SkippableCelebration : Component
{
    private readonly List<Tween> tweens = [];

    /// <summary>Whether the player has clicked to skip the animations.</summary>
    protected bool IsSkipping { get; set; }

    /// <summary>Finishes the current animations at once, and also those that follow.</summary>
    protected void SkipAnimations()
    {
        IsSkipping = true;
        // The list can grow during this loop, because finishing one animation may start another.
        for (var i = 0; i < tweens.Count; i++) tweens[i].Kill(finish: true);
        tweens.Clear();
    }

    /// <summary>Registers a running animation, so that a click can skip it. If the player has already clicked, it is finished at once.</summary>
    protected void AddSkippable(Tween tween)
    {
        tweens.RemoveAll(static other => other.IsDone);
        tweens.Add(tween);
        if (IsSkipping) tween.Kill(finish: true);
    }

    protected Wait WaitSkippable(Tween tween)
    {
        AddSkippable(tween);
        return Wait.For(tween);
    }

    protected Wait Pause(float seconds) => WaitSkippable(new Sequence(this).AppendInterval(seconds));
}
