namespace Quillet.Engine;

/// <summary>Finds the nodes and components that handle input, and calls them. If one of them throws an exception, it is logged.</summary>
internal static class InputTargets
{
    /// <summary>Returns the node itself or its first enabled component that implements an interface.</summary>
    public static T? Find<T>(Node node) where T : class
    {
        if (node is T self) return self;
        for (var i = 0; i < node.Components.Count; i++)
            if (node.Components[i] is T target && node.Components[i].Enabled) return target;
        return null;
    }

    /// <summary>Returns the node that a target is or belongs to.</summary>
    public static Node? GetNode(object target) => target as Node ?? (target as Component)?.Node;

    /// <summary>Whether <see cref="Node.Interactable"/> is set for the node and all nodes above it.</summary>
    public static bool IsInteractable(Node? node)
    {
        for (; node is not null; node = node.Parent)
            if (!node.Interactable) return false;
        return true;
    }

    public static bool IsSameOrBelow(Node? node, Node? ancestor)
    {
        for (; node is not null && ancestor is not null; node = node.Parent)
            if (node == ancestor) return true;
        return false;
    }

    /// <summary>Calls a method of the node and of its enabled components, if they react to the pointer.</summary>
    public static void NotifyAll<TValue>(Node? node, TValue value, Action<IPointerTarget, TValue> call)
    {
        if (!node.Exists()) return;
        if (node is IPointerTarget self) Notify(self, value, call);
        for (var i = 0; i < node.Components.Count; i++)
            if (node.Components[i] is IPointerTarget target && node.Components[i].Enabled) Notify(target, value, call);
    }

    /// <summary>Calls a method of a target. The value is a separate argument, so that no closure has to be allocated.</summary>
    public static void Notify<TTarget, TValue>(TTarget target, TValue value, Action<TTarget, TValue> call)
    {
        try { call(target, value); }
        catch (Exception error) { LogError(error); }
    }

    /// <summary>Calls a method that returns whether the target has used the value. Returns false if the method fails.</summary>
    public static bool TrySend<TTarget, TValue>(TTarget target, TValue value, Func<TTarget, TValue, bool> call)
    {
        try { return call(target, value); }
        catch (Exception error)
        {
            LogError(error);
            return false;
        }
    }

    private static void LogError(Exception error) => Log.Error($"An input handler failed: {error.Message}", error);
}
