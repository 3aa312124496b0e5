namespace Quillet.Game;

/// <summary>Darkens the scene during a tutorial and blocks all input, except in holes around certain nodes.</summary>
public sealed class Spotlight : Node
{
    private const float FadeDuration = 0.2f;

    private IReadOnlyList<SpotlightHole> holes = [];
    private Tween? fadeTween;

    public Spotlight()
    {
        Anchor = Anchor.Fill;
        Touchable = true;
        IgnoresPointer = true;
        Active = false;
    }

    /// <summary>Whether the scene is darkened and its input blocked.</summary>
    public bool IsOn { get; private set; }

    /// <summary>Darkens the scene, except for the holes.</summary>
    /// <param name="holes">The holes in the dark layer, at most four.</param>
    public void Show(params IReadOnlyList<SpotlightHole> holes)
    {
        this.holes = holes;
        DestroyChildrenNow();
        // Each mask cuts one hole into the nodes inside it, so the masks are nested.
        Node darkLayer = new Panel("Dark") { Anchor = Anchor.Fill, Color = Theme.Dimmer };
        foreach (var hole in holes)
        {
            if (hole.Shape is null) continue;
            darkLayer = new Mask
            {
                IsHole = true, Target = hole.Target, Margin = hole.Margin, Picture = hole.Shape, Anchor = Anchor.Fill,
                Children = [darkLayer],
            };
        }
        Add(darkLayer);
        // If the layer is still fading out, it fades in again from its current opacity.
        if (!IsOn && !Active) Alpha = 0;
        IsOn = true;
        IgnoresPointer = false;
        Active = true;
        Fade(1);
    }

    public void Hide()
    {
        if (!IsOn) return;
        IsOn = false;
        IgnoresPointer = true;
        Fade(0).Then(() => Active = false);
    }

    protected override bool ContainsPoint(Vec2 point, Vec2 size)
    {
        var worldPosition = ToWorld(point);
        foreach (var hole in holes)
        {
            if (!hole.IsInteractable || !hole.Target.ActiveInHierarchy) continue;
            if (hole.Target.Rect.Grow(hole.Margin).Contains(hole.Target.ToLocal(worldPosition))) return false;
        }
        return base.ContainsPoint(point, size);
    }

    private Tween Fade(float alpha)
    {
        fadeTween?.Kill();
        fadeTween = this.FadeTo(alpha, FadeDuration);
        return fadeTween;
    }
}

/// <summary>A hole in the dark layer around a node. The hole follows when the node moves.</summary>
/// <param name="Shape">The picture whose shape is cut out. Null if the node is visible without a hole, for example through a
/// <see cref="HighlightCopy"/>.</param>
/// <param name="IsInteractable">Whether the player can use the node.</param>
public sealed record SpotlightHole(Node Target, Picture? Shape = null, float Margin = 0, bool IsInteractable = false);
