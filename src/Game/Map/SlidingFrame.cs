namespace Quillet.Game;

/// <summary>The frame in which a panel of the <see cref="MapSidebar"/> slides in from the left edge of the screen.</summary>
public sealed class SlidingFrame : Node
{
    public const float HideDuration = 0.3f;

    private const float ShowDuration = 0.5f;

    /// <summary>The time at which the frame began to slide in, measured by the clock's real time.</summary>
    private double showStart;

    public SlidingFrame() : base("SlideCase") => Anchor = Anchor.Fill;

    public bool IsSlidingIn => Stage.Clock.RealTime - showStart < ShowDuration;

    /// <summary>The position from which the frame slides in: just left of the screen, in canvas units.</summary>
    private static float HiddenX => -Stage.Screen.Size.X / Stage.Screen.Size.Y * Canvas.WordGameSize.Y;

    public void SlideIn()
    {
        showStart = Stage.Clock.RealTime;
        Interactable = true;
        this.KillTweens();
        X = HiddenX;
        this.MoveTo(Vec2.Zero, ShowDuration).Ease(Ease.CubicOut);
    }

    public void SlideOut()
    {
        Interactable = false;
        this.KillTweens();
        this.MoveTo((HiddenX, 0), HideDuration).Ease(Ease.CubicIn);
    }
}
