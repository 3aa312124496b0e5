namespace Quillet.Game.SideGames;

// Darkens the page, except for a bright area around the node that the player has to tap.
public partial class UITileGameGuide
{
    /// <summary>
    /// The bright area around a node starts large, and shrinks to the node. At the start, it extends beyond its final size by this many times its
    /// width.
    /// </summary>
    private const float ZoomStartMargin = 4.5f;

    private const float ZoomDuration = 0.5f;

    /// <summary>The tutorial shows a bright area around the node that the player has to tap. The area is larger than the node by this size.</summary>
    private static readonly Vec2 SpotlightMargin = (12, 12);

    /// <summary>The bright area around the node that the player has to tap.</summary>
    private readonly SpotlightButton spotlight = new() { Name = "Mask" };

    /// <summary>Darkens the whole page, except for the area around the node that the player has to tap.</summary>
    private readonly Mask dimmerMask = new()
    {
        Name = "Hole", Anchor = Anchor.Fill, Children = [new Panel("Dark") { Anchor = Anchor.Fill, Color = Theme.Dimmer }],
    };

    private void ShowSpotlight(TileGameGuideStepData step)
    {
        dimmerMask.Active = !step.IsDrag;
        spotlight.IgnoresPointer = step.IsDrag;
        if (step.Target is not null)
        {
            UpdateLayoutsAbove(step.Target);
            dimmerMask.IsHole = true;
            dimmerMask.Target = spotlight;
            spotlight.Anchor = Anchor.Center;
            UpdateSpotlight();
        }
        else
        {
            // Darken the whole page. The spotlight button fills the page, so that the player can tap anywhere to continue.
            dimmerMask.IsHole = false;
            dimmerMask.Target = null;
            dimmerMask.Picture = null;
            spotlight.Anchor = Anchor.Fill;
            spotlight.Position = Vec2.Zero;
            spotlight.Size = Vec2.Zero;
            spotlight.Scale = Vec2.One;
        }
    }

    /// <summary>
    /// Updates the layouts that contain the node to which the tutorial points. On a page that has just opened, the node isn't at its final position
    /// yet.
    /// </summary>
    private static void UpdateLayoutsAbove(Node target)
    {
        for (var ancestor = target; ancestor is not null; ancestor = ancestor.Parent)
            if (ancestor is Layout layout) layout.UpdateLayout();
    }

    private void UpdateSpotlight()
    {
        if (guideSteps.ElementAtOrDefault(curStep) is not { Target: { ActiveInHierarchy: true } target } step) return;
        (dimmerMask.Picture, spotlight.Size, spotlight.Scale) = GetSpotlightShape(target, step);
        spotlight.Scale /= spotlight.CurrentPressScale;
        spotlight.WorldPosition = target.ToWorld(target.Rect.Center);
    }

    /// <summary>
    /// Returns the shape, the size and the scale of the bright area. Usually, they are those of the node inside it. The scale is separate from the
    /// size, so that the corners of the area are scaled like those of the node.
    /// </summary>
    private (Picture Shape, Vec2 Size, Vec2 Scale) GetSpotlightShape(Node target, TileGameGuideStepData step)
    {
        var shape = step.MaskShape ?? (target as Panel)?.Picture;
        var scale = target.WorldScale / WorldScale;
        var hasOwnSize = shape is null || (step.MaskShape is not null && step.MaskSize is not null);
        if (hasOwnSize) return (shape ?? "ui/letter-back", step.MaskSize ?? target.RealSize * scale, Vec2.One);
        return (shape!, target.RealSize + SpotlightMargin, scale);
    }

    /// <summary>
    /// Shrinks the bright area until it only surrounds the node that the player has to tap. Clicks are ignored during this animation.
    /// </summary>
    private IEnumerator<Wait> AnimateSpotlight()
    {
        using var pointerLock = Stage.Input.LockPointer("a guide points at something");
        this.TweenValue(ZoomStartMargin * spotlight.Width, 0, ZoomDuration, value => dimmerMask.Margin = value);
        yield return Wait.Seconds(ZoomDuration);
    }

    /// <summary>
    /// A button changes its scale while it is pressed. This one reveals that scale, so that the tutorial can keep the bright area at the same size.
    /// </summary>
    private sealed class SpotlightButton : Button
    {
        public float CurrentPressScale => PressScale;
    }
}
