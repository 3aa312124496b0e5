using System.Numerics;

namespace Quillet.Engine;

/// <summary>Hit tests: finds the node at a position on the screen. Nodes that are drawn later are in front.</summary>
public static class Picking
{
    /// <summary>Returns the front-most touchable node at a position on the screen. Nodes that are only drawn may cover it.</summary>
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
        search.Visit(Stage.Root, NodePlace.CreateOutermost(Matrix3x2.Identity));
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

        public void Visit(Node node, in NodePlace parent)
        {
            if (!node.ActiveInHierarchy || node.IgnoresPointer) return;
            var place = parent.GetChildPlace(node);
            var isHit = (node.Touchable || node.ClipsChildren) && ContainsPosition(node, place);
            if (node.Touchable && isHit && place.IsOnLayer(layerMask) && place.DrawOrder >= foundOrder)
            {
                Found = node;
                foundOrder = place.DrawOrder;
            }
            if (node.ClipsChildren && !isHit) return;
            for (var i = 0; i < node.Children.Count; i++) Visit(node.Children[i], place);
        }

        /// <summary>Whether a node contains the position of the search.</summary>
        private readonly bool ContainsPosition(Node node, in NodePlace place) =>
            Matrix3x2.Invert(place.Matrix, out var toLocal) && node.ContainsPoint(Vector2.Transform(world, toLocal), place.Size);
    }
}
