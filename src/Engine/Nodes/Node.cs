namespace Quillet.Engine;

/// <summary>
/// A place in the world: a rectangle in its parent, with children in draw order and components.
/// A node by itself draws nothing; panels, labels and other widgets are nodes that do.
/// </summary>
public partial class Node : EngineObject
{
    private static readonly List<Node> NoChildren = [];
    private static readonly List<Component> NoComponents = [];

    private List<Node> children = NoChildren;
    private List<Component> components = NoComponents;
    private bool active = true;
    private bool alive;

    public Node() => Name = GetType().Name;
    public Node(string name) => Name = name;

    public string Name { get; set; }
    public Node? Parent { get; private set; }

    /// <summary>In draw order: the last one is in front.</summary>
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

    /// <summary>The own switch. A node takes part only while all above it are active too.</summary>
    public bool Active
    {
        get => active;
        set
        {
            if (active == value) return;
            active = value;
            Refresh();
        }
    }

    public override bool ActiveInHierarchy => alive;

    /// <summary>The names from the root down, for messages and searches.</summary>
    public string Path => Parent is null ? Name : Parent.Path + "/" + Name;

    // ---- tree ----

    /// <summary>Takes the node in as the front-most child, with its place in this parent as set.</summary>
    public T Add<T>(T child) where T : Node
    {
        child.SetParent(this, keepPlace: false);
        return child;
    }

    public void SetParent(Node? parent, bool keepPlace, int index = -1)
    {
        if (Destroyed || parent is { Destroyed: true }) throw new InvalidOperationException($"'{Path}' or its new parent is destroyed");
        for (var up = parent; up is not null; up = up.Parent)
            if (up == this) throw new InvalidOperationException($"'{Path}' can't hang below itself");

        var (place, scale, rotation) = keepPlace ? (WorldPosition, WorldScale, WorldRotation) : default;
        Parent?.children.Remove(this);
        Parent = parent;
        if (parent is not null)
        {
            if (parent.children == NoChildren) parent.children = [];
            parent.children.Insert(index < 0 ? parent.children.Count : Math.Min(index, parent.children.Count), this);
        }
        if (keepPlace)
        {
            WorldRotation = rotation;
            WorldScale = scale;
            WorldPosition = place;
        }
        Refresh();
        OnParentChanged();
    }

    /// <summary>The place among the siblings; 0 is drawn first.</summary>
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

    public void ToFront() => Index = int.MaxValue;
    public void ToBack() => Index = 0;

    public void DestroyChildren()
    {
        for (var i = children.Count - 1; i >= 0; i--) children[i].Destroy();
    }

    /// <summary>Makes room for others before this returns.</summary>
    public void DestroyChildrenNow()
    {
        for (var i = children.Count - 1; i >= 0; i = Math.Min(i, children.Count) - 1) children[i].DestroyNow();
    }

    /// <summary>A child by name or by a path of names, active or not.</summary>
    public Node? Find(string path)
    {
        var node = this;
        foreach (var part in path.AsSpan().Split('/'))
        {
            node = node.Child(path.AsSpan()[part]);
            if (node is null) return null;
        }
        return node;
    }

    /// <summary>The first node of that type or component on it, from here down, hidden ones only if asked for.</summary>
    public T? FindDeep<T>(bool hidden = false) where T : class
    {
        if (!hidden && !active) return null;
        if (Get<T>() is { } found) return found;
        foreach (var child in children)
            if (child.FindDeep<T>(hidden) is { } below) return below;
        return null;
    }

    /// <summary>The first node of that name from here down, at any depth.</summary>
    public Node? FindDeep(string name, bool hidden = false)
    {
        if (!hidden && !active) return null;
        if (Name == name) return this;
        foreach (var child in children)
            if (child.FindDeep(name, hidden) is { } below) return below;
        return null;
    }

    private Node? Child(ReadOnlySpan<char> name)
    {
        foreach (var child in children)
            if (!child.Destroyed && name.SequenceEqual(child.Name)) return child;
        return null;
    }

    // ---- components ----

    public T Add<T>() where T : Component, new() => AddComponent(new T());

    public T AddComponent<T>(T component) where T : Component
    {
        if (components == NoComponents) components = [];
        component.Node = this;
        components.Add(component);
        component.Refresh();
        return component;
    }

    /// <summary>This node itself or its first component of that type.</summary>
    public T? Get<T>() where T : class
    {
        if (this is T self) return self;
        foreach (var component in components)
            if (component is T found && !component.Destroyed) return found;
        return null;
    }

    internal void Forget(Component component) => components.Remove(component);

    // ---- life ----

    public Coroutine StartCoroutine(IEnumerator<Wait> steps) => Stage.Coroutines.Start(this, steps);
    public Coroutine After(float seconds, Action call) => StartCoroutine(Coroutine.Delayed(seconds, call));

    /// <summary>A copy of what this node shows, without its components, not yet in the tree.</summary>
    public Node Copy()
    {
        var copy = (Node)MemberwiseClone();
        copy.Parent = null;
        copy.alive = false;
        copy.components = NoComponents;
        copy.children = NoChildren;
        copy.OnCopied();
        foreach (var child in children) copy.Add(child.Copy());
        return copy;
    }

    /// <summary>Puts away what a copy must not share with its original.</summary>
    protected virtual void OnCopied() { }
    protected virtual void OnParentChanged() { }
    /// <summary>The node became active in the tree, or stopped being so.</summary>
    protected virtual void OnActiveChanged(bool alive) { }

    internal void Refresh()
    {
        var now = active && !Destroyed && (Parent is { } parent ? parent.alive : Stage.IsRoot(this));
        if (now == alive) return;
        alive = now;
        if (!now) Stage.Coroutines.StopAll(this);
        OnActiveChanged(now);
        for (var i = 0; i < components.Count && alive == now; i++)
        {
            components[i].Refresh();
            if (!now && i < components.Count) Stage.Coroutines.StopAll(components[i]);
        }
        for (var i = 0; i < children.Count && alive == now; i++) children[i].Refresh();
    }

    internal override void Remove()
    {
        active = false;
        Refresh();
        DestroyChildrenNow();
        for (var i = components.Count - 1; i >= 0; i = Math.Min(i, components.Count) - 1) components[i].DestroyNow();
        Destroyed = true;
        Parent?.children.Remove(this);
        Parent = null;
    }

    public override string ToString() => $"{GetType().Name} '{Path}'";
}
