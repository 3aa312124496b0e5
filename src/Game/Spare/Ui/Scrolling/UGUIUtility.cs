namespace Quillet.Game;

/// <summary>Short ways to put nodes below others.</summary>
public static class UGUIUtility
{
    /// <summary>An empty node, in the middle of its parent.</summary>
    public static Node AddChild(Node? InParent) => AddChild(InParent, new Node());

    /// <summary>One with that component, and named after it.</summary>
    public static T AddChild<T>(Node? InParent) where T : Component, new() => AddChild(InParent, new Node(typeof(T).Name)).Add<T>();

    /// <summary>Without a parent it comes into the world itself.</summary>
    public static Node AddChild(Node? InParent, Node child)
    {
        SetCusParent(child, InParent ?? Stage.World);
        return child;
    }

    /// <summary>Destroys all children at once.</summary>
    public static void ClearChild(Node? InParent)
    {
        for (var i = InParent?.Children.Count - 1 ?? -1; i >= 0; i--) InParent!.Children[i].DestroyNow();
    }

    /// <summary>Moves a node below another. What isn't to be kept is as if it had just been made.</summary>
    public static void SetCusParent(Node InTrans, Node InParent, bool InIsKeepPos = false, bool InIsKeepRotation = false, bool InIsKeepScale = false)
    {
        InTrans.SetParent(InParent, keepPlace: false);
        if (!InIsKeepPos) InTrans.LocalPosition = Vec2.Zero;
        if (!InIsKeepRotation) InTrans.Rotation = 0;
        if (!InIsKeepScale) InTrans.Scale = Vec2.One;
    }

    /// <param name="InSibling">Its place among the siblings; the smallest number stands for the last, the largest for the first.</param>
    public static void SetCusParent(Node InTrans, Node InParent, int InSibling)
    {
        SetCusParent(InTrans, InParent);
        InTrans.Index = InSibling switch { int.MinValue => int.MaxValue, int.MaxValue => 0, _ => InSibling };
    }

    /// <summary>Moves a node below another, to that place there.</summary>
    public static void SetCusParent(Node InTrans, Node InParent, Vec2 position, float rotation = 0, Vec2? scale = null, int InSibling = int.MinValue)
    {
        SetCusParent(InTrans, InParent, InSibling);
        (InTrans.LocalPosition, InTrans.Rotation, InTrans.Scale) = (position, rotation, scale ?? Vec2.One);
    }

    public static Vec2 MultVector3(Vec2 InVector3, Vec2 InMult) => InVector3 * InMult;

    /// <summary>The rectangle stays where it is.</summary>
    public static void ResetPivot(Node InRectTrans, Vec2 InPivot) => InRectTrans.MovePivot(InPivot);

    public static Vec2 TransformToCanvasLocalPosition(Node InTrans, Node InCanvas) => InCanvas.ToLocal(InTrans.WorldPosition);

    /// <summary>By how much something made for a screen of that size has to grow to fill this one, when one side fits already.</summary>
    public static float GetScreenFitFactor(float InOriginalWidth, float InOriginalHeight, bool InIsMatchWithWidth)
    {
        var (width, height) = (Stage.Screen.Size.X / InOriginalWidth, Stage.Screen.Size.Y / InOriginalHeight);
        return InIsMatchWithWidth ? height / width : width / height;
    }
}
