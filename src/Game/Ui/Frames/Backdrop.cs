namespace Quillet.Game;

/// <summary>
/// Darkens everything behind a dialog and blocks clicks on it: the scene, and the settings if they are open. The scene stays equally dark when several
/// dialogs are open or one replaces another.
/// </summary>
public sealed class Backdrop : Panel
{
    private const float FadeDuration = 0.16f;

    /// <summary>The backdrop of the dialog that was opened last.</summary>
    private static readonly PerStage<Backdrop?> FrontBackdrop = new();

    /// <summary>How dark the backdrop is: 0 is invisible, and 1 is the full alpha of <see cref="Node.Color"/>.</summary>
    private float darkness;

    private bool isOpen;

    /// <summary>The frame in which the backdrop was last deactivated.</summary>
    private long hideFrame;

    private Tween? fadeTween;

    /// <summary>Whether the backdrop is visible now, or was still visible earlier in this frame.</summary>
    private bool IsOrWasVisible => ActiveInHierarchy || hideFrame == Stage.Clock.Frame;

    public Backdrop()
    {
        Anchor = Anchor.Fill;
        Color = Theme.Dimmer;
        Touchable = true;
    }

    public void Darken()
    {
        // If another dialog is just closing, this backdrop starts with the darkness of the other one. The scene then stays equally dark.
        var previous = FrontBackdrop.Value.OrNull();
        if (previous is { isOpen: false, IsOrWasVisible: true }) darkness = Math.Max(darkness, previous.darkness);

        FrontBackdrop.Value = this;
        isOpen = true;
        FadeTo(1);
    }

    public void Lighten()
    {
        isOpen = false;
        FadeTo(0);
    }

    protected override void OnActiveChanged(bool isActive)
    {
        if (isActive) return;
        isOpen = false;
        hideFrame = Stage.Clock.Frame;
    }

    protected override void Draw(Painter painter, Vec2 size)
    {
        // The backdrop of the front dialog already darkens the scene. If this backdrop lies behind it and should be darker, it only adds the
        // difference. The transparencies of two layers are multiplied, so the missing one is a quotient.
        var ownTransparency = 1 - Color.A * darkness;
        var frontTransparency = 1 - Color.A * GetDarknessInFront();
        var missingAlpha = 1 - ownTransparency / frontTransparency;
        if (missingAlpha <= 0) return;
        painter.DrawRectangle(Rect, Color with { A = missingAlpha });
    }

    /// <summary>Returns the darkness of the backdrop that was opened last. Returns 0 if it is this one, or if it is hidden.</summary>
    private float GetDarknessInFront()
    {
        var front = FrontBackdrop.Value;
        if (front is null || front == this || !front.ActiveInHierarchy) return 0;
        return front.darkness;
    }

    private void FadeTo(float target)
    {
        fadeTween?.Kill();
        fadeTween = this.TweenValue(darkness, target, FadeDuration, value => darkness = value);
    }
}
