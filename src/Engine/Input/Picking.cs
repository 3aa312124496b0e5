using System.Numerics;

namespace Quillet.Engine;

/// <summary>Finds what lies under a point of the screen, in the reverse of the order in which all is drawn.</summary>
public static class Picking
{
    /// <summary>The front-most node that takes the pointer there.</summary>
    public static Node? FrontMost(Vec2 screen)
    {
        var found = default(Node);
        var order = int.MinValue;
        foreach (var camera in Stage.Cameras)
        {
            if (camera.TouchThrough || (found is not null && camera.Order < order)) continue;
            var hit = In(camera, camera.FromScreen(screen));
            if (hit is null) continue;
            (found, order) = (hit, camera.Order);
        }
        return found;
    }

    /// <summary>A point of the screen around the node's pivot, as the camera that shows the node sees it.</summary>
    public static Vec2 ScreenToLocal(Node node, Vec2 screen) => node.ToLocal(CameraOf(node).FromScreen(screen));

    public static Vec2 LocalToScreen(Node node, Vec2 local) => CameraOf(node).ToScreen(node.ToWorld(local));

    private static Camera CameraOf(Node node)
    {
        foreach (var camera in Stage.Cameras)
            if (camera.Sees(node)) return camera;
        return Stage.UiCamera;
    }

    private static Node? In(Camera camera, Vec2 world)
    {
        var search = new Search(camera.LayerMask, world);
        search.Visit(Stage.World.Parent!, Matrix3x2.Identity, Vec2.Zero, Vec2.Half, 0, 0);
        return search.Found;
    }

    /// <summary>One walk through the tree. What is drawn later wins, so the last hit of the highest order is kept.</summary>
    private ref struct Search(uint layers, Vec2 world)
    {
        private int foundOrder = int.MinValue;
        public Node? Found { get; private set; }

        public void Visit(Node node, in Matrix3x2 parent, Vec2 parentSize, Vec2 parentPivot, int layer, int order)
        {
            if (!node.ActiveInHierarchy || node.TouchThrough) return;
            if (node.Layer >= 0) layer = node.Layer;
            if (node.Order != 0) order = node.Order;
            var size = node.Anchor.Min == node.Anchor.Max ? node.Size : parentSize * (node.Anchor.Max - node.Anchor.Min) + node.Size;
            var matrix = node.LocalMatrix(node.AnchorPoint(parentSize, parentPivot) + node.Position) * parent;

            var inside = false;
            if ((node.Touchable || node.Clip) && Matrix3x2.Invert(matrix, out var back))
                inside = node.ContainsPoint(Vector2.Transform(world, back), size);
            if (node.Touchable && inside && order >= foundOrder && (layers >> layer & 1) != 0) (Found, foundOrder) = (node, order);
            if (node.Clip && !inside) return;
            for (var i = 0; i < node.Children.Count; i++) Visit(node.Children[i], matrix, size, node.Pivot, layer, order);
        }
    }
}
