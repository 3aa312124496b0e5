namespace Quillet.Game;

/// <summary>Lets a node follow another one for a few seconds.</summary>
public sealed class SynoPosition : Component
{
    private const float FollowDuration = 5;

    public required Node Follower { get; init; }
    public required Node Target { get; init; }

    protected override void OnStart() => this.TweenValue(0, 100, FollowDuration, _ => Follower.WorldPosition = Target.WorldPosition);
}
