namespace Quillet.Game;

/// <summary>Helpers for adding nodes to others, and for their layout.</summary>
public static class UGUIUtility
{
    /// <summary>Adds an empty node in the centre of its parent.</summary>
    public static Node AddChild(Node? InParent) => AddChild(InParent, new Node());

    /// <summary>Adds a node with a component, and with the component's name.</summary>
    public static T AddChild<T>(Node? InParent) where T : Component, new() => AddChild(InParent, new Node(typeof(T).Name)).Add<T>();

    /// <param name="InParent">If null, the node is added to the root of the world.</param>
    public static Node AddChild(Node? InParent, Node child)
    {
        SetCusParent(child, InParent ?? Stage.World);
        return child;
    }

    /// <summary>Destroys all children immediately.</summary>
    public static void ClearChild(Node? InParent)
    {
        for (var i = InParent?.Children.Count - 1 ?? -1; i >= 0; i--) InParent!.Children[i].DestroyNow();
    }

    /// <summary>Moves a node to another parent. Its position, rotation and scale are reset unless they should be kept.</summary>
    public static void SetCusParent(Node InTrans, Node InParent, bool InIsKeepPos = false, bool InIsKeepRotation = false, bool InIsKeepScale = false)
    {
        InTrans.SetParent(InParent, keepWorldPosition: false);
        if (!InIsKeepPos) InTrans.LocalPosition = Vec2.Zero;
        if (!InIsKeepRotation) InTrans.Rotation = 0;
        if (!InIsKeepScale) InTrans.Scale = Vec2.One;
    }

    /// <param name="InSibling">The index among the siblings. <see cref="int.MinValue"/> means the last one, <see cref="int.MaxValue"/> the first.</param>
    public static void SetCusParent(Node InTrans, Node InParent, int InSibling)
    {
        SetCusParent(InTrans, InParent);
        InTrans.Index = InSibling switch { int.MinValue => int.MaxValue, int.MaxValue => 0, _ => InSibling };
    }

    /// <summary>Moves a node to another parent and to a local position.</summary>
    public static void SetCusParent(Node InTrans, Node InParent, Vec2 position, float rotation = 0, Vec2? scale = null, int InSibling = int.MinValue)
    {
        SetCusParent(InTrans, InParent, InSibling);
        InTrans.LocalPosition = position;
        InTrans.Rotation = rotation;
        InTrans.Scale = scale ?? Vec2.One;
    }

    public static Vec2 MultVector3(Vec2 InVector3, Vec2 InMult) => InVector3 * InMult;

    /// <summary>Changes the pivot without moving the rectangle.</summary>
    public static void ResetPivot(Node InRectTrans, Vec2 InPivot) => InRectTrans.MovePivot(InPivot);

    public static Vec2 TransformToCanvasLocalPosition(Node InTrans, Node InCanvas) => InCanvas.ToLocal(InTrans.WorldPosition);

    /// <summary>Returns the factor for filling the screen with something that was made for another size.</summary>
    /// <param name="InIsMatchWithWidth">Whether the width fits already, or else the height.</param>
    public static float GetScreenFitFactor(float InOriginalWidth, float InOriginalHeight, bool InIsMatchWithWidth)
    {
        var (width, height) = (Stage.Screen.Size.X / InOriginalWidth, Stage.Screen.Size.Y / InOriginalHeight);
        return InIsMatchWithWidth ? height / width : width / height;
    }
}
