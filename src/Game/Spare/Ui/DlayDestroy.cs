namespace Quillet.Game;

/// <summary>Takes its node away after a while, or as soon as it is switched off.</summary>
public sealed class DlayDestroy : Component
{
    public float dlayTime { get; init; } = 5;

    protected override void OnStart() => After(dlayTime, Node.Destroy);
    protected override void OnDisable() => Node.Destroy();
}
