namespace Quillet.Game;

// Shows the node without an animation.
public sealed partial class AnimationStatus
{
    public void ShowAtOnce()
    {
        tween?.Kill();
        Node.Position = Vec2.Zero;
    }
}
