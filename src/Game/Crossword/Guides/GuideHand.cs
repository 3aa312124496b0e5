namespace Quillet.Game;

/// <summary>A hand that shows what to do. It stands at the tip of its finger.</summary>
public sealed class GuideHand : Panel
{
    public GuideHand()
    {
        (Name, Picture, Size, Pivot, Rotation, Alpha) = ("Hand", "ui/icon-hand", (150, 150), (0.39f, 0.9f), 24, 0);
        TouchThrough = true;
    }

    /// <summary>Taps there again and again.</summary>
    public void TapOn(Node target)
    {
        WorldPosition = target.ToWorld(target.Rect.Center);
        Scale = (1.25f, 1.25f);
        this.FadeTo(1, 0.3f);
        new Sequence(this)
            .Append(this.ScaleTo(1, 0.35f).Ease(Ease.QuadIn))
            .Append(this.ScaleTo(1.25f, 0.45f).Ease(Ease.QuadOut))
            .Pause(0.2f)
            .Loop();
    }
}
