using System.Numerics;

namespace Quillet.Engine;

/// <summary>
/// The clip regions of a frame. A clip region limits drawing to a rectangle and, optionally, to the shape of a mask. Each region has an index and lies
/// inside an outer region, whose masks apply to it too. Region 0 is the whole screen.
/// </summary>
internal sealed class ClipRegions
{
    /// <summary>Stands for the index of a region if no mask applies.</summary>
    public const int NoMask = -1;

    private readonly List<Region> regions = [];

    /// <summary>Converts world coordinates to pixels for the current camera.</summary>
    public Matrix3x2 ViewMatrix { get; set; }

    public Region this[int region] => regions[region];
    public Rect GetBounds(int region) => regions[region].Bounds;

    /// <summary>Removes all regions except the whole screen.</summary>
    public void Clear()
    {
        regions.Clear();
        regions.Add(new Region(new(Vec2.Zero, Stage.Screen.Size), InnermostMask: NoMask, OuterMask: NoMask, Shape: default));
    }

    /// <summary>Adds a rectangular region and returns its index.</summary>
    /// <param name="matrix">Converts the rectangle's coordinates to pixels.</param>
    public int AddRectangle(int outer, in Rect rect, in Matrix3x2 matrix)
    {
        // The GPU's scissor rectangle can't be rotated, so a rotated region needs a mask.
        var isRotated = matrix.M12 != 0 || matrix.M21 != 0;
        if (isRotated) return AddMask(outer, new Shape(picture: null, rect, matrix, isHole: false));
        return Add(outer, GetTransformedBounds(rect, matrix), regions[outer].InnermostMask, shape: default);
    }

    /// <summary>Adds a region with a mask and returns its index.</summary>
    public int AddMask(int outer, in Shape shape)
    {
        var bounds = shape.IsHole ? regions[outer].Bounds : shape.Bounds;
        var newIndex = regions.Count;
        return Add(outer, bounds, innermostMask: newIndex, shape);
    }

    private int Add(int outer, in Rect rect, int innermostMask, in Shape shape)
    {
        var limits = regions[outer].Bounds;
        var left = Math.Max(limits.X, MathF.Round(rect.X));
        var bottom = Math.Max(limits.Y, MathF.Round(rect.Y));
        var right = Math.Min(limits.X + limits.Width, MathF.Round(rect.X + rect.Width));
        var top = Math.Min(limits.Y + limits.Height, MathF.Round(rect.Y + rect.Height));
        var bounds = new Rect(left, bottom, Math.Max(right - left, 0), Math.Max(top - bottom, 0));
        regions.Add(new Region(bounds, innermostMask, OuterMask: regions[outer].InnermostMask, shape));
        return regions.Count - 1;
    }

    /// <summary>Returns the smallest upright rectangle that contains a rotated or scaled one.</summary>
    private static Rect GetTransformedBounds(in Rect rect, in Matrix3x2 matrix)
    {
        Vec2 center = Vector2.Transform(rect.Center, matrix);
        var width = MathF.Abs(matrix.M11) * rect.Width + MathF.Abs(matrix.M21) * rect.Height;
        var height = MathF.Abs(matrix.M12) * rect.Width + MathF.Abs(matrix.M22) * rect.Height;
        var size = new Vec2(width, height);
        return new(center - size / 2, size);
    }

    /// <summary>
    /// A clip region. Masks are referred to by the index of their region. The masks that apply to a region are found from the inside out: first its
    /// <c>InnermostMask</c>, then the <c>OuterMask</c> of that region, and so on.
    /// </summary>
    /// <param name="Bounds">The rectangle in pixels outside which nothing is drawn.</param>
    /// <param name="InnermostMask">The region's own mask, or else the closest one around it.</param>
    /// <param name="OuterMask">The closest mask around the region, not counting its own.</param>
    /// <param name="Shape">The shape of the region's own mask, if it has one.</param>
    internal readonly record struct Region(Rect Bounds, int InnermostMask, int OuterMask, Shape Shape);

    /// <summary>The shape of a mask: the opaque part of a picture, or a whole rectangle if there is no picture.</summary>
    internal readonly struct Shape(Picture? picture, Rect rect, Matrix3x2 matrix, bool isHole)
    {
        public Picture? Picture => picture;
        public Rect Rect => rect;

        /// <summary>Converts the rectangle's coordinates to pixels.</summary>
        public Matrix3x2 Matrix => matrix;

        /// <summary>Whether the mask hides what is inside the shape instead of what is outside.</summary>
        public bool IsHole => isHole;

        public Rect Bounds => GetTransformedBounds(rect, matrix);
    }
}
