namespace Quillet.Game;

/// <summary>Plays an animation once when its node becomes active.</summary>
public sealed class MultiSkeleton : Component
{
    public required Animator Animator { get; init; }
    public string AnimationName { get; init; } = "idle";

    protected override void OnStart() => Animator.Play(AnimationName);
}
