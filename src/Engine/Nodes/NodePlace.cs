using System.Numerics;

namespace Quillet.Engine;

/// <summary>
/// Where a node appears, and the layer and draw order that it has or inherits. Drawing and hit tests visit the tree from the root down, and calculate
/// each place from that of the parent. This is faster than properties such as <see cref="Node.RealSize"/>, which ask all nodes above.
/// </summary>
/// <param name="Matrix">Converts the node's coordinates to world coordinates, or to pixels for drawing.</param>
/// <param name="Size">The node's <see cref="Node.RealSize"/>.</param>
internal readonly record struct NodePlace(Matrix3x2 Matrix, Vec2 Size, Vec2 Pivot, int Layer, int DrawOrder)
{
    /// <summary>Returns the place that counts as the parent of <see cref="Stage.Root"/>.</summary>
    /// <param name="matrix">The identity matrix for places in world coordinates, or a camera's matrix for places in pixels.</param>
    public static NodePlace CreateOutermost(in Matrix3x2 matrix) => new(matrix, Size: Vec2.Zero, Pivot: Vec2.Half, Layer: 0, DrawOrder: 0);

    public NodePlace GetChildPlace(Node child) => new(
        child.GetLocalMatrix(child.GetAnchorPoint(Size, Pivot) + child.Position) * Matrix,
        child.GetRealSize(Size),
        child.Pivot,
        child.Layer >= 0 ? child.Layer : Layer,
        child.DrawOrder != 0 ? child.DrawOrder : DrawOrder);

    public bool IsOnLayer(uint layerMask) => (layerMask & (1u << Layer)) != 0;
}
