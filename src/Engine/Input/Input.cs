namespace Quillet.Engine;

/// <summary>
/// The pointer and the keys, and the one authority on who gets them: locks first, then the nodes from front to
/// back. Code that reads the pointer itself asks <see cref="Reaches"/> or <see cref="Owns"/>.
/// </summary>
public sealed class Input
{
    /// <summary>How far a press may wander, in canvas units, before it is a drag.</summary>
    private const float DragStart = 12;

    private enum Kind { Move, Down, Up, Wheel, KeyDown, KeyUp, Text }

    private readonly Queue<(Kind Kind, Vec2 At, Key Key, string Text)> events = new();
    private readonly List<Vec2> trail = [];
    private readonly HashSet<Key> keysDown = [];
    private readonly HashSet<Key> keysPressed = [];
    private readonly List<Lock> locks = [];
    private Vec2 pressedAt;
    private IDragTarget? dragging;

    /// <summary>Where the pointer is on the screen.</summary>
    public Vec2 Pointer { get; private set; }
    /// <summary>Where it has been since the last frame, the present place last. Fast strokes skip nothing here.</summary>
    public IReadOnlyList<Vec2> Trail => trail;
    public bool Down { get; private set; }
    public bool Held { get; private set; }
    public bool Up { get; private set; }
    /// <summary>What was typed in this frame.</summary>
    public string Typed { get; private set; } = "";

    /// <summary>The front-most touchable node under the pointer.</summary>
    public Node? Over { get; private set; }
    /// <summary>The node on which the present press began.</summary>
    public Node? Owner { get; private set; }
    public bool Dragging => dragging is not null;

    /// <summary>The node that gets what is typed.</summary>
    public Node? Focus { get; set; }

    // ---- what the host tells ----

    public void Move(Vec2 screen) => events.Enqueue((Kind.Move, screen, Key.None, ""));
    public void Press(Vec2 screen) => events.Enqueue((Kind.Down, screen, Key.None, ""));
    public void Release(Vec2 screen) => events.Enqueue((Kind.Up, screen, Key.None, ""));
    public void Wheel(float steps) => events.Enqueue((Kind.Wheel, (0, steps), Key.None, ""));
    public void KeyDown(Key key) => events.Enqueue((Kind.KeyDown, default, key, ""));
    public void KeyUp(Key key) => events.Enqueue((Kind.KeyUp, default, key, ""));
    public void Type(string text) => events.Enqueue((Kind.Text, default, Key.None, text));

    // ---- what the game asks ----

    /// <summary>Whether the key went down in this frame, or repeats while it is held.</summary>
    public bool Pressed(Key key) => keysPressed.Contains(key);
    public bool IsHeld(Key key) => keysDown.Contains(key);

    /// <summary>Whether the pointer is over this node or something on it, and nothing in front takes it.</summary>
    public bool Reaches(Node node) => !Locked && IsIn(Over, node);

    /// <summary>Whether the press that is held now began on this node or something on it.</summary>
    public bool Owns(Node node) => Held && !Locked && IsIn(Owner, node);

    public bool Locked => locks.Count > 0;
    /// <summary>What the standing locks are for.</summary>
    public IEnumerable<string> Locks => locks.Select(held => held.Why);

    /// <summary>No pointer reaches any node until the token is disposed. Doing so twice does no harm.</summary>
    public IDisposable LockPointer(string why)
    {
        var held = new Lock(this, why);
        locks.Add(held);
        return held;
    }

    // ---- frames ----

    internal void Step()
    {
        if (Held && (Locked || Owner is not { Alive: true })) Cancel();
        while (events.TryDequeue(out var e)) Handle(e.Kind, e.At, e.Key, e.Text);
        if (trail.Count == 0) trail.Add(Pointer);
        Hover(Locked ? null : Picking.FrontMost(Pointer));
    }

    internal void EndFrame()
    {
        Down = Up = false;
        Typed = "";
        trail.Clear();
        keysPressed.Clear();
    }

