namespace Quillet.Game;

/// <summary>Keeps a node where another one is, for a while.</summary>
public sealed class SynoPosition : Component
{
    private const float FollowTime = 5;

    public required Node pos { get; init; }
    public required Node targetpos { get; init; }

    protected override void OnStart() => this.TweenValue(0, 100, FollowTime, _ => pos.WorldPosition = targetpos.WorldPosition);
}
