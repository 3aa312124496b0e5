namespace Quillet.Engine;

/// <summary>
/// The pointer and the keys, and the one authority on who gets them: locks first, then the nodes from front to
/// back. Code that reads the pointer itself asks <see cref="IsPointerOver"/> or <see cref="IsPressing"/>.
/// </summary>
public sealed class Input
{
    /// <summary>How far a press may wander, in canvas units, before it is a drag.</summary>
    private const float DragStart = 12;
    /// <summary>In seconds, the longest double click.</summary>
    public const float DoubleClickTime = 0.4f;

    private enum Kind { Move, Pass, Down, Up, Wheel, KeyDown, KeyUp, Text }

    private readonly Queue<(Kind Kind, Vec2 At, Key Key, string Text)> events = new();
    private readonly List<Vec2> trail = [];
    private readonly HashSet<Key> keysDown = [];
    private readonly HashSet<Key> keysPressed = [];
    private readonly List<Lock> locks = [];
    private Vec2 pressedAt;
    /// <summary>The same place on the owner, which may move below the pointer.</summary>
    private Vec2 pressedOn;
    /// <summary>Whether the owner was told of the press and still waits for its end.</summary>
    private bool told;
    private IDragTarget? dragging;
    private IKeyTarget? typing;
    private Node? clicked;
    private Vec2 clickedAt;
    private double clickedTime;
    /// <summary>Whether what was clicked last could not be clicked again at once.</summary>
    private bool gone;
    /// <summary>Whether the press that is held now is the second one of a double click on what has gone.</summary>
    private bool skipped;

    /// <summary>Where the pointer is on the screen.</summary>
    public Vec2 PointerPosition { get; private set; }
    /// <summary>
    /// Where it has been since the last frame, as far as the system remembers, the present place last. A press in this
    /// frame is the first place, a release the last.
    /// </summary>
    public IReadOnlyList<Vec2> Trail => trail;
    public bool WasPointerPressed { get; private set; }
    public bool IsPointerHeld { get; private set; }
    public bool WasPointerReleased { get; private set; }
    /// <summary>What was typed in this frame.</summary>
    public string TypedText { get; private set; } = "";

    /// <summary>The front-most touchable node under the pointer.</summary>
    public Node? HoveredNode { get; private set; }
    /// <summary>The node on which the present press began.</summary>
    public Node? PressedNode { get; private set; }
    public bool IsDragging => dragging is not null;

    /// <summary>Gets the keys and what is typed before anyone else; null if nobody does.</summary>
    public IKeyTarget? Focus
    {
        get => typing;
        set
        {
            if (typing == value) return;
            var old = typing;
            typing = value;
            if (old is not null) Tell(old, false, static (target, on) => target.OnFocus(on));
            if (value is not null) Tell(value, true, static (target, on) => target.OnFocus(on));
        }
    }

    /// <summary>What was copied; the window puts the computer's own in its place.</summary>
    public IClipboard Clipboard { get; set; } = new MemoryClipboard();

    /// <summary>Whether a step of the wheel is ten points of a swipe that rolls out by itself, as a Mac tells it, and not a notch.</summary>
    public bool HasPreciseScrolling { get; set; }

    // ---- what the host tells ----

    public void Move(Vec2 screen) => Hear(Kind.Move, screen);
    /// <summary>A place on the way to the next one that is told. Only the trail knows of it.</summary>
    public void AddTrailPoint(Vec2 screen) => Hear(Kind.Pass, screen);
    public void Press(Vec2 screen) => Hear(Kind.Down, screen);
    public void Release(Vec2 screen) => Hear(Kind.Up, screen);
    public void Wheel(float steps, float aside = 0) => Hear(Kind.Wheel, (aside, steps));
    public void KeyDown(Key key) => Hear(Kind.KeyDown, key: key);
    public void KeyUp(Key key) => Hear(Kind.KeyUp, key: key);
    public void Type(string text) => Hear(Kind.Text, text: text);

    // ---- what the game asks ----

