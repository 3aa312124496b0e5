namespace Quillet.Game;

/// <summary>Darkens a play screen but for what a lesson points at, and keeps the pointer from the rest.</summary>
public sealed class Spotlight : Node
{
    private const float Seconds = 0.2f;

    private IReadOnlyList<Hole> holes = [];
    private Tween? fading;

    public Spotlight() => (Anchor, Touchable, TouchThrough, Active) = (Anchor.Fill, true, true, false);

    /// <summary>While it is on, nothing below can be used but what was left open.</summary>
    public bool IsOn { get; private set; }

    /// <param name="holes">Up to four.</param>
    public void Show(params IReadOnlyList<Hole> holes)
    {
        this.holes = holes;
        DestroyChildrenNow();
        Node dark = new Panel("Dark") { Anchor = Anchor.Fill, Color = Theme.Dimmer };
        foreach (var hole in holes)
        {
            if (hole.Shape is null) continue;
            dark = new Mask
            {
                Hole = true, Target = hole.Target, Margin = hole.Margin, Picture = hole.Shape, Anchor = Anchor.Fill,
                Children = [dark],
            };
        }
        Add(dark);
        if (!IsOn) Alpha = Active ? Alpha : 0;
        (IsOn, TouchThrough, Active) = (true, false, true);
        Fade(1);
    }

    public void Hide()
    {
        if (!IsOn) return;
        (IsOn, TouchThrough) = (false, true);
        Fade(0).Then(() => Active = false);
    }

    protected override bool ContainsPoint(Vec2 local, Vec2 size)
    {
        var at = ToWorld(local);
        foreach (var hole in holes)
            if (hole.IsInteractable && hole.Target.ActiveInHierarchy && hole.Target.Rect.Grow(hole.Margin).Contains(hole.Target.ToLocal(at))) return false;
        return base.ContainsPoint(local, size);
    }

    private Tween Fade(float alpha)
    {
        fading?.Kill();
        return fading = this.FadeTo(alpha, Seconds);
    }
}

/// <summary>A light place around a node, wherever that goes.</summary>
/// <param name="Shape">None where something else lights it, such as a <see cref="HighlightCopy"/>.</param>
/// <param name="IsInteractable">Whether what is there can be used.</param>
public sealed record Hole(Node Target, Picture? Shape = null, float Margin = 0, bool IsInteractable = false);
