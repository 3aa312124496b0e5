using System.Diagnostics.CodeAnalysis;

namespace Quillet.Engine;

/// <summary>Something that can be destroyed while others still hold it: a node or a component.</summary>
public abstract class EngineObject
{
    public bool Destroyed { get; internal set; }

    /// <summary>Whether it takes part in the game now: in the tree, active and not destroyed.</summary>
    public abstract bool ActiveInHierarchy { get; }

    /// <summary>Goes at the end of the frame.</summary>
    public void Destroy() => Stage.DestroyLater(this);

    /// <summary>Goes before this returns.</summary>
    public void DestroyNow()
    {
        if (!Destroyed) Remove();
    }

    internal abstract void Remove();
}

public static class EngineObjectExtensions
{
    /// <summary>The test for presence: null and destroyed are the same.</summary>
    public static bool Exists([NotNullWhen(true)] this EngineObject? thing) => thing is { Destroyed: false };

    /// <summary>For chains: <c>panel.OrNull()?.Close()</c>.</summary>
    public static T? OrNull<T>(this T? thing) where T : EngineObject => thing is { Destroyed: false } ? thing : null;
}
