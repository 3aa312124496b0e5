namespace Quillet.Game;

/// <summary>Slides a node onto the screen and off again. On the screen, the node's position relative to its anchor is (0, 0).</summary>
public sealed partial class AnimationStatus : Component
{
    private const float MoveDuration = 0.5f;

    private Tween? tween;

    public Vec2 OutScreenPos { get; set; }

    /// <summary>Seconds that <see cref="DelayShow"/> waits before the node slides in.</summary>
    public float GameStartDelay { get; set; }

    public void DelayShow() => MoveTo(Vec2.Zero).Delay(GameStartDelay);
    public void DelayHide() => MoveTo(OutScreenPos);

    /// <summary>Moves the node off the screen without an animation.</summary>
    public void HideAtOnce()
    {
        tween?.Kill();
        Node.Position = OutScreenPos;
    }

    private Tween MoveTo(Vec2 position)
    {
        tween?.Kill();
        tween = Node.MoveTo(position, MoveDuration);
        return tween;
    }
}
