namespace Quillet.Game;

/// <summary>
/// Places its node by the time alone. So it goes on where it was when another scene takes over that shows the same.
/// </summary>
public sealed class TimeAnimation(Action<Node, float> place) : Component
{
    protected override void OnCreate() => OnUpdate();

    protected override void OnUpdate() => place(Node, Stage.Scenes.AnimationTime);
}
