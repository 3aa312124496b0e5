namespace Quillet.Engine;

/// <summary>
/// An element of the scene tree: a rectangle with children and components. A plain node draws nothing. Panels, labels and other widgets are derived
/// from it.
/// </summary>
public partial class Node : EngineObject
{
    private static readonly List<Node> NoChildren = [];
    private static readonly List<Component> NoComponents = [];

    private List<Node> children = NoChildren;
    private List<Component> components = NoComponents;
    private bool active = true;
    private bool activeInHierarchy;

    public Node() => Name = GetType().Name;
    public Node(string name) => Name = name;

    public string Name { get; set; }
    public Node? Parent { get; private set; }

    /// <summary>The children in the order in which they are drawn. The last one is in front.</summary>
    public IReadOnlyList<Node> Children
    {
        get => children;
        init
        {
            foreach (var child in value) Add(child);
        }
    }

    internal List<Node> ChildList => children;

    public IReadOnlyList<Component> Components
    {
        get => components;
        init
        {
            foreach (var component in value) AddComponent(component);
        }
    }

    /// <summary>
    /// Whether this node is switched on. It is only drawn and updated if all nodes above it are active too; see <see cref="ActiveInHierarchy"/>.
    /// </summary>
    public bool Active
    {
        get => active;
        set
        {
            if (active == value) return;
            active = value;
            UpdateActiveState();
        }
    }

    public override bool ActiveInHierarchy => activeInHierarchy;

    /// <summary>The names of all nodes from the root down to this one, separated by slashes.</summary>
    public string Path => Parent is null ? Name : Parent.Path + "/" + Name;

    // ---- tree ----

    /// <summary>Adds a child in front of all others. Its position, scale and rotation keep their values, but are now relative to this node.</summary>
    public T Add<T>(T child) where T : Node
    {
        child.SetParent(this, keepWorldPosition: false);
        return child;
    }

    /// <summary>Moves the node to another parent, or out of the tree.</summary>
    /// <param name="keepWorldPosition">Whether the node stays where it is in the world, with the same size and rotation.</param>
    /// <param name="index">The new <see cref="Index"/>; -1 for the front.</param>
    public void SetParent(Node? parent, bool keepWorldPosition, int index = -1)
    {
        ThrowIfInvalidParent(parent);
        var (position, scale, rotation) = keepWorldPosition ? (WorldPosition, WorldScale, WorldRotation) : default;
        Parent?.children.Remove(this);
        Parent = parent;
        parent?.InsertChild(this, index);
        if (keepWorldPosition)
        {
            WorldRotation = rotation;
            WorldScale = scale;
            WorldPosition = position;
        }
        UpdateActiveState();
        OnParentChanged();
    }

    private void ThrowIfInvalidParent(Node? parent)
    {
        if (IsDestroyed || parent is { IsDestroyed: true }) throw new InvalidOperationException($"'{Path}' or its new parent is destroyed");
        for (var ancestor = parent; ancestor is not null; ancestor = ancestor.Parent)
            if (ancestor == this) throw new InvalidOperationException($"'{Path}' can't become a child of itself or of a node below it");
    }

    private void InsertChild(Node child, int index)
    {
        if (children == NoChildren) children = [];
        children.Insert(index < 0 ? children.Count : Math.Min(index, children.Count), child);
    }

    /// <summary>The index among the parent's children. 0 is drawn first, behind its siblings.</summary>
    public int Index
    {
        get => Parent?.children.IndexOf(this) ?? 0;
        set
        {
            if (Parent is not { } parent) return;
            parent.children.Remove(this);
            parent.children.Insert(Math.Clamp(value, 0, parent.children.Count), this);
        }
    }

    public void MoveToFront() => Index = int.MaxValue;
    public void MoveToBack() => Index = 0;

    /// <summary>Destroys all children at the end of the frame.</summary>
    public void DestroyChildren()
    {
        for (var i = children.Count - 1; i >= 0; i--) children[i].Destroy();
    }

    /// <summary>Destroys all children before this method returns, so that new ones can be added at once.</summary>
    public void DestroyChildrenNow()
    {
        // Destroying a child may also destroy some of the other children.
        for (var i = children.Count - 1; i >= 0; i = Math.Min(i, children.Count) - 1) children[i].DestroyNow();
    }

    /// <summary>Returns the child with a name, or a node further down with a path such as "panel/button". Also finds inactive nodes.</summary>
    public Node? Find(string path)
    {
        var node = this;
        foreach (var part in path.AsSpan().Split('/'))
        {
            node = node.FindChild(path.AsSpan()[part]);
            if (node is null) return null;
        }
        return node;
    }

