using System.Numerics;

namespace Quillet.Engine;

/// <summary>Hit tests: finds the node at a position on the screen. Nodes that are drawn later are in front.</summary>
public static class Picking
{
    /// <summary>Returns the front-most touchable node at a position on the screen.</summary>
    public static Node? FindFrontMost(Vec2 screen)
    {
        Node? found = null;
        var foundOrder = int.MinValue;
        foreach (var camera in Stage.Cameras)
        {
            var isBehindFound = found is not null && camera.DrawOrder < foundOrder;
            if (camera.IgnoresPointer || isBehindFound) continue;
            var hit = FindHit(camera, camera.FromScreen(screen));
            if (hit is null) continue;
            found = hit;
            foundOrder = camera.DrawOrder;
        }
        return found;
    }

    /// <summary>Converts a position on the screen to one relative to the node's pivot.</summary>
    public static Vec2 ScreenToLocal(Node node, Vec2 screen) => node.ToLocal(FindCamera(node).FromScreen(screen));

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
        search.Visit(Stage.World.Parent!, Matrix3x2.Identity, Vec2.Zero, Vec2.Half, layer: 0, order: 0);
        return search.Found;
    }

    /// <summary>Walks through the tree in the order in which it is drawn, and keeps the last hit of the highest <see cref="Node.DrawOrder"/>.</summary>
    private ref struct Search(uint layerMask, Vec2 world)
    {
        private int foundOrder = int.MinValue;
        public Node? Found { get; private set; }

        /// <param name="layer">The layer that the node inherits.</param>
        /// <param name="order">The order that the node inherits.</param>
        public void Visit(Node node, in Matrix3x2 parentMatrix, Vec2 parentSize, Vec2 parentPivot, int layer, int order)
        {
            if (!node.ActiveInHierarchy || node.IgnoresPointer) return;
            // Passed down instead of reading RealSize, WorldMatrix and RealLayer, which would walk up to the root for each node.
            if (node.Layer >= 0) layer = node.Layer;
            if (node.DrawOrder != 0) order = node.DrawOrder;
            var isStretched = node.Anchor.Min != node.Anchor.Max;
            var size = isStretched ? parentSize * (node.Anchor.Max - node.Anchor.Min) + node.Size : node.Size;
            var matrix = node.GetLocalMatrix(node.GetAnchorPoint(parentSize, parentPivot) + node.Position) * parentMatrix;

            var isInside = false;
            if ((node.Touchable || node.ClipsChildren) && Matrix3x2.Invert(matrix, out var toLocal))
                isInside = node.ContainsPoint(Vector2.Transform(world, toLocal), size);
            var isOnVisibleLayer = (layerMask & (1u << layer)) != 0;
            if (node.Touchable && isInside && isOnVisibleLayer && order >= foundOrder)
            {
                Found = node;
                foundOrder = order;
            }
            if (node.ClipsChildren && !isInside) return;
            for (var i = 0; i < node.Children.Count; i++) Visit(node.Children[i], matrix, size, node.Pivot, layer, order);
        }
    }
}
