namespace Quillet.Game;

/// <summary>Puts something into its place again in each frame: what it belongs to may move, and the window may change its shape.</summary>
public sealed class LateUpdateCallback(Action place) : Component
{
    protected override void OnLateUpdate() => place();
}
