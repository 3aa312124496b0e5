namespace Quillet.Game;

/// <summary>Slides a piece of a screen between its place, which is its anchor, and one outside.</summary>
public sealed class AnimationStatus : Component
{
    private const float Time = 0.5f;

    private Tween? slide;

    public Vec2 OutScreenPos { get; set; }
    /// <summary>Seconds before it slides in.</summary>
    public float GameStartDelay { get; set; }

    public void DelayShow() => Slide(Vec2.Zero).Delay(GameStartDelay);
    public void DelayHide() => Slide(OutScreenPos);
    public void ShowAtOnce() => Jump(Vec2.Zero);
    public void HideAtOnce() => Jump(OutScreenPos);

    private Tween Slide(Vec2 to)
    {
        slide?.Kill();
        return slide = Node.MoveTo(to, Time);
    }

    private void Jump(Vec2 to)
    {
        slide?.Kill();
        Node.Position = to;
    }
}
