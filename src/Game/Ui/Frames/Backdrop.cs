namespace Quillet.Game;

/// <summary>
/// Darkens what lies behind a dialog and keeps the pointer from it. Where dialogs lie over each other or take turns, the
/// scene below stays evenly dark.
/// </summary>
public sealed class Backdrop : Panel
{
    private const float Seconds = 0.16f;

    /// <summary>The one that was opened last.</summary>
    private static readonly PerStage<Backdrop?> last = new();

    private float share;
    private bool opened;
    private long leftAt;
    private Tween? fading;

    public Backdrop() => (Anchor, Color, Touchable) = (Anchor.Fill, Theme.Dimmer, true);

    public void Darken()
    {
        // It goes on from where one left off that closes or was hidden in this moment.
        if (last.Value is { opened: false } front && front.Exists() && (front.ActiveInHierarchy || front.leftAt == Stage.Clock.Frame)) share = Math.Max(share, front.share);
        (last.Value, opened) = (this, true);
        Fade(1);
    }

    public void Lighten()
    {
        opened = false;
        Fade(0);
    }

    protected override void OnActiveChanged(bool alive)
    {
        if (alive) return;
        (opened, leftAt) = (false, Stage.Clock.Frame);
    }

    protected override void Draw(Painter to, Vec2 size)
    {
        var full = Color;
        // The others leave to the front-most what it already darkens.
        var over = last.Value is { ActiveInHierarchy: true } front && front != this ? front.share : 0;
        var alpha = 1 - (1 - full.A * share) / (1 - full.A * over);
        if (alpha > 0)
        {
            Color = full with { A = alpha };
            base.Draw(to, size);
        }
        Color = full;
    }

    private void Fade(float aim)
    {
        fading?.Kill();
        fading = this.TweenValue(share, aim, Seconds, value => share = value);
    }
}
