namespace Quillet.Game;

/// <summary>A hand that shows what to do. It stands at the tip of its finger.</summary>
public sealed class GuideHand : Panel
{
    /// <summary>So turned it comes from the right, or from the left.</summary>
    private const float FromRight = 67, FromLeft = 237;

    private Node? tapped;

    public GuideHand()
    {
        (Name, Picture, Size, Pivot, Rotation, Alpha) = ("Hand", "ui/icon-hand", (150, 150), (0.39f, 0.9f), 24, 0);
        TouchThrough = true;
        AddComponent(new LateUpdateCallback(Follow));
    }

    /// <summary>Taps there again and again, from the side where there is room: what is written there stays to be read.</summary>
    public void TapOn(Node target)
    {
        tapped = target;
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
        if (tapped is not { ActiveInHierarchy: true } target) return;
        var (middle, rect) = (target.ToWorld(target.Rect.Center), target.Rect);
        var side = Stage.UiCamera.ToScreen(middle).X < Stage.Screen.Size.X / 2 ? 1 : -1;
        WorldPosition = target.ToWorld(rect.Center + (side * rect.Width * 0.3f, rect.Height * 0.1f));
        Rotation = side > 0 ? FromRight : FromLeft;
    }
}
