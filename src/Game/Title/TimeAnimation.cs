namespace Quillet.Game;

/// <summary>An animation that only depends on the time. If the next scene contains the same animation, it continues there without a jump.</summary>
public sealed class TimeAnimation(Action<Node, float> animate) : Component
{
    protected override void OnCreate() => OnUpdate();

    protected override void OnUpdate() => animate(Node, Stage.Scenes.AnimationTime);
}
