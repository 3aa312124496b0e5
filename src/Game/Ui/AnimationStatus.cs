namespace Quillet.Game;

/// <summary>Moves a part of the screen in from outside and out again. Its place on the screen is that of its anchor.</summary>
public sealed class AnimationStatus : Component
{
    private const float MoveDuration = 0.5f;

    private Tween? tween;

    public Vec2 OutScreenPos { get; set; }

    /// <summary>How long <see cref="DelayShow"/> waits, in seconds.</summary>
    public float GameStartDelay { get; set; }

    public void DelayShow() => MoveTo(Vec2.Zero).Delay(GameStartDelay);
    public void DelayHide() => MoveTo(OutScreenPos);
    public void ShowAtOnce() => JumpTo(Vec2.Zero);
    public void HideAtOnce() => JumpTo(OutScreenPos);

    private Tween MoveTo(Vec2 position)
    {
        tween?.Kill();
        tween = Node.MoveTo(position, MoveDuration);
        return tween;
    }

    private void JumpTo(Vec2 position)
    {
        tween?.Kill();
        Node.Position = position;
    }
}
