namespace Quillet.Game;

/// <summary>Plays an animation once when its node becomes active.</summary>
public sealed class MultiSkeleton : Component
{
    public required Animator startSkeleton { get; init; }
    public string animationName { get; init; } = "idle";

    protected override void OnStart() => startSkeleton.Play(animationName);
}
