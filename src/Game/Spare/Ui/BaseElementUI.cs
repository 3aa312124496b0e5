namespace Quillet.Game;

/// <summary>A part of the user interface that can slide in and out at the side of the screen, or fade.</summary>
public class BaseElementUI : Component
{
    private Tween? moveTween;
    private Tween? fadeTween;

    public int type { get; init; }
    public float movedruTime { get; init; } = 1;
    public float fadedruTime { get; init; } = 1;

    // The positions outside the screen and inside, relative to the centre of the parent.
    public int startPositionX { get; init; } = 220;
    public int endPositionX { get; init; }

    public virtual void MoveIn() => Move(endPositionX);
    public virtual void MoveOut() => Move(startPositionX);
    public virtual void FadeIn() => Fade(1);
    public virtual void FadeOut() => Fade(0);

    private void Move(float x)
    {
        moveTween?.Kill();
        var startX = Node.LocalPosition.X;
        moveTween = Node.TweenValue(startX, x, movedruTime, currentX => Node.LocalPosition = (currentX, Node.LocalPosition.Y));
    }

    private void Fade(float alpha)
    {
        fadeTween?.Kill();
        fadeTween = Node.FadeTo(alpha, fadedruTime);
    }
}