    /// <summary>Returns the first active node or component of a type, searching this node and everything below it.</summary>
    /// <param name="includeInactive">Whether to search inactive nodes too.</param>
    public T? FindDeep<T>(bool includeInactive = false) where T : class
    {
        if (!includeInactive && !active) return null;
        if (Get<T>() is { } found) return found;
        foreach (var child in children)
            if (child.FindDeep<T>(includeInactive) is { } below) return below;
        return null;
    }

    /// <summary>Returns the first active node with a name, searching this node and everything below it.</summary>
    /// <param name="includeInactive">Whether to search inactive nodes too.</param>
    public Node? FindDeep(string name, bool includeInactive = false)
    {
        if (!includeInactive && !active) return null;
        if (Name == name) return this;
        foreach (var child in children)
            if (child.FindDeep(name, includeInactive) is { } below) return below;
        return null;
    }

    private Node? FindChild(ReadOnlySpan<char> name)
    {
        foreach (var child in children)
            if (!child.IsDestroyed && name.SequenceEqual(child.Name)) return child;
        return null;
    }

    // ---- components ----

    public T Add<T>() where T : Component, new() => AddComponent(new T());

    public T AddComponent<T>(T component) where T : Component
    {
        if (components == NoComponents) components = [];
        component.Node = this;
        components.Add(component);
        component.UpdateActiveState();
        return component;
    }

    /// <summary>Returns this node if it is of the type, or else its first component of that type.</summary>
    public T? Get<T>() where T : class
    {
        if (this is T self) return self;
        foreach (var component in components)
            if (component is T found && !component.IsDestroyed) return found;
        return null;
    }

    internal void RemoveComponent(Component component) => components.Remove(component);

    // ---- lifetime ----

    /// <summary>Starts a coroutine and runs it up to its first wait. The coroutine is stopped when the node is deactivated or destroyed.</summary>
    public Coroutine StartCoroutine(IEnumerator<Wait> steps) => Stage.Coroutines.Start(this, steps);

    /// <summary>Calls a method once after some seconds of game time. It isn't called if the node is deactivated or destroyed before that.</summary>
    public Coroutine After(float seconds, Action callback) => StartCoroutine(Coroutine.Delayed(seconds, callback));

    /// <summary>
    /// Returns a copy of the node and everything below it. The copy has no components and no parent. It shares its handlers with the original: a lambda that
    /// uses a node still uses the original one.
    /// </summary>
    public Node Copy()
    {
        var copy = (Node)MemberwiseClone();
        copy.Parent = null;
        copy.activeInHierarchy = false;
        copy.components = NoComponents;
        copy.children = NoChildren;
        copy.OnCopied();
        foreach (var child in children) copy.Add(child.Copy());
        return copy;
    }

    /// <summary>Called on a new copy of a node. Derived classes reset fields here that the copy must not share with the original.</summary>
    protected virtual void OnCopied() { }

    protected virtual void OnParentChanged() { }

    /// <summary>Called after <see cref="ActiveInHierarchy"/> changed.</summary>
    protected virtual void OnActiveChanged(bool isActive) { }

    /// <summary>
    /// Updates <see cref="ActiveInHierarchy"/> for this node and everything below it, and notifies all nodes and components for which it has changed.
    /// </summary>
    internal void UpdateActiveState()
    {
        var isActive = active && !IsDestroyed && (Parent is { } parent ? parent.activeInHierarchy : Stage.IsRoot(this));
        if (isActive == activeInHierarchy) return;
        activeInHierarchy = isActive;
        if (!isActive) Stage.Coroutines.StopAll(this);
        OnActiveChanged(isActive);
        // A component may activate or deactivate the node again. All components are then already updated, so this loop must stop.
        for (var i = 0; i < components.Count && activeInHierarchy == isActive; i++)
        {
            components[i].UpdateActiveState();
            if (!isActive && i < components.Count) Stage.Coroutines.StopAll(components[i]);
        }
        for (var i = 0; i < children.Count && activeInHierarchy == isActive; i++) children[i].UpdateActiveState();
    }

    internal override void DestroyCore()
    {
        active = false;
        UpdateActiveState();
        DestroyChildrenNow();
        for (var i = components.Count - 1; i >= 0; i = Math.Min(i, components.Count) - 1) components[i].DestroyNow();
        IsDestroyed = true;
        Parent?.children.Remove(this);
        Parent = null;
    }

    public override string ToString() => $"{GetType().Name} '{Path}'";
}
