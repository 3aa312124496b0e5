using System.Diagnostics.CodeAnalysis;

namespace Quillet.Engine;

/// <summary>
/// Base class of nodes and components. A reference to a destroyed object isn't null, so it must be checked with
/// <see cref="EngineObjectExtensions.Exists"/>.
/// </summary>
public abstract class EngineObject
{
    public bool IsDestroyed { get; internal set; }

    /// <summary>Whether the object is in the tree, and it and all nodes above it are active.</summary>
    public abstract bool ActiveInHierarchy { get; }

    /// <summary>Destroys the object at the end of the frame.</summary>
    public void Destroy() => Stage.DestroyLater(this);

    /// <summary>Destroys the object before this method returns.</summary>
    public void DestroyNow()
    {
        if (!IsDestroyed) DestroyCore();
    }

    /// <summary>Does the work of <see cref="DestroyNow"/>.</summary>
    internal abstract void DestroyCore();
}

public static class EngineObjectExtensions
{
    /// <summary>Whether the reference is neither null nor destroyed.</summary>
    public static bool Exists([NotNullWhen(true)] this EngineObject? target) => target is { IsDestroyed: false };

    /// <summary>Returns null for a destroyed object, so that calls can be chained: <c>panel.OrNull()?.Close()</c>.</summary>
    public static T? OrNull<T>(this T? target) where T : EngineObject => target is { IsDestroyed: false } ? target : null;
}
