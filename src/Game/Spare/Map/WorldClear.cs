namespace Quillet.Game;

/// <summary>The mark of a cleared world. It comes once with light and a sound, and then stands there.</summary>
public sealed class WorldClear : Component
{
    /// <summary>Seen only while the mark comes.</summary>
    public required Node particle { get; init; }
    /// <summary>Its clips are "get" and "idle".</summary>
    public required Clips skeletonAni { get; init; }

    public void StartSkeletonAnimation()
    {
        SetWorldCleared();
        skeletonAni.Play("get")?.Then(OnAnimationComplete);
        particle.Active = true;
        Sound.instance?.Play(Sound.Others.Intobook, 1);
    }

    public void SetWorldCleared() => skeletonAni.Node.Active = true;

    protected override void OnCreate() => skeletonAni.Node.Active = particle.Active = false;

    private void OnAnimationComplete()
    {
        particle.Active = false;
        skeletonAni.Play("idle");
    }
}
