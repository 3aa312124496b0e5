namespace Quillet.Game;

/// <summary>Runs an action after the updates of each frame, for example to keep a node beside another one that moves.</summary>
public sealed class LateUpdateCallback(Action callback) : Component
{
    protected override void OnLateUpdate() => callback();
}
