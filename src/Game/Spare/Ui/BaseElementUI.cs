namespace Quillet.Game;

/// <summary>A part of a screen that slides in from the side and back, or fades.</summary>
public class BaseElementUI : Component
{
    private Tween? moveTween;
    private Tween? fadeTween;

    public int type { get; init; }
    public float movedruTime { get; init; } = 1;
    public float fadedruTime { get; init; } = 1;

    // Places out of view and in view, from the middle of the parent.
    public int startPositionX { get; init; } = 220;
    public int endPositionX { get; init; }

    public virtual void MoveIn() => Move(endPositionX);
    public virtual void MoveOut() => Move(startPositionX);
    public virtual void FadeIn() => Fade(1);
    public virtual void FadeOut() => Fade(0);

    private void Move(float x)
    {
        moveTween?.Kill();
        var from = Node.LocalPosition.X;
        moveTween = Node.TweenValue(from, x, movedruTime, at => Node.LocalPosition = (at, Node.LocalPosition.Y));
    }

    private void Fade(float alpha)
    {
        fadeTween?.Kill();
        fadeTween = Node.FadeTo(alpha, fadedruTime);
    }
}
