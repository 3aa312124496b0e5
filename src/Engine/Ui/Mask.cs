using System.Numerics;

namespace Quillet.Engine;

/// <summary>
/// Shows its children only inside a shape, such as a round portrait. The shape can also be a hole, outside which the children are shown. A tutorial
/// uses this to darken everything except what it explains. Up to four masks can be nested. The pointer ignores masks.
/// </summary>
public sealed class Mask : Node
{
    public Mask() { }
    public Mask(string name) : base(name) { }

    /// <summary>The picture whose opaque part is the shape of the mask. If null, the shape is a rectangle.</summary>
    public Picture? Picture { get; set; }

    /// <summary>Whether the children are only visible outside the shape, instead of inside.</summary>
    public bool IsHole { get; set; }

    /// <summary>The node over which the shape is stretched. If null, the shape has the size of the mask itself.</summary>
    public Node? Target { get; set; }

    /// <summary>How far the shape reaches beyond its rectangle on each side.</summary>
    public float Margin { get; set; }

    internal override int GetChildClipRegion(ClipRegions regions, int outer, in Matrix3x2 matrix, Vec2 size)
    {
        // The picture must stay loaded even while the target is hidden.
        Picture?.TryPrepare();
        if (Target is null) return regions.AddMask(outer, new(Picture, GetRect(size).Grow(Margin), matrix, IsHole));
        if (!Target.ActiveInHierarchy) return outer;
        return regions.AddMask(outer, new(Picture, Target.Rect.Grow(Margin), Target.WorldMatrix * regions.ViewMatrix, IsHole));
    }
}
