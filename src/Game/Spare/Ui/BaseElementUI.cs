namespace Quillet.Game;

/// <summary>A part of the user interface that can slide in and out at the side of the screen, or fade.</summary>
public class BaseElementUI : Component
{
    private Tween? moveTween;
    private Tween? fadeTween;

    public int Type { get; init; }
    public float MoveDuration { get; init; } = 1;
    public float FadeDuration { get; init; } = 1;

    // The positions outside the screen and inside, relative to the centre of the parent.
    public int HiddenX { get; init; } = 220;
    public int VisibleX { get; init; }

    public virtual void MoveIn() => Move(VisibleX);
    public virtual void MoveOut() => Move(HiddenX);
    public virtual void FadeIn() => Fade(1);
    public virtual void FadeOut() => Fade(0);

    private void Move(float x)
    {
        moveTween?.Kill();
        var startX = Node.LocalPosition.X;
        moveTween = Node.TweenValue(startX, x, MoveDuration, currentX => Node.LocalPosition = (currentX, Node.LocalPosition.Y));
    }

    private void Fade(float alpha)
    {
        fadeTween?.Kill();
        fadeTween = Node.FadeTo(alpha, FadeDuration);
    }
}
