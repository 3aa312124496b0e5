namespace Quillet.Game;

/// <summary>Helpers for adding nodes to others, and for their layout.</summary>
public static class UGUIUtility
{
    /// <summary>Adds an empty node in the centre of its parent.</summary>
    public static Node AddChild(Node? parent) => AddChild(parent, new Node());

    /// <summary>Adds a node with a component, and with the component's name.</summary>
    public static T AddChild<T>(Node? parent) where T : Component, new() => AddChild(parent, new Node(typeof(T).Name)).Add<T>();

    /// <param name="parent">If null, the node is added to the root of the world.</param>
    public static Node AddChild(Node? parent, Node child)
    {
        SetParent(child, parent ?? Stage.World);
        return child;
    }

    /// <summary>Destroys all children immediately.</summary>
    public static void DestroyChildren(Node? parent)
    {
        for (var i = parent?.Children.Count - 1 ?? -1; i >= 0; i--) parent!.Children[i].DestroyNow();
    }

    /// <summary>Moves a node to another parent. Its position, rotation and scale are reset unless they should be kept.</summary>
    public static void SetParent(Node node, Node parent, bool keepPosition = false, bool keepRotation = false, bool keepScale = false)
    {
        node.SetParent(parent, keepWorldPosition: false);
        if (!keepPosition) node.LocalPosition = Vec2.Zero;
        if (!keepRotation) node.Rotation = 0;
        if (!keepScale) node.Scale = Vec2.One;
    }

    /// <param name="siblingIndex">The index among the siblings. <see cref="int.MinValue"/> means the last one, <see cref="int.MaxValue"/> the first.</param>
    public static void SetParent(Node node, Node parent, int siblingIndex)
    {
        SetParent(node, parent);
        node.Index = siblingIndex switch { int.MinValue => int.MaxValue, int.MaxValue => 0, _ => siblingIndex };
    }

    /// <summary>Moves a node to another parent and to a local position.</summary>
    public static void SetParent(Node node, Node parent, Vec2 position, float rotation = 0, Vec2? scale = null, int siblingIndex = int.MinValue)
    {
        SetParent(node, parent, siblingIndex);
        node.LocalPosition = position;
        node.Rotation = rotation;
        node.Scale = scale ?? Vec2.One;
    }

    public static Vec2 Multiply(Vec2 vector, Vec2 factors) => vector * factors;

    /// <summary>Changes the pivot without moving the rectangle.</summary>
    public static void SetPivot(Node node, Vec2 pivot) => node.MovePivot(pivot);

    public static Vec2 GetPositionInCanvas(Node node, Node canvas) => canvas.ToLocal(node.WorldPosition);

    /// <summary>Returns the factor for filling the screen with something that was made for another size.</summary>
    /// <param name="fitsWidth">Whether the width fits already, or else the height.</param>
    public static float GetScreenFitFactor(float originalWidth, float originalHeight, bool fitsWidth)
    {
        var (width, height) = (Stage.Screen.Size.X / originalWidth, Stage.Screen.Size.Y / originalHeight);
        return fitsWidth ? height / width : width / height;
    }
}
