namespace Quillet.Game;

/// <summary>
/// Animates its node with a function of the time alone. If the next scene contains the same animation, it therefore continues there without a jump.
/// </summary>
public sealed class TimeAnimation(Action<Node, float> animate) : Component
{
    protected override void OnCreate() => OnUpdate();

    protected override void OnUpdate() => animate(Node, Stage.Scenes.AnimationTime);
}
