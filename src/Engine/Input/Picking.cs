using System.Numerics;

namespace Quillet.Engine;

/// <summary>Hit tests: finds the node at a position on the screen. Nodes that are drawn later are in front.</summary>
public static class Picking
{
    /// <summary>Returns the front-most touchable node at a position on the screen.</summary>
    public static Node? FindFrontMost(Vec2 screenPosition)
    {
        Node? found = null;
        var foundOrder = int.MinValue;
        foreach (var camera in Stage.Cameras)
        {
            var isBehindFound = found is not null && camera.DrawOrder < foundOrder;
            if (camera.IgnoresPointer || isBehindFound) continue;
            var hit = FindHit(camera, camera.FromScreen(screenPosition));
            if (hit is null) continue;
            found = hit;
            foundOrder = camera.DrawOrder;
        }
        return found;
    }

    /// <summary>Converts a position on the screen to one relative to the node's pivot.</summary>
    public static Vec2 ScreenToLocal(Node node, Vec2 screenPosition) => node.ToLocal(FindCamera(node).FromScreen(screenPosition));

    public static Vec2 LocalToScreen(Node node, Vec2 local) => FindCamera(node).ToScreen(node.ToWorld(local));

    private static Camera FindCamera(Node node)
    {
        foreach (var camera in Stage.Cameras)
            if (camera.Sees(node)) return camera;
        return Stage.UiCamera;
    }

    private static Node? FindHit(Camera camera, Vec2 world)
    {
        var search = new Search(camera.LayerMask, world);
        search.Visit(Stage.Root, new ParentState(Matrix3x2.Identity, Size: Vec2.Zero, Pivot: Vec2.Half, Layer: 0, DrawOrder: 0));
        return search.Found;
    }

    /// <summary>
    /// Searches the nodes in the order in which they are drawn. The last node at the position is in front, unless another one has a higher
    /// <see cref="Node.DrawOrder"/>.
    /// </summary>
    private ref struct Search(uint layerMask, Vec2 world)
    {
        private int foundOrder = int.MinValue;
        public Node? Found { get; private set; }

        public void Visit(Node node, in ParentState parent)
        {
            if (!node.ActiveInHierarchy || node.IgnoresPointer) return;
            // These values are calculated from those of the parent. Properties such as RealSize would walk up to the root for each node.
            var layer = node.Layer >= 0 ? node.Layer : parent.Layer;
            var order = node.DrawOrder != 0 ? node.DrawOrder : parent.DrawOrder;
            var size = node.GetRealSize(parent.Size);
            var matrix = node.GetLocalMatrix(node.GetAnchorPoint(parent.Size, parent.Pivot) + node.Position) * parent.Matrix;

            var isInside = (node.Touchable || node.ClipsChildren) && IsInside(node, matrix, size);
            var isOnVisibleLayer = (layerMask & (1u << layer)) != 0;
            if (node.Touchable && isInside && isOnVisibleLayer && order >= foundOrder)
            {
                Found = node;
                foundOrder = order;
            }
            if (node.ClipsChildren && !isInside) return;
            var state = new ParentState(matrix, size, node.Pivot, layer, order);
            for (var i = 0; i < node.Children.Count; i++) Visit(node.Children[i], state);
        }

        /// <summary>Whether a node contains the position of the search.</summary>
        private readonly bool IsInside(Node node, in Matrix3x2 matrix, Vec2 size) =>
            Matrix3x2.Invert(matrix, out var toLocal) && node.ContainsPoint(Vector2.Transform(world, toLocal), size);
    }

    /// <summary>What a node inherits from its parent.</summary>
    private readonly record struct ParentState(Matrix3x2 Matrix, Vec2 Size, Vec2 Pivot, int Layer, int DrawOrder);
}
