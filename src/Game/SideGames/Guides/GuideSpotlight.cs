namespace Quillet.Game.SideGames;

/// <summary>Darkens the page during a tutorial, except for a bright area around the node that the player has to tap.</summary>
internal sealed class GuideSpotlight
{
    /// <summary>
    /// The bright area starts large, and shrinks to the node. At the start, it extends beyond its final size by this many times its width.
    /// </summary>
    private const float ZoomStartMargin = 4.5f;

    private const float ZoomDuration = 0.5f;

    /// <summary>How much larger than the node the bright area is.</summary>
    private static readonly Vec2 SizeMargin = (12, 12);

    private readonly AreaButton area = new() { Name = "Mask" };

    /// <summary>Covers the page with a dark colour, and has a hole at the bright area.</summary>
    public Mask Dimmer { get; } = new()
    {
        Name = "Hole", Anchor = Anchor.Fill, Children = [new Panel("Dark") { Anchor = Anchor.Fill, Color = Theme.Dimmer }],
    };

    /// <summary>The bright area. If the tutorial points to no node, it covers the whole page, so that the player can tap anywhere.</summary>
    public Button Area => area;

    public void Show(TileGameGuideStepData step)
    {
        Dimmer.Active = !step.IsDrag;
        area.IgnoresPointer = step.IsDrag;
        if (step.Target is null) DarkenWholePage();
        else
        {
            UpdateLayoutsAbove(step.Target);
            Dimmer.IsHole = true;
            Dimmer.Target = area;
            area.Anchor = Anchor.Center;
            FollowTarget(step);
        }
    }

    /// <summary>Called every frame. Moves the bright area to the node, and gives it the node's size.</summary>
    public void FollowTarget(TileGameGuideStepData? step)
    {
        if (step is not { Target: { ActiveInHierarchy: true } target }) return;
        (Dimmer.Picture, area.Size, area.Scale) = GetShape(target, step);
        area.Scale /= area.CurrentPressScale;
        area.WorldPosition = target.ToWorld(target.Rect.Center);
    }

    /// <summary>Shrinks the bright area until it only surrounds the node. Clicks are ignored during this animation.</summary>
    public IEnumerator<Wait> ZoomIn()
    {
        using var pointerLock = Stage.Input.LockPointer("a guide points at something");
        area.Parent!.TweenValue(ZoomStartMargin * area.Width, 0, ZoomDuration, margin => Dimmer.Margin = margin);
        yield return Wait.Seconds(ZoomDuration);
    }

    private void DarkenWholePage()
    {
        Dimmer.IsHole = false;
        Dimmer.Target = null;
        Dimmer.Picture = null;
        area.Anchor = Anchor.Fill;
        area.Position = Vec2.Zero;
        area.Size = Vec2.Zero;
        area.Scale = Vec2.One;
    }

    /// <summary>Updates the layouts that contain a node. On a page that has just opened, the node isn't at its final position yet.</summary>
    private static void UpdateLayoutsAbove(Node target)
    {
        for (var ancestor = target; ancestor is not null; ancestor = ancestor.Parent)
            if (ancestor is Layout layout) layout.UpdateLayout();
    }

    /// <summary>
    /// Returns the shape, the size and the scale of the bright area. Usually, they are those of the node inside it. The scale is separate from the
    /// size, so that the corners of the area are scaled like those of the node.
    /// </summary>
    private (Picture Shape, Vec2 Size, Vec2 Scale) GetShape(Node target, TileGameGuideStepData step)
    {
        if (step is { MaskShape: { } ownShape, MaskSize: { } ownSize }) return (ownShape, ownSize, Vec2.One);
        var scale = target.WorldScale / area.Parent!.WorldScale;
        var shape = step.MaskShape ?? (target as Panel)?.Picture;
        if (shape is not null) return (shape, target.RealSize + SizeMargin, scale);
        return ("ui/letter-back", step.MaskSize ?? target.RealSize * scale, Vec2.One);
    }

    /// <summary>
    /// A button changes its scale while it is pressed. This one reveals that scale, so that the tutorial can keep the bright area at the same size.
    /// </summary>
    private sealed class AreaButton : Button
    {
        public float CurrentPressScale => PressScale;
    }
}