    /// <summary>Whether the key went down in this frame, or repeats while it is held.</summary>
    public bool WasPressed(Key key) => keysPressed.Contains(key);
    /// <summary>Whether the pointer or any key went down in this frame.</summary>
    public bool WasAnythingPressed => WasPointerPressed || keysPressed.Count > 0;
    public bool IsHeld(Key key) => keysDown.Contains(key);
    public bool IsShiftHeld => IsHeld(Key.LeftShift) || IsHeld(Key.RightShift);
    /// <summary>The key of commands such as copy and paste: Control, or Command on a Mac.</summary>
    public bool IsCommandHeld => IsHeld(Key.LeftControl) || IsHeld(Key.RightControl) || IsHeld(Key.LeftSuper) || IsHeld(Key.RightSuper);

    /// <summary>Whether the pointer is over this node or something on it, and nothing in front takes it.</summary>
    public bool IsPointerOver(Node node) => !IsLocked && IsIn(HoveredNode, node);

    /// <summary>Whether the press that is held now began on this node or something on it.</summary>
    public bool IsPressing(Node node) => IsPointerHeld && !IsLocked && IsIn(PressedNode, node);

    /// <summary>Gives a press that nobody answers to any more, since what it began on has gone, to a node under the pointer.</summary>
    public bool TryTakeOverPress(Node node)
    {
        if (!IsPointerHeld || skipped || PressedNode is not null || !IsPointerOver(node)) return false;
        PressedNode = node;
        return true;
    }

    /// <summary>
    /// To be told by what has just answered a click. If it goes by that, or is covered, the second click of a double click is meant
    /// for nobody else.
    /// </summary>
    internal void RegisterClick(Node click) =>
        (clicked, clickedAt, clickedTime, gone) = (click, PointerPosition, Stage.Clock.RealTime, !IsInteractable(click) || !IsIn(Picking.FrontMost(PointerPosition), click));

    /// <summary>The same for what has flown off by a click, or was no node of its own.</summary>
    public void IgnoreSecondClick(Vec2 at) => (clicked, clickedAt, clickedTime, gone) = (null, at, Stage.Clock.RealTime, true);

    /// <summary>Whether a press there would be such a second click.</summary>
    public bool ShouldIgnorePress(Vec2 screen) =>
        (gone || clicked is { ActiveInHierarchy: false }) && Stage.Clock.RealTime - clickedTime < DoubleClickTime
            && Vec2.Distance(screen, clickedAt) < PixelsPerUnit * DragStart;

    public bool IsLocked => locks.Count > 0;
    /// <summary>What the standing locks are for.</summary>
    public IEnumerable<string> LockReasons => locks.Select(held => held.Why);

    /// <summary>No pointer reaches any node until the token is disposed. Doing so twice does no harm.</summary>
    public IDisposable LockPointer(string why)
    {
        var held = new Lock(this, why);
        locks.Add(held);
        return held;
    }

    // ---- frames ----

    /// <summary>Whether the player has done anything since the last frame.</summary>
    public bool HasNewInput { get; private set; }

    internal void Update()
    {
        if (typing is EngineObject { ActiveInHierarchy: false }) Focus = null;
        if (IsPointerHeld && Covered()) CancelPress();
        while (events.TryPeek(out var e))
        {
            // Whoever reads the pointer frame by frame must see even the shortest press begin and end.
            if (e.Kind is Kind.Down or Kind.Up && (WasPointerPressed || WasPointerReleased)) break;
            events.Dequeue();
            if (IsPointerHeld) CheckOwner();
            Handle(e.Kind, e.At, e.Key, e.Text);
        }
        if (IsPointerHeld) CheckOwner();
        if (trail.Count == 0) trail.Add(PointerPosition);
        Hover(IsLocked ? null : Picking.FrontMost(PointerPosition));
    }

    internal void EndFrame()
    {
        WasPointerPressed = WasPointerReleased = false;
        HasNewInput = false;
        TypedText = "";
        trail.Clear();
        keysPressed.Clear();
    }

    private void Hear(Kind kind, Vec2 at = default, Key key = Key.None, string text = "")
    {
        // The window tells in each frame where the pointer is.
        HasNewInput |= kind != Kind.Move || at != PointerPosition;
        events.Enqueue((kind, at, key, text));
    }

