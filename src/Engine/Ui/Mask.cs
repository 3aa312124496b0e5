using System.Numerics;

namespace Quillet.Engine;

/// <summary>
/// Shows what lies below it only where a shape is, or, as a hole, only where it isn't: round portraits, a dimmer
/// that leaves out what a lesson points at. Up to four masks can lie in each other. The pointer ignores them.
/// </summary>
public sealed class Mask : Node
{
    public Mask() { }
    public Mask(string name) : base(name) { }

    /// <summary>Whose alpha is the shape, stretched as in a panel; null for a plain rectangle.</summary>
    public Picture? Picture { get; set; }
    public bool Hole { get; set; }

    /// <summary>The node whose rectangle the shape fills; null for the mask's own.</summary>
    public Node? Target { get; set; }
    /// <summary>By how much the shape is larger than that rectangle on every side.</summary>
    public float Margin { get; set; }

    internal override int ClipChildren(ClipRegions regions, int outer, in Matrix3x2 matrix, Vec2 size)
    {
        Picture?.TryUse();
        if (Target is null) return regions.AddMask(outer, new(Picture, GetRect(size).Grow(Margin), matrix, Hole));
        return Target.ActiveInHierarchy ? regions.AddMask(outer, new(Picture, Target.Rect.Grow(Margin), Target.WorldMatrix * regions.View, Hole)) : outer;
    }
}
