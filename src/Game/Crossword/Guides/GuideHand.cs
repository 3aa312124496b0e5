namespace Quillet.Game;

/// <summary>A hand that shows where to tap or swipe. Its position is the tip of the finger.</summary>
public sealed class GuideHand : Panel
{
    // The hand's rotation in degrees, by the side from which it comes.
    private const float RotationFromRight = 67;
    private const float RotationFromLeft = 237;

    private Node? target;

    public GuideHand()
    {
        Name = "Hand";
        Picture = "ui/icon-hand";
        Size = (150, 150);
        Pivot = (0.39f, 0.9f);
        Rotation = 24;
        Alpha = 0;
        IgnoresPointer = true;
        AddComponent(new LateUpdateCallback(Follow));
    }

    /// <summary>
    /// Lets the hand tap on a node repeatedly. The hand comes from the side with more room, and follows the node. The finger lies on the node beside its
    /// centre, so it can hide the text of a small one.
    /// </summary>
    public void TapOn(Node target)
    {
        this.target = target;
        this.KillTweens();
        Follow();
        Scale = (1.25f, 1.25f);
        this.FadeTo(1, 0.3f);
        new Sequence(this)
            .Append(this.ScaleTo(1, 0.35f).Ease(Ease.QuadIn))
            .Append(this.ScaleTo(1.25f, 0.45f).Ease(Ease.QuadOut))
            .AppendInterval(0.2f)
            .Loop();
    }

    private void Follow()
    {
        if (target is not { ActiveInHierarchy: true }) return;
        var rect = target.Rect;
        var screenPosition = Stage.UiCamera.ToScreen(target.ToWorld(rect.Center));
        var isInLeftHalf = screenPosition.X < Stage.Screen.Size.X / 2;
        var direction = isInLeftHalf ? 1 : -1;
        WorldPosition = target.ToWorld(rect.Center + (direction * rect.Width * 0.3f, rect.Height * 0.1f));
        Rotation = isInLeftHalf ? RotationFromRight : RotationFromLeft;
    }
}