    private void Handle(Kind kind, Vec2 at, Key key, string text)
    {
        switch (kind)
        {
            case Kind.Move:
                MoveTo(at);
                break;
            case Kind.Pass:
                if (!WasPointerReleased) trail.Add(at);
                break;
            case Kind.Down:
                MoveTo(at);
                trail.RemoveRange(0, trail.Count - 1);
                Begin();
                break;
            case Kind.Up:
                MoveTo(at);
                End();
                break;
            case Kind.Wheel:
                Turn(at);
                break;
            case Kind.KeyDown:
                keysDown.Add(key);
                if (typing is null || !Takes(typing, key)) keysPressed.Add(key);
                break;
            case Kind.KeyUp:
                keysDown.Remove(key);
                break;
            case Kind.Text:
                if (typing is null) TypedText += text;
                else Tell(typing, text, static (target, text) => target.OnType(text));
                break;
        }
    }

    private void MoveTo(Vec2 at)
    {
        if (at == PointerPosition && trail.Count > 0) return;
        PointerPosition = at;
        if (!WasPointerReleased) trail.Add(at);
        if (dragging is not null) Tell(dragging, at, static (target, at) => target.OnDrag(at));
        else if (IsPointerHeld && Vec2.Distance(at, pressedAt) > PixelsPerUnit * DragStart)
        {
            // A double click stays where it is.
            skipped = false;
            if (PressedNode is not null) TakeDrag(at);
        }
    }

    private void Begin()
    {
        WasPointerPressed = IsPointerHeld = true;
        (pressedAt, skipped) = (PointerPosition, ShouldIgnorePress(PointerPosition));
        if (IsLocked || skipped) return;
        Hover(Picking.FrontMost(PointerPosition));
        PressedNode = HoveredNode;
        if (typing is not null && !IsIn(PressedNode, NodeOf(typing))) Focus = null;
        if (PressedNode is null) return;
        pressedOn = Picking.ScreenToLocal(PressedNode, PointerPosition);
        if (Catcher(PressedNode) is { } target) StartDrag(target, pressedAt);
        else if (told = IsInteractable(PressedNode)) Each(PressedNode, PointerPosition, static (pressed, at) => pressed.OnPress(at));
    }

    private void End()
    {
        WasPointerReleased = true;
        IsPointerHeld = false;
        var (owner, drag, waits) = (PressedNode, dragging, told);
        (PressedNode, dragging, told) = (null, null, false);
        if (drag is not null) Tell(drag, PointerPosition, static (target, at) => target.OnDragEnd(at));
        else if (!waits) return;
        else if (IsIn(Picking.FrontMost(PointerPosition), owner)) Each(owner, PointerPosition, static (target, at) => target.OnRelease(at, inside: true));
        else Each(owner, PointerPosition, static (target, at) => target.OnRelease(at, inside: false));
    }

    private void Turn(Vec2 steps)
    {
        if (IsLocked) return;
        for (var node = Picking.FrontMost(PointerPosition); node is not null; node = node.Parent)
        {
            if (Part<IWheelTarget>(node) is not { } target || !IsInteractable(node)) continue;
            try { if (target.OnWheel(steps)) return; }
            catch (Exception error) { Fault(error); }
        }
    }

    // ---- drags ----

    /// <summary>The press becomes a drag of the nearest node that wants it.</summary>
    private void TakeDrag(Vec2 at)
    {
        for (var node = PressedNode; node is not null; node = node.Parent)
        {
            if (Part<IDragTarget>(node) is not { } target || !IsInteractable(node) || !target.WantsDrag(at - pressedAt)) continue;
            // The way that it took to become a drag doesn't count, or what is dragged would jump.
            StartDrag(target, pressedAt + (at - pressedAt) * (PixelsPerUnit * DragStart / Vec2.Distance(at, pressedAt)));
            Tell(target, at, static (target, at) => target.OnDrag(at));
            return;
        }
    }

    private void StartDrag(IDragTarget target, Vec2 from)
    {
        if (NodeOf(target) != PressedNode) LetGo();
        dragging = target;
        Tell(target, from, static (target, at) => target.OnDragStart(at));
    }

