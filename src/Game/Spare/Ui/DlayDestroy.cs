namespace Quillet.Game;

/// <summary>Destroys its node after a number of seconds, or as soon as the node is deactivated.</summary>
public sealed class DlayDestroy : Component
{
    public float dlayTime { get; init; } = 5;

    protected override void OnStart() => After(dlayTime, Node.Destroy);
    protected override void OnDisable() => Node.Destroy();
}
