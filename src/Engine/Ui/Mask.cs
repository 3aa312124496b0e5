using System.Numerics;

namespace Quillet.Engine;

/// <summary>
/// Shows its children only inside a shape, or only outside it if the shape is a hole: for round portraits, or for a dimmer that leaves out
/// what a tutorial points at. Up to four masks can be nested. The pointer ignores masks.
/// </summary>
public sealed class Mask : Node
{
    public Mask() { }
    public Mask(string name) : base(name) { }

    /// <summary>The picture whose alpha is the shape. It is stretched over the rectangle; null for the plain rectangle.</summary>
    public Picture? Picture { get; set; }

    /// <summary>Whether the children are shown outside the shape instead of inside.</summary>
    public bool IsHole { get; set; }

    /// <summary>The node whose rectangle the shape fills; null for the mask's own rectangle.</summary>
    public Node? Target { get; set; }

    /// <summary>How far the shape extends beyond that rectangle on each side.</summary>
    public float Margin { get; set; }

    internal override int GetChildClipRegion(ClipRegions regions, int outer, in Matrix3x2 matrix, Vec2 size)
    {
        // Loads the picture, or keeps it loaded, even while the target is hidden.
        Picture?.TryPrepare();
        if (Target is null) return regions.AddMask(outer, new(Picture, GetRect(size).Grow(Margin), matrix, IsHole));
        if (!Target.ActiveInHierarchy) return outer;
        return regions.AddMask(outer, new(Picture, Target.Rect.Grow(Margin), Target.WorldMatrix * regions.ViewMatrix, IsHole));
    }
}