    /// <summary>What below a press is in motion and wants to be stopped by it.</summary>
    private static IDragTarget? Catcher(Node? node)
    {
        for (; node is not null; node = node.Parent)
            if (Part<IDragTarget>(node) is { StartsDragOnPress: true } target && IsInteractable(node)) return target;
        return null;
    }

    // ---- the end of a press without a release ----

    /// <summary>What is pressed may have gone, or may be used no longer.</summary>
    private void CheckOwner()
    {
        if (IsLocked) CancelPress();
        else if (dragging is not null)
        {
            // The node on which a list was grabbed may scroll away; the list goes on.
            if (!((EngineObject)dragging).ActiveInHierarchy) CancelPress();
        }
        else if (PressedNode is { ActiveInHierarchy: false }) CancelPress();
        else if (told && !IsInteractable(PressedNode)) LetGo();
    }

    /// <summary>Whether something has come in front of what is pressed.</summary>
    private bool Covered()
    {
        var node = dragging is null ? PressedNode : NodeOf(dragging);
        if (node is not { ActiveInHierarchy: true }) return false;
        var place = dragging is null ? Picking.LocalToScreen(node, pressedOn) : pressedAt;
        return Picking.FrontMost(place) is { } front && !IsIn(front, node) && !IsIn(node, front);
    }

    internal void CancelPress()
    {
        var drag = dragging;
        LetGo();
        (PressedNode, dragging) = (null, null);
        if (drag is not null) Tell(drag, PointerPosition, static (target, _) => target.OnDragCancel());
    }

    /// <summary>Tells what was pressed that no click will come of it.</summary>
    private void LetGo()
    {
        if (!told) return;
        told = false;
        Each(PressedNode, PointerPosition, static (pressed, _) => pressed.OnCancel());
    }

    // ---- ways to nodes ----

    private void Hover(Node? node)
    {
        if (node == HoveredNode) return;
        var old = HoveredNode;
        HoveredNode = node;
        Each(old, PointerPosition, static (target, _) => target.OnExit());
        Each(node, PointerPosition, static (target, _) => target.OnEnter());
    }

    private static void Each(Node? node, Vec2 at, Action<IPointerTarget, Vec2> call)
    {
        if (!node.Exists()) return;
        if (node is IPointerTarget self) Tell(self, at, call);
        for (var i = 0; i < node.Components.Count; i++)
            if (node.Components[i] is IPointerTarget target && node.Components[i].Enabled) Tell(target, at, call);
    }

    private static void Tell<TTarget, TValue>(TTarget target, TValue value, Action<TTarget, TValue> call)
    {
        try { call(target, value); }
        catch (Exception error) { Fault(error); }
    }

    private static Node? NodeOf(object target) => target as Node ?? (target as Component)?.Node;

    private static bool Takes(IKeyTarget target, Key key)
    {
        try { return target.OnKey(key); }
        catch (Exception error)
        {
            Fault(error);
            return false;
        }
    }

    private static void Fault(Exception error) => Log.Error($"An answer to the pointer or a key failed: {error.Message}", error);

    /// <summary>The node itself or a switched-on component of it that can answer.</summary>
    private static T? Part<T>(Node node) where T : class
    {
        if (node is T self) return self;
        for (var i = 0; i < node.Components.Count; i++)
            if (node.Components[i] is T found && node.Components[i].Enabled) return found;
        return null;
    }

    private static float PixelsPerUnit => Stage.Screen.Size.Y / Stage.UiCamera.RealViewHeight / Canvas.WordGameUnitsPerWorldUnit;

    private static bool IsIn(Node? node, Node? root)
    {
        for (; node is not null && root is not null; node = node.Parent)
            if (node == root) return true;
        return false;
    }

    /// <summary>Whether neither the node nor anything above it is switched off.</summary>
    internal static bool IsInteractable(Node? node)
    {
        for (; node is not null; node = node.Parent)
            if (!node.Interactable) return false;
        return true;
    }

    private sealed class Lock(Input input, string why) : IDisposable
    {
        public string Why => why;
        public void Dispose() => input.locks.Remove(this);
    }
}