    private void Handle(Kind kind, Vec2 at, Key key, string text)
    {
        switch (kind)
        {
            case Kind.Move:
                MoveTo(at);
                break;
            case Kind.Down:
                MoveTo(at);
                Begin();
                break;
            case Kind.Up:
                MoveTo(at);
                End();
                break;
            case Kind.Wheel:
                if (!Locked && Find<IWheelTarget>(Picking.FrontMost(Pointer)) is { } target) Guard(() => target.OnWheel(at.Y));
                break;
            case Kind.KeyDown:
                keysDown.Add(key);
                keysPressed.Add(key);
                break;
            case Kind.KeyUp:
                keysDown.Remove(key);
                break;
            case Kind.Text:
                Typed += text;
                break;
        }
    }

    private void MoveTo(Vec2 at)
    {
        if (at == Pointer && trail.Count > 0) return;
        Pointer = at;
        trail.Add(at);
        if (dragging is { } target) Guard(() => target.OnDrag(at));
        else if (Held && Owner is not null && Vec2.Distance(at, pressedAt) > DragStart * Stage.Screen.Size.Y / Stage.UiCamera.RealView / Canvas.WordGameUnits) TakeDrag(at);
    }

    private void Begin()
    {
        Down = Held = true;
        pressedAt = Pointer;
        Hover(Locked ? null : Picking.FrontMost(Pointer));
        Owner = Over;
        if (Focus is not null && !IsIn(Owner, Focus)) Focus = null;
        if (Usable(Owner)) Each(Owner, target => target.OnPress(Pointer));
    }

    private void End()
    {
        Up = true;
        Held = false;
        var (owner, drag) = (Owner, dragging);
        (Owner, dragging) = (null, null);
        if (drag is not null) Guard(() => drag.OnDragEnd(Pointer));
        else if (owner.Exists() && Usable(owner))
        {
            var inside = IsIn(Picking.FrontMost(Pointer), owner);
            Each(owner, target => target.OnRelease(Pointer, inside));
        }
    }

    /// <summary>The press becomes a drag of the nearest node that wants it; what was pressed is let go without a click.</summary>
    private void TakeDrag(Vec2 at)
    {
        var way = at - pressedAt;
        for (var node = Owner; node is not null; node = node.Parent)
        {
            if (Part<IDragTarget>(node) is not { } target || !Usable(node) || !target.WantsDrag(way)) continue;
            Each(Owner, static pressed => pressed.OnCancel());
            dragging = target;
            Guard(() => target.OnDragStart(pressedAt));
            Guard(() => target.OnDrag(at));
            return;
        }
    }

    private void Cancel()
    {
        var (owner, drag) = (Owner, dragging);
        (Owner, dragging) = (null, null);
        if (drag is not null) Guard(() => drag.OnDragEnd(Pointer));
        else if (owner.Exists()) Each(owner, static target => target.OnCancel());
    }

    private void Hover(Node? node)
    {
        if (node == Over) return;
        if (Over.Exists()) Each(Over, static target => target.OnExit());
        Over = node;
        if (node is not null) Each(node, static target => target.OnEnter());
    }

    private static void Each(Node? node, Action<IPointerTarget> call)
    {
        if (node is IPointerTarget self) Guard(() => call(self));
        for (var i = 0; i < node?.Components.Count; i++)
            if (node.Components[i] is IPointerTarget target && node.Components[i].Enabled) Guard(() => call(target));
    }

    private static T? Find<T>(Node? from) where T : class
    {
        for (var node = from; node is not null; node = node.Parent)
            if (Part<T>(node) is { } found) return found;
        return null;
    }

    private static T? Part<T>(Node node) where T : class => node.Get<T>();

    private static bool IsIn(Node? node, Node root)
    {
        for (; node is not null; node = node.Parent)
            if (node == root) return true;
        return false;
    }

    private static bool Usable(Node? node)
    {
        for (; node is not null; node = node.Parent)
            if (!node.Interactable) return false;
        return true;
    }

    private static void Guard(Action call)
    {
        try { call(); }
        catch (Exception error) { Log.Error($"A pointer handler failed: {error.Message}", error); }
    }

    private sealed class Lock(Input input, string why) : IDisposable
    {
        public string Why => why;
        public void Dispose() => input.locks.Remove(this);
    }
}
